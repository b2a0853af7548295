/*
 * Puts the parts of the games service's account together at start-up and sets their switches from
 * the configuration.
 */
#include "social/SocialPlatformManager.h"

#include "boot/QXConfig.h"
#include "engine/content/Resources.h"
#include "engine/fields/Records.h"
#include "social/SocialPlatformsUtils.h"

namespace {

// Nothing if no path is configured or the text can't be read as a list.
std::optional<SocialIdDatabase> ReadDatabase(const std::string& path)
{
    SocialIdDatabase database;
    return !path.empty() && ReadRecord(Resources::Read(path).value_or(""), database) ? std::optional(database)
                                                                                     : std::nullopt;
}

void LogSwitch(const char* what, bool isOn)
{
    SocialPlatformsUtils::Log(std::string("SocialPlatformManager :: ") + what
                              + " enabled = " + (isOn ? "True" : "False") + " (SO only)");
}

} // namespace

// The achievements get a pointer to the list inside the optional, or null without one, so the list
// has to be read before they are made.
SocialPlatformManager::SocialPlatformManager(GamesService& service, SavedGames& savedGames)
    : m_socialIdDatabase(ReadDatabase(QXConfig::SocialPlatforms().m_socialIdDatabase))
    , m_platform(service)
    , m_achievements(service, m_platform, m_socialIdDatabase ? &*m_socialIdDatabase : nullptr)
    , m_cloudSave(savedGames, m_platform)
    , m_coreAchievementsManager(*this)
{
    // The achievements need the platform in their constructor, so the platform hears of them only
    // afterwards.
    m_platform.Initialise(m_achievements);
    // The cloud save hangs on the list, too: without one neither switch is taken from the
    // configuration.
    if (m_socialIdDatabase) {
        m_achievements.IsEnabled = QXConfig::SocialPlatforms().m_achievementsEnabledAndroid;
        LogSwitch("Achievements", m_achievements.IsEnabled);
        m_cloudSave.IsEnabled = QXConfig::SocialPlatforms().m_cloudSaveEnabledAndroid;
        LogSwitch("Cloud save", m_cloudSave.IsEnabled);
    }
    SocialPlatformsUtils::Log("SocialPlatformManager :: Initialization complete");
}

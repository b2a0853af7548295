/*
 * Plays the service for players out of one file in the player's folder, which maps achievements to
 * percents. Reports and increments both go through Raise, which reads the file, raises one entry
 * and replaces the whole; the list and the screen read the same file. OutsideWorld is asked anew
 * at each call for who the player is and which calls fail. Changes are written before their answer
 * is handed to the service's Answer.
 */
#include "platform/GamesService.h"

#include "engine/content/Resources.h"
#include "engine/fields/Records.h"
#include "engine/storage/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "platform/Network.h"
#include "platform/OutsideWorld.h"
#include "platform/PhoneScreen.h"
#include "platform/ServiceRecord.h"

#include <algorithm>
#include <functional>
#include <map>

namespace {

using Percents = std::map<std::string, double>; // by achievement

OutsideWorld::GamesService Service()
{
    return OutsideWorld::Now().gamesService;
}

std::filesystem::path AchievementsFile()
{
    return Service().PlayerFolder() / "achievements.json";
}

std::optional<Percents> ReadAchievements()
{
    return ReadServiceRecord<Percents>(AchievementsFile());
}

bool CanReach(const char* call)
{
    return Network::IsReachable() && !Service().Fails(call);
}

// The change is given the present percent, 0 for an achievement that has no entry yet, and returns
// the one wanted. It is called, if at all, before Raise returns.
void Raise(const char* call, const std::string& id, const std::function<double(double)>& change,
           const Callback<const bool&>& answer)
{
    bool done = false;
    // When reading gives nothing, the file is left as it is and the answer is false.
    if (auto percents = ReadAchievements(); percents && CanReach(call)) {
        double& percent = (*percents)[id];
        // The present value is the lower bound, so progress is not lost: at 40, a report of 25
        // leaves 40 and one of 130 gives 100. A report that raises nothing still counts as done if
        // the file can be written.
        percent = std::clamp(change(percent), percent, 100.0);
        done = Files::Replace(AchievementsFile(), WriteRecord(*percents));
    }
    Service().Answer([answer, done] { answer(done); });
}

// The publisher has told the service how many steps each achievement has, out of the same list that the game reads.
struct KnownAchievement {
    std::string AndroidId;
    int TotalSteps = 1;
};
BOOST_DESCRIBE_STRUCT(KnownAchievement, (), (AndroidId, TotalSteps))
struct KnownAchievements {
    std::vector<KnownAchievement> entries;
};
BOOST_DESCRIBE_STRUCT(KnownAchievements, (), (entries))

int CountSteps(const std::string& id)
{
    KnownAchievements known;
    ReadRecord(Resources::Read("Configs/SocialIds").value_or("{}"), known);
    const auto found = std::ranges::find(known.entries, id, &KnownAchievement::AndroidId);
    // An unknown achievement counts as one step, and so does a total below 1, so that callers can
    // divide by the result.
    return found == known.entries.end() ? 1 : std::max(found->TotalSteps, 1);
}

} // namespace

std::string DesktopGamesService::GetPlayerId() const
{
    return IsAuthenticated() ? Service().player : "";
}

void DesktopGamesService::Authenticate(Callback<const SignInStatus&> answer)
{
    // Whether the service can be reached is decided when the answer is due. A failure also signs
    // out a player who was signed in before. The lambda holds the shared flag and not this object,
    // which may be gone by then.
    Service().Answer([isAuthenticated = m_isAuthenticated, answer] {
        *isAuthenticated = CanReach("Authenticate");
        answer(*isAuthenticated ? SignInStatus::Success : SignInStatus::InternalError);
    });
}

void DesktopGamesService::ReportProgress(const std::string& id, double percent, Callback<const bool&> answer)
{
    Raise(
        "ReportProgress", id, [percent](double) { return percent; }, answer);
}

void DesktopGamesService::IncrementAchievement(const std::string& id, int steps, Callback<const bool&> answer)
{
    // With 5 steps in all each is worth 20, so 2 steps lead from 30 to 70. Capturing by reference
    // is enough because Raise doesn't keep the change.
    Raise(
        "IncrementAchievement", id, [&](double percent) { return percent + steps * 100.0 / CountSteps(id); }, answer);
}

void DesktopGamesService::LoadAchievements(Callback<const std::vector<Achievement>&> answer)
{
    std::vector<Achievement> achievements;
    // Out of reach, the answer is an empty list, the same as for a player who has no achievements
    // yet.
    if (CanReach("LoadAchievements"))
        for (const auto& [id, percent] : ReadAchievements().value_or(Percents()))
            achievements.push_back({id, percent >= 100, percent});
    Service().Answer([answer, achievements] { answer(achievements); });
}

void DesktopGamesService::ShowAchievementsUI()
{
    // While a screen is up, another call does nothing. CanReach isn't asked, so the file's
    // percents are shown without a network too.
    SceneObject* const screen = m_screen ? nullptr : PhoneScreen::Open("Prefabs/Core/Achievements");
    if (!screen)
        return;
    m_screen = screen;
    const Percents percents = ReadAchievements().value_or(Percents());
    for (const SceneObject* const row : screen->Find("PopUp/Card/List/Rows")->Children()) {
        // The rows are named by achievement. One without an entry shows an empty bar; 45 percent
        // fills 0.45 of it, and the tick needs the full 100.
        const auto reached = percents.find(row->Name());
        const double percent = reached == percents.end() ? 0 : reached->second;
        row->Find("Bar/Reached")->Get<Image>()->SetFill(static_cast<float>(percent / 100));
        row->Find("Tick")->SetActive(percent >= 100);
    }
    screen->Find("PopUp/Card/Title/Close")->Get<Button>()->OnClicked += {this, &DesktopGamesService::CloseScreen};
}

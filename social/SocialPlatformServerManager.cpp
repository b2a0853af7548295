#include "social/SocialPlatformServerManager.h"

#include "boot/Compression.h"
#include "boot/CoreEvents.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/fields/Records.h"
#include "engine/storage/StoredSettings.h"
#include "savedata/SdkBuckets.h"
#include "social/SocialPlatformEvents.h"
#include "social/SocialPlatformsUtils.h"

namespace {

GameSaveData Collect(const CloudSaveServerInterface::Buckets& buckets)
{
    GameSaveData data;
    for (const auto& bucket : buckets)
        if (bucket->IsStoredInCloud())
            data.StringValues[bucket->GetBucketKey()] = bucket->ToJson();
    return data;
}

void Take(const CloudSaveServerInterface::Buckets& buckets, const GameSaveData& data)
{
    for (const auto& bucket : buckets) {
        const std::string key = bucket->GetBucketKey();
        const auto text = data.StringValues.find(key);
        if (bucket->IsStoredInCloud() && text != data.StringValues.end() && bucket->FromJson(text->second))
            SocialPlatformsUtils::Log("SocialPlatformServerManager :: Loaded bucket '" + key
                                      + "' from cloud: " + text->second);
    }
}

void LogStatus(bool success)
{
    SocialPlatformsUtils::Log(std::string("SocialPlatformServerManager - SaveOnCloudServer :: status ")
                              + (success ? "True" : "False"));
}

} // namespace

SocialPlatformServerManager::~SocialPlatformServerManager()
{
    SocialPlatformEvents::OnLoginCompleted -= m_restore;
    SocialPlatformEvents::OnCloudSaveConflictResolvedWithCloud -= m_restore;
}

void SocialPlatformServerManager::Initialise()
{
    Debugger::Log("Bootstrap - InitSocialPlatforms", SharedSystems::CORE);
    m_socialPlatformManager.emplace(m_service, m_savedGames);
    Riredara::SocialPlatforms.Initialise(*m_socialPlatformManager);
}

bool SocialPlatformServerManager::HandleCloudSave() const
{
    return QXConfig::SocialPlatforms().m_cloudSaveEnabledAndroid;
}

void SocialPlatformServerManager::RegisterRestoreCallback(Callback<> callback)
{
    m_restore = std::move(callback);
    SocialPlatformEvents::OnLoginCompleted += m_restore;
    SocialPlatformEvents::OnCloudSaveConflictResolvedWithCloud += m_restore;
}

void SocialPlatformServerManager::SaveOnCloudServer(const Buckets& buckets, bool, Answer answer)
{
    if (!m_socialPlatformManager) // a start-up that failed before it
        return answer("the games service is not there yet");
    if (IsAnothers()) {
        answer("the device holds another player's progress");
        return m_restore();
    }
    SocialPlatformsUtils::Log("SocialPlatformServerManager - SaveOnCloudServer :: Saving to cloud server");
    m_socialPlatformManager->CloudSave().SaveProgressToCloud(Collect(buckets), [answer](bool success) {
        answer(success ? "" : "the games service has not taken it");
        LogStatus(success);
    });
}

void SocialPlatformServerManager::LoadFromCloudServer(const Buckets& buckets, Answer answer)
{
    SocialPlatformsUtils::Log("SocialPlatformServerManager - LoadFromCloudServer :: Loading from cloud server");
    m_socialPlatformManager->CloudSave().LoadProgressFromCloud([this, &buckets, answer](const auto& cloud) {
        const bool isKnown = cloud || m_socialPlatformManager->CloudSave().IsEmpty();
        const bool isChange = isKnown && IsAnothers();
        if (isChange)
            ChangePlayer(buckets, m_socialPlatformManager->GetUserID());
        else if (isKnown)
            TakeOver(buckets, m_socialPlatformManager->GetUserID());
        if ((cloud && Restore(buckets, *cloud)) || isChange) {
            SocialPlatformEvents::OnCloudDataRestored.Raise();
            CoreEvents::OnBucketDataUpdated.Raise();
        }
        answer("");
    });
}

bool SocialPlatformServerManager::IsAnothers() const
{
    const std::string holder = GooglePlayCloudSave::Holder();
    return m_socialPlatformManager->IsLoggedIn() && !holder.empty() && holder != m_socialPlatformManager->GetUserID();
}

// What was done before anybody signed in is his who does; but a class that isn't over counts less than what he has.
void SocialPlatformServerManager::TakeOver(const Buckets& buckets, const std::string& player)
{
    const bool isNew = GooglePlayCloudSave::Holder().empty() && BucketGameCore::ProgressManagerLevelIndex() == 0
        && BucketGameCore::ProgressManagerStageIndex() == 0;
    GooglePlayCloudSave::SetHolder(player);
    if (isNew)
        GooglePlayCloudSave::RememberExchange(Collect(buckets));
}

// All at once: whoever is stopped meanwhile still has one of the two states.
void SocialPlatformServerManager::ChangePlayer(const Buckets& buckets, const std::string& player)
{
    constexpr const char* Kept = "progress_of_";
    const SaveDataManager::Step change;
    StoredSettings& store = SaveDataManager::Current().Store();
    store.SetString(Kept + GooglePlayCloudSave::Holder(),
                    Compression::CompressStringGZip(WriteRecord(Collect(buckets))));
    for (const auto& bucket : buckets)
        if (bucket->IsStoredInCloud())
            bucket->FromJson("{}");
    GooglePlayCloudSave::SetHolder(player);
    if (const std::string kept = store.GetString(Kept + player); !kept.empty())
        Take(buckets,
             SocialPlatformsUtils::ParseFromBytes(Compression::DecompressStringGZip(kept)).value_or(GameSaveData()));
    else
        GooglePlayCloudSave::RememberExchange(Collect(buckets)); // so that whatever the cloud has counts more
}

bool SocialPlatformServerManager::Restore(const Buckets& buckets, const GameSaveData& cloud)
{
    GooglePlayCloudSave& cloudSave = m_socialPlatformManager->CloudSave();
    const ConflictResolutionResult result = cloudSave.ManualConflictResolution(cloud, Collect(buckets));
    if (result.WinningSource != ConflictResolutionSource::Cloud) {
        cloudSave.SaveProgressToCloud(result.ResolvedData, &LogStatus);
        return false;
    }
    Take(buckets, result.ResolvedData);
    GooglePlayCloudSave::RememberExchange(Collect(buckets));
    return true;
}

/*
 * Moves the cloud buckets between this device's settings and the saved game of the games service.
 * Collect turns the buckets into one GameSaveData, and Take writes such a one back and tells the
 * rest of the game. An upload sends what Collect gives; a load first makes sure that the buckets
 * belong to whoever is signed in, then compares them with the cloud and either takes its state or
 * uploads the result. Initialise has to come first, as saving and loading answer with an error
 * until then.
 */
#include "social/SocialPlatformServerManager.h"

#include "boot/CoreEvents.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/fields/Records.h"
#include "engine/storage/StoredSettings.h"
#include "savedata/SdkBuckets.h"
#include "social/SocialPlatformEvents.h"
#include "social/SocialPlatformsUtils.h"

namespace {

// Texts whose bucket this version doesn't know are kept in the settings under this prefix.
constexpr std::string_view Newer = BucketBase::FROM_NEWER_VERSION;

// The kept texts go in first and the buckets after them. So once an update brings the bucket for a
// kept key, the bucket's own text replaces the kept one.
GameSaveData Collect(const CloudSaveServerInterface::Buckets& buckets)
{
    GameSaveData data;
    const StoredSettings& store = SaveDataManager::Current().Store();
    // The prefix is cut off, so the text goes back to the cloud under the key that it came with.
    for (const std::string& key : store.KeysFrom(Newer))
        data.StringValues[key.substr(Newer.size())] = store.GetString(key);
    for (const auto& bucket : buckets)
        if (bucket->IsStoredInCloud())
            data.StringValues[bucket->GetBucketKey()] = bucket->ToJson();
    return data;
}

// The disk has it before anybody hears of it: whoever is stopped meanwhile still has one of the two states.
void Take(const GameSaveData& data)
{
    SaveDataManager& saveData = SaveDataManager::Current();
    for (const auto& [key, text] : data.StringValues) {
        BucketBase* const bucket = saveData.GetBucketForKey(key);
        // A key without a bucket isn't dropped: it is stored as text, and Collect puts it into the
        // next upload.
        if (!bucket)
            saveData.Store().SetString(BucketBase::ComposeFullKey(Newer, key), text);
        else if (bucket->IsStoredInCloud() && bucket->FromJson(text))
            SocialPlatformsUtils::Log("SocialPlatformServerManager :: Loaded bucket '" + key + "' from cloud: " + text);
    }
    saveData.Save(false);
    SocialPlatformEvents::OnCloudDataRestored.Raise();
    CoreEvents::OnBucketDataUpdated.Raise();
}

void LogStatus(bool success)
{
    SocialPlatformsUtils::Log(std::string("SocialPlatformServerManager - SaveOnCloudServer :: status ")
                              + (success ? "True" : "False"));
}

} // namespace

// The events are static and outlive this object, so the callback has to be taken off them.
SocialPlatformServerManager::~SocialPlatformServerManager()
{
    SocialPlatformEvents::OnLoginCompleted -= m_restore;
    SocialPlatformEvents::OnPlayerChanged -= m_restore;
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

// The callback is kept as a member so that the destructor can remove the same one from all three
// events.
void SocialPlatformServerManager::RegisterRestoreCallback(Callback<> callback)
{
    m_restore = std::move(callback);
    SocialPlatformEvents::OnLoginCompleted += m_restore;
    SocialPlatformEvents::OnPlayerChanged += m_restore;
    SocialPlatformEvents::OnCloudSaveConflictResolvedWithCloud += m_restore;
}

void SocialPlatformServerManager::SaveOnCloudServer(const Buckets& buckets, bool, Answer answer)
{
    if (!m_socialPlatformManager) // a start-up that failed before it
        return answer("the games service is not there yet");
    SocialPlatformsUtils::Log("SocialPlatformServerManager - SaveOnCloudServer :: Saving to cloud server");
    m_socialPlatformManager->CloudSave().SaveProgressToCloud(
        SaveDataConflictManager::NameState(Collect(buckets)), [answer](bool success) {
            answer(success ? "" : "the games service has not taken it");
            LogStatus(success);
        });
}

void SocialPlatformServerManager::LoadFromCloudServer(const Buckets& buckets, Answer answer)
{
    if (!m_socialPlatformManager) // the player has left and come back during the start-up
        return answer("the games service is not there yet");
    SocialPlatformsUtils::Log("SocialPlatformServerManager - LoadFromCloudServer :: Loading from cloud server");
    // Before the cloud is asked, as the comparison in Restore must be made with this player's
    // buckets and not with those of whoever played before.
    if (m_socialPlatformManager->IsLoggedIn())
        LetIn(m_socialPlatformManager->GetUserID(), buckets);
    // The answer may come later: this object and the buckets are held by reference and have to
    // live until then. No saved game in the cloud is no error, and changes nothing.
    m_socialPlatformManager->CloudSave().LoadProgressFromCloud([this, &buckets, answer](const auto& cloud) {
        if (cloud)
            Restore(buckets, *cloud);
        answer("");
    });
}

// If A has played and B signs in, A's state goes to "progress_of_A", the buckets are reset, and
// "progress_of_B" is taken if there is one.
void SocialPlatformServerManager::LetIn(const std::string& player, const Buckets& buckets)
{
    constexpr const char* Kept = "progress_of_";
    const std::string before = BucketSocialPlatforms::SavedGamePlayer();
    if (player == before)
        return;
    BucketSocialPlatforms::SetSavedGamePlayer(player);
    // Nobody was known here, so the player keeps what the buckets hold, and only his name is
    // saved.
    if (before.empty())
        return SaveDataManager::Current().Save(false);
    auto& social = BucketSocialPlatforms::GetBucket(); // what the service hasn't heard of is each one's own, too
    constexpr std::string_view Achieved = BucketSocialPlatforms::OfflineAchievementsQueueKey;
    // The queue in use is put aside for the former player before the next line replaces it with
    // the new one's.
    social.SetString(Achieved, social.GetString(Achieved), before);
    social.SetString(Achieved, social.GetString(Achieved, {}, player));
    StoredSettings& store = SaveDataManager::Current().Store();
    // This has to be written before the loop below resets the buckets that it is collected from.
    store.SetString(Kept + before, WriteRecord(Collect(buckets)));
    for (const auto& bucket : buckets)
        if (bucket->IsStoredInCloud())
            bucket->FromJson("{}");
    // These texts are the former player's as well, and Collect has just put them into his saved
    // game. Left here, they would get into the new player's next upload.
    for (const std::string& key : store.KeysFrom(Newer))
        store.DeleteKey(key);
    // Without a readable saved game an empty one is taken, which still saves the reset buckets and
    // raises the events.
    Take(SocialPlatformsUtils::ParseFromBytes(store.GetString(Kept + player)).value_or(GameSaveData()));
}

void SocialPlatformServerManager::Restore(const Buckets& buckets, const GameSaveData& cloud)
{
    GooglePlayCloudSave& cloudSave = m_socialPlatformManager->CloudSave();
    const ConflictResolutionResult result =
        cloudSave.ManualConflictResolution(cloud, SaveDataConflictManager::NameState(Collect(buckets)));
    // Unless the cloud has won, the resolved state goes up and the buckets stay as they are.
    if (result.WinningSource != ConflictResolutionSource::Cloud)
        return cloudSave.SaveProgressToCloud(result.ResolvedData, &LogStatus);
    Take(result.ResolvedData);
}

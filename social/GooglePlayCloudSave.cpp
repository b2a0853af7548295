/*
 * Moves the save data to and from one saved game at the games service. Saving, loading and
 * deleting first pass IsRefused, then Open, which records the operation, the player and who hears
 * the outcome. The service's answers come back through ForPlayer and end in Finish, which frees
 * the object for the next operation. A save reads and compares the cloud's copy before it writes,
 * and a conflict between two copies is settled by the same comparison.
 */
#include "social/GooglePlayCloudSave.h"

#include "engine/fields/Records.h"
#include "savedata/SdkBuckets.h"
#include "social/GooglePlayPlatform.h"
#include "social/SocialPlatformEvents.h"
#include "social/SocialPlatformsUtils.h"

using Source = ConflictResolutionSource;

GooglePlayCloudSave::GooglePlayCloudSave(SavedGames& service, const GooglePlayPlatform& platform)
    : m_service(service)
    , m_platform(platform)
{
}

// The reasons are tried in this order, and the first that holds is the one logged. A null
// whenHigher switches its check off, whereas a null for one of the others still refuses, but
// silently.
bool GooglePlayCloudSave::IsRefused(const std::string& call, Words whenHigher, Words whenSignedOut,
                                    Words whenBusy) const
{
    const auto refuse = [&call](bool refused, Words words) {
        if (refused && words)
            SocialPlatformsUtils::Log("GooglePlayCloudSave :: " + call + " - " + words);
        return refused;
    };
    return refuse(!IsEnabled, "Cloud save is disabled") || refuse(whenHigher && m_isCloudVersionHigher, whenHigher)
        || refuse(!m_platform.IsLoggedIn(), whenSignedOut)
        || refuse(m_platform.GetUserID() != BucketSocialPlatforms::SavedGamePlayer(), "Another player's progress")
        || refuse(m_cloudOperation != CloudOperation::None, whenBusy);
}

// For an answer that counts only while the player is there who waits for it.
template <class Then> auto GooglePlayCloudSave::ForPlayer(Then then)
{
    // The player is copied when the callback is made, so m_player must be set before. If m_player
    // has changed when the answer comes, a later operation owns the state and the answer is
    // dropped. If merely someone else is signed in, the operation still has to be ended, or it
    // would stay in progress.
    return [this, then, player = m_player](const auto&... answer) {
        if (player != m_player)
            return; // it was given up
        if (player == m_platform.GetUserID())
            then(answer...);
        else
            Finish(false);
    };
}

void GooglePlayCloudSave::SaveProgressToCloud(GameSaveData data, Callback<bool> answer)
{
    if (IsRefused("SaveProgressToCloud", "Cloud has higher version. Skipping save.", "Not logged in",
                  "One save was already in progress")) {
        // Whatever the reason for the refusal, a save that is running carries older data than this
        // one, so Finish has to ask for another.
        m_isNewerDue |= m_cloudOperation == CloudOperation::Save;
        return answer(false);
    }
    data.SaveVersion = Application::GetApplicationVersion();
    Open(CloudOperation::Save, std::move(answer),
         [this, data] { Read([this, data](const Data& cloud) { SaveOver(cloud, data); }); });
}

void GooglePlayCloudSave::Read(Callback<const Data&> then)
{
    const auto take = [this, then](bool success, const std::string& saved) {
        if (success)
            then(SocialPlatformsUtils::ParseFromBytes(saved));
        else
            Finish(false);
    };
    m_service.ReadBinaryData(FILE_NAME_FOR_SAVE_DATA, ForPlayer(take));
}

void GooglePlayCloudSave::SaveOver(const Data& cloud, const GameSaveData& data)
{
    const ConflictResolutionResult result = ManualConflictResolution(cloud, data);
    if (result.IsCloudVersionHigher)
        return Finish(false);
    if (result.WinningSource == Source::Cloud) {
        // Finish comes before the event, so a listener that loads at once isn't refused because of
        // this save.
        Finish(false);
        return SocialPlatformEvents::OnCloudSaveConflictResolvedWithCloud.Raise();
    }
    const auto finish = [this](bool success) {
        if (!success)
            SocialPlatformsUtils::Log("GooglePlayCloudSave :: Failed to commit data to cloud with status False");
        Finish(success);
    };
    // What goes up is the resolved data, not the data handed in: the conflict manager has added
    // the names of the states it was made of.
    m_service.CommitUpdate(FILE_NAME_FOR_SAVE_DATA, WriteRecord(result.ResolvedData), ForPlayer(finish));
}

void GooglePlayCloudSave::LoadProgressFromCloud(Callback<const Data&> answer)
{
    // Otherwise the previous player's operation would still count as running, and this load would
    // be refused as busy.
    if (m_player != m_platform.GetUserID())
        Finish(false); // nobody waits any more for what is on its way
    if (IsRefused("LoadProgressFromCloud", "Cloud has higher version. Skipping load data.", nullptr,
                  "One cloud operation was already in progress")) {
        m_isNewerDue |= m_cloudOperation == CloudOperation::Save;
        return answer({});
    }
    const auto take = [this, answer](const Data& cloud) {
        // Up to here m_finished answers with nothing, which suits a failure. It is replaced now
        // that the data is there, so that Finish clears the operation before the answer runs.
        m_finished = [answer, cloud](bool) { answer(cloud); };
        Finish(true);
    };
    Open(
        CloudOperation::Load, [answer](bool) { answer({}); }, [this, take] { Read(take); });
}

void GooglePlayCloudSave::DeleteDataFromCloud(Callback<bool> answer)
{
    if (IsRefused("DeleteDataFromCloud", nullptr, nullptr, "One cloud operation was already in progress"))
        return answer(false);
    Open(CloudOperation::Delete, std::move(answer), [this] {
        m_service.Delete(FILE_NAME_FOR_SAVE_DATA);
        Finish(true);
    });
}

void GooglePlayCloudSave::Open(CloudOperation operation, Callback<bool> finished, Callback<> opened)
{
    m_cloudOperation = operation;
    m_finished = std::move(finished);
    m_player = m_platform.GetUserID();
    const auto start = [this, opened](bool success) {
        if (success)
            opened();
        else
            Finish(false);
    };
    const auto settle = [this](const SavedGames::Conflict& conflict) { TakeConflict(conflict); };
    m_service.Open(FILE_NAME_FOR_SAVE_DATA, ForPlayer(settle), ForPlayer(start));
}

void GooglePlayCloudSave::Finish(bool success)
{
    // Operation, flag and callback are all cleared before the callback runs, because it may start
    // the next operation, whose state would be overwritten otherwise.
    m_cloudOperation = CloudOperation::None;
    const bool isNewerDue = std::exchange(m_isNewerDue, false);
    std::exchange(m_finished, {})(success);
    if (success && isNewerDue) // the player may have left, and save no more
        SaveDataManager::Current().Save(true);
}

void GooglePlayCloudSave::TakeConflict(const SavedGames::Conflict& conflict)
{
    const auto& [original, unmerged, resolve] = conflict;
    SocialPlatformsUtils::Log(
        "GooglePlayCloudSave :: Conflict detected, merging cloud and local saves \ncloudSave name " + original.fileName
        + " and Data Length " + original.bytes + "\nlocalSave name " + unmerged.fileName + " and Data Length "
        + unmerged.bytes);
    const Data cloud = SocialPlatformsUtils::ParseFromBytes(original.bytes);
    Data local = SocialPlatformsUtils::ParseFromBytes(unmerged.bytes);
    // Example: this copy was written by 1.1, while the game and the cloud's copy are at 1.2.
    // Unstamped, the cloud would count as higher, and saves and loads would stop for the rest of
    // the run.
    if (local)
        local->SaveVersion = Application::GetApplicationVersion(); // the game may have been updated since
    const ConflictResolutionResult result = ManualConflictResolution(cloud, local);
    if (result.IsCloudVersionHigher) {
        SocialPlatformsUtils::Log(
            "GooglePlayCloudSave :: Version mismatch detected. Cloud has higher version, Skipping "
            "resolution.");
        return Finish(false); // without an answer the saved game stays as it is, and never opens
    }
    const bool cloudWins = result.WinningSource == Source::Cloud;
    resolve({cloudWins ? original.fileName : unmerged.fileName, WriteRecord(result.ResolvedData)});
    SocialPlatformsUtils::Log("GooglePlayCloudSave :: Conflict resolved with merged data");
}

ConflictResolutionResult GooglePlayCloudSave::ManualConflictResolution(const Data& cloudData, const Data& localData)
{
    ConflictResolutionResult result =
        m_conflictManager.ResolveConflict(cloudData, localData, {"GooglePlayCloudSave", m_platform.GetUserID()});
    // Stays set once set: a later comparison that finds no higher version doesn't lift the ban.
    m_isCloudVersionHigher |= result.IsCloudVersionHigher;
    return result;
}

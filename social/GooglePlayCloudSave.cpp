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

void GooglePlayCloudSave::SaveProgressToCloud(GameSaveData data, Callback<bool> answer)
{
    if (IsRefused("SaveProgressToCloud", "Cloud has higher version. Skipping save.", "Not logged in",
                  "One save was already in progress")) {
        if (m_cloudOperation == CloudOperation::Save)
            m_newer = std::move(data);
        return answer(false);
    }
    data.SaveVersion = Application::GetApplicationVersion();
    Open(CloudOperation::Save, std::move(answer), [this, data] {
        m_service.ReadBinaryData(FILE_NAME_FOR_SAVE_DATA, [=, this](bool success, const std::string& saved) {
            if (success)
                SaveOver(SocialPlatformsUtils::ParseFromBytes(saved), data);
            else
                Finish(false);
        });
    });
}

void GooglePlayCloudSave::SaveOver(const Data& cloud, const GameSaveData& data)
{
    const ConflictResolutionResult result = ManualConflictResolution(cloud, data);
    if (result.IsCloudVersionHigher)
        return Finish(false);
    if (result.WinningSource == Source::Cloud) {
        Finish(false);
        return SocialPlatformEvents::OnCloudSaveConflictResolvedWithCloud.Raise();
    }
    m_service.CommitUpdate(FILE_NAME_FOR_SAVE_DATA, WriteRecord(result.ResolvedData), [this](const bool& success) {
        if (!success)
            SocialPlatformsUtils::Log("GooglePlayCloudSave :: Failed to commit data to cloud with status False");
        Finish(success);
    });
}

void GooglePlayCloudSave::LoadProgressFromCloud(Callback<const Data&> answer)
{
    m_newer.reset(); // it may be of who played here before
    if (IsRefused("LoadProgressFromCloud", "Cloud has higher version. Skipping load data.", nullptr,
                  "One cloud operation was already in progress"))
        return answer({});
    Open(
        CloudOperation::Load, [answer](bool) { answer({}); },
        [this, answer] {
            m_service.ReadBinaryData(FILE_NAME_FOR_SAVE_DATA, [this, answer](bool success, const std::string& saved) {
                if (success)
                    m_finished = [answer, data = SocialPlatformsUtils::ParseFromBytes(saved)](bool) { answer(data); };
                Finish(success);
            });
        });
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
    m_service.Open(FILE_NAME_FOR_SAVE_DATA, {this, &GooglePlayCloudSave::TakeConflict},
                   [this, opened](const bool& success) {
                       if (success)
                           opened();
                       else
                           Finish(false);
                   });
}

void GooglePlayCloudSave::Finish(bool success)
{
    m_cloudOperation = CloudOperation::None;
    const Data newer = std::exchange(m_newer, {});
    std::exchange(m_finished, {})(success);
    if (success && newer && m_cloudOperation == CloudOperation::None) // the player may have left, and save no more
        SaveProgressToCloud(*newer, {});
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
    m_isCloudVersionHigher |= result.IsCloudVersionHigher;
    return result;
}

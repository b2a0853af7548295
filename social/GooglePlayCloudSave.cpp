#include "social/GooglePlayCloudSave.h"

#include "boot/Digests.h"
#include "engine/fields/Records.h"
#include "platform/Network.h"
#include "savedata/SdkBuckets.h"
#include "social/GooglePlayPlatform.h"
#include "social/SocialPlatformEvents.h"
#include "social/SocialPlatformsUtils.h"

#include <algorithm>

using Source = ConflictResolutionSource;

namespace {

// By player: a digest of the state in which this device and the cloud were alike.
constexpr const char* LAST_EXCHANGE = "LAST_EXCHANGE";
// The same of what this device has sent last: it may have arrived though nobody was there to hear it.
constexpr const char* LAST_UPLOAD = "LAST_UPLOAD";

std::string Known(const char* key)
{
    return BucketSocialPlatforms::GetBucket().GetString(key, {}, GooglePlayCloudSave::Holder());
}

void Know(const char* key, const std::string& digest)
{
    if (digest == Known(key))
        return;
    BucketSocialPlatforms::GetBucket().SetString(key, digest, GooglePlayCloudSave::Holder());
    SaveDataManager::Current().Save(false);
}

// What the game counts and numbers by itself when it starts, or a class does. It is nothing that the player has done.
constexpr const char* ByItself[] = {
    "number_of_game_boots",          "previous_session_id",  "LEVEL_ATTEMPT_", "CURRENT_CLIENT_ID", "current_level_",
    "last_active_progress_manager_", "last_stage_completed", "level_seq_id",   "stage_seq_id",      "milestone"};

// The same for two states between which the player has done nothing.
std::string DigestOf(const GameSaveData& data)
{
    std::string all;
    for (const auto& [bucket, text] : data.StringValues) {
        JsonTable table = JsonSerializer::JsonDecodeTable(text).value_or(JsonTable());
        std::erase_if(table, [](const auto& entry) {
            return std::ranges::any_of(ByItself, [&](const char* key) { return entry.first.starts_with(key); });
        });
        all.append(bucket).append(JsonSerializer::JsonEncode(table));
    }
    return Encryption::CalculateMD5Hash(all);
}

} // namespace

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
        if (m_cloudHasWon)
            GiveWayToCloud();
        else
            m_service.ReadBinaryData(FILE_NAME_FOR_SAVE_DATA, [this, data](bool success, const std::string& saved) {
                if (success)
                    SaveOver(saved, data);
                else
                    Finish(false);
            });
    });
}

void GooglePlayCloudSave::SaveOver(const std::string& saved, const GameSaveData& data)
{
    if (!saved.empty() && saved != m_lastSeen
        && ManualConflictResolution(SocialPlatformsUtils::ParseFromBytes(saved), data).WinningSource == Source::Cloud)
        return GiveWayToCloud();
    const std::string bytes = WriteRecord(data);
    SetHolder(m_platform.GetUserID());
    Know(LAST_UPLOAD, DigestOf(data));
    m_service.CommitUpdate(FILE_NAME_FOR_SAVE_DATA, bytes, [this, bytes, data](const bool& success) {
        if (success)
            m_lastSeen = bytes;
        else
            Know(LAST_UPLOAD, "");
        if (success && Network::IsReachable()) // or it only waits on this device
            RememberExchange(data);
        if (!success)
            SocialPlatformsUtils::Log("GooglePlayCloudSave :: Failed to commit data to cloud with status False");
        Finish(success);
    });
}

void GooglePlayCloudSave::GiveWayToCloud()
{
    Finish(false);
    if (!m_isCloudVersionHigher)
        SocialPlatformEvents::OnCloudSaveConflictResolvedWithCloud.Raise();
}

void GooglePlayCloudSave::LoadProgressFromCloud(Callback<const Data&> answer)
{
    if (IsRefused("LoadProgressFromCloud", "Cloud has higher version. Skipping load data.", nullptr,
                  "One cloud operation was already in progress"))
        return answer({});
    m_lastSeen.reset();
    Open(
        CloudOperation::Load, [answer](bool) { answer({}); },
        [this, answer] {
            m_service.ReadBinaryData(FILE_NAME_FOR_SAVE_DATA, [this, answer](bool success, const std::string& saved) {
                if (success) {
                    m_lastSeen = saved;
                    m_finished = [answer, data = SocialPlatformsUtils::ParseFromBytes(saved)](bool) { answer(data); };
                }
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
    m_cloudHasWon = false;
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
    const Data local = SocialPlatformsUtils::ParseFromBytes(unmerged.bytes);
    if (local && Known(LAST_UPLOAD) == DigestOf(*local)) { // it never arrived
        Know(LAST_UPLOAD, "");
        Know(LAST_EXCHANGE, "");
    }
    const ConflictResolutionResult result = ManualConflictResolution(cloud, local);
    if (result.IsCloudVersionHigher) {
        SocialPlatformsUtils::Log(
            "GooglePlayCloudSave :: Version mismatch detected. Cloud has higher version, Skipping "
            "resolution.");
        return Finish(false); // without an answer the saved game stays as it is, and never opens
    }
    const bool cloudWins = result.WinningSource == Source::Cloud;
    m_cloudHasWon = cloudWins && m_cloudOperation == CloudOperation::Save;
    resolve({cloudWins ? original.fileName : unmerged.fileName, WriteRecord(result.ResolvedData)});
    SocialPlatformsUtils::Log("GooglePlayCloudSave :: Conflict resolved with merged data");
}

ConflictResolutionResult GooglePlayCloudSave::ManualConflictResolution(const Data& cloudData, const Data& localData)
{
    ConflictResolutionResult result =
        m_conflictManager.ResolveConflict(cloudData, localData, {"GooglePlayCloudSave", m_platform.GetUserID()});
    m_isCloudVersionHigher |= result.IsCloudVersionHigher;
    if (result.WinningSource == Source::Local && cloudData) {
        const std::string local = DigestOf(*localData), theirs = DigestOf(*cloudData);
        const bool isUntouched = local == Known(LAST_EXCHANGE) || local == Known(LAST_UPLOAD);
        if (isUntouched && local != theirs && theirs != Known(LAST_EXCHANGE))
            result = {*cloudData, Source::Cloud, "Nothing was done on this device since both were alike."};
    }
    return result;
}

std::string GooglePlayCloudSave::Holder()
{
    return BucketSocialPlatforms::GetBucket().GetString(SAVED_GAME_PLAYER);
}

void GooglePlayCloudSave::SetHolder(const std::string& player)
{
    if (player == Holder())
        return;
    BucketSocialPlatforms::GetBucket().SetString(SAVED_GAME_PLAYER, player);
    SaveDataManager::Current().Save(false);
}

void GooglePlayCloudSave::RememberExchange(const GameSaveData& data)
{
    Know(LAST_EXCHANGE, DigestOf(data));
}

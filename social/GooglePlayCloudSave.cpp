#include "social/GooglePlayCloudSave.h"

#include "boot/Digests.h"
#include "engine/fields/Records.h"
#include "platform/Network.h"
#include "savedata/SdkBuckets.h"
#include "social/GooglePlayPlatform.h"
#include "social/SocialPlatformEvents.h"
#include "social/SocialPlatformsUtils.h"

using Source = ConflictResolutionSource;

namespace {

// By player: a digest of the state in which this device and the cloud were alike.
constexpr const char* LAST_EXCHANGE = "LAST_EXCHANGE";
// The same of the bytes, if it was this device that wrote them.
constexpr const char* LAST_UPLOAD = "LAST_UPLOAD";

std::string LastExchange()
{
    return BucketSocialPlatforms::GetBucket().GetString(LAST_EXCHANGE, {}, GooglePlayCloudSave::Holder());
}

// The same for two states between which the player has done nothing: starts are counted, and what begins has a number.
std::string DigestOf(const GameSaveData& data)
{
    std::string all;
    for (const auto& [bucket, text] : data.StringValues) {
        JsonTable table = JsonSerializer::JsonDecodeTable(text).value_or(JsonTable());
        std::erase_if(table, [](const auto& entry) {
            return entry.first == "number_of_game_boots" || entry.first.starts_with("previous_session_id");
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
    m_service.CommitUpdate(FILE_NAME_FOR_SAVE_DATA, bytes, [this, bytes, data](const bool& success) {
        if (success) {
            m_lastSeen = bytes;
            SetHolder(m_platform.GetUserID());
        }
        if (success && Network::IsReachable()) // or it only waits on this device
            RememberExchange(data, bytes);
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
    BucketSocialPlatforms& known = BucketSocialPlatforms::GetBucket();
    if (known.GetString(LAST_UPLOAD) == Encryption::CalculateMD5Hash(unmerged.bytes)) // it never arrived
        known.SetString(LAST_EXCHANGE, "", Holder());
    const ConflictResolutionResult result = ManualConflictResolution(
        SocialPlatformsUtils::ParseFromBytes(original.bytes), SocialPlatformsUtils::ParseFromBytes(unmerged.bytes));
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
        const std::string local = DigestOf(*localData);
        if (local == LastExchange() && local != DigestOf(*cloudData))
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
    BucketSocialPlatforms::GetBucket().SetString(SAVED_GAME_PLAYER, player);
}

void GooglePlayCloudSave::RememberExchange(const GameSaveData& data, const std::string& uploaded)
{
    const std::string digest = DigestOf(data);
    if (digest == LastExchange())
        return;
    BucketSocialPlatforms::GetBucket().SetString(LAST_EXCHANGE, digest, Holder());
    BucketSocialPlatforms::GetBucket().SetString(LAST_UPLOAD, Encryption::CalculateMD5Hash(uploaded));
    SaveDataManager::Current().Save(false);
}

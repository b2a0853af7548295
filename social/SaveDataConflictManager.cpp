#include "social/SaveDataConflictManager.h"

#include "boot/CoreServices.h"
#include "boot/Digests.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/core/StackTrace.h"
#include "savedata/SdkBuckets.h"
#include "social/SocialPlatformEvents.h"
#include "social/SocialPlatformsUtils.h"
#include "toolkit/popups/CoreUI.h"

#include <algorithm>

namespace {

using Source = ConflictResolutionSource;

void LogDetail(const std::string& text)
{
    if (QXConfig::SocialPlatforms().m_enableDetailedLogging)
        SocialPlatformsUtils::Log(text);
}

void LogSide(const std::string& name, const std::optional<GameSaveData>& save)
{
    LogDetail(save ? name + ": Version=" + save->SaveVersion + ", Buckets=" + std::to_string(save->StringValues.size())
                   : name + ": NULL");
}

const char* Name(Source source)
{
    return source == Source::Cloud ? "Cloud" : "Local";
}

ConflictResolutionResult GetFallBackResult(const GameSaveData& cloudSave, const GameSaveData& localSave)
{
    if (QXConfig::SocialPlatforms().m_fallbackMode == SocialPlatformsConfig::UseCloudData)
        return {cloudSave, Source::Cloud, "Fallback: Using cloud data"};
    return {localSave, Source::Local, "Fallback: Using local data"};
}

std::vector<int> ReadVersion(const char* whose, const std::string& text)
{
    const std::vector<int> version = Application::ParseVersion(text);
    if (version.empty())
        SocialPlatformsUtils::Log(std::string("ResolveConflict - Invalid minimum version string ") + whose + ": "
                                  + text);
    return version;
}

// What the player would miss, by bucket.
JsonTable ValuablesOf(const GameSaveData& save, bool withChoices = true)
{
    JsonTable valuables;
    for (const auto& [key, text] : save.StringValues) {
        const BucketBase* const bucket = SaveDataManager::Current().GetBucketForKey(key);
        JsonTable table = JsonSerializer::JsonDecodeTable(text).value_or(JsonTable());
        std::erase_if(table, [&](const auto& entry) {
            return bucket && (!bucket->IsValuable(entry.first) || (!withChoices && bucket->IsChoice(entry.first)));
        });
        if (!table.empty())
            valuables.emplace(key, std::move(table));
    }
    return valuables;
}

bool IsBegun(const JsonTable& valuables)
{
    return valuables.contains(BucketGameCore::BUCKET_KEY) || valuables.contains(BucketMutationHistory::BUCKET_KEY);
}

// In letters: whatever is won or bought makes a save longer, and a choice takes the place of another.
std::size_t CountGains(const GameSaveData& save)
{
    return JsonSerializer::JsonEncode(ValuablesOf(save, false)).size();
}

constexpr std::string_view News = BucketGameCore::NewsOfKey; // by device

// A copy to look into.
std::unique_ptr<BucketGameCore> CoreOf(const GameSaveData& save)
{
    auto core = std::make_unique<BucketGameCore>();
    if (const auto text = save.StringValues.find(core->GetBucketKey()); text != save.StringValues.end())
        core->FromJson(text->second);
    return core;
}

bool HasNews(const GameSaveData& save, const GameSaveData& other)
{
    const auto core = CoreOf(save), known = CoreOf(other);
    const std::vector<std::string> devices = core->GetSubkeys(News);
    if (devices.empty()) // an older version has saved it, and counted none
        return IsBegun(ValuablesOf(save));
    return std::ranges::any_of(devices, [&](const std::string& device) {
        return core->GetInt(News, 0, device) > known->GetInt(News, 0, device);
    });
}

// Who moves to a new phone takes the id of the old one along, and may play on both: then the counts can't tell.
bool MayBothHaveNews(const GameSaveData& cloudSave, const GameSaveData& localSave)
{
    const auto cloud = CoreOf(cloudSave), local = CoreOf(localSave);
    const std::string id = BucketUseStats::InstallId();
    const bool hasCloud = HasNews(cloudSave, localSave), hasLocal = HasNews(localSave, cloudSave);
    return (hasCloud && hasLocal) || cloud->GetInt(News, 0, id) > local->GetInt(News, 0, id)
        || (!hasCloud && !hasLocal
            && cloud->GetString(BucketGameCore::LastNewsKey) != local->GetString(BucketGameCore::LastNewsKey));
}

// This device's save counts as made of the one that it replaces.
void TakeUpNews(BucketGameCore& ours, const GameSaveData& cloudSave)
{
    const auto core = CoreOf(cloudSave);
    for (const std::string& device : core->GetSubkeys(News))
        if (const int count = core->GetInt(News, 0, device); count > ours.GetInt(News, 0, device))
            ours.SetInt(News, count, device);
}

} // namespace

SaveDataConflictManager::SaveDataConflictManager()
    : m_resolver(ConflictResolverRegistry::GetActiveResolver(QXConfig::SocialPlatforms().m_conflictResolverType))
{
    SocialPlatformsUtils::Log("SaveDataConflictManager :: Initialized with strategy 'm_resolver'");
}

ConflictResolutionResult SaveDataConflictManager::ResolveConflict(const std::optional<GameSaveData>& cloudSave,
                                                                  const std::optional<GameSaveData>& localSave,
                                                                  const ConflictContext& context) const
{
    LogSide("Cloud", cloudSave);
    LogSide("Local", localSave);
    if (!cloudSave && !localSave) {
        SocialPlatformsUtils::Log(
            "SaveDataConflictManager :: Received null save data for conflict resolution. Skipping resolution..");
        return {{}, Source::Failed, "Both saves are null. Skipping resolution."};
    }
    if (!cloudSave || !localSave) {
        const Source winner = cloudSave ? Source::Cloud : Source::Local;
        SocialPlatformsUtils::Log(
            std::string("SaveDataConflictManager :: Received null save data for conflict resolution. Going with ")
            + Name(winner) + " save bcz other is null.");
        return {cloudSave ? *cloudSave : *localSave, winner,
                std::string("Go with ") + Name(winner) + " save bcz other is null."};
    }

    if (cloudSave->SaveVersion != localSave->SaveVersion) {
        const std::vector<int> cloud = ReadVersion("Cloud", cloudSave->SaveVersion);
        const std::vector<int> local = ReadVersion("Local", localSave->SaveVersion);
        if (!cloud.empty() && !local.empty() && cloud > local) {
            Riredara::Core->ui->ShowForceUpgradePopup(true);
            ConflictResolutionResult result = AskResolver(*cloudSave, *localSave, context);
            if (result.WinningSource == Source::Cloud)
                result.ResolutionReason = "Cloud save is with newer app version.,";
            result.IsCloudVersionHigher = true;
            return result;
        }
        if (!cloud.empty() && cloud < local)
            SocialPlatformEvents::OnCloudSaveVersionUpgraded.Raise({cloud, *cloudSave, context.PlatformType});
    }
    ConflictResolutionResult result = AskResolver(*cloudSave, *localSave, context);
    if (result.WinningSource == Source::Local) {
        const auto core = CoreOf(*localSave);
        TakeUpNews(*core, *cloudSave);
        result.ResolvedData.StringValues[core->GetBucketKey()] = core->ToJson();
        TakeUpNews(BucketGameCore::GetBucket(), *cloudSave);
    }
    return result;
}

ConflictResolutionResult SaveDataConflictManager::AskResolver(const GameSaveData& cloudSave,
                                                              const GameSaveData& localSave,
                                                              const ConflictContext& context) const
{
    const bool isCloudNewer = MayBothHaveNews(cloudSave, localSave) ? CountGains(cloudSave) > CountGains(localSave)
                                                                    : HasNews(cloudSave, localSave);
    try {
        ConflictResolutionResult result = m_resolver->Resolve(cloudSave, localSave, context);
        if (isCloudNewer && result.WinningSource == Source::Local
            && m_resolver->Resolve(localSave, cloudSave, context).WinningSource == Source::Local) // neither is further
            result = {cloudSave, Source::Cloud, "The cloud has more that is new."};
        LogDetail(std::string("SaveDataConflictManager :: Resolution completed - Winner: ") + Name(result.WinningSource)
                  + ", Reason: " + result.ResolutionReason);
        return result;
    } catch (const std::exception& error) {
        SocialPlatformsUtils::Log(std::string("SaveDataConflictManager :: Strategy failed with error: ") + error.what()
                                  + "\nStack: " + StackTrace());
        const ConflictResolutionResult result = GetFallBackResult(cloudSave, localSave);
        Debugger::Warning(std::string("SaveDataConflictManager :: Using fallback mode: Use")
                              + Name(result.WinningSource) + "Data",
                          SharedSystems::SOCIAL_PLATFORMS);
        return result;
    }
}

GameSaveData SaveDataConflictManager::CountNews(GameSaveData localSave, bool isFromCloud)
{
    const JsonTable valuables = ValuablesOf(localSave);
    const std::string digest = Encryption::CalculateMD5Hash(JsonSerializer::JsonEncode(valuables));
    if (!IsBegun(valuables) || digest == BucketGameCore::LastNews())
        return localSave;
    BucketGameCore::SetLastNews(digest);
    if (!isFromCloud)
        BucketGameCore::IncrementAndSetNewsOf(BucketUseStats::InstallId(), 1);
    SaveDataManager::Current().Save(false); // before anybody hears of it
    localSave.StringValues[BucketGameCore::BUCKET_KEY] = BucketGameCore::GetBucket().ToJson();
    return localSave;
}

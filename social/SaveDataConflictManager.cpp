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
JsonTable ValuablesOf(const GameSaveData& save)
{
    JsonTable valuables;
    for (const auto& [key, text] : save.StringValues) {
        const BucketBase* const bucket = SaveDataManager::Current().GetBucketForKey(key);
        JsonTable table = JsonSerializer::JsonDecodeTable(text).value_or(JsonTable());
        std::erase_if(table, [&](const auto& entry) { return bucket && !bucket->IsValuable(entry.first); });
        if (!table.empty())
            valuables.emplace(key, std::move(table));
    }
    return valuables;
}

std::string DigestOf(const JsonTable& valuables)
{
    return Encryption::CalculateMD5Hash(JsonSerializer::JsonEncode(valuables));
}

std::vector<std::string> KnownSaves()
{
    return BucketSocialPlatforms::GetKnownSaves(BucketSocialPlatforms::SavedGamePlayer());
}

constexpr const char* WithoutNetwork = "-"; // among the known saves: those behind it were saved like that

bool HasNews(const GameSaveData& save, const std::vector<std::string>& known)
{
    const JsonTable valuables = ValuablesOf(save);
    const bool isBegun =
        valuables.contains(BucketGameCore::BUCKET_KEY) || valuables.contains(BucketMutationHistory::BUCKET_KEY);
    return isBegun && !std::ranges::count(known, DigestOf(valuables));
}

// A purchase is one, and a choice is none.
std::size_t CountBookings(const GameSaveData& save)
{
    const auto ledger = save.StringValues.find(BucketMutationHistory::BUCKET_KEY);
    return ledger == save.StringValues.end()
        ? 0
        : JsonSerializer::JsonDecodeTable(ledger->second).value_or(JsonTable()).size();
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
    return AskResolver(*cloudSave, *localSave, context);
}

ConflictResolutionResult SaveDataConflictManager::AskResolver(const GameSaveData& cloudSave,
                                                              const GameSaveData& localSave,
                                                              const ConflictContext& context) const
{
    const std::vector<std::string> known = KnownSaves();
    const std::vector arrived(known.begin(),
                              context.IsLocalUnmerged ? std::ranges::find(known, WithoutNetwork) : known.end());
    const bool isCloudNewer = HasNews(cloudSave, known)
        && (!HasNews(localSave, arrived) || CountBookings(cloudSave) > CountBookings(localSave));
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

void SaveDataConflictManager::Remember(const GameSaveData& cloudSave, const GameSaveData& localSave, bool isCopy)
{
    const std::vector<std::string> before = KnownSaves();
    std::vector known = isCopy ? before : std::vector{DigestOf(ValuablesOf(cloudSave))};
    if (isCopy && !std::ranges::count(known, WithoutNetwork))
        known.push_back(WithoutNetwork);
    if (const std::string local = DigestOf(ValuablesOf(localSave)); known.empty() || known.back() != local)
        known.push_back(local);
    if (known == before)
        return;
    BucketSocialPlatforms::SetKnownSaves(BucketSocialPlatforms::SavedGamePlayer(), known);
    SaveDataManager::Current().Save(false);
}

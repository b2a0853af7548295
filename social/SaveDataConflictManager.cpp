/*
 * Decides which of two saves goes on, the cloud's or the local one. ResolveConflict deals with
 * absent saves and differing versions, then AskResolver lets the configured resolver choose and
 * corrects the choice by descent: a save carries a string of short state names, newest last, that
 * tells what it was made of. A local save that wins against a cloud save gets the names of both
 * sides, so that the next comparison recognises it as the successor. NameState adds the current
 * state's name to a local save.
 */
#include "social/SaveDataConflictManager.h"

#include "boot/CoreServices.h"
#include "boot/Digests.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "economy/MutationHistoryManager.h"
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
    // Versions compare number by number, so {1, 10} is above {1, 9}, which a comparison of the
    // texts would get wrong. An empty result means unreadable.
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
        // Entries under a key without a known bucket are all kept, as there is nothing to ask
        // about them.
        std::erase_if(table, [&](const auto& entry) {
            return bucket && (!bucket->IsValuable(entry.first) || (!withChoices && bucket->IsChoice(entry.first)));
        });
        // StatesOf takes the mere presence of a key as a sign that the save has been begun, so
        // empty tables must stay out.
        if (!table.empty())
            valuables.emplace(key, std::move(table));
    }
    return valuables;
}

// How much was won or bought: things first, in letters, for each makes a save longer and a choice takes the place of
// another; then coins. The letters of the ledger tell nothing: a wage has a record of its own only if it was paid at a
// start.
std::pair<std::size_t, std::int64_t> CountGains(const GameSaveData& save)
{
    JsonTable valuables = ValuablesOf(save, false);
    std::int64_t coins = 0;
    // The ledger is taken out before the length is measured, and counted in coins instead. Its
    // value is sure to be a table, because ValuablesOf puts in nothing else.
    if (const auto ledger = valuables.extract(BucketMutationHistory::BUCKET_KEY))
        for (const auto& [key, record] : *ledger.mapped().As<JsonTable>()) {
            MutationHistoryManager::Mutation change;
            // Spending counts as zero: gains of 100 and 50 and a cost of 30 make 150.
            if (const auto* const text = record.As<std::string>(); text && ReadRecord(*text, change))
                coins += std::max(change.amount, 0);
        }
    // Pairs compare by length first: 120 letters with no coins beat 118 letters with 5000.
    return {JsonSerializer::JsonEncode(valuables).size(), coins};
}

// A copy to look into.
std::unique_ptr<BucketGameCore> CoreOf(const GameSaveData& save)
{
    auto core = std::make_unique<BucketGameCore>();
    if (const auto text = save.StringValues.find(core->GetBucketKey()); text != save.StringValues.end())
        core->FromJson(text->second);
    return core;
}

// The names stand in one string without separators, 8 letters each, and at most 300 of them are
// kept.
constexpr std::size_t NameLength = 8, MostStates = 300;

// True of one that nobody has begun, too.
bool IsMadeOf(std::string_view states, std::string_view others)
{
    // Looks for the last name of others, the newest. With 24 letters that is the part from 16 on;
    // with none it is empty text, which is found in anything.
    return states.find(others.substr(std::max(others.size(), NameLength) - NameLength)) != states.npos;
}

// The newest of both, each once.
std::string Join(std::string states, const std::string& others)
{
    if (!IsMadeOf(states, others))
        for (std::size_t at = 0; at < others.size(); at += NameLength)
            if (const std::string other = others.substr(at, NameLength); !IsMadeOf(states, other))
                states += other;
    // Cuts from the front, where the oldest are: 301 names are 2408 letters, so the first 8 go. Up
    // to 2400 the offset is 0.
    return states.substr(std::max(states.size(), MostStates * NameLength) - MostStates * NameLength);
}

// What the save was made of, if those of another one went into it too, and what it is itself.
std::string StatesOf(const GameSaveData& save, const std::string& others = {})
{
    const JsonTable valuables = ValuablesOf(save);
    if (!valuables.contains(BucketGameCore::BUCKET_KEY) && !valuables.contains(BucketMutationHistory::BUCKET_KEY))
        return {}; // not begun
    const std::string states = Join(CoreOf(save)->GetString(BucketGameCore::StatesKey), others);
    std::string state = JsonSerializer::JsonEncode(valuables);
    // A name that is in the chain but not at its end is hashed again. Example: own names A B and
    // others A C join to A B C; the save hashes to B, which is hashed on to a new D, and A B C D
    // counts as made of both. If the name is already last, nothing is added.
    do
        state = Encryption::CalculateMD5Hash(state).substr(0, NameLength);
    while (IsMadeOf(states, state) && !states.ends_with(state)); // he has returned to it: that is news, too
    return Join(states, state);
}

GameSaveData WithStates(GameSaveData save, const std::string& states, int news)
{
    const auto core = CoreOf(save);
    core->SetString(BucketGameCore::StatesKey, states);
    core->SetInt(BucketGameCore::NewsKey, news);
    save.StringValues[core->GetBucketKey()] = core->ToJson();
    return save;
}

// What this device plays on was made of them. The disk has that before anybody hears of it.
void Remember(const std::string& states)
{
    const std::string known = BucketGameCore::States(), all = Join(known, states);
    if (all == known)
        return;
    BucketGameCore::SetStates(all);
    SaveDataManager::Current().Save(false);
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
            // The saves are still compared, but the result is marked below, and
            // GooglePlayCloudSave then neither commits nor resolves.
            ConflictResolutionResult result = AskResolver(*cloudSave, *localSave, context);
            if (result.WinningSource == Source::Cloud)
                result.ResolutionReason = "Cloud save is with newer app version.,";
            result.IsCloudVersionHigher = true;
            return result;
        }
        // An unreadable local version is an empty list, and no list is below that, so it needs no
        // check of its own.
        if (!cloud.empty() && cloud < local)
            SocialPlatformEvents::OnCloudSaveVersionUpgraded.Raise({cloud, *cloudSave, context.PlatformType});
    }
    ConflictResolutionResult result = AskResolver(*cloudSave, *localSave, context);
    if (result.WinningSource == Source::Local) {
        const std::string cloud = StatesOf(*cloudSave), local = StatesOf(*localSave);
        const std::string states = StatesOf(*localSave, cloud);
        if (IsMadeOf(BucketGameCore::States(), local)) // else it waits since before a new installation
            Remember(states);
        // With 4 in the cloud this becomes 5 if the cloud's names lack the newest local state, and
        // stays 4 if they have it.
        const int news = CoreOf(*cloudSave)->GetInt(BucketGameCore::NewsKey) + !IsMadeOf(cloud, local);
        result.ResolvedData = WithStates(result.ResolvedData, states, news);
    }
    return result;
}

ConflictResolutionResult SaveDataConflictManager::AskResolver(const GameSaveData& cloudSave,
                                                              const GameSaveData& localSave,
                                                              const ConflictContext& context) const
{
    try {
        ConflictResolutionResult result = m_resolver->Resolve(cloudSave, localSave, context);
        const std::string cloud = StatesOf(cloudSave), local = StatesOf(localSave);
        // The local save already contains the cloud's newest state, so it wins whatever the
        // resolver said.
        if (IsMadeOf(local, cloud)) {
            if (result.WinningSource == Source::Cloud)
                result = {localSave, Source::Local, "Local save was made of the cloud's."};
        } else if (result.WinningSource == Source::Local
                   && (IsMadeOf(cloud, local)
                       || (CountGains(cloudSave) > CountGains(localSave)
                           && m_resolver->Resolve(localSave, cloudSave, context).WinningSource == Source::Local))) {
            // Two cases lead here. Either the cloud save was made of the local one and is its
            // successor, or neither descends from the other, the cloud has gained more, and the
            // resolver picked the second argument even with the sides exchanged, so its choice
            // said nothing about the saves.
            result = {cloudSave, Source::Cloud, "Cloud save has more that is new."};
        }
        LogDetail(std::string("SaveDataConflictManager :: Resolution completed - Winner: ") + Name(result.WinningSource)
                  + ", Reason: " + result.ResolutionReason);
        return result;
    } catch (const std::exception& error) {
        SocialPlatformsUtils::Log(std::string("SaveDataConflictManager :: Strategy failed with error: ") + error.what()
                                  + "\nStack: " + StackTrace());
        // Exceptions of the resolver and of the state comparison both end here. A higher cloud
        // version is still marked, since the caller sets that on whatever comes back.
        const ConflictResolutionResult result = GetFallBackResult(cloudSave, localSave);
        Debugger::Warning(std::string("SaveDataConflictManager :: Using fallback mode: Use")
                              + Name(result.WinningSource) + "Data",
                          SharedSystems::SOCIAL_PLATFORMS);
        return result;
    }
}

// The device remembers the names before the copy leaves, so ResolveConflict can later tell that it
// plays on this save. The argument stays as it was; the returned copy is the one to pass on.
GameSaveData SaveDataConflictManager::NameState(const GameSaveData& localSave)
{
    const std::string states = StatesOf(localSave);
    Remember(states);
    return WithStates(localSave, states, BucketGameCore::GetNews(1));
}

/*
 * Decides between a cloud save and a local one by reading a single bucket out of each and
 * comparing what it holds. A bucket that can't be parsed doesn't stop the decision: the helpers
 * catch the exception and put zeros in its place. Both resolvers return a copy of the whole
 * winning save with a reason, and never mix the two. The registry maps type names to shared
 * resolvers and falls back to the one for the highest level.
 */
#include "social/ConflictResolvers.h"

#include "savedata/SdkBuckets.h"
#include "social/SocialPlatformsUtils.h"

#include <stdexcept>

using namespace QXSocialPlatforms::ConflictResolution;

namespace {

// A copy of one bucket of a save, to look into; empty if the save has none.
template <class T> std::unique_ptr<T> CreateNewBucketInstance(const GameSaveData& save)
{
    auto bucket = std::make_unique<T>();
    const auto text = save.StringValues.find(T::BUCKET_KEY);
    // A missing bucket is no error and leaves the new one as it was made; only a text that can't
    // be read throws, and both callers catch that.
    if (text != save.StringValues.end() && !bucket->FromJson(text->second))
        throw std::runtime_error(std::string(T::BUCKET_KEY) + " holds no table");
    return bucket;
}

// The default comparison goes by the order of the members, so level must stay before stage: (3, 1)
// is higher than (2, 9).
struct Place {
    int level = 0, stage = 0;
    auto operator<=>(const Place&) const = default;
    std::string Text() const { return "(" + std::to_string(level) + ", " + std::to_string(stage) + ")"; }
};

Place FindPlace(const GameSaveData& save)
{
    try {
        const auto bucket = CreateNewBucketInstance<BucketGameCore>(save);
        return {bucket->GetInt(BucketGameCore::ProgressManagerLevelIndexKey),
                bucket->GetInt(BucketGameCore::ProgressManagerStageIndexKey)};
    } catch (const std::exception&) {
        Debugger::Warning("HighestLevelResolver :: Failed to parse level from bucket", SharedSystems::SOCIAL_PLATFORMS);
        // This is (0, 0), so an unreadable save loses to one with any higher place.
        return {};
    }
}

std::int64_t FindPlaytime(const GameSaveData& save)
{
    try {
        return CreateNewBucketInstance<BucketUseStats>(save)->GetLong(BucketUseStats::InstallTimeKey);
    } catch (const std::exception& error) {
        Debugger::Error(std::string("Failed to get playtime from bucket: ") + error.what());
        return 0;
    }
}

} // namespace

ConflictResolutionResult HighestLevelResolver::Resolve(const GameSaveData& cloudSave, const GameSaveData& localSave,
                                                       const ConflictContext&)
{
    const Place cloud = FindPlace(cloudSave), local = FindPlace(localSave);
    SocialPlatformsUtils::Log("HighestLevelResolver :: Cloud Level=" + std::to_string(cloud.level)
                              + ", Local Level=" + std::to_string(local.level));
    // A tie goes to this device: (5, 2) on both sides keeps the local save, while (5, 3) in the
    // cloud wins over it.
    if (local >= cloud)
        return {localSave, ConflictResolutionSource::Local,
                "Local progress (" + local.Text() + ") is higher than or equal to cloud."};
    return {cloudSave, ConflictResolutionSource::Cloud, "Cloud progress (" + cloud.Text() + ") is higher than Local."};
}

ConflictResolutionResult HighestPlaytimeResolver::Resolve(const GameSaveData& cloudSave, const GameSaveData& localSave,
                                                          const ConflictContext&)
{
    // Strictly less, so the local save also stays when neither bucket can be parsed and both count
    // as 0.
    if (FindPlaytime(localSave) < FindPlaytime(cloudSave))
        return {cloudSave, ConflictResolutionSource::Cloud, "Cloud save has higher playtime"};
    return {localSave, ConflictResolutionSource::Local, "Local save has higher playtime"};
}

std::map<std::string, ConflictResolverRegistry::Resolver>& ConflictResolverRegistry::Registered()
{
    // Made at the first call, so Register works even while other static objects are being set up,
    // and the two built-in resolvers are there before it adds or replaces one.
    static std::map<std::string, Resolver> resolvers{
        {FullTypeName<HighestLevelResolver>(), std::make_shared<HighestLevelResolver>()},
        {FullTypeName<HighestPlaytimeResolver>(), std::make_shared<HighestPlaytimeResolver>()}};
    return resolvers;
}

ConflictResolverRegistry::Resolver ConflictResolverRegistry::GetActiveResolver(const std::string& typeName)
{
    if (typeName.empty())
        Debugger::Warning(
            "ConflictResolverRegistry :: No resolver type selected in config, using HighestLevelResolver");
    const auto found = Registered().find(typeName);
    // An unknown name ends here, and so does an empty one unless something is registered under it.
    // The fallback is a new object, not the registered one.
    if (found == Registered().end())
        return std::make_shared<HighestLevelResolver>();
    SocialPlatformsUtils::Log("ConflictResolverRegistry :: Registered resolver '" + typeName + "'");
    return found->second;
}

#pragma once

#include "boot/MonoSingleton.h"
#include "social/GameSaveData.h"

#include <memory>

namespace QXSocialPlatforms::ConflictResolution {

// Says which of two saves the player would miss more.
class ISaveDataConflictResolver {
public:
    virtual ~ISaveDataConflictResolver() = default;
    virtual ConflictResolutionResult Resolve(const GameSaveData& cloudSave, const GameSaveData& localSave,
                                             const ConflictContext& context) = 0;
};

// Who has come further. This device, if both are at the same stage.
class HighestLevelResolver : public ISaveDataConflictResolver {
public:
    static constexpr const char* StrategyId = "highest_level";
    static constexpr const char* DisplayName = "Highest Level/Stage Wins";
    ConflictResolutionResult Resolve(const GameSaveData& cloudSave, const GameSaveData& localSave,
                                     const ConflictContext& context) override;
};

// For games that keep their statistics in the cloud. Where they are not, this device always wins.
class HighestPlaytimeResolver : public ISaveDataConflictResolver {
public:
    static constexpr const char* StrategyId = "highest_playtime";
    static constexpr const char* DisplayName = "Highest Playtime Wins";
    ConflictResolutionResult Resolve(const GameSaveData& cloudSave, const GameSaveData& localSave,
                                     const ConflictContext& context) override;
};

} // namespace QXSocialPlatforms::ConflictResolution

// The resolvers that the configuration can choose, by the full names of their types.
class ConflictResolverRegistry {
public:
    using Resolver = std::shared_ptr<QXSocialPlatforms::ConflictResolution::ISaveDataConflictResolver>;

    template <class T> static void Register() { Registered()[FullTypeName<T>()] = std::make_shared<T>(); }
    static bool IsRegistered(const std::string& typeName) { return Registered().contains(typeName); }
    // The one of the highest level, if there is none of that name.
    static Resolver GetActiveResolver(const std::string& typeName);

private:
    static std::map<std::string, Resolver>& Registered();
};

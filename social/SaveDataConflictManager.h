#pragma once

#include "social/ConflictResolvers.h"

// Decides between what the cloud holds and what this device has. A newer version of the game always wins, for this one
// can't know what its save means; the rest is up to the resolver that the configuration names.
class SaveDataConflictManager {
public:
    SaveDataConflictManager();

    ConflictResolutionResult ResolveConflict(const std::optional<GameSaveData>& cloudSave,
                                             const std::optional<GameSaveData>& localSave,
                                             const ConflictContext& context) const;

private:
    ConflictResolutionResult AskResolver(const GameSaveData& cloudSave, const GameSaveData& localSave,
                                         const ConflictContext& context) const;

    ConflictResolverRegistry::Resolver m_resolver;
};

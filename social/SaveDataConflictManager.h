#pragma once

#include "social/ConflictResolvers.h"

// Decides whose state stays, the cloud's or this device's. The first line that is true counts:
//
//     only one of them has any                                      that one
//     one was made of the other                                     the one that was made of it
//     one is further, as the configured resolver sees it            the further one
//     more was won or bought in the cloud's                         the cloud
//     otherwise                                                     this device
//
// A state is what was won, bought or chosen. A class that has merely begun makes no new one: it is not worth an
// evening's shopping. Each save holds short names of the states that it was made of, as a version control system does,
// and whoever stays counts as made of the other one as well. So it doesn't matter which device has made them, and when
// they have reached the cloud.
//
// What a newer version of the game has saved is never written over: this device's state waits for the update.
class SaveDataConflictManager {
public:
    SaveDataConflictManager();

    ConflictResolutionResult ResolveConflict(const std::optional<GameSaveData>& cloudSave,
                                             const std::optional<GameSaveData>& localSave,
                                             const ConflictContext& context) const;

    // This device's save with the name of its state, which the device remembers.
    static GameSaveData NameState(const GameSaveData& localSave);

private:
    ConflictResolutionResult AskResolver(const GameSaveData& cloudSave, const GameSaveData& localSave,
                                         const ConflictContext& context) const;

    ConflictResolverRegistry::Resolver m_resolver;
};

#pragma once

#include "social/ConflictResolvers.h"

// Decides whose state stays, the cloud's or this device's. The first line that is true counts:
//
//     only one of them has any                                      that one
//     one is further, as the configured resolver sees it            the further one
//     only the cloud has news                                       the cloud
//     both have, and more was won or bought in the cloud's          the cloud
//     otherwise                                                     this device
//
// News is what was won, bought or chosen, and isn't in the other one. A class that has merely begun is none: it is not
// worth an evening's shopping. Each save holds how much news every device has brought, so that it can tell what it was
// made of, whatever has reached the cloud and when.
//
// What a newer version of the game has saved is never written over: this device's state waits for the update.
class SaveDataConflictManager {
public:
    SaveDataConflictManager();

    ConflictResolutionResult ResolveConflict(const std::optional<GameSaveData>& cloudSave,
                                             const std::optional<GameSaveData>& localSave,
                                             const ConflictContext& context) const;

    // This device's save after its news was counted. What has just come from the cloud is none.
    static GameSaveData CountNews(GameSaveData localSave, bool isFromCloud = false);

private:
    ConflictResolutionResult AskResolver(const GameSaveData& cloudSave, const GameSaveData& localSave,
                                         const ConflictContext& context) const;

    ConflictResolverRegistry::Resolver m_resolver;
};

#pragma once

#include "social/ConflictResolvers.h"

// Decides whose state stays, the cloud's or this device's. The first line that is true counts:
//
//     only one of them has any                                      that one
//     one is further, as the configured resolver sees it            the further one
//     only in the cloud something is new since they were alike      the cloud
//     both have news, and the cloud's ledger more bookings          the cloud
//     otherwise                                                     this device
//
// New is what was won, bought or chosen. A class that has merely begun is not worth an evening's shopping.
//
// What a newer version of the game has saved is never written over: this device's state waits for the update.
class SaveDataConflictManager {
public:
    SaveDataConflictManager();

    ConflictResolutionResult ResolveConflict(const std::optional<GameSaveData>& cloudSave,
                                             const std::optional<GameSaveData>& localSave,
                                             const ConflictContext& context) const;

    // What the cloud has, and what this device makes of it: that may arrive there without a word. Without a network the
    // first is only this device's own copy.
    static void Remember(const GameSaveData& cloudSave, const GameSaveData& localSave, bool isCopy = false);

private:
    ConflictResolutionResult AskResolver(const GameSaveData& cloudSave, const GameSaveData& localSave,
                                         const ConflictContext& context) const;

    ConflictResolverRegistry::Resolver m_resolver;
};

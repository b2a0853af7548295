#pragma once

#include "engine/core/Event.h"

struct VersionUpgradeData;

// What comes from the games service.
struct SocialPlatformEvents {
    static inline Event<> OnLoginCompleted;
    static inline Event<> OnLogoutCompleted; // for other services: this one never signs anybody out
    static inline Event<> OnPlayerChanged; // somebody signed in after the start, and the device holds not his progress
    static inline Event<> OnCompletedAchievementsLoaded; // only if there are new ones

    static inline Event<> OnCloudDataRestored; // the buckets hold what the cloud had
    static inline Event<> OnCloudSaveConflictResolvedWithCloud; // an upload met a better state, and gave up
    static inline Event<const VersionUpgradeData&> OnCloudSaveVersionUpgraded; // a save of an older version turned up
};

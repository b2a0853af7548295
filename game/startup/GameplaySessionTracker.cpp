/*
 * Compares an id made anew by Init with the one stored at the last UpdateBucket, so they differ
 * until play is pressed in this run. Both must be present, or HasRebooted answers false.
 */
#include "game/startup/GameplaySessionTracker.h"

#include "engine/core/Guid.h"
#include "game/records/GameBuckets.h"

void GameplaySessionTracker::Init(const std::string& subkey)
{
    s_currentSessionId = NewGuid();
    s_previousSessionId = BucketGameplay::GetPreviousSessionId(subkey, "");
}

bool GameplaySessionTracker::HasRebooted()
{
    return !s_currentSessionId.empty() && !s_previousSessionId.empty() && s_currentSessionId != s_previousSessionId;
}

void GameplaySessionTracker::UpdateBucket(const std::string& subkey)
{
    s_previousSessionId = s_currentSessionId;
    BucketGameplay::SetPreviousSessionId(subkey, s_currentSessionId);
    SaveDataManager::Current().Save(false); // at once: the game may be stopped while it is played
}

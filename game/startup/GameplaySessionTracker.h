#pragma once

#include <string>

// Tells whether the game was started anew since the player last pressed play.
class GameplaySessionTracker {
public:
    static void Init(const std::string& subkey); // once at the start
    static bool HasRebooted();
    static void UpdateBucket(const std::string& subkey); // play was pressed

private:
    static inline std::string s_currentSessionId;
    static inline std::string s_previousSessionId; // of the last press, perhaps in this session
};

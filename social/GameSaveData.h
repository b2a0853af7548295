#pragma once

#include "boot/Application.h"

#include <boost/describe/class.hpp>

#include <map>
#include <optional>
#include <string>
#include <vector>

// What the cloud holds of a player: the tables of the cloud buckets as texts by bucket, and which version of the game
// has written them. The other maps stand in the stored form and have always been empty.
struct GameSaveData {
    std::map<std::string, int> IntValues;
    std::map<std::string, float> FloatValues;
    std::map<std::string, std::string> StringValues;
    std::map<std::string, bool> BoolValues;
    std::map<std::string, std::vector<std::string>> StringLists;
    std::string SaveVersion = Application::GetApplicationVersion();
};
BOOST_DESCRIBE_STRUCT(GameSaveData, (), (IntValues, FloatValues, StringValues, BoolValues, StringLists, SaveVersion))

enum class ConflictResolutionSource { Cloud, Local, Merged, Failed };

// Which side of a conflict is to stay, and why.
struct ConflictResolutionResult {
    GameSaveData ResolvedData;
    ConflictResolutionSource WinningSource = ConflictResolutionSource::Failed;
    std::string ResolutionReason;
    bool IsCloudVersionHigher = false; // a newer version of the game has written it: this one must not touch it
};

struct ConflictContext {
    std::string PlatformType;
    std::string UserId;
};

struct VersionUpgradeData {
    std::vector<int> OldVersion;
    GameSaveData OldData;
    std::string PlatformType;
};

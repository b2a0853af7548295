#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

// What events tell of the game they come from, at one moment. Events are made everywhere, also by code that lies below
// the parts of the program that know these things; so the boot says how to find them out:
//
//     GameFacts::Source = [] { return GameFacts{.analyticsEnabled = true, .gameId = "lectova"}; };
struct GameFacts {
    bool analyticsEnabled = false;

    std::string gameId;
    std::string appVersion; // with the build number
    std::string sdkVersion;
    std::string platform = "unknown"; // "android", "ios", "mac", "windows"
    std::string backendName;
    std::string adNetworkAppId;

    std::string installMode = "Unknown"; // "Store" and the like, where the system tells
    std::string installerName;
    std::string bundleId;
    bool isTablet = false;
    float screenInches = 0; // across

    std::string country; // the player's
    std::string vendorId;
    bool termsOfUseAccepted = false; // before, schemas don't carry the vendor id
    std::optional<std::string> installId;
    std::optional<std::string> playerId; // once the server has a player
    std::string attributionId;
    std::string segmentId;
    std::string segmentedSessionId;

    // The two pipelines count sessions apart.
    std::string instanceId;
    std::string sessionId;
    std::string schemaSessionId;
    std::string engineSessionId;

    std::optional<std::int64_t> trustedTime; // epoch milliseconds, once a time server has answered
    float utcOffsetHours = 0;

    int level = 0;
    int stage = 0;
    int lastActiveLevel = 0;
    int lastActiveStage = 0;
    bool isStageActive = false;
    std::string levelClientId;
    int levelAttemptCount = 0;

    int bootCount = 0;
    std::int64_t sessionPlayTime = 0; // milliseconds
    std::int64_t sessionAdTime = 0;
    float stageFrameRate = 0;

    enum class Connection { NONE, CELLULAR, WIFI } connection = Connection::NONE;

    // Only while a remote setting asks for them.
    struct Capacity {
        float downloadSpeed = 0;
        int diskMegabytes = 0;
        int memoryMegabytes = 0;
    };
    std::optional<Capacity> capacity;

    inline static std::function<GameFacts()> Source;
    static GameFacts Now() { return Source ? Source() : GameFacts(); }
};

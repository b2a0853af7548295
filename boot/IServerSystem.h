#pragma once

#include <cstdint>
#include <string>

class BaseSchema;
class DeviceSettings;
class SaveDataManager;

// A server behind the game. One of them is the main one, which knows the player; this class is one that knows nobody.
class IServerSystem {
public:
    IServerSystem() = default;
    virtual ~IServerSystem() = default;
    IServerSystem(const IServerSystem&) = delete;
    IServerSystem& operator=(const IServerSystem&) = delete;

    virtual bool IsMainServer() const { return false; }
    virtual bool RemoteBuckets() const { return false; } // it keeps the player's data

    // Once it has been made, in this order. Its buckets load at once.
    virtual void RegisterBuckets(SaveDataManager&) { }
    virtual void Initialise(DeviceSettings&) { }

    virtual std::string GetBackendName() const = 0;
    virtual std::string GetBackendEnvironmentName() const { return {}; }

    virtual bool HasPlayer() const { return false; }
    virtual std::string GetPlayerID() const { return {}; }
    // The group of players whose game is tuned in some way of its own.
    virtual std::string GetGameSegmentName() const { return {}; }
    virtual std::string GetGameSegmentId() const { return {}; }
    virtual std::string GetGameSegmentedSessionId() const { return {}; }

    virtual void UpdateGDPRConsentRecord(const std::string& /*consentID*/, bool /*agreed*/, std::int64_t /*time*/) { }
    virtual void AddCustomAnalyticsParams(BaseSchema&) const { }

    virtual void DoOnApplicationPause(bool /*paused*/) { }
    virtual void DoOnApplicationQuit() { }
};

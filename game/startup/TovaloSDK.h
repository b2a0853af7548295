#pragma once

#include "boot/QXConfig.h"
#include "platform/OutsideServices.h"

#include <functional>
#include <memory>
#include <vector>

class AdsAccess;
class AnalyticsAccess;
class AudioAccess;
class BucketBase;
class CloudSaveServerInterface;
class FirebaseCoreSettingsManager;
class FirebaseManager;
class HapticsAccess;
class IQXAdditionalSystem;
class IServerSystem;
class SaveDataManager;
class IMarketServer;

// What plugs into the start-up: servers, providers and services that the SDK layer takes along, and the buckets of the
// game. They register before the first scene loads; the start-up makes each one when its turn comes, and what it made
// lives as long as the run.
//
//     TovaloSDK::RegisterAdditionalSystem([] { return std::make_unique<LocalPushNotificationsManager>(); });
class TovaloSDK {
public:
    template <class T> using Maker = std::function<std::unique_ptr<T>()>;
    using ServerMaker = std::function<std::unique_ptr<IServerSystem>(FirebaseManager&, RemoteConfiguration&)>;
    using CloudMaker = std::function<std::unique_ptr<CloudSaveServerInterface>(OutsideServices&)>;

    static void RegisterServer(ServerMaker server) { s_registered.servers.push_back(std::move(server)); }
    static void RegisterCloudSaveServerInterface(CloudMaker server)
    {
        s_registered.cloudSaveServers.push_back(std::move(server));
    }
    static void RegisterAdditionalSystem(Maker<IQXAdditionalSystem> system)
    {
        s_registered.additionalSystems.push_back(std::move(system));
    }
    template <class T> static void RegisterProjectBucket()
    {
        s_registered.projectBuckets.push_back([] { return std::make_unique<T>(); });
    }

    // There is one of each; a second is refused, with an error in the log.
    static void RegisterGameSettingsServer(Maker<FirebaseCoreSettingsManager> server)
    {
        RegisterOnly(s_registered.gameSettingsServer, std::move(server), "game settings server");
        CoreConfig::GameSettingsEnabled = true;
    }
    static void RegisterMarketServer(Maker<IMarketServer> server)
    {
        RegisterOnly(s_registered.marketServer, std::move(server), "market server");
    }
    static void RegisterAnalyticsProvider(Maker<AnalyticsAccess> provider)
    {
        RegisterOnly(s_registered.analyticsProvider, std::move(provider), "analytics provider");
    }
    static void RegisterAds(Maker<AdsAccess> ads) { RegisterOnly(s_registered.ads, std::move(ads), "ads manager"); }
    static void RegisterAudio(Maker<AudioAccess> audio)
    {
        RegisterOnly(s_registered.audio, std::move(audio), "audio manager");
    }
    static void RegisterHaptics(Maker<HapticsAccess> haptics)
    {
        RegisterOnly(s_registered.haptics, std::move(haptics), "haptics manager");
    }

    struct Registered {
        std::vector<ServerMaker> servers;
        std::vector<CloudMaker> cloudSaveServers;
        std::vector<Maker<IQXAdditionalSystem>> additionalSystems;
        std::vector<Maker<BucketBase>> projectBuckets;
        Maker<FirebaseCoreSettingsManager> gameSettingsServer;
        Maker<IMarketServer> marketServer;
        Maker<AnalyticsAccess> analyticsProvider;
        Maker<AdsAccess> ads;
        Maker<AudioAccess> audio;
        Maker<HapticsAccess> haptics;
    };
    static const Registered& All() { return s_registered; }
    static void Clear()
    {
        s_registered = {};
        CoreConfig::GameSettingsEnabled = false;
    }

    // Starts the SDK layer; the first scene does that.
    static void Initialise(OutsideServices outside = {});

private:
    template <class T> static void RegisterOnly(Maker<T>& held, Maker<T> offered, const char* kind)
    {
        if (held)
            RefuseSecond(kind);
        else
            held = std::move(offered);
    }
    static void RefuseSecond(const char* kind);

    static inline Registered s_registered;
};

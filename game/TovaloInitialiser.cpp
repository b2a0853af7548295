/*
 * Tells Tovalo what to build and which buckets to keep, then starts it. RegisterBackEnds hands
 * over factories, chosen in part by the QXConfig flags, and the objects are made when those are
 * called. OnCreated adds the game's buckets and initialises Tovalo; it doesn't call
 * RegisterBackEnds itself.
 */
#include "game/TovaloInitialiser.h"

#include "analytics/LocalPushNotificationsManager.h"
#include "boot/LoadingManager.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "boot/TovaloSDK.h"
#include "engine/content/Resources.h"
#include "game/GameBuckets.h"
#include "savedata/SdkBuckets.h"
#include "settings/TilbaGameSettingsManager.h"
#include "settings/TilbaMarketManager.h"
#include "toolkit/AudioManager.h"
#include "toolkit/HapticsManager.h"

using TovaloSDK::Tovalo;

namespace {

// Shared by Register and Unregister, which must name the same entry for the wait to end.
constexpr const char* RemoteConfigKey = "RemoteConfigManager";

void StopWaitingForRemoteConfig()
{
    Riredara::Loading->Unregister(RemoteConfigKey);
}

} // namespace

void TovaloInitialiser::RegisterBackEnds()
{
    Tovalo::RegisterServer([](FirebaseManager& firebase, RemoteConfiguration& remote) {
        auto server = std::make_unique<FirebaseServerManager>(remote, firebase, QXConfig::Core()->IsDevelopment());
        // The settings factories below dereference Riredara::Firebase, so this factory has to run
        // before theirs. The server itself belongs to whoever takes the returned pointer.
        Riredara::Firebase.Initialise(*server);
        // Registered before the callback is attached, so that the entry exists by the time
        // OnSettled takes it away.
        Riredara::Loading->Register(RemoteConfigKey, {});
        server->RemoteConfig().OnSettled += &StopWaitingForRemoteConfig;
        return server;
    });
    if (QXConfig::Firebase().m_handleCoreGameSettings)
        Tovalo::RegisterGameSettingsServer(
            [] { return std::make_unique<FirebaseCoreSettingsManager>(*Riredara::Firebase); });
    // Checked apart from the Firebase flag: with both set, two settings servers are registered,
    // and with neither, none.
    if (QXConfig::Tilba().m_handleCoreGameSettings)
        Tovalo::RegisterGameSettingsServer([] {
            auto settings = std::make_unique<TilbaGameSettingsManager>(*Riredara::Firebase);
            Riredara::TilbaGameSettings.Initialise(*settings);
            return settings;
        });
    if (QXConfig::Tilba().m_handleCoreInAppPurchases)
        Tovalo::RegisterMarketServer([] {
            // Without a cache to read, the market starts from an empty JSON object.
            return std::make_unique<TilbaMarketManager>(SaveDataManager::Current(),
                                                        Resources::Read("Configs/tilba_cache").value_or("{}"));
        });
    Tovalo::RegisterAdditionalSystem(
        [] { return std::make_unique<LocalPushNotificationsManager>(std::make_unique<DesktopNotifications>()); });
    Tovalo::RegisterProjectBucket<PushNotificationsBucket>();
    Tovalo::RegisterAudio([] { return std::make_unique<AudioManager>(); });
    Tovalo::RegisterHaptics([] { return std::make_unique<HapticsManager>(std::make_unique<DesktopHaptics>()); });
}

void TovaloInitialiser::OnCreated()
{
    Tovalo::RegisterProjectBucket<BucketDataSheets>();
    Tovalo::RegisterProjectBucket<BucketProgressReward>();
    Tovalo::RegisterProjectBucket<BucketCosmeticManager>();
    Tovalo::RegisterProjectBucket<BucketGameplaySubmodule>();
    Tovalo::RegisterProjectBucket<BucketGameplay>();
    Tovalo::RegisterProjectBucket<BucketInkora>();
    Tovalo::RegisterProjectBucket<BucketFTUE>();
    Tovalo::RegisterProjectBucket<BucketLeaderboard>();
    Tovalo::RegisterProjectBucket<MigrationCurrencyBucket>();
    // Comes last, so that the buckets above are registered by the time Tovalo starts.
    Tovalo::Initialise();
}

/*
 * Fills the registry of TovaloSDK with makers for back ends and saved-game buckets, then starts
 * the boot. RegisterBackEnds reads the configuration and stores lambdas; OnCreated adds the game's
 * own buckets and hands over to TovaloSDK::Initialise. The lambdas run later, during the start-up,
 * and some reach for services through Riredara, so those services must exist before their turn
 * comes.
 */
#include "game/startup/TovaloInitialiser.h"

#include "ads/AdsManager.h"
#include "ads/fakeads/FakeAdsMediator.h"
#include "ads/mediation/AdsProviderMAX.h"
#include "analytics/pipelines/PublisherAnalytics.h"
#include "analytics/push/LocalPushNotificationsManager.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "crosspromo/integration/AdsProviderCrossPromo.h"
#include "economy/TilbaMarketManager.h"
#include "engine/content/Resources.h"
#include "game/records/BucketServerShop.h"
#include "game/records/GameBuckets.h"
#include "game/startup/TovaloSDK.h"
#include "savedata/SdkBuckets.h"
#include "settings/TilbaGameSettingsManager.h"
#include "social/SocialPlatformServerManager.h"
#include "toolkit/loading/LoadingManager.h"
#include "toolkit/popups/SpecialOfferManager.h"
#include "toolkit/sound/AudioManager.h"
#include "toolkit/touch/HapticsManager.h"

namespace {

// Register and Unregister have to name the same key, or the entry made in RegisterBackEnds would
// stay.
constexpr const char* RemoteConfigKey = "RemoteConfigManager";

void StopWaitingForRemoteConfig()
{
    Riredara::Loading->Unregister(RemoteConfigKey);
}

// Whoever has ads for the game, in the order in which analytics lists them. The settings say who is asked for which.
AdsProviderChecker::Providers MakeAdsProviders()
{
    AdsProviderChecker::Providers providers;
    // Pushed one by one, since an initialiser list would have to copy the unique_ptrs.
    providers.push_back(std::make_unique<AdsProviderCrossPromo>());
    providers.push_back(std::make_unique<AdsProviderMAX>(std::make_unique<FakeAdsMediator>(),
                                                         std::make_unique<DesktopHeaderBidding>()));
    return providers;
}

} // namespace

void TovaloInitialiser::RegisterBackEnds()
{
    TovaloSDK::RegisterServer([](FirebaseManager& firebase, RemoteConfiguration& remote) {
        auto server = std::make_unique<FirebaseServerManager>(remote, firebase, QXConfig::Core()->IsDevelopment());
        // The object keeps its heap address when the unique_ptr is returned, so a reference taken
        // here stays good for as long as the start-up keeps the server.
        Riredara::Firebase.Initialise(*server);
        // Entered before the handler is attached, so that there is an entry to take away whenever
        // the event fires.
        Riredara::Loading->Register(RemoteConfigKey, {});
        server->RemoteConfig().OnSettled += &StopWaitingForRemoteConfig;
        return server;
    });
    if (QXConfig::Firebase().m_handleCoreGameSettings)
        TovaloSDK::RegisterGameSettingsServer(
            [] { return std::make_unique<FirebaseCoreSettingsManager>(*Riredara::Firebase); });
    // With both switches on, the Firebase maker registered above is kept, and this one is refused
    // with an error in the log.
    if (QXConfig::Tilba().m_handleCoreGameSettings)
        TovaloSDK::RegisterGameSettingsServer(
            [] { return std::make_unique<TilbaGameSettingsManager>(*Riredara::Firebase); });
    if (QXConfig::Tilba().m_handleCoreInAppPurchases) {
        TovaloSDK::RegisterMarketServer([] {
            // With no cache among the resources, the market starts from an empty JSON object.
            return std::make_unique<TilbaMarketManager>(SaveDataManager::Current(),
                                                        Resources::Read("Configs/tilba_cache").value_or("{}"));
        });
        // Dereferences Riredara::TilbaMarket when it runs, so the market has to be in place by
        // then; hence it shares the market's switch.
        TovaloSDK::RegisterAdditionalSystem(
            [] { return std::make_unique<SpecialOfferManager>(*Riredara::TilbaMarket); });
    }
    TovaloSDK::RegisterCloudSaveServerInterface([](OutsideServices& outside) {
        return std::make_unique<SocialPlatformServerManager>(*outside.games, *outside.savedGames);
    });
    TovaloSDK::RegisterProjectBucket<BucketSocialPlatforms>();
    if (QXConfig::Analytics().m_enabled)
        TovaloSDK::RegisterAnalyticsProvider([] { return std::make_unique<PublisherAnalytics>(); });
    TovaloSDK::RegisterAdditionalSystem(
        [] { return std::make_unique<LocalPushNotificationsManager>(std::make_unique<DesktopNotifications>()); });
    TovaloSDK::RegisterProjectBucket<PushNotificationsBucket>();
    if (QXConfig::Ads().m_enabled)
        TovaloSDK::RegisterAds([] { return std::make_unique<AdsManager>(MakeAdsProviders()); });
    TovaloSDK::RegisterAudio([] { return std::make_unique<AudioManager>(); });
    TovaloSDK::RegisterHaptics([] { return std::make_unique<HapticsManager>(std::make_unique<DesktopHaptics>()); });
}

void TovaloInitialiser::OnCreated()
{
    TovaloSDK::RegisterProjectBucket<BucketDataSheets>();
    TovaloSDK::RegisterProjectBucket<BucketProgressReward>();
    TovaloSDK::RegisterProjectBucket<BucketCosmeticManager>();
    TovaloSDK::RegisterProjectBucket<BucketGameplaySubmodule>();
    TovaloSDK::RegisterProjectBucket<BucketGameplay>();
    TovaloSDK::RegisterProjectBucket<BucketInkora>();
    TovaloSDK::RegisterProjectBucket<BucketFTUE>();
    TovaloSDK::RegisterProjectBucket<BucketLeaderboard>();
    TovaloSDK::RegisterProjectBucket<BucketProgress>();
    TovaloSDK::RegisterProjectBucket<BucketServerShop>();
    TovaloSDK::RegisterProjectBucket<MigrationCurrencyBucket>();
    // Comes last because Initialise runs the boot manager's Init before it returns, and the
    // buckets have to be registered by then.
    TovaloSDK::Initialise();
}

/*
 * Runs the whole program in a simulated engine, from the first scene or from services a test hands
 * over until the game scene "School" is there, and checks the order of the start-up, what it
 * survives and what it remembers. A test sets `config`, `plugIns` and `outside`, calls Start, and
 * then looks at the log lines in `s_told`, the analytics in `s_reports` and the warnings and
 * errors in `errors`. A further Start in the same test ends the running program properly and
 * begins another on the same data folder, so it finds what the first one stored.
 */
#include "analytics/pipelines/PublisherAnalytics.h"
#include "analytics/vocabulary/AnalyticEvent.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/BaseSchema.h"
#include "analytics/vocabulary/GameFacts.h"
#include "boot/ActionsDispatcher.h"
#include "boot/AdsAccess.h"
#include "boot/Compression.h"
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "boot/IQXAdditionalSystem.h"
#include "boot/IServerSystem.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "economy/BankDataMigrator.h"
#include "economy/BaseBank.h"
#include "economy/IMarketServer.h"
#include "engine/content/Scenes.h"
#include "engine/core/Log.h"
#include "engine/Engine.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"
#include "engine/window/Focus.h"
#include "game/startup/TovaloInitialiser.h"
#include "game/startup/TovaloSDK.h"
#include "kit/AllComponents.h"
#include "platform/Http.h"
#include "platform/Network.h"
#include "savedata/CurrencyUtils.h"
#include "savedata/SdkBuckets.h"
#include "savedata/VendorID.h"
#include "tests/economy/OldServerCache.h"
#include "tests/TempFolder.h"
#include "tests/toolkit/loading/LoadingContent.h"
#include "toolkit/loading/LoadingManager.h"

#include <boost/algorithm/string/join.hpp>
#include <gmock/gmock.h>

#include <optional>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

using Lines = std::vector<std::string>;

Lines s_told; // what the start-up does and whom it tells of what happens, as its log and analytics have it
// Both lists are global because the SDK makes the Listening objects itself through a factory, so a
// test has no object to ask. Start empties them.
Lines s_reports;

struct Listening : AnalyticsAccess {
    void LogEvent(const AnalyticEvent& event) override
    {
        const JsonTable table = event.GetEventHashTable(false);
        // Events without this key are left out, so that `s_told` shows only the stages of the
        // start-up among the log lines.
        if (const auto stage = table.find("sdk_init_stage"); stage != table.end())
            s_told.push_back("started " + *stage->second.As<std::string>());
    }
    void AddEvent(const ClosedSchema& event) override
    {
        std::string report = event.EventName();
        // Adds those of the two values that the event has, which gives for example "sdk_init,
        // events_queue", or the bare name if it has neither.
        for (const char* const key : {Wire.AppActionContext.name, Wire.VeryLongString.name})
            if (const auto value = event.GetRawDataDictionary().find(key); value != event.GetRawDataDictionary().end())
                report += ", " + *value->second.As<std::string>();
        s_reports.push_back(report);
    }
    void LogEventImmediate(const AnalyticEvent& event) override
    {
        LogEvent(event);
        // Marks the line that LogEvent has just added. This counts on the event having a stage,
        // since otherwise the mark would go to whatever line is last.
        s_told.back() += " in vain";
    }
};

// Throws from each of the four hooks, so every place that calls an additional system has to cope
// with it.
struct BrokenSystem : IQXAdditionalSystem {
    void OnBeforeLoading() override { throw std::runtime_error("no such service"); }
    void OnAfterLoading() override { throw std::runtime_error("still no such service"); }
    void OnApplicationPause(bool) override { throw std::runtime_error("nobody there"); }
    void OnApplicationQuit() override { throw std::runtime_error("not even now"); }
};

struct MissingBackEnds : DesktopBackEndServices {
    // Answers before it returns, so the caller must be ready for the answer during its own call.
    void CheckDependencies(Callback<const std::string&> answer) override { answer("UnavailableMissing"); }
};
struct BrokenConnectivity : DesktopConnectivityChecker {
    bool IsConnectedToInternet() override { throw std::runtime_error("no such plug-in"); }
};

// The program from its start to its end, with the content of the game and whatever configuration and services a test
// gives it.
class StartUp : public testing::Test {
protected:
    StartUp()
    {
        // Has to come before any scene is loaded, since "Boot" names its component only by the
        // text of its type.
        ListAllComponents();
        resources.Add("Scenes/Boot", R"({ "components": [ { "type": "TovaloInitialiser" } ] })");
        resources.Add("Scenes/School", "{}");
        AddLoadingScreen(resources);
        for (const char* const document : {"CoreSettings", "AppUpdateSettings", "TilbaGameSettings"})
            resources.Add(std::string("FirebaseConfigs/") + document, "{}");
        resources.Add("Configs/tilba_cache", R"({ "cacheObjects": {} })");
        config.m_loading = {
            .m_enabled = true, .m_sceneToLoad = "Scenes/School.json", .m_showCustomSplashScreen = false};
        config.m_gameplay = {{"QXGameCore.Bank.LocalBank"}, "coin", {}};
        config.m_tilba = {true, true};
        // Hands over a pointer, so a test can still change `config` after this, also between two
        // starts.
        QXConfig::Use(&config);
        Log::SetConsole(false);
        m_listener = Log::AddListener([this](LogKind kind, std::string_view text) { Hear(kind, text); });
    }

    ~StartUp() override
    {
        // Comes first, because the program still needs its configuration, and its log still goes
        // to the listener, while it ends.
        End();
        TovaloSDK::Clear();
        Log::RemoveListener(m_listener);
        Log::SetConsole(true);
        Network::SetSimulated(true);
        QXConfig::Use(nullptr);
    }

    void End()
    {
        if (!engine)
            return;
        Focus::Quit();
        // Turns until the engine says that it is done, so that the handlers for quitting run and
        // can store their data before the engine is destroyed.
        while (engine->Turn()) { }
        engine.reset();
    }

    // Until the game can be played; false if that never comes.
    bool Start()
    {
        // The old program ends before the lists are emptied, so nothing it says on its way out is
        // counted for the new one.
        End();
        TovaloSDK::Clear();
        s_told.clear();
        s_reports.clear();
        errors.clear();
        engine.emplace(Engine::Options{.title = "", .mode = Engine::Mode::Simulated, .dataFolder = m_data / ""});
        // Only if nothing is stored yet. A later run in the same folder has to find its own data,
        // not this.
        if (StoredSettings& store = StoredSettings::Get(); !store.HasKey(BucketCore::BUCKET_KEY))
            store.SetString(BucketCore::BUCKET_KEY, R"({ "TERMS_OF_USE_ACCEPTED": 1 })"); // or they would be asked
        ActionsDispatcher::Initialize();
        // Both are off only while RegisterBackEnds runs, so that it brings no analytics or ads of
        // its own beside those of `plugIns`. They are restored before the SDK starts and reads
        // them.
        const bool hasAnalytics = std::exchange(config.m_analytics.m_enabled, false); // those of the test
        const bool hasAds = std::exchange(config.m_ads.m_enabled, false);
        TovaloInitialiser::RegisterBackEnds();
        config.m_analytics.m_enabled = hasAnalytics;
        config.m_ads.m_enabled = hasAds;
        // Run at each Start, once the engine exists, so they can already write files and stored
        // settings, and before the SDK is initialised, so what they register is there in time.
        for (const auto& plugIn : plugIns)
            plugIn();
        if (outside)
            TovaloSDK::Initialise(std::move(*outside));
        else
            Scenes::Load("Boot");
        // Loading may not exist yet in the first turns, or ever if the start-up fails, so it is
        // checked before it is asked.
        const auto isLoaded = [] { return Riredara::Loading && Riredara::Loading->IsLoaded(); };
        // The limit turns a start-up that gets stuck into a false result instead of an endless
        // loop.
        for (frames = 0; frames < 1000 && !isLoaded(); ++frames)
            engine->Turn();
        // Being loaded is not enough: the scene must be there too.
        return isLoaded() && World::Get().Find("School");
    }

    void Hear(LogKind kind, std::string_view text)
    {
        // Keeps only the part behind the prefix, so "\nCORE :: Bootstrap - InitCore" is noted as
        // "InitCore", and a line about telling somebody as the name of who is told.
        for (const std::string_view step : {"\nCORE :: Bootstrap - ", "\nCORE :: Telling "})
            if (text.starts_with(step))
                s_told.emplace_back(text.substr(step.size()));
        // Warnings are counted as errors too, so a test that expects none also expects no
        // warnings.
        if (kind != LogKind::Message)
            errors.emplace_back(text);
    }

    TestResources resources;
    QXConfig config;
    std::vector<std::function<void()>> plugIns;
    std::optional<OutsideServices> outside; // instead of the usual ones
    std::optional<Engine> engine;
    int frames = 0; // to the game scene
    Lines errors;

private:
    TempFolder m_data;
    int m_listener = 0;
};

} // namespace

TEST_F(StartUp, KeepsItsOrder)
{
    config.m_analytics.m_enabled = config.m_appsflyer.m_enableAppsflyer = config.m_facebook.m_enableFacebook = true;
    plugIns.push_back([] { TovaloSDK::RegisterAnalyticsProvider([] { return std::make_unique<Listening>(); }); });
    const std::string analytics = "(anonymous namespace)::Listening";
    // Used for leaving and for coming back: both tell the same ones in the same order. A name that
    // is listed twice is told twice.
    const Lines pause = {"HighPriorityOnApplicationPause",
                         "ServerTimeManager",
                         "UseStatsManager",
                         "ProgressManager",
                         "AppsFlyerProvider",
                         analytics,
                         analytics,
                         "SaveDataManager",
                         "AdsAccess",
                         "TilbaMarketManager",
                         "TilbaGameSettingsManager",
                         "GDPRManager",
                         "CoreRequestsHandler",
                         "FirebaseServerManager",
                         "FacebookManager",
                         "UseStatsManager",
                         "SpecialOfferManager",
                         "LocalPushNotificationsManager",
                         "LowPriorityOnApplicationPause",
                         "QXSocialFollowPopupManager",
                         "QXAppUpdateManager",
                         "QXConnectivityManager"};
    // The moments build on each other in one program, so they can't be reordered or run alone.
    const struct {
        const char* cause;
        std::function<void()> happen;
        Lines told;
    } Moments[] = {
        {"the program starts",
         [this] {
             EXPECT_TRUE(Start());
             EXPECT_NE(GameFacts::Now().engineSessionId, "");
         },
         {// Analytics hears of what started before it as soon as it can.
          "Init", "InitCore", "InitEventsQueue", "InitSaveDataManager", "InitAnalytics", "started debugger",
          "started ServerTime", "started connectivityManager", "started appDelegateLoudspeaker", "started core",
          "started analytics", "InitAttribution", "started attribution", "InitFirebase", "started firebase",
          "InitLoadingSystems", "started loadingSystem", "InitGDPR", "started gdpr", "InitServerSystems",
          "started serverSystems", "InitGameCore", "started gameCore", "InitLocalisation", "started localisation",
          "the maker of an additional system", "the maker of an additional system", "SpecialOfferManager",
          "LocalPushNotificationsManager", "InitCloudServer", "SocialPlatformServerManager", "InitSocialPlatforms",
          "started GDPRManager.TryShowGDPRPopUp", "started AppsFlyerProvider.StartAppsFlyer",
          "started QXTermsOfUsePopupManager.TryShowTermsOfUsePopup",
          // The loading screen has done its work.
          "Init after loading", "InitHuq", "started huq", "InitFacebook", "started facebook", "InitRating",
          "started rating", "started audio", "AdsAccess", "started ScreenshotManager", "SpecialOfferManager",
          "LocalPushNotificationsManager", "started LocalPushNotificationsBase.RegisterForPermission",
          "OnSdkInitialised"}},
        {"the player leaves", [] { Focus::Set(false); }, pause},
        {"the player comes back", [] { Focus::Set(true); }, pause},
        {"the program ends",
         [this] {
             Focus::Quit();
             // Quit has already sent the round of the pause, which was checked above. Only what
             // the next turn does belongs to the end itself.
             s_told.clear(); // the pause before it
             engine->Turn();
         },
         {analytics, "ServerTimeManager", "HighPriorityOnApplicationQuit", "SaveDataManager", analytics,
          "CoreRequestsHandler", "FirebaseServerManager", "LocalBank", "SpecialOfferManager",
          "LocalPushNotificationsManager", "LowPriorityOnApplicationQuit", "SaveDataManager"}},
    };
    for (const auto& moment : Moments) {
        s_told.clear();
        moment.happen();
        // Joined into one text, because GoogleTest shows a line by line difference for texts,
        // which is easier to read than two long lists.
        EXPECT_EQ(boost::join(s_told, "\n"), boost::join(moment.told, "\n")) << moment.cause;
    }
}

TEST_F(StartUp, GoesOnWithoutWhatFails)
{
    // Game settings from Firebase are switched on beside the ones the fixture has already
    // configured, which leads to the first of the expected errors.
    config.m_ads.m_enabled = config.m_analytics.m_enabled = config.m_firebase.m_handleCoreGameSettings = true;
    plugIns.push_back([] {
        TovaloSDK::RegisterAnalyticsProvider([] { return std::make_unique<Listening>(); });
        TovaloSDK::RegisterAds([]() -> std::unique_ptr<AdsAccess> { throw std::runtime_error("no ads today"); });
        TovaloSDK::RegisterAdditionalSystem([] { return std::make_unique<BrokenSystem>(); });
    });
    Network::SetSimulated(false);
    ASSERT_TRUE(Start());
    // In the order in which they happen: the clash of the settings, the system before loading,
    // then the ads and the same system after loading.
    EXPECT_THAT(errors,
                ElementsAre("Attempting to register more than one game settings server. This is not allowed. Check "
                            "Tovalo configuration.",
                            HasSubstr("BrokenSystem failed: no such service"),
                            HasSubstr("adsManager could not start: no ads today"),
                            HasSubstr("BrokenSystem failed: still no such service")));
    // The ads that failed leave an object behind that says no, so callers need no check of their
    // own.
    EXPECT_FALSE(Riredara::Ads->CanShowInterstitialAd("Home"));

    // Nor does anybody lose data by it: what is told last of all may still be stored.
    const Callback<> store([] { BucketDebug::SetLocalizedCurrency("GBP"); });
    CoreEvents::LowPriorityOnApplicationQuit += store;
    // Ending the first program calls `store`, and the broken system throws during that same end.
    // The new program then reads the value back from the disk.
    ASSERT_TRUE(Start());
    CoreEvents::LowPriorityOnApplicationQuit -= store;
    EXPECT_EQ(BucketDebug::LocalizedCurrency(), "GBP");
}

TEST_F(StartUp, LearnsWhatThePlayersMoneyIsWorth)
{
    Http::SetStandIn([](const HttpRequest& request) {
        // Only the question for GBP gets a rate. Any other request gets an empty object, so a
        // wrong address would leave the rate unknown.
        const bool isRate = request.address.ends_with("get_currency_rate?currency_code=GBP");
        return HttpResponse{.code = 200, .body = isRate ? R"({ "rate": 1.3 })" : "{}"};
    });
    EXPECT_TRUE(Start());
    // Gives the answer time to arrive, as the start doesn't wait for it.
    for (int i = 0; i < 100; ++i)
        engine->Turn();
    Http::SetStandIn(nullptr);
    // 10 × 1.3 = 13. Without a rate the result is empty and counts as 0, which fails.
    EXPECT_FLOAT_EQ(Riredara::Core->currency->ConvertToUSD(10, "GBP").value_or(0), 13);
}

TEST_F(StartUp, SellsNothingWithoutAMarket)
{
    config.m_tilba.m_handleCoreInAppPurchases = false;
    ASSERT_TRUE(Start());
    const Product hat;
    std::optional<PurchaseResult> answer;
    Riredara::TilbaMarket->BuyProduct(&hat, [&](const Product*, PurchaseResult result) { answer = result; });
    // The answer is there without another turn, so a shop that waits for it is not left waiting.
    EXPECT_EQ(answer, PurchaseResult::NONE);
    EXPECT_FALSE(Riredara::TilbaMarket->TryToShowSpecialOfferAtLocation("shop", true));
    EXPECT_TRUE(Riredara::TilbaMarket->GetCatalogue().GetAllShopProducts(true).empty());
    // A market that is switched off is a normal configuration, so using it must not even give a
    // warning.
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StartUp, GoesOnWithoutTheOutside)
{
    outside.emplace();
    outside->backEnds = std::make_unique<MissingBackEnds>();
    outside->connectivity = std::make_unique<BrokenConnectivity>();
    Http::SetStandIn([](const HttpRequest&) { return HttpResponse{.error = "Service Unavailable", .code = 503}; });
    EXPECT_TRUE(Start());
    Http::SetStandIn(nullptr);
    // The same broken check is reported twice, once when monitoring starts and once when the
    // connection is looked up. The 503 answers add no error of their own.
    EXPECT_THAT(errors,
                ElementsAre(HasSubstr("Failed to start Android monitoring: no such plug-in"),
                            HasSubstr("Failed to check Android connectivity: no such plug-in"),
                            HasSubstr("Could not resolve all Firebase dependencies: UnavailableMissing")));
}

TEST_F(StartUp, TellsAnalyticsHowItWent)
{
    config.m_analytics.m_enabled = true;
    plugIns.push_back([] { TovaloSDK::RegisterAnalyticsProvider([] { return std::make_unique<Listening>(); }); });
    ASSERT_TRUE(Start());
    EXPECT_THAT(s_reports,
                ElementsAre("sdk_init, events_queue", "sdk_init, after_loading", "game_settings_received",
                            "game_push_notifications, accepted", "game_loaded"));

    plugIns.push_back([] {
        // Added to the plug-in from above, so analytics is there and can tell of the failure.
        TovaloSDK::RegisterServer([](auto&&...) -> std::unique_ptr<IServerSystem> { throw std::runtime_error("no"); });
    });
    EXPECT_FALSE(Start());
    // The failing stage is reported through LogEventImmediate, which adds "in vain".
    EXPECT_EQ(s_told.back(), "started serverSystems in vain");
    // A failed start sends a single report, with the stages that were completed and the one that
    // failed. None of the reports of a good start follow.
    EXPECT_THAT(
        s_reports,
        ElementsAre("sdk_init, before_loading, sdks_initialised : [debugger, ServerTime, core, connectivityManager, "
                    "appDelegateLoudspeaker, analytics, firebase, loadingSystem, gdpr ],sdk_failed : [serverSystems]"));

    plugIns.clear();
    // Analytics is still enabled in the configuration but nobody provides it, and this too keeps
    // the game from starting.
    EXPECT_FALSE(Start());
    EXPECT_THAT(errors, Contains(HasSubstr("No analytics provider set. Check the Tovalo SDK configuration.")));
}

TEST_F(StartUp, KnowsThePlayerAgain)
{
    Network::SetSimulated(false); // the first start waits longer for the publisher's settings
    ASSERT_TRUE(Start());
    // Copied now, because the next Start replaces the stored state that they are read from.
    const std::string installId = BucketUseStats::InstallId(), vendorId = VendorID::Get();
    EXPECT_EQ(BucketUseStats::BootCount(), 1);
    EXPECT_NE(installId, "");
    const int framesAtFirst = frames;

    ASSERT_TRUE(Start());
    EXPECT_EQ(BucketUseStats::InstallId(), installId);
    EXPECT_EQ(VendorID::Get(), vendorId);
    EXPECT_EQ(BucketUseStats::BootCount(), 2);
    // The second start has to take less than a fifth of the turns: if the first took 500, fewer
    // than 100.
    EXPECT_LT(frames * 5, framesAtFirst);
}

TEST_F(StartUp, BringsTheMoneyOfAnOldVersionAlong)
{
    // Replaces the empty scene of the fixture, so the migrator begins its work when the game scene
    // comes.
    resources.Add("Scenes/School", R"({ "components": [ { "type": "BankDataMigrator" } ] })");
    plugIns.push_back([] {
        Files::Replace(Files::DataFolder() / "tilba_cache.dat.gz1", OldServerCache::PackedCache(100));
        Files::Replace(Files::DataFolder() / "tilba_cache.dat.gz2", OldServerCache::PackedCache(900));
        // Two old files with different sums, and this number says which one counts: the second,
        // with 900.
        StoredSettings::Get().SetInt("FILE_TO_LOAD", 2);
    });
    ASSERT_TRUE(Start());
    engine->Turn();
    EXPECT_EQ(Riredara::GameCore->bank->FetchCurrentMoney("coin"), 900);

    // It waits for a program that has a bank.
    const std::string bank = std::exchange(config.m_gameplay.m_selectedBank.bankType, "");
    // The running program still has its bank, since the changed configuration only counts from the
    // next Start. The money is set to 0 so that 900 can later come only from the old file.
    Riredara::GameCore->bank->OverrideMoney(0, "coin");
    // Without this key the migration counts as not done and is tried again.
    StoredSettings::Get().DeleteKey(BankDataMigrator::MIGRATION_KEY);
    // The old files and the setting are already in the folder, so they needn't be written again.
    plugIns.clear();
    ASSERT_TRUE(Start());
    engine->Turn();
    // Without a bank the migrator complains and must not note the migration as done, or the next
    // start would not bring the money.
    EXPECT_THAT(errors, Contains(HasSubstr("GetServerBank() = null")));
    config.m_gameplay.m_selectedBank.bankType = bank;
    ASSERT_TRUE(Start());
    engine->Turn();
    EXPECT_EQ(Riredara::GameCore->bank->FetchCurrentMoney("coin"), 900);

    // The same if the program ended before the money had moved.
    Riredara::GameCore->bank->OverrideMoney(0, "coin");
    StoredSettings::Get().DeleteKey(BankDataMigrator::MIGRATION_KEY);
    ASSERT_TRUE(Start());
    engine->Turn();
    EXPECT_EQ(Riredara::GameCore->bank->FetchCurrentMoney("coin"), 900);
}

TEST_F(StartUp, WritesNoPasswordToTheDisk)
{
    config.m_analytics.m_enabled = true;
    plugIns.push_back([] {
        TovaloSDK::RegisterAnalyticsProvider([] { return std::make_unique<PublisherAnalytics>(); });
        // Overwrites what Start has just stored, so the accepted terms have to be repeated here
        // beside the currency.
        StoredSettings::Get().SetString(BucketCore::BUCKET_KEY,
                                        R"({ "TERMS_OF_USE_ACCEPTED": 1, "CURRENCY_CODE": "GBP" })");
    });
    // Without a network the requests can't leave, so they end up in the file that is examined
    // below.
    Network::SetSimulated(false);
    ASSERT_TRUE(Start());
    const auto file = Files::Read(Files::DataFolder() / "core_requests_cache.dat.gz");
    // The compressed data begins after the four bytes at the front of the file.
    const std::string requests = Compression::GUnzip(file.value().substr(4));
    // Shows that the file really has requests in it. Without this the check for the password would
    // also pass on an empty one.
    EXPECT_THAT(requests, HasSubstr("/v1/currencies/usd.json"));
    EXPECT_THAT(requests, Not(HasSubstr("password")));
}

TEST_F(StartUp, LetsPlayersShareThePictureTheyTake)
{
    struct Phone : Sharing {
        explicit Phone(Lines& its)
            : shared(its)
        {
        }
        // Reports a picture as soon as the program begins to listen, so sharing is tried during
        // the start itself.
        void StartDetectingScreenshots(Callback<> taken) override { taken(); }
        void StopDetectingScreenshots() override { }
        void ShareText(const std::string&) override { }
        void ShareTextAndImage(const std::string& text, const std::filesystem::path& image) override
        {
            // Looks for the file at the moment of sharing, since the picture has to be on the disk
            // before the other side is given its path.
            shared.push_back(text + " " + image.filename().string() + (exists(image) ? "" : ", which isn't there"));
        }
        // A reference to the list of the test, because the phone itself is handed over to the SDK
        // and can't be asked afterwards.
        Lines& shared;
    };
    Lines shared;
    outside.emplace();
    outside->sharing = std::make_unique<Phone>(shared);
    // Takes the place of the empty document of the fixture. The link in it is the one that has to
    // appear at the end of the shared text.
    resources.Add("FirebaseConfigs/CoreSettings", R"({ "links": { "afScreenshotCampaignLink": "https://a" } })");
    EXPECT_TRUE(Start());
    EXPECT_THAT(shared, ElementsAre("Check this game out: https://a screenshot.png"));
}

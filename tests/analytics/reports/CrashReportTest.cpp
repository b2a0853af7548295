/*
 * Checks what the desktop back end writes to its files when the game logs, fails, crashes or shows
 * ads. Log lines and exceptions pass through FirebaseCrashReports, which holds them until Firebase
 * is ready and then hands them on with keys that describe the state of the game. The fixture sends
 * the files to a temporary folder, and the tests read them back as text. The crash itself happens
 * in a child process, whose files are all that the test sees of it.
 */
#include "ads/vocabulary/AdEvents.h"
#include "ads/vocabulary/AdsProviderEvents.h"
#include "analytics/reports/FirebaseCrashReports.h"
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "economy/TilbaMarketManager.h"
#include "engine/scene/Guard.h"
#include "engine/storage/Files.h"
#include "platform/BackEndServices.h"
#include "progress/GameCoreEvents.h"
#include "progress/ProgressManager.h"
#include "savedata/DeviceSettings.h"
#include "savedata/SdkBuckets.h"
#include "settings/FirebaseManager.h"
#include "tests/toolkit/PlayedGame.h"

#include <boost/algorithm/string/split.hpp>
#include <gmock/gmock.h>

#include <csignal>
#include <thread>

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace {

// A player's game, whose reports stay on the device.
class CrashReport : public PlayedGame {
protected:
    CrashReport()
    {
        Files::UseFolder(folder / "");
        config.m_core.m_debugMode = SdkDebugMode::NON_DEBUG;
        QXConfig::Use(&config);
    }
    // Riredara is cleared while the fixture's members still exist, and the pointer to the config
    // is taken back because the config ends with the fixture.
    ~CrashReport() override
    {
        Riredara::Clear();
        QXConfig::Use(nullptr);
    }

    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.ads = true;
        setup.backEnds.emplace_back(&TilbaMarketManager::RegisterBuckets);
        return setup;
    }

    // No file and an empty file look the same here: both give "".
    std::string Report() { return Files::Read(folder / "crash_reports.txt").value_or(""); }

    TempFolder folder;
    QXConfig config;
    DesktopBackEndServices services;
    // Made from the services and declared after them, so it is also destroyed before them.
    Keep<FirebaseManager> firebase = new FirebaseManager(services);
};

} // namespace

TEST_F(CrashReport, TellsWhatLedToAnErrorFromTheFirstLineOn)
{
    DesktopDeviceServices phone;
    CoreRequestsHandler requests;
    const Keep<DeviceSettings> device = new DeviceSettings(phone, requests);
    CoreServices core{.device = device.get()};
    Riredara::Core.Initialise(core);
    ProgressManager progress;
    GameCoreServices gameCore{.progress = &progress};
    Riredara::GameCore.Initialise(gameCore);

    FirebaseCrashReports reports(*firebase);
    Debugger::Log("the first word", SharedSystems::CORE);
    // Waiting for the thread fixes the order, so its line has to follow "the first word" in the
    // report.
    std::thread([] { Debugger::Log("from beside the game", SharedSystems::CORE); }).join();
    Guard("a hook", [] { throw std::runtime_error("early trouble"); });
    // Firebase isn't initialised yet, so the two lines and the exception are still held back. The
    // one exception is counted as pending once they are written.
    EXPECT_EQ(Report(), "");
    firebase->InitialiseFirebase();
    Pass(0.1);
    EXPECT_THAT(Report(),
                AllOf(HasSubstr("Logging pending exceptions: 1\n"),
                      HasSubstr("MESSAGE CORE :: the first word\nMESSAGE CORE :: from beside the game\n"),
                      HasSubstr("EXCEPTION: Message: in a hook: early trouble\nStackTrace: "),
                      HasSubstr("\n  app_in_background = False\n")));
    CoreEvents::OnCountryCodeReceived.Raise("FR"); // a server's guess, from the network

    TilbaMarketManager market(*manager, R"({"cacheObjects": {"1": {"objectType": "product", "code": "hat"}}})");
    market.BuyProduct(market.GetCatalogue().GetProductWithCode("hat"), {});
    // The level is the one to be played next, so completing a level now is told as level 3, while
    // the key says 4.
    progress.OverrideLevel(4);
    GameCoreEvents::LevelCompleted.Raise();
    AdsProviderEvents::OnRewardedVideoAdStartedEvent.Raise({});
    Debugger::Exception(std::runtime_error("the chalk broke"));
    EXPECT_THAT(Report(), HasSubstr("Purchase initiated for product hat\n"));
    EXPECT_THAT(Report(), HasSubstr("User completed level 3\nRewarded video ad started.\n"));
    // Cut from this exception on, so that the keys written with the earlier one can't satisfy the
    // checks. If the exception weren't in the report, substr would throw and the test would fail.
    // The country is still GB, although FR was raised above.
    const std::string report = Report().substr(Report().find("EXCEPTION: the chalk broke"));
    EXPECT_THAT(report,
                AllOf(HasSubstr("  level = 4\n"), HasSubstr("  current_ad_type = Reward\n"),
                      HasSubstr("  country = GB\n"), HasSubstr("  boot = 0\n")));
    EXPECT_THAT(report, Not(HasSubstr("device_id"))); // before the player has accepted the terms
    // The flag is set before the event is raised, so that whoever hears the event finds the terms
    // accepted.
    BucketCore::SetTermsOfUseAccepted(true);
    CoreEvents::OnTermsOfUseAccepted.Raise();
    Debugger::Exception(std::runtime_error("again"));
    EXPECT_THAT(Report(), HasSubstr("device_id = "));
}

TEST_F(CrashReport, OfACrashIsThereInTheNextRun)
{
#ifdef __SANITIZE_ADDRESS__
    GTEST_SKIP() << "the sanitizer takes the crash";
#endif
    // Runs in a child process, so nothing it changes in memory comes back; what it wrote to the
    // folder does.
    const auto crash = [this] {
        Files::UseFolder(folder / "");
        DesktopBackEndServices crashing;
        crashing.LogLine("one step further");
        crashing.SetCustomKey("level", "7");
        std::raise(SIGSEGV);
    };
    // The child has to die of the signal itself, so writing the report must not turn the crash
    // into an ordinary exit.
    EXPECT_EXIT(crash(), testing::KilledBySignal(SIGSEGV), "");
    EXPECT_EQ(Report(), "one step further\nCRASH: signal 11\n  level = 7\n");
    // The crash report stays in place until the next run writes its first line. Only then does it
    // move to the previous file, and the new report starts with "next".
    services.LogLine("next");
    EXPECT_EQ(Report(), "next\n");
    EXPECT_THAT(*Files::Read(folder / "previous_crash_reports.txt"), HasSubstr("CRASH"));
}

TEST_F(CrashReport, NeverGrowsWithoutTheServices)
{
    struct Missing : DesktopBackEndServices {
        // With this answer the initialisation doesn't succeed, so the lines below are held and
        // nothing is written.
        void CheckDependencies(Callback<const std::string&> answer) override { answer("UnavailableMissing"); }
    } missing;
    const Keep<FirebaseManager> never = new FirebaseManager(missing);
    FirebaseCrashReports reports(*never);
    never->InitialiseFirebase();
    for (int i = 0; i < 3000; ++i)
        Debugger::LeaveTrail("line " + std::to_string(i));
    EXPECT_EQ(Report(), "");
    never->OnFirebaseInitialisedEvent.Raise(true);
    std::vector<std::string> lines;
    const std::string report = Report();
    boost::split(lines, report, [](char letter) { return letter == '\n'; });
    EXPECT_EQ(lines[0], "line 2001"); // for the last word is that they are forwarded
}

TEST_F(CrashReport, AnalyticsHearWhatAdsEarn)
{
    const FirebaseRevenueImpression impressions(services);
    AdEvents::OnMediatorRevenuePaidEvent.Raise(
        {.adUnitIdentifier = "u", .adFormatStandard = "reward", .mediatorName = "m"});
    // Ten ads give two events, at the fifth and at the tenth; the others write nothing. The
    // impression above comes first and is written with the value 0 and the currency USD, though
    // neither was given.
    for (int i = 0; i < 10; ++i)
        AdEvents::AdShown.Raise("home");
    EXPECT_EQ(Files::Read(folder / "app_analytics.jsonl").value_or(""),
              R"({"event":"ad_impression","parameters":{"ad_platform":"m","ad_source":"","ad_unit_name":"u",)"
              R"("ad_format":"reward","value":0,"currency":"USD"}})"
              "\n"
              R"({"event":"ads_watched_5","parameters":{}})"
              "\n"
              R"({"event":"ads_watched_10","parameters":{}})"
              "\n");
}

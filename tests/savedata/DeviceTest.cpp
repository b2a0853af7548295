/*
 * Checks what the program learns about the device, its language, country, screen and network, and
 * how it turns prices into dollars. A made-up phone answers for the platform, and a handler in
 * place of the network answers each request from a table of pages and notes what was asked.
 * Requests wait in a queue until Answer sends them and lets the replies arrive, so a test decides
 * when an answer comes. Objects are often built anew over the same saved buckets to show what is
 * remembered between runs.
 */
#include "engine/window/Device.h"

#include "analytics/reports/StartUpAnalytics.h"
#include "analytics/vocabulary/AnalyticEvent.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/AppDelegateLoudspeaker.h"
#include "boot/CoreEvents.h"
#include "boot/QXConfig.h"
#include "boot/QXConnectivityManager.h"
#include "boot/Riredara.h"
#include "engine/Engine.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "engine/window/Display.h"
#include "platform/Http.h"
#include "platform/Network.h"
#include "savedata/CurrencyUtils.h"
#include "savedata/DeviceSettings.h"
#include "savedata/SdkBuckets.h"
#include "tests/savedata/SavedGame.h"

#include <gmock/gmock.h>

#include <map>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Gives fixed answers and counts how often it is asked. The advertising number is answered within
// the call itself, and the listener is kept so that a test can send system messages.
class Phone : public DesktopDeviceServices {
public:
    std::string GetLanguageCode() override { return language; }
    std::string GetCountryBasedOnSimCardOrNetwork() override { return "sim"; }
    void RequestAdvertisingId(Callback<const std::string&, bool> answer) override
    {
        ++timesAsked;
        answer("7", true);
    }
    void ListenToSystem(Callback<SystemMessage, const std::string&> who) override { listener = who; }

    std::string language;
    int timesAsked = 0;
    Callback<SystemMessage, const std::string&> listener;
};

class DeviceAndMoney : public SavedGame {
protected:
    void SetUp() override
    {
        SavedGame::SetUp();
        Time::Reset(true);
        Files::UseFolder(m_data / "");
        QXConfig::Use(&m_config);
        Http::SetStandIn([this](const HttpRequest& request) {
            // The page is what follows the last slash, with its query, such as
            // "get_currency_rate?currency_code=EUR".
            const std::string page = request.address.substr(request.address.rfind('/') + 1);
            asked.push_back(page);
            // A page without a prepared answer gives an empty body with code 200, so it looks like
            // a success that says nothing.
            return HttpResponse{.code = 200, .body = answers[page]};
        });
        requests = new CoreRequestsHandler;
    }
    // The requests go first, while the handler and the configuration they may use are still there.
    // The network is switched on again because it is shared and one test turns it off.
    ~DeviceAndMoney() override
    {
        requests = nullptr;
        Http::SetStandIn(nullptr);
        QXConfig::Use(nullptr);
        Network::SetSimulated(true);
    }
    // The notes are cleared before anything is sent, so afterwards they hold this round alone.
    // Sending and receiving are two steps: the flush sends the queue, and the turn of the engine
    // delivers the replies.
    void Answer()
    {
        asked.clear();
        requests->FlushQueueAndCache();
        Engine::OnTurn.Raise();
    }

private:
    TempFolder m_data;
    QXConfig m_config;

protected:
    World world;
    Phone phone;
    Keep<CoreRequestsHandler> requests;
    std::map<std::string, std::string> answers;
    std::vector<std::string> asked;
};

} // namespace

TEST_F(DeviceAndMoney, LanguagesAreNamedAsTheTextsAre)
{
    const Keep<DeviceSettings> device(new DeviceSettings(phone, *requests));
    // A region is joined with an underscore and further parts are dropped. For Chinese the script
    // decides, and "zh-CN", which names none, is given the simplified one.
    const std::pair<const char*, const char*> names[] = {
        {"fr", "fr"}, {"en-GB", "en_GB"}, {"pt-BR-x", "pt_BR"}, {"zh-Hant-TW", "zh_Hant"}, {"zh-CN", "zh_Hans"}};
    for (const auto& [language, name] : names) {
        phone.language = language;
        EXPECT_EQ(device->GetLanguageCode(), name);
    }
    // The system's language is matched to the texts that exist: Portugal gets the Brazilian text,
    // the United States the British one, and an unknown language falls back to "en_GB".
    constexpr const char* Systems[][3] = {{"fr", "BE", "fr"},      {"pt", "PT", "pt_BR"}, {"zh", "TW", "zh_Hant"},
                                          {"zh", "CN", "zh_Hans"}, {"en", "US", "en_GB"}, {"cy", "GB", "en_GB"}};
    for (const auto& [language, region, name] : Systems) {
        Device::Get().language = language;
        Device::Get().region = region;
        EXPECT_EQ(DeviceSettings::GetLanguageCodeFromSystemLanguage(), name);
    }
}

TEST_F(DeviceAndMoney, TheCountryIsLookedUpUntilItIsKnown)
{
    struct : AnalyticsAccess {
        void LogEvent(const AnalyticEvent& event) override { told.push_back(event.GetEventType()); }
        std::vector<std::string> told;
    } analytics;
    Riredara::Analytics.Initialise(analytics);
    const StartUpAnalytics listening;
    // A stored value that is no country code must not count as known, or the server would not be
    // asked in the first run.
    BucketCore::SetCountryCode(std::string(1000, '?')); // by an earlier version
    struct Run {
        const char *answer, *region;
        std::size_t timesAsked;
    };
    // Each run is a new start over the same saved data. A list, a number and a long name are
    // refused, and the SIM's country is used in capitals. "de" is accepted and saved, so the last
    // run asks nothing.
    for (const Run& run : {Run{"[]", "SIM", 1},
                           {R"({"country": 4})", "SIM", 1},
                           {R"({"country": "Atlantis"})", "SIM", 1},
                           {R"({"country": "de"})", "DE", 1},
                           {"", "DE", 0}}) {
        answers["get_country"] = run.answer;
        const Keep<DeviceSettings> device(new DeviceSettings(phone, *requests));
        device->Initialise();
        Answer();
        EXPECT_EQ(device->GetMobileNetworkRegion(), run.region);
        EXPECT_EQ(asked.size(), run.timesAsked);
    }
    // Each source is reported once in five runs, the store's country first.
    EXPECT_THAT(analytics.told, ElementsAre("store_country_received", "server_country_received"));
    std::string shop;
    const Callback<const std::string&> hear = [&shop](const std::string& country) { shop = country; };
    DeviceSettings::RecievedCountryCode += hear;
    Keep<DeviceSettings>(new DeviceSettings(phone, *requests))->RequestProductLocale();
    DeviceSettings::RecievedCountryCode -= hear;
    EXPECT_EQ(shop, "sim");
    Riredara::Analytics.Clear();
}

TEST_F(DeviceAndMoney, TheAdvertisingNumberIsAskedForOnce)
{
    const Keep<DeviceSettings> device(new DeviceSettings(phone, *requests));
    std::vector<std::string> heard;
    const DeviceSettings::AdvertisingIdCallback hear = [&](const std::string& id, bool) { heard.push_back(id); };
    // False means that the phone had to be asked, although it answered at once; true means that
    // the number was already known. The callback is called both times.
    EXPECT_FALSE(device->RunAdvertisingIdPlugin(hear));
    EXPECT_TRUE(device->RunAdvertisingIdPlugin(hear));
    EXPECT_EQ(phone.timesAsked, 1);
    EXPECT_THAT(heard, ElementsAre("7", "7"));
}

TEST_F(DeviceAndMoney, TheSystemIsHeardByWhoCares)
{
    std::vector<std::string> heard;
    const Callback<const std::string&> hear = [&heard](const std::string& text) { heard.push_back("memory" + text); };
    AppDelegateLoudspeaker::ReceivedMemoryWarning += hear;
    AppDelegateLoudspeaker::SetReadyForMessages(phone);
    phone.listener(SystemMessage::ReceivedMemoryWarning, "");
    phone.listener(SystemMessage::OpenURL, "https://a");
    // The URL has no listener and passes without a complaint. The single complaint is about the
    // memory warning, which was heard as well.
    EXPECT_THAT(heard, ElementsAre("memory"));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("ReceivedMemoryWarning")));
    AppDelegateLoudspeaker::ReceivedMemoryWarning -= hear;
}

TEST_F(DeviceAndMoney, TabletsAreWideAndNotTooLong)
{
    struct Case {
        glm::ivec2 size;
        float dpi;
        bool isTablet;
    };
    // In inches the first screen is 2.25 by 4 and too small, the second 8 by 5 and a tablet. The
    // third is 5 by 10, large enough but twice as long as wide. Without a density the size is
    // unknown, so it is no tablet and its diagonal is 0.
    for (const Case& screen : {Case{{1080, 1920}, 480, false},
                               {{2560, 1600}, 320, true},
                               {{1600, 3200}, 320, false},
                               {{1600, 2560}, 0, false}}) {
        Display::Get().size = screen.size;
        Display::Get().dpi = screen.dpi;
        EXPECT_EQ(DeviceSettings::IsTablet(), screen.isTablet) << screen.size.x;
    }
    EXPECT_EQ(DeviceSettings::GetPhysicalDiagonalScreenSizeInInches(), 0);
}

TEST_F(DeviceAndMoney, PricesAreWorthDollars)
{
    // The table tells how much one dollar buys, so 8 pounds are 8 / 0.8 = 10 dollars. The server's
    // rate is the other way round, dollars for one unit, and goes before the table: 10 euros are
    // 10 * 1.1 = 11, not 10 / 2 = 5.
    answers["usd.json"] = R"({"date": "today", "usd": {"gbp": 0.8, "eur": 2, "xyz": "?"}})";
    answers["get_currency_rate?currency_code=EUR"] = R"({"rate": "1.1"})";
    for (int run = 0; run < 2; ++run) {
        const Keep<CurrencyUtils> money(new CurrencyUtils(*requests));
        // The second run is not told the currency, so its rate must come from what the first one
        // saved.
        if (run == 0)
            money->OnLocalCurrencyCodeReceived("EUR");
        Answer();
        EXPECT_EQ(asked.size(), run == 0 ? 2u : 1u); // the table each time, the rate once a day
        EXPECT_FLOAT_EQ(money->ConvertToUSD(9.99f, "usd").value(), 9.99f);
        EXPECT_FLOAT_EQ(money->ConvertToUSD(10, "eur").value(), 11);
        EXPECT_FLOAT_EQ(money->ConvertToUSD(8, "GBP").value(), 10);
        EXPECT_FALSE(money->ConvertToUSD(8, "xyz"));
        EXPECT_FALSE(money->ConvertToUSD(8, "none"));
        answers["usd.json"] = "{}"; // what was known before still counts
    }

    const Keep<CurrencyUtils> money(new CurrencyUtils(*requests));
    Answer();
    Time::Advance(24 * 60 * 60);
    money->OnApplicationPause(true);
    money->OnApplicationPause(false);
    Answer();
    EXPECT_EQ(asked.size(), 1u);
    // The time of the last rate now lies in the future. It has to count as out of date, or no new
    // rate would be asked for until the clock had caught up.
    Time::TurnClock(-30 * 24 * 60 * 60); // it was ahead when the rate came
    money->OnApplicationPause(false);
    Answer();
    EXPECT_EQ(asked.size(), 1u);
    answers.clear();
    money->OnLocalCurrencyCodeReceived("gbp");
    Answer();
    // The server gave no rate for pounds, so the saved table is used, with 8 / 0.8 again.
    EXPECT_FLOAT_EQ(money->ConvertToUSD(8, "gbp").value(), 10);
}

TEST_F(DeviceAndMoney, TheServersRateCountsUntilItIsTakenBack)
{
    const std::string ofEuro = "get_currency_rate?currency_code=EUR";
    answers["usd.json"] = R"({"usd": {"eur": 2}})";
    answers[ofEuro] = R"({"rate": 1.1})";
    const Keep<CurrencyUtils> money(new CurrencyUtils(*requests));
    money->OnLocalCurrencyCodeReceived("EUR");
    Answer();
    // Answers that are no number leave the rate of 1.1 in force. A plain 0 takes it back, and the
    // table counts again: 10 / 2 = 5.
    const std::pair<std::string, float> later[] = {{"null", 11}, {"\"NaN\"", 11}, {"\"\"", 11}, {"{}", 11}, {"0", 5}};
    for (const auto& [rate, dollars] : later) {
        answers[ofEuro] = R"({"rate": )" + rate + "}";
        // A rate is asked for once a day, so each case needs a new day before the return triggers
        // a request.
        Time::Advance(24 * 60 * 60);
        money->OnApplicationPause(false);
        Answer();
        EXPECT_EQ(asked.size(), 1u);
        EXPECT_FLOAT_EQ(money->ConvertToUSD(10, "EUR").value_or(0), dollars) << rate;
    }
}

TEST_F(DeviceAndMoney, ALateRateIsNotThatOfAnotherCurrency)
{
    answers["get_currency_rate?currency_code=EUR"] = R"({"rate": 1.1})";
    const Keep<CurrencyUtils> money(new CurrencyUtils(*requests));
    money->OnLocalCurrencyCodeReceived("EUR");
    // The request for euros is sent here, but its reply waits for the next turn and arrives after
    // the currency has changed. If it were taken for yen, 1000 of them would be worth 1100
    // dollars.
    requests->FlushQueueAndCache();
    money->OnLocalCurrencyCodeReceived("JPY");
    Answer();
    EXPECT_FALSE(money->ConvertToUSD(1000, "JPY"));
}

TEST_F(DeviceAndMoney, ChangesOfTheNetworkAreToldOnce)
{
    struct Checker : DesktopConnectivityChecker {
        bool IsConnectedToInternet() override
        {
            if (isBroken)
                throw std::runtime_error("no plug-in");
            return DesktopConnectivityChecker::IsConnectedToInternet();
        }
        bool isBroken = false;
    } checker;
    std::vector<bool> told;
    const Callback<bool> tell = [&told](bool isConnected) { told.push_back(isConnected); };
    CoreEvents::OnConnectivityStatusChanged += tell;
    QXConnectivityManager connectivity(checker);
    connectivity.Initialize();
    EXPECT_TRUE(connectivity.IsConnected());
    Network::SetSimulated(false);
    // Three turns without a network report the loss once, because a status is told when it differs
    // from the last one.
    for (int second = 0; second < 3; ++second) {
        Time::Advance(1.1);
        Engine::OnTurn.Raise();
    }
    EXPECT_THAT(told, ElementsAre(true, false));
    Network::SetSimulated(true);
    connectivity.OnApplicationPause(true);
    // The return checks the network at once, so the restored connection is told without a turn of
    // the engine.
    connectivity.OnApplicationPause(false);
    checker.isBroken = true;
    // A checker that throws counts as no connection. The exception ends in a complaint and does
    // not reach the caller.
    EXPECT_FALSE(connectivity.IsConnected());
    EXPECT_THAT(told, ElementsAre(true, false, true, false));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("no plug-in")));
    CoreEvents::OnConnectivityStatusChanged -= tell;
}

/*
 * Turns the vocabulary of the batched pipeline into typed constants: keys in EventKeys, ad texts
 * tied to fields of the impression record, and event kinds built from both. A caller passes a kind
 * one value for each of its parameters, in the order in which they are listed here, and hands the
 * resulting AnalyticEvent to LogEvent. An AboutAd among the parameters takes one pointer to a
 * record in place of many single texts. The parameters carry their descriptions with them, so
 * names, types and explanations for the export stay together.
 */
#pragma once

#include "ads/vocabulary/ImpressionData.h"
#include "analytics/vocabulary/EventOf.h"
#include "boot/Debugger.h"

#include <span>
#include <stdexcept>

// All events of the batched pipeline. Each kind is called like a function:
//
//     LogEvent(LevelStartedEvent(3, levelId, attemptId));

struct AnalyticsParameters {
    using Text = AnalyticsParameter<std::string>;
    using OptionalText = AnalyticsParameter<std::optional<std::string>>;
    using Int = AnalyticsParameter<std::int32_t>;
    using Long = AnalyticsParameter<std::int64_t>;
    using Float = AnalyticsParameter<float>;
    using Bool = AnalyticsParameter<bool>;

    Text InstallMode{"install_mode", "How the game came to the device"};
    Text InstallName{"install_name", "Who installed it"};
    Text InstallBundleId{"install_bundle_id", "The application's id"};
    Text DeviceModel{"device_model", "The maker's name for it"};
    Text DeviceOs{"device_os", "The system's name"};
    OptionalText DeviceOsVersion{"device_os_version", "The system's version"};
    Float DeviceScreenDpi{"device_screen_dpi", "Dots per inch"};
    Float DeviceScreenWidth{"device_screen_width", "Pixels"};
    Float DeviceScreenHeight{"device_screen_height", "Pixels"};
    Float DeviceSystemMemory{"device_system_memory", "Megabytes"};
    Text DeviceProcessorType{"device_processor_type", "The processor's name"};
    Text DeviceGpuName{"device_gpu_name", "The graphics processor's name"};
    Text PlayerIdType{"player_id_type", "Who gave the player this id"};
    Text PlayerIdValue{"player_id_value", "The id"};
    Text QxsdkVersion{"qxsdk_version", "Version of the services around the game"};
    Text ConnectionType{"connection_type", "Offline, cellular, wifi or unknown"};
    Text SessionContext{"session_context", "Whether it started or ended"};
    Text PreviousAppVersion{"previous_app_version", "The version before the update"};
    Text AppUpdateContext{"app_update_context", "How the update came about"};
    Bool GameSettingsLoaded{"game_settings_loaded", "Whether remote game settings had arrived by then"};
    Text AbTestName{"ab_test_name", "The test's name"};
    Text AbTestGroup{"ab_test_group", "The player's group in the test"};
    Bool SdkInitSuccess{"sdk_init_success", "Whether the system started"};
    Text SdkInitStage{"sdk_init_stage", "The system's or stage's name"};

    Text AdUniqueId{"ad_unique_id", "Made by the client for each ad"};
    Text AdMediator{"ad_mediator", "The mediation platform"};
    Text AdFormat{"ad_format", "Rewarded, interstitial, banner"};
    Text AdRequestId{"ad_request_id", "Made by the client for each request; ties loads to requests"};
    // It has no row in AdTexts, because the member pointers there reach std::string fields only;
    // AboutAd brings the revenue in beside the texts.
    Float AdRevenue{"ad_revenue", "US dollars"};
    Text AdAuctionInstance{"ad_auction_instance", "Who won the auction"};
    Text AdNetwork{"ad_network", "The network that served the ad"};
    Text AdAuctionType{"ad_auction_type", "How the auction was held"};
    Text AdCreativeId{"ad_creative_id", "What was shown; several names are separated by blanks"};
    Int AdNoLoadErrorCode{"ad_no_load_error_code", "Why the mediator has no ad"};
    OptionalText AdPlacement{"ad_placement", "The place in the game; none of a banner"};
    Bool AdShow{"ad_show", "Whether an ad was shown"};
    Text AdNoShowContext{"ad_no_show_context", "Why not"};

    Int LevelValue{"level_value", "The level's index"};
    Text LevelId{"level_id", "The level's id"};
    Int StageValue{"stage_value", "The stage's index"};
    Text StageId{"stage_id", "The stage's id"};
    Text AttemptId{"attempt_id", "One for each attempt at the level or stage"};
    Text ContinueContext{"continue_context", "Why the player could continue"};

    Text CurrenciesHeld{"currencies_held", "A JSON object of currency and amount"};
    OptionalText CurrenciesEarned{"currencies_earned", "A JSON object of currency and amount"};
    OptionalText CurrenciesSpent{"currencies_spent", "A JSON object of currency and amount"};
    Text ScreenName{"screen_name", "The screen"};
    Text ScreenTransitionId{"screen_transition_id", "Links entering and leaving of one visit"};
    Int GameLevel{"game_level", "The level's index"};
    Int GameStage{"game_stage", "The stage's index"};
    // Milliseconds need 64 bits: an int32 ends at 2,147,483,647, which is less than 25 days of
    // play.
    Long AccumulatedSessionTime{"accumulated_session_time", "Milliseconds played until then, in all sessions"};

    Bool UserAccepted{"user_accepted", "False if the player left without accepting"};
    Text InstallServerCountry{"install_server_country", "Its code"};
    Text InstallStoreCountry{"install_store_country", "Two letters"};
};
// The object is constexpr, so it is ready before any code runs at start-up and the event kinds
// below can use it in their own initialisers. This holds only while AnalyticsParameter can be
// built in a constant expression.
inline constexpr AnalyticsParameters EventKeys;

// What the record of an ad says in texts.
struct AdText {
    AnalyticsParameter<std::string> parameter;
    // A pointer to member names a field without needing a record: in the row of AdNetwork, ad->*of
    // reads ad->adNetworkName.
    std::string CoreMediatorImpressionData::*of;
};
// The order counts, since the groups below are cut out by position: 0 is AdUniqueId, 5 is
// AdRequestId, 6 is AdFormat and 7 is AdCreativeId. A row inserted or moved shifts these cuts
// without a compiler error; one added at the end reaches LoadedAd and WholeAd, but not PlacedAd.
inline constexpr AdText AdTexts[] = {
    {EventKeys.AdUniqueId, &CoreMediatorImpressionData::adUnitIdentifier},
    {EventKeys.AdMediator, &CoreMediatorImpressionData::mediatorName},
    {EventKeys.AdAuctionInstance, &CoreMediatorImpressionData::adNetworkPlacementID},
    {EventKeys.AdNetwork, &CoreMediatorImpressionData::adNetworkName},
    {EventKeys.AdAuctionType, &CoreMediatorImpressionData::adAuctionType},
    {EventKeys.AdRequestId, &CoreMediatorImpressionData::adRequestUnitIdentifier},
    {EventKeys.AdFormat, &CoreMediatorImpressionData::adFormatStandard},
    {EventKeys.AdCreativeId, &CoreMediatorImpressionData::adCreativeId},
};

// Some of these texts and the revenue, as one parameter. Without a record they are left out.
struct AboutAd {
    using Value = const CoreMediatorImpressionData*;
    // The span doesn't own its rows. The groups here view AdTexts, which lives as long as the
    // program; a view of a local array would dangle.
    std::span<const AdText> texts;
    // A plain function pointer keeps AboutAd usable as a constexpr value, and a lambda without
    // captures converts to it. It stays null in the three groups below, so whoever calls it has to
    // test it first.
    void (*complain)() = nullptr;

    void SetIn(AnalyticEvent& event, const CoreMediatorImpressionData* ad) const;
    void DescribeIn(EventData& event) const;
};
inline constexpr AboutAd LoadedAd{std::span(AdTexts).subspan(1)}; // has no place in the game yet
// Rows 0 to 5, which leaves out AdFormat and AdCreativeId. AdPlacementReachedEvent lists AdFormat
// itself, and a longer cut would give it that key twice.
inline constexpr AboutAd PlacedAd{std::span(AdTexts).first(6)}; // the place says which format it wants
inline constexpr AboutAd WholeAd{AdTexts};

// These find out by themselves what they tell.
AnalyticEvent InstallEvent();
AnalyticEvent DeviceInfo();
AnalyticEvent AppLifeCycleEvent(const std::string& sessionContext);
AnalyticEvent NTPTimeReceivedEvent();
AnalyticEvent BankTransactionEvent(const std::string& currencyId, std::int64_t change);

// Without inline, each source file that includes the header would get its own copy of this
// constant, since const at namespace scope means internal linkage. One shared object also means
// that its initialiser runs once in the program. Type and value are both strings, so swapped
// arguments compile.
inline const auto UserUpdateEvent =
    EventOf("user_update", "One more id of the player", EventKeys.PlayerIdType, EventKeys.PlayerIdValue);
inline const auto AppUpdateEvent = EventOf("app_update", "The player has updated the application",
                                           EventKeys.PreviousAppVersion, EventKeys.AppUpdateContext);
inline const auto SessionEvent = EventOf("session", "The player comes or goes", EventKeys.SessionContext);
inline const auto GameLoadedEvent = EventOf("game_loaded", "The game can be played", EventKeys.GameSettingsLoaded);
inline const auto AbTestEvent =
    EventOf("ab_test", "The player takes part in a test", EventKeys.AbTestName, EventKeys.AbTestGroup);
inline const auto SDKInitEvent =
    EventOf("sdk_init", "A system has started or failed to", EventKeys.SdkInitSuccess, EventKeys.SdkInitStage);

// The request id is the thread through the next events: AdMediatorNoResponse takes it as its third
// value, and AdLoadedEvent reads it from the record through LoadedAd.
inline const auto AdRequestSentEvent = EventOf("ad_request_sent", "The mediator is asked for an ad",
                                               EventKeys.AdMediator, EventKeys.AdFormat, EventKeys.AdRequestId);
inline const auto AdMediatorNoResponse =
    EventOf("ad_mediator_no_response", "The mediator has no ad", EventKeys.AdMediator, EventKeys.AdFormat,
            EventKeys.AdRequestId, EventKeys.AdNoLoadErrorCode);
inline const auto AdLoadedEvent = EventOf("ad_loaded", "An ad has arrived from a network", LoadedAd);
inline const auto AdPlacementReachedEvent =
    EventOf("ad_placement_reached", "The player is where an ad can be shown", PlacedAd, EventKeys.AdPlacement,
            EventKeys.AdShow, EventKeys.AdNoShowContext, EventKeys.AdFormat);
// AboutAd is built in place here because WholeAd carries no complaint: the texts are the same
// eight, but a missing record is to be reported as an error.
inline const auto AdClickedEvent =
    EventOf("ad_clicked", "The player has clicked an ad",
            AboutAd{AdTexts, [] { Debugger::Error("ad_clicked - Impression data is null"); }}, EventKeys.AdPlacement);
inline const auto AdPaidEvent = EventOf("ad_paid", "An ad has earned money", WholeAd, EventKeys.AdPlacement);
// The exception object is made and handed to Debugger::Exception as an argument; there is no throw
// in this lambda.
inline const auto AdCompletedEvent =
    EventOf("ad_completed", "An ad is over",
            AboutAd{AdTexts, [] { Debugger::Exception(std::runtime_error("ad_completed -Impression data is null")); }},
            EventKeys.AdPlacement);

inline const auto LevelStartedEvent =
    EventOf("level_started", "A level begins", EventKeys.LevelValue, EventKeys.LevelId, EventKeys.AttemptId);
inline const auto LevelCompletedEvent =
    EventOf("level_completed", "A level is won", EventKeys.LevelValue, EventKeys.LevelId, EventKeys.AttemptId);
inline const auto LevelFailedEvent =
    EventOf("level_failed", "A level is lost", EventKeys.LevelValue, EventKeys.LevelId, EventKeys.AttemptId);
inline const auto LevelContinuedEvent = EventOf("level_continued", "A lost level goes on", EventKeys.LevelValue,
                                                EventKeys.LevelId, EventKeys.AttemptId, EventKeys.ContinueContext);
inline const auto StageStartedEvent =
    EventOf("stage_started", "A stage of a level begins", EventKeys.LevelValue, EventKeys.LevelId, EventKeys.StageValue,
            EventKeys.StageId, EventKeys.AttemptId);
inline const auto StageCompletedEvent =
    EventOf("stage_completed", "A stage is won", EventKeys.LevelValue, EventKeys.LevelId, EventKeys.StageValue,
            EventKeys.StageId, EventKeys.AttemptId);
inline const auto StageFailedEvent = EventOf("stage_failed", "A stage is lost", EventKeys.LevelValue, EventKeys.LevelId,
                                             EventKeys.StageValue, EventKeys.StageId, EventKeys.AttemptId);
// Here each id comes before its index, while the other stage events take the index first.
// Arguments copied over from StageFailedEvent have to be swapped in pairs: (3, levelId, 1,
// stageId, attemptId) becomes (levelId, 3, stageId, 1, attemptId, context).
inline const auto StageContinuedEvent =
    EventOf("stage_continued", "A lost stage goes on", EventKeys.LevelId, EventKeys.LevelValue, EventKeys.StageId,
            EventKeys.StageValue, EventKeys.AttemptId, EventKeys.ContinueContext);

inline const auto BankSnapshotEvent = EventOf("bank_snapshot", "What the player owns", EventKeys.CurrenciesHeld);
// Opening and closing take the same two values, so the transition id has to be kept until the
// screen closes; a second one would break the link.
inline const auto ScreenEnteredEvent =
    EventOf("screen_entered", "A screen opens", EventKeys.ScreenName, EventKeys.ScreenTransitionId);
inline const auto ScreenExitedEvent =
    EventOf("screen_exited", "A screen closes", EventKeys.ScreenName, EventKeys.ScreenTransitionId);
inline const auto ScreenshotTakenEvent =
    EventOf("screenshot_taken", "The player takes a picture of the screen", EventKeys.GameLevel, EventKeys.GameStage,
            EventKeys.AccumulatedSessionTime);

// This answer and the next two go out under the same key, user_accepted; the event's name alone
// tells which question was asked.
inline const auto GoogleUmpAcceptanceEvent =
    EventOf("google_ump_acceptance", "The answer to the question for consent", EventKeys.UserAccepted);
inline const auto TermsAndConditionsAcceptanceEvent =
    EventOf("terms_and_conditions_acceptance", "The answer to the terms", EventKeys.UserAccepted);
inline const auto IdfaAcceptanceEvent =
    EventOf("idfa_acceptance", "The answer to the question for tracking", EventKeys.UserAccepted);
inline const auto ServerCountryReceivedEvent =
    EventOf("server_country_received", "Where the server sees the player", EventKeys.InstallServerCountry);
inline const auto StoreCountryReceivedEvent =
    EventOf("store_country_received", "Which country's store the game is from", EventKeys.InstallStoreCountry);

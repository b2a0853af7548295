/*
 * Turns a name and a list of keys into a function that builds one kind of event. The constants
 * hold only the name, the keys and perhaps a helper; calling one creates a new schema, sets the
 * arguments in key order, runs the helper and returns the event unsent. Kinds that need branches
 * or converted values are declared as ordinary functions instead. Arguments are matched to keys by
 * position alone, so changing the order of a key list changes what every caller must pass.
 */
#pragma once

#include "ads/vocabulary/ImpressionData.h"
#include "analytics/vocabulary/AdSchema.h"
#include "progress/LevelProgress.h"

// The events of the schema pipeline that are sent at once. Each kind is called like a function, with a value for each
// of its keys:
//
//     AddEvent(GameLoadedSchema(bootCount, settingsReceived));

template <class Schema = ClosedSchema, class... Keys> constexpr auto SchemaOf(const char* eventName, Keys... keys)
{
    // The key decides the type of its argument: IfGiven takes an optional, IfFilled a string, and
    // both still need an argument when there is nothing to tell. The name is captured as a
    // pointer, so it must outlive the function, as a string literal does.
    return [=](const typename Keys::Value&... values) {
        // Made at each call and not with the constant, so creation time, session ids and join id
        // are those of the moment of the call.
        Schema schema(eventName);
        (schema.SetDictValue(keys, values), ...);
        return schema;
    };
}

// The same with what the event finds out by itself.
template <class Schema = ClosedSchema, class... Keys>
constexpr auto SchemaOf(const char* eventName, void (*addMore)(BaseSchema&), Keys... keys)
{
    // A function as second argument selects this overload, since it is the more specialised one.
    // Only the keys after it become parameters; with none, as in AppsFlyerStartCalledSchema, the
    // call takes no arguments.
    return [=](const typename Keys::Value&... values) {
        Schema schema = SchemaOf<Schema>(eventName, keys...)(values...);
        // Runs after the listed keys, so for a key that both set, the helper's accepted value
        // wins. It takes a BaseSchema, which lets one helper serve closed and ad schemas alike.
        addMore(schema);
        return schema;
    };
}

void AddBootCount(BaseSchema& schema);
void AddDeviceCountry(BaseSchema& schema);
void AddStageStatus(BaseSchema& schema); // the level and stage played last, and whether one is being played
void AddOpenAdFormat(BaseSchema& schema);

inline constexpr auto GameLoadedSchema = SchemaOf("game_loaded", Wire.GameBootCount, Wire.GameSettingsReceived);
// The boot count comes second here but first in GameLoadedSchema, and both take it from the caller
// instead of using AddBootCount.
inline constexpr auto GameSettingsReceivedSchema =
    SchemaOf("game_settings_received", Wire.GameSettingsDuration, Wire.GameBootCount);
// The third argument may be an empty string, which leaves its key out; the other three are set
// whatever they hold.
inline constexpr auto SDKInitSchema = SchemaOf("sdk_init", Wire.AppActionVerified, Wire.AppActionContext,
                                               IfFilled{Wire.VeryLongString}, Wire.AppActionDuration);
inline constexpr auto AppsFlyerStartCalledSchema = SchemaOf("game_appsflyer_start_called", AddBootCount);

inline constexpr auto AdBannerSchema = SchemaOf<AdSchema>("ad_banner", Wire.AppAdContext);
// The caller gives context and location, and std::nullopt leaves the location out. Level and stage
// come from AddStageStatus, so they are those played last.
inline constexpr auto AdInterstitialSchema =
    SchemaOf<AdSchema>("ad_interstitial", AddStageStatus, Wire.AppAdContext, IfGiven{Wire.AppAdLocation});
inline constexpr auto AdRewardSchema =
    SchemaOf<AdSchema>("ad_reward", AddStageStatus, Wire.AppAdContext, IfGiven{Wire.AppAdLocation});
inline constexpr auto AdNativeSchema = SchemaOf<AdSchema>("ad_native", Wire.AppAdContext);
// Format and context are fixed by the helper, so the location is the only argument.
inline constexpr auto AdOpenSchema = SchemaOf<AdSchema>("ad_open", AddOpenAdFormat, IfFilled{Wire.AppAdLocation});
// All four arguments are strings, so the compiler can't notice two that are swapped. Empty ones
// are left out, which can reduce the event to the stage status and the common values.
inline constexpr auto AdNoFillSchema =
    SchemaOf("no_fill", AddStageStatus, IfFilled{Wire.AppAdUnitFormat}, IfFilled{Wire.AppAdRejectionCauseSystem},
             IfFilled{Wire.AppAdRejectionCauseMediator}, IfFilled{Wire.AppAdLocation});
inline constexpr auto ActiveMediatorsSchema = SchemaOf("active_mediators", Wire.VeryLongString);

// The fourth argument is optional and the fifth is not: to leave out the currency context, pass
// std::nullopt in its place.
inline constexpr auto BankTransactionSchema =
    SchemaOf("bank_transaction", Wire.GameCurrencyType, Wire.AppActionValue, Wire.GameCurrencyBalance,
             IfGiven{Wire.GameCurrencyContext}, Wire.AppActionContext);

inline constexpr auto IDFAAnsweredSchema = SchemaOf("idfa_answered", Wire.AppActionAccepted, Wire.AppActionContext);
inline constexpr auto SocialPopupClickSchema = SchemaOf("social_popup_click", Wire.GameButtonClicked);
inline constexpr auto SocialPopupImpressionSchema =
    SchemaOf("social_popup_impression", AddBootCount, Wire.GamePopupShown);
inline constexpr auto SocialPopupRewardSchema =
    SchemaOf("social_popup_reward", Wire.GameCurrencyMethod, Wire.GameCurrencyCredited);
inline constexpr auto PushNotificationPushVerified =
    SchemaOf("game_push_verified", Wire.AppActionID, Wire.AppActionDuration, Wire.AppActionBody, Wire.AppActionContext,
             Wire.AppActionVerified, Wire.AppActionType);
// Body comes before duration here, while PushNotificationPushVerified takes the duration first.
inline constexpr auto PushNotificationScheduled = SchemaOf("game_push_scheduled", Wire.AppActionID, Wire.AppActionBody,
                                                           Wire.AppActionDuration, Wire.AppActionContext);
inline constexpr auto PushNotificationSession =
    SchemaOf("game_push_session", Wire.AppActionID, Wire.AppActionBody, Wire.AppActionContext);

// Each of the ten arguments may be empty, and the country is left out as well when it isn't known.
inline constexpr auto AppsFlyerConversionDataSchema = SchemaOf(
    "af_conversion_data", AddDeviceCountry, IfGiven{Wire.AppAFMediaSource}, IfGiven{Wire.AppAFInstallTime},
    IfGiven{Wire.AppAFClickTime}, IfGiven{Wire.AppAFStatus}, IfGiven{Wire.AppAFSiteId}, IfGiven{Wire.AppAFAdGroupId},
    IfGiven{Wire.AppAFAdSet}, IfGiven{Wire.AppAFAdSetId}, IfGiven{Wire.AppAFCampaign}, IfGiven{Wire.AppAFCampaignId});
inline constexpr auto AdvertisingIDSchema = SchemaOf("hashed_ad_id", Wire.GameAdvertiserID);
inline constexpr auto MireloABTestSchema =
    SchemaOf("mirelo_ab_test", IfFilled{Wire.AppAdABGroup}, IfFilled{Wire.AppAdSegmentName});
inline constexpr auto MLOptimiseSchema =
    SchemaOf("ml_optimise", Wire.GameMLName, Wire.GameMLValue, Wire.GameMLQuestion, Wire.GameMLTreatmentGroup);
// Uses the same keys as index 0 of GenericEvent's string and float parameters.
inline constexpr auto EventValidationTestSchema =
    SchemaOf("event_validation_test", Wire.GenericString[0], Wire.GenericFloat[0]);
inline constexpr auto QuestionLocalizationSchema = SchemaOf("localisation_popup", Wire.GenericString[0]);

enum class SessionState { STARTED, ENDED };
ClosedSchema SessionSchema(SessionState state);

// The order is tied to the table of words in PushNotificationStatusSchema, which is indexed by
// these numbers.
enum class PushNotificationAcceptance { ACCEPTED, REJECTED, TURNED_OFF, TURNED_ON };
ClosedSchema PushNotificationStatusSchema(PushNotificationAcceptance acceptance);

// The durations count only at the end of a level or stage.
ClosedSchema GameLevelProgressSchema(const LevelProgress& progress);

// The score is rounded to three decimals. Level and stage are the current ones, not those played
// last as in AdInterstitialSchema.
AdSchema AdInterstitialOpportunitySchema(const std::optional<std::string>& location, double playerScore,
                                         double threshold);

// All that is known of an ad that has earned something.
struct UnifiedAdImpression {
    // An empty string here, as in the other text fields, leaves its key out of the event.
    std::string type;
    std::string mediatorName;
    std::string unitId;
    std::string unitName;
    std::string unitFormat;
    std::string location;
    std::optional<double> bid;
    CoreCompetitorImpressionData competitors;
    std::string networkName;
    std::string networkPlacementId;
    std::string uniqueId;
    std::string creativeId;
    // Beyond the range of a 32-bit int it is sent as -1.
    std::optional<std::int64_t> loadTime; // milliseconds
    std::string abGroup;
    std::string segmentName;
    std::optional<double> lifetimeRevenue;
};
ClosedSchema AdImpressionUnifiedSchema(const UnifiedAdImpression& ad);

ClosedSchema CustomEventSchema(const std::string& eventName, const std::string& fieldsJson);

// A value that the validator has refused.
struct FaultyValue {
    std::string eventJson;
    std::string key;
    std::string expectedType;
    // Cut to its first 256 characters in the report, while eventJson goes in whole.
    std::string value;
    std::string joinId;
    // Sent under AppActionID; AppActionType carries expectedType instead.
    std::string eventType;
};
ClosedSchema EventInfoErrorSchema(const FaultyValue& faulty);

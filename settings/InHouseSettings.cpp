/*
 * Turns a settings document with the publisher's own names into a GameSettings. Each pair in the
 * list leads from a path in that document to a path among the members of GameSettings. Translate
 * copies value after value along these pairs into a second document, and GetGameSettings reads
 * that over the defaults. The order of the pairs matters, since later ones write into what earlier
 * ones have copied.
 */
#include "settings/InHouseSettings.h"

#include "engine/fields/Records.h"
#include "savedata/JsonSerializer.h"

namespace {

// Each after what it stands in, for that moves as a whole.
constexpr InHouseSettings::Name SettingsNames[] = {
    {"adSettingsIronSource", "adSettingsIronsource"},
    {"adSettingsIronSource.amazonSettings.appAndroid", "adSettingsIronsource.aps.android"},
    {"adSettingsIronSource.amazonSettings.appIos", "adSettingsIronsource.aps.iOS"},
    {"adSettings.adBreakPopupSettings", "ads.adsBreakPopup"},
    {"adSettings.enableMetricAdaptiveAdSystem", "ads.enableMetricAdaptiveAdSystem"},
    {"adSettings.enableDoubleIntSystem", "ads.interstitial.enableDoubleIntSystem"},
    {"adSettings.interstitialGlobalCoolDown", "ads.interstitial.globalCooldown"},
    {"adSettings.interstitialLocationSettings", "ads.interstitial.locations"},
    {"adSettings.splashInterstitialSettings", "ads.interstitial.splashSettings"},
    {"adSettings.interstitialStartDelay", "ads.interstitial.startDelay"},
    {"adSettings.firstTimeInterstitialStartDelay", "ads.interstitial.startDelayFirst"},
    {"adSettings.mediatorJsonMaxCount", "ads.mediatorJsonMaxCount"},
    {"adPlacementProviderWaterfall", "ads.placementProviderWaterfall"},
    {"adSettings.playerAdScore", "ads.playerAdScore"},
    {"adSettings.playerAdScore.coefficients.*.timeIntervalMs", "ads.playerAdScore.coefficients.*.timeInterval"},
    {"adSettings.rewardAdInterstitialCooldown", "ads.rewardAds.interstitialCoolDown"},
    {"adSettings.rewardAdBlockerSettings", "ads.rewardAds.rewardAdBlockerSettings"},
    {"adSettings.waterfallDataSettings", "adsMediatorMAX.waterfallData"},
    {"adSettings.waterfallDataSettings.android", "adsMediatorMAX.waterfallData.androidPlatform"},
    {"adSettings.waterfallDataSettings.android.*.*.ad_unit", "adsMediatorMAX.waterfallData.androidPlatform.*.*.adUnit"},
    {"adSettings.waterfallDataSettings.android.*.*.enable", "adsMediatorMAX.waterfallData.androidPlatform.*.*.enabled"},
    {"adSettings.waterfallDataSettings.ios", "adsMediatorMAX.waterfallData.iosPlatform"},
    {"adSettings.waterfallDataSettings.ios.*.*.ad_unit", "adsMediatorMAX.waterfallData.iosPlatform.*.*.adUnit"},
    {"adSettings.waterfallDataSettings.ios.*.*.enable", "adsMediatorMAX.waterfallData.iosPlatform.*.*.enabled"},
    {"adSettingsMirelo.appIdAndroid", "adsMediatorMirelo.appIdAndroid"},
    {"adSettingsMirelo.appIdiOS", "adsMediatorMirelo.appIdIOS"},
    {"adSettingsMirelo.bannerRefreshTimeInMS", "adsMediatorMirelo.bannerRefreshTimeInMs"},
    {"adSettingsMirelo.retryBannerAdsRequestTimeAfterLostBid",
     "adsMediatorMirelo.retryBannerAdsRequestTimeAfterLostBidInMs"},
    {"firehoseSettings.apiEndPoint", "analytics.apiEndPoint"},
    {"firehoseSettings.countToSend", "analytics.countToSend"},
    {"firehoseSettings.debugMode", "analytics.debugMode"},
    {"appsFlyerAttributionSettings.customEventsSettings", "appsFlyer.customEvents"},
    {"appsFlyerAttributionSettings.idleThresholdSeconds", "appsFlyer.idleThresholdSeconds"},
    {"appsFlyerAttributionSettings.sendRevenueToAppsFlyer", "appsFlyer.sendRevenueData"},
    {"appsFlyerAttributionSettings.systemDisableAfterHours", "appsFlyer.systemDisableAfterHours"},
    {"audioSettings", "audio"},
    {"forceConnectionSettings", "connectivity.forceConnectionPopup"},
    {"facebookSettings.facebookCustomEventSettings", "facebookSettings.customEventsAdapter"},
    {"gameCoreSettings", "gameCore"},
    {"huqSettings.initialiseHuqSDK", "huq.enabled"},
    {"huqSettings.huqCountries", "huq.huqCountries"},
    {"links", "links"},
    {"pushNotificationInfos", "pushNotifications.messages"},
    {"pushNotificationInfos.*.timeInMilliSeconds", "pushNotifications.messages.*.timeMS"},
    {"ratingsSettings", "rating"},
    {"links.appstoreAndroidURL", "rating.appstoreAndroidURL"},
    {"links.appstoreIOSURL", "rating.appstoreIOSURL"},
    {"gdpr", "userConsentForms.gdpr"},
};

// Cuts the first step off the way: "links.appstoreIOSURL" gives "links" and leaves
// "appstoreIOSURL". The last step has no dot after it, so the min keeps the cut within the text
// and leaves the way empty.
std::string_view TakeStep(std::string_view& way)
{
    const std::string_view step = way.substr(0, way.find('.'));
    way.remove_prefix(std::min(way.size(), step.size() + 1));
    return step;
}

// Goes down one step per call: first along theirs to the value, then along ours to its place,
// until both are at their end or at a "*". Since theirs goes first, a missing value ends the walk
// before anything is created in the result, and the default in GameSettings stays.
void Copy(const JsonValue& from, std::string_view theirs, JsonValue& to, std::string_view ours)
{
    const bool isAtEach = theirs.starts_with('*');
    if (!theirs.empty() && !isAtEach) {
        const std::string_view name = TakeStep(theirs);
        if (const auto* const table = from.As<JsonTable>(); table && table->contains(name))
            Copy(table->find(name)->second, theirs, to, ours);
    } else if (!ours.empty() && !ours.starts_with('*')) {
        // Tables on the way are made when first needed; later pairs find them and add to them, as
        // "ads.interstitial.startDelay" does after "ads.interstitial.globalCooldown".
        if (!std::holds_alternative<JsonTable>(to))
            to = JsonTable();
        JsonValue& member = std::get<JsonTable>(to)[std::string(TakeStep(ours))];
        Copy(from, theirs, member, ours);
    } else if (!isAtEach) {
        // Replaces all that stood here. If "ratingsSettings" came after "links.appstoreIOSURL" in
        // the list, it would wipe out the rating.appstoreIOSURL just written.
        to = from;
    } else { // what stands there has been copied, so it has the same entries
        TakeStep(theirs);
        TakeStep(ours);
        // For "pushNotificationInfos.*.timeInMilliSeconds" the messages have been copied already,
        // so entry 0 with 5000 there gets a timeMS of 5000 in message 0. The old name stays beside
        // the new one. Without the earlier copy of the whole list, the index would have nothing to
        // point at.
        if (const auto* const list = from.As<JsonList>())
            for (std::size_t i = 0; i < list->size(); ++i)
                Copy((*list)[i], theirs, std::get<JsonList>(to)[i], ours);
        else if (const auto* const table = from.As<JsonTable>())
            for (const auto& [name, entry] : *table)
                Copy(entry, theirs, std::get<JsonTable>(to)[name], ours);
    }
}

} // namespace

std::string InHouseSettings::Translate(std::string_view document, std::span<const Name> names)
{
    const auto table = JsonSerializer::JsonDecodeTable(document);
    if (!table)
        throw ReadError("the settings are no table");
    // Starts as a table, so that a document in which no name is found still gives one to read,
    // with no members.
    JsonValue translated = JsonTable();
    for (const Name& name : names)
        Copy(*table, name.theirs, translated, name.ours);
    return JsonSerializer::JsonEncode(translated);
}

GameSettings InHouseSettings::GetGameSettings(std::string_view document)
{
    GameSettings settings;
    // These differ from the defaults of the struct and must be set before reading, so that the
    // document can overwrite them: with only showAfterXGames given as 5, the result is 5 and a
    // threshold of 4.
    settings.rating.ratingReviewThreshold = 4;
    settings.rating.showAfterXGames = 2;
    ReadRecordOrThrow(Translate(document, SettingsNames), settings);
    return settings;
}

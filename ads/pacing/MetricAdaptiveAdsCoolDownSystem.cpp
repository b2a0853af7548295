/*
 * Weighs the player's score against a threshold that depends on the place and on how many
 * opportunities the run has had. Paid interstitials feed stored totals, from which the score
 * calculator later takes the average revenue. The check counts the opportunity, works out score
 * and threshold, reports both to analytics and then gives its verdict.
 */
#include "ads/pacing/MetricAdaptiveAdsCoolDownSystem.h"

#include "ads/AdsLog.h"
#include "ads/AdsSettings.h"
#include "ads/pacing/PlayerAdScoreCalculator.h"
#include "ads/vocabulary/AdEvents.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/Riredara.h"
#include "savedata/SdkBuckets.h"

namespace {

// The last one holds from then on.
float GetThreshold(const std::vector<float>& thresholds, int reached)
{
    // The count starts at 1 and the list must not be empty, or the subtraction wraps round. With
    // {0.25, 0.5}, count 1 gives 0.25, and counts 2 and 5 both give 0.5.
    return thresholds[std::min(static_cast<std::size_t>(reached), thresholds.size()) - 1];
}

} // namespace

MetricAdaptiveAdsCoolDownSystem::MetricAdaptiveAdsCoolDownSystem()
{
    AdEvents::OnMediatorRevenuePaidEvent += {this, &MetricAdaptiveAdsCoolDownSystem::TakeRevenue};
}

MetricAdaptiveAdsCoolDownSystem::~MetricAdaptiveAdsCoolDownSystem()
{
    AdEvents::OnMediatorRevenuePaidEvent -= {this, &MetricAdaptiveAdsCoolDownSystem::TakeRevenue};
}

void MetricAdaptiveAdsCoolDownSystem::TakeRevenue(const CoreMediatorImpressionData& impression)
{
    if (impression.adFormat != AdFormat::INTERSTITIAL)
        return;
    // Count and sum have to grow together, since one is divided by the other. An impression of
    // unknown revenue adds 0 and so lowers the average.
    BucketAds::IncrementAndSetTotalIntImpressionsWatched(1);
    BucketAds::SetTotalIntImpressionsRevenue(BucketAds::TotalIntImpressionsRevenue()
                                             + static_cast<float>(impression.revenue.value_or(0)));
}

InterstitialVerdict MetricAdaptiveAdsCoolDownSystem::CheckIntLocationAndCoolDown(
    const InterstitialOpportunity& opportunity)
{
    const auto settings = CurrentAdsSettings();
    if (!settings)
        return RefuseUnknownLocation();
    const auto location = std::ranges::find(settings->interstitial.locations, opportunity.location,
                                            &QXGameSettings::AdsInterstitialLocation::location);
    if (location == settings->interstitial.locations.end())
        return RefuseUnknownLocation();
    LogAds("CheckIntLocationAndCoolDown - Location found: " + location->location
           + ", can show : " + Print(location->canShow));
    if (!location->canShow)
        return {"LOCATION_DISABLED"};
    if (opportunity.skipCoolDown)
        return {"", location->enableAdBreakPopup};

    // One count serves all places. Unknown or disabled places and questions that skip the cooldown
    // have returned before it; a place without thresholds still raises it.
    ++m_numIntLocationsReached;
    LogAds("CheckIntLocationAndCoolDown - interstitial locations reached : "
           + std::to_string(m_numIntLocationsReached));
    if (location->impressionsThreshold.empty()) // nobody has said how much is too much there
        return {"PLAYER_AD_SCORE_SETTINGS_MISSING"};
    const double score =
        PlayerAdScoreCalculator::CalculatePlayerAdScore(settings->playerAdScore, opportunity.impressionRevenue);
    float threshold = GetThreshold(location->impressionsThreshold, m_numIntLocationsReached);
    // With no ad ready, the place's own list for that case goes first. Without one the usual
    // threshold is scaled: 0.5 with a factor of 0.5 becomes 0.25.
    if (opportunity.isProviderNoFill)
        threshold = location->noFillImpressionsThreshold.empty()
            ? threshold * settings->playerAdScore.noFillThresholdScaleFactor
            : GetThreshold(location->noFillImpressionsThreshold, m_numIntLocationsReached);
    LogAds("CheckIntLocationAndCoolDown - is provider no fill ? : " + Print(opportunity.isProviderNoFill)
           + ", player ad score : " + Print(score) + ", threshold : " + Print(threshold) + ", ");
    Riredara::Analytics->AddEvent(AdInterstitialOpportunitySchema(location->location, score, threshold));
    // An equal score is enough. A score that is no number fails this comparison, so it refuses;
    // turning the test round to "score < threshold" would let it through.
    return {score >= threshold ? "" : "PAS_VALUE_IS_SMALLER", location->enableAdBreakPopup};
}

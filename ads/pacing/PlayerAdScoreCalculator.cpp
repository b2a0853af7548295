/*
 * Turns the configured coefficients into one score. Each known metric gives a ratio, which is
 * weighted by its share of the known weights, rounded and added. Two of the metrics measure ad
 * time in the recent timeline, with pauses taken out; the third compares the bid with the average
 * stored revenue. Times are in milliseconds throughout.
 */
#include "ads/pacing/PlayerAdScoreCalculator.h"

#include "ads/AdsLog.h"
#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "progress/UseStatsManager.h"
#include "savedata/SdkBuckets.h"

#include <boost/algorithm/string/predicate.hpp>

#include <algorithm>
#include <cmath>
#include <ranges>

namespace {

using Coefficient = QXGameSettings::AdsScoreCoeficient;
using Settings = QXGameSettings::AdsPlayerAdScore;

// No session is as long as this, and sums of such times are still numbers.
std::int64_t Limit(std::int64_t milliseconds)
{
    // Negative settings become 0, which the callers then meet as an empty window.
    constexpr std::int64_t Year = 365LL * 24 * 3600 * 1000;
    return std::clamp<std::int64_t>(milliseconds, 0, Year);
}

// Milliseconds of that kind from the start until now.
std::int64_t GetEventTotalDuration(TimeEventType type, std::int64_t start, std::int64_t end)
{
    std::int64_t total = 0;
    // Newest first, so the walk can stop at the first event that finished before the start; this
    // needs a timeline ordered by finish time. Events are cut to the range: for 100 to 200, one of
    // 80 to 130 counts 30 and one of 190 to 250 counts 10.
    for (const TimeEvent& event : std::views::reverse(Riredara::Core->useStats->GetEventsTimeline())) {
        if (event.finishTime < start)
            break;
        if (event.type == type && event.startTime <= end)
            total += std::min(event.finishTime, end) - std::max(event.startTime, start);
    }
    return total;
}

std::string Seconds(std::int64_t milliseconds)
{
    return std::to_string(milliseconds / 1000) + "s";
}

// Milliseconds of the last stretch of play, which began earlier by the pauses in it.
struct Stretch {
    std::int64_t pause, ads;
};
Stretch GetLastStretch(TimeEventType ads, std::int64_t interval)
{
    const std::int64_t now = Time::SteadyMilliseconds();
    // Pauses are measured in the plain interval, and the search for ads then reaches back by that
    // much more. With an interval of 600 s and 60 s of pause, ads of the last 660 s count. Pauses
    // within the added 60 s don't lengthen it again.
    const std::int64_t pause = GetEventTotalDuration(TimeEventType::PAUSE, now - interval, now);
    return {pause, GetEventTotalDuration(ads, now - interval - pause, now)};
}

// Interstitials. What a young session lacks counts as watched, up to a limit: nobody is met by ads at the door.
double GetAdPlayRatio(const Coefficient& coefficient, const Settings& settings, double)
{
    const std::int64_t interval = Limit(coefficient.timeInterval);
    const std::int64_t most = Limit(settings.maxAdTimeCompensationMs);
    const std::int64_t session = Riredara::Core->useStats->GetTotalSessionDuration();
    // Take an interval of 600 s and a limit of 120 s, without ads. After 60 s of session the
    // window is 180 s and 120 s count as watched, so the ratio is 0.33. After 300 s it is 1 -
    // 120/420 = 0.71, and from 600 s on it is 1.
    const std::int64_t window = std::min(interval, most + session);
    // An interval of 0, or a new session without compensation, would divide by zero below.
    if (window == 0) {
        LogAds("CalculatePlayerAdScore - window length: 0s, APR: 0");
        return 0;
    }
    const std::int64_t compensation = session < interval ? std::min(interval - session, most) : 0;
    const Stretch stretch = GetLastStretch(TimeEventType::INTERSTITIAL, interval);
    const std::int64_t ads = stretch.ads + compensation;
    const double share = static_cast<double>(ads) / static_cast<double>(window);
    LogAds("CalculatePlayerAdScore - APR: interval: " + Seconds(window) + ", pause: " + Seconds(stretch.pause)
           + ",  window: " + Seconds(interval + stretch.pause) + ", ints: " + Seconds(stretch.ads)
           + ", ad time compensation: " + Seconds(compensation) + ",totalAdsDuration: " + Seconds(ads)
           + ", totalAdsDuration/windowLength: " + Print(share));
    // Ads are gathered over the stretch with its pauses but divided by the window without them, so
    // the share may pass 1; the floor keeps the ratio from going negative.
    return std::max(1 - share, 0.0);
}

double GetRewardedAdPlayRatio(const Coefficient& coefficient, const Settings&, double)
{
    const std::int64_t interval = Limit(coefficient.timeInterval);
    // Nothing is made up for a young session here: 30 s of rewarded ads in a session of 100 s give
    // 0.7, and none give 1.
    const std::int64_t window = std::min(interval, Riredara::Core->useStats->GetTotalSessionDuration());
    if (window == 0) {
        LogAds("CalculatePlayerAdScore - window length: 0s, RAPR: 0");
        return 0;
    }
    const Stretch stretch = GetLastStretch(TimeEventType::REWARD, interval);
    LogAds("CalculatePlayerAdScore - RAPR: interval: " + Seconds(window) + ", pause: " + Seconds(stretch.pause)
           + ",  window: " + Seconds(interval + stretch.pause) + ", rvs: " + Seconds(stretch.ads));
    return std::max(1 - static_cast<double>(stretch.ads) / static_cast<double>(window), 0.0);
}

double GetLoadedAdRelativeValue(const Coefficient& coefficient, const Settings&, double bid)
{
    const int watched = BucketAds::TotalIntImpressionsWatched();
    // Without a history there is no average to compare with, and the ad gets the full ratio.
    if (watched == 0)
        return 1;
    const float revenue = BucketAds::TotalIntImpressionsRevenue(), average = revenue / static_cast<float>(watched);
    LogAds("CalculatePlayerAdScore - LARV: total int impressions watched: " + std::to_string(watched)
           + ", total int impressions revenue: " + Print(revenue) + ", ad bid: " + Print(bid)
           + ", average ad revenue: " + Print(average) + ",  relative weight: " + Print(coefficient.relativeWeight));
    // With 4 watched and 2.0 earned the average is 0.5; at a relative weight of 1 a bid of 0.25
    // gives 0.5, and one of 1.0 is cut to 1. The order of the arguments matters: std::min returns
    // its first when that is no number.
    return std::min(bid / average * coefficient.relativeWeight, 1.0); // no number if nothing has ever earned anything
}

struct AdScoreMetric {
    const char* name;
    double (*ratio)(const Coefficient&, const Settings&, double bid);
};
// A new metric needs a function of this signature and an entry here; settings choose it by name,
// in upper or lower case.
constexpr AdScoreMetric Metrics[] = {
    {"APR", &GetAdPlayRatio}, {"RAPR", &GetRewardedAdPlayRatio}, {"LARV", &GetLoadedAdRelativeValue}};

const AdScoreMetric* FindMetric(const Coefficient& coefficient)
{
    const auto* const metric = std::ranges::find_if(
        Metrics, [&](const AdScoreMetric& each) { return boost::iequals(each.name, coefficient.metric); });
    return metric == std::end(Metrics) ? nullptr : metric;
}

} // namespace

double PlayerAdScoreCalculator::CalculatePlayerAdScore(const Settings& settings, double impressionRevenue)
{
    // Only known metrics count, so a misspelt one doesn't dilute the others: weights of 3, 1 and
    // an unknown 6 are divided by 4.
    double weights = 0;
    for (const Coefficient& coefficient : settings.coefficients)
        weights += FindMetric(coefficient) ? coefficient.weight : 0;
    double score = 0;
    for (const Coefficient& coefficient : settings.coefficients)
        if (const AdScoreMetric* const metric = FindMetric(coefficient)) {
            const double ratio = metric->ratio(coefficient, settings, impressionRevenue);
            // Each part is rounded to hundredths before it is added, so the parts in the log make
            // up the score. A ratio of 0.5 with 3 of 4 weights gives 0.375, which counts as 0.38.
            const double part = std::round(ratio * (coefficient.weight / weights) * 100) / 100;
            LogAds("CalculatePlayerAdScore - Metric: " + coefficient.metric + ", ratio: " + Print(ratio)
                   + ", score: " + Print(part));
            score += part;
        }
    return score;
}

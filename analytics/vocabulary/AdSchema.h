/*
 * Gives the ad events one set of setters, which write typed values under the wire keys by way of
 * SetDictValue. A caller sets what it knows about the ad, along with one interaction. Some setters
 * leave out numbers that carry no information, so a missing key and a zero are not the same to
 * whoever reads the events.
 */
#pragma once

#include "analytics/vocabulary/BaseSchema.h"

// Tells what happened to an ad. Each kind of ad has an event of its own; what can be said of them is the same.
class AdSchema : public ClosedSchema {
public:
    using ClosedSchema::ClosedSchema;

    // This setter and those down to SetInteractionTriggered write the same key, so an event tells
    // of one interaction. Another step in the ad's life needs another event.
    void SetInteractionClicked() { SetInteraction("clicked"); }
    void SetInteractionShown() { SetInteraction("shown"); }
    void SetInteractionCompleted() { SetInteraction("completed"); }
    void SetInteractionSkipped() { SetInteraction("skipped"); }
    void SetInteractionFailed() { SetInteraction("failed"); }
    void SetInteractionRewarded() { SetInteraction("rewarded"); }
    void SetInteractionRequested() { SetInteraction("requested"); }
    void SetInteractionDownloaded() { SetInteraction("downloaded"); }
    void SetInteractionTriggered() { SetInteraction("triggered"); }

    void SetBidUSD(float bid) { SetDictValue(Wire.AppAdBid, bid); }
    void SetAdProvider(const std::string& provider) { SetDictValue(Wire.AppAdProvider, provider); }
    void SetAdUniqueID(const std::string& id) { SetDictValue(IfFilled{Wire.AppAdUniqueId}, id); }
    void SetSimulated(bool simulated) { SetDictValue(Wire.AppAdSimulation, simulated); }
    void SetImpressionsCount(std::int32_t count) { SetDictValue(Wire.AppAdImpressionsCount, count); }
    void SetStackCount(std::int32_t count)
    {
        // Zero or less counts as unknown, and the key is not written. SetImpressionsCount differs:
        // there a zero is passed on.
        if (count > 0)
            SetDictValue(Wire.AppAdStackCount, count);
    }
    void SetRequestId(const std::string& id) { SetDictValue(IfFilled{Wire.AppAdID}, id); }
    void SetLoadTime(std::int64_t milliseconds)
    {
        // A time of 0 or below is no measurement and would pull down averages, so it is left out.
        if (milliseconds > 0)
            SetDictValue(Wire.AppAdLoadTime, milliseconds);
    }
    void SetAdFormat(const std::string& format) { SetDictValue(Wire.AppAdUnitFormat, format); }
    void SetRejectionCauses(const std::string& system, const std::string& mediator)
    {
        SetDictValue(IfFilled{Wire.AppAdRejectionCauseMediator}, mediator);
        SetDictValue(IfFilled{Wire.AppAdRejectionCauseSystem}, system);
    }
    void SetNoFill(bool noFill) { SetDictValue(Wire.AppAdNoFill, noFill); }

    // These two share a name on the wire: the later one counts.
    void SetAdData(const std::string& data) { SetDictValue(Wire.AppAdData, data); }
    void SetAdOpportunityId(const std::string& id) { SetDictValue(IfFilled{Wire.AppAdData}, id); }

private:
    // The one place that writes the interaction. The words passed in are what receivers see, so
    // changing one changes the data.
    void SetInteraction(const char* interaction) { SetDictValue(Wire.AppAdType, interaction); }
};

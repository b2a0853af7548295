#pragma once

#include "boot/Debugger.h"

#include <string>

// A moment at which an interstitial could come.
struct InterstitialOpportunity {
    std::string location;
    bool isConsecutiveAd = false; // the second of two
    double impressionRevenue = 0; // of the ad that is ready
    bool isProviderNoFill = false; // none is
    bool skipCoolDown = false; // whoever asks has rules of its own
};

struct InterstitialVerdict {
    std::string rejectionCause; // a code for analytics; empty if the ad may come
    bool canShowAdBreakPopup = false; // before it

    bool IsAllowed() const { return rejectionCause.empty(); }
};

// Rules that decide whether an interstitial would be one too many.
class AdsCoolDownSystem {
public:
    AdsCoolDownSystem() = default;
    virtual ~AdsCoolDownSystem() = default;
    AdsCoolDownSystem(const AdsCoolDownSystem&) = delete;
    AdsCoolDownSystem& operator=(const AdsCoolDownSystem&) = delete;

    virtual InterstitialVerdict CheckIntLocationAndCoolDown(const InterstitialOpportunity& opportunity) = 0;

protected:
    static InterstitialVerdict RefuseUnknownLocation()
    {
        Debugger::Error("No interstitial ad locations set in game settings");
        return {"LOCATION_NOT_FOUND"};
    }
};

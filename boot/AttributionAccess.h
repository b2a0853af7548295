#pragma once

#include "engine/core/Callback.h"
#include "platform/AttributionService.h"

#include <optional>
#include <string>

// Tells which advertisements bring players, here and to the publisher's other games, and what these players do.
//
// This class is what a program without attribution has: nobody counts, and whoever wants to send the player to another
// game's store has to do it alone. The provider derives from it.
class AttributionAccess {
public:
    virtual ~AttributionAccess() = default;

    virtual std::string GetDeviceID() const { return {}; } // the provider's

    virtual void SendLevelAchievedEvent(int /*level*/, std::optional<float> /*score*/ = {}) { }
    // A "{0}" in the name stands for the value. The publisher's settings say which events and values are sent.
    virtual void SendEvent(const std::string& /*eventName*/, const AttributionService::Parameters&, int /*value*/) { }

    virtual void AttributeCrossPromoImpression(const AttributionService::Promotion&) { }
    // The callback hears whether the player is on the way to the store, and by which link, if the service tells that.
    using ClickAnswer = Callback<bool, const std::string&>;
    virtual void AttributeCrossPromoClick(const AttributionService::Promotion&, ClickAnswer clicked)
    {
        clicked(false, "");
    }

    virtual void DoOnApplicationPause(bool /*paused*/) { }
};

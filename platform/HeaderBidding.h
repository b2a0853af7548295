#pragma once

#include "engine/core/Callback.h"
#include "platform/AnswerLater.h"

#include <string>
#include <vector>

// A second market for the same places: what is bid here is passed on to the mediation service, which takes the best.
class HeaderBidding {
public:
    struct Settings {
        std::string appKey;
        bool usesGeolocation = false;
        bool hasCustomMraidPolicy = false; // the game itself says which versions its ads may be written for
        std::vector<std::string> mraidVersions;
    };
    struct Request {
        std::string slot;
        int width = 0, height = 0; // 0 for the whole screen
        bool isVideo = false;
    };

    virtual ~HeaderBidding() = default;

    virtual void Initialise(const Settings& settings) = 0;
    // Whether there is a bid, and it, or why there is none.
    virtual void RequestBid(const Request& request, Callback<bool, const std::string&> answer) = 0;
};

// Nobody bids for an ad on a desktop.
class DesktopHeaderBidding : public HeaderBidding {
public:
    void Initialise(const Settings&) override { }
    void RequestBid(const Request&, Callback<bool, const std::string&> answer) override
    {
        AnswerLater([answer] { answer(false, "no bidders"); });
    }
};

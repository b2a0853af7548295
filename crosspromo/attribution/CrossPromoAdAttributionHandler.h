#pragma once

#include "crosspromo/integration/CrossPromoAdInfo.h"
#include "engine/core/Callback.h"
#include "platform/AttributionService.h"

// Tells the attribution service that an ad was seen and clicked, so that the other game knows where its player came
// from.
class CrossPromoAdAttributionHandler : public Counted {
public:
    explicit CrossPromoAdAttributionHandler(const CrossPromoAdInfo& ad);

    // Once for each ad; later clicks name this creative, too.
    void TrackImpression(const CampaignCreatives& creative);

    // The callback gets the link to the store, or nothing. The service is asked by the first click of an ad, and until
    // it answers there is no other.
    void HandleClick(bool isAutoClick, Callback<const std::string&> answered);
    bool IsAttributionInProgress() const { return m_isAttributionInProgress; }

private:
    void SetParameter(const char* name, const std::string& value); // an empty one changes nothing
    void LogParameters() const;

    AttributionService::Promotion m_attributionInfo;
    std::optional<std::string> m_cachedAttributionLink; // of the first answer
    bool m_isAttributionInProgress = false;
    bool m_isImpressionTracked = false;
};

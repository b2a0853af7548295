#pragma once

#include "ads/vocabulary/ImpressionDataWrapperBase.h"
#include "crosspromo/integration/CrossPromoAdInfo.h"

// Follows an ad for another game. Nobody pays for it: that is a revenue too, and any other ad earns more.
class CrossPromoImpressionDataWrapper : public ImpressionDataWrapperBase<CrossPromoAdInfo> {
public:
    CrossPromoImpressionDataWrapper()
        : ImpressionDataWrapperBase("CrossPromo")
    {
    }

    std::optional<double> GetRevenue() const override { return 0; }
    std::string GetJsonRepresentation() const override;
    std::string GetCreativeId() const; // the names of all files that it shows
};

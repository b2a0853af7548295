#pragma once

#include "ads/pacing/AdsCoolDownSystem.h"
#include "ads/vocabulary/ImpressionData.h"

// Compares the player's ad score with what the place asks for. That may rise with every opportunity of the run.
class MetricAdaptiveAdsCoolDownSystem : public AdsCoolDownSystem {
public:
    MetricAdaptiveAdsCoolDownSystem();
    ~MetricAdaptiveAdsCoolDownSystem() override;

    // Each question counts as an opportunity, also that of somebody who only wants to know.
    InterstitialVerdict CheckIntLocationAndCoolDown(const InterstitialOpportunity& opportunity) override;

private:
    void TakeRevenue(const CoreMediatorImpressionData& impression);

    int m_numIntLocationsReached = 0;
};

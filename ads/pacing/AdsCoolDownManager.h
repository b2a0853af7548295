#pragma once

#include "ads/pacing/AdsCoolDownSystem.h"

#include <memory>

// Decides whether an interstitial may come, by the rules that the publisher has chosen. The choice is made once in a
// run, when the remote settings are there; until then the built-in ones choose, and both sets of rules learn.
class AdsCoolDownManager {
public:
    AdsCoolDownManager();
    ~AdsCoolDownManager();
    AdsCoolDownManager(const AdsCoolDownManager&) = delete;
    AdsCoolDownManager& operator=(const AdsCoolDownManager&) = delete;

    InterstitialVerdict CanShowInterstitialAtLocation(const InterstitialOpportunity& opportunity) const;

private:
    void ChooseForGood();

    std::unique_ptr<AdsCoolDownSystem> m_fixedAdsCoolDownSystem;
    std::unique_ptr<AdsCoolDownSystem> m_metricAdaptiveAdsCoolDownSystem;
};

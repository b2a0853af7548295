#pragma once

#include "ads/fakeads/FakeAdsGUI.h"

// Lies at an edge of the screen, through all scenes. When it is destroyed the next one begins to load.
class FakeAdsBanner : public FakeAdsGUI {
public:
    FakeAdsBanner(const FakeAdsMediationSettings& settings, const std::string& adUnit);

    void ShowAd() override;
    void DestroyAd() override;
    void Hide(); // and keep it
    void SetAtTop(bool isAtTop);

private:
    void Place() const;

    bool m_isAtTop = false;
};

#pragma once

#include "ads/ui/AdBreakPopupBase.h"

enum class AdBreakPopupType { FULLSCREEN, BANNER };

// Holds the one ad-break pop-up that may be open.
class AdBreakPopupManager {
public:
    // Where there is nothing to show, the ad comes without it.
    void ShowAdBreakPopup(Callback<> interstitialAdShowHandler, Callback<> rewardAdCallback);
    void CloseCurrentPopup();

private:
    Ref<AdBreakPopupBase> m_adBreakPopup;
};

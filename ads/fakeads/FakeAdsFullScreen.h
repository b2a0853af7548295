#pragma once

#include "ads/fakeads/FakeAdsGUI.h"

class Button;

// An interstitial or a rewarded video: a film over everything else, and a button that counts down until it can be
// closed. A video can be left sooner, without a reward.
class FakeAdsFullScreen : public FakeAdsGUI {
public:
    struct FullScreenKind : Kind {
        const char* prefab;
        std::string buttons; // how their names begin
        int FakeAdsMediationSettings::*closeDelay;
        int FakeAdsMediationSettings::*skipDelay; // null if it can't be skipped
    };
    static const FullScreenKind Interstitial, RewardVideo;

    FakeAdsFullScreen(const FullScreenKind& kind, const FakeAdsMediationSettings& settings, const std::string& adUnit);
    ~FakeAdsFullScreen() override;

    void ShowAd() override;
    void DestroyAd() override;

    bool CanBeClosed() const { return m_isCloseAdCoroutineFinishRunning; }
    void OnClickedClose();
    void OnClickedSkip();
    void OnClickedForceFail();

private:
    Routine ReportShow();
    Routine WaitBeforeCloseAd();
    Button* FindButton(const char* name) const;

    const FullScreenKind& m_fullScreenKind;
    bool m_isCloseAdCoroutineFinishRunning = false;
    RoutineHandle m_report, m_closeAdCoroutine;
};

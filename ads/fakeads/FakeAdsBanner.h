#pragma once

#include "ads/fakeads/FakeAdsGUI.h"
#include "ads/OwnRoutines.h"

// Lies at an edge of the screen, through all scenes, and every minute there is another one.
class FakeAdsBanner : public FakeAdsGUI {
public:
    FakeAdsBanner(const FakeAdsMediationSettings& settings, const std::string& adUnit);

    void ShowAd() override;
    void DestroyAd() override;
    void Hide(); // and keep it
    void SetAtTop(bool isAtTop);

private:
    void Place() const;
    Routine LoadNext();

    bool m_isAtTop = false;
    OwnRoutines m_routines;
    RoutineHandle m_next;
};

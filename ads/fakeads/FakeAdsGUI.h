#pragma once

#include "ads/fakeads/FakeAdsMediationSettings.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"

// A simulated ad. It loads, is shown, and must be loaded again.
class FakeAdsGUI {
public:
    // What the kinds of ads differ in.
    struct Kind {
        const char* name; // as errors call it
        FakeAdsEvents::Kind& events;
        FakeAdSettingsInfo FakeAdsMediationSettings::*info;
        float FakeAdsMediationSettings::*loadDelay;
        float FakeAdsMediationSettings::*noFillRate;
        int noFillError = 404;
    };

    FakeAdsGUI(const Kind& kind, const FakeAdsMediationSettings& settings, const std::string& adUnit);
    virtual ~FakeAdsGUI();
    FakeAdsGUI(const FakeAdsGUI&) = delete;
    FakeAdsGUI& operator=(const FakeAdsGUI&) = delete;

    void LoadAd();
    virtual void ShowAd() = 0;
    virtual void DestroyAd() = 0;

    bool IsReady() const { return m_isFakeAdReady; }
    bool IsShowing() const { return m_isShowingAd; }

protected:
    static constexpr int CAN_NOT_SHOW = 401;

    const FakeAdSettingsInfo& Info() const { return m_info; }
    void FailToShow() const;
    // Of the films or pictures that it may show, the next one each time.
    static void ChooseNext(const SceneObject& choices);
    void OnClickedAd() const; // by a finger: it opens the publisher's page

    const Kind& m_kind;
    const FakeAdsMediationSettings& m_mediatorSettings;
    bool m_isFakeAdReady = false;
    bool m_isShowingAd = false;
    Ref<SceneObject> m_view;

private:
    Routine Load();

    FakeAdSettingsInfo m_info;
    RoutineHandle m_load;
};

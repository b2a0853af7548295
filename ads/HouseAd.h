#pragma once

#include "boot/AdsAccess.h"
#include "toolkit/AnimatorHelper.h"
#include "toolkit/PopUpBase.h"

// A short film of the game's own, with a button to leave before its end.
class HouseAd : public PopUpBase {
public:
    bool IsWatched() const { return m_isWatched; }

    void OnStarted() override;

private:
    void FinishFilm();

    Ref<AnimatorHelper> m_film;
    std::string m_end; // as OutsideWorld::Ads names it
    bool m_isWatched = false;

    BOOST_DESCRIBE_CLASS(HouseAd, (PopUpBase), (), (), (m_film))
};

// The ads of a game that no network serves with any: a reward is earned with a film of the game's own, and nothing
// comes between two classes. OutsideWorld says how the film ends and whether there is a banner.
class HouseAds : public AdsAccess {
public:
    void ShowRewardAd(const std::string& location, Callback<VideoResult> finished) override;
    bool IsAdShowing() const override { return m_showing != nullptr; }

    void SetBannerAdsEnabled(bool isEnabled) override;
    bool GetBannerAdsEnabled() const override { return m_isBannerEnabled; }
    float GetBannersHeight() const override;

private:
    void TellResult();

    Ref<HouseAd> m_showing;
    Callback<VideoResult> m_finished;
    bool m_isBannerEnabled = false;
    Ref<SceneObject> m_banner;
};

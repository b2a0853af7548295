/*
 * Answers requests for a rewarded ad with a pop-up film, and keeps a banner that survives scene
 * changes. ShowRewardAd keeps the caller's callback while the pop-up is open; the film marks the
 * pop-up as watched when it runs out, and TellResult turns that mark into Finished or Skipped.
 */
#include "ads/HouseAd.h"

#include "ads/vocabulary/AdEvents.h"
#include "engine/content/Template.h"
#include "engine/ui/Canvas.h"
#include "platform/AnswerLater.h"
#include "platform/OutsideWorld.h"

#include <utility>

void HouseAd::OnStarted()
{
    m_end = OutsideWorld::Now().ads.film;
    m_film->Play("Film", {this, &HouseAd::FinishFilm});
    // Closing after a second leaves m_isWatched false, so the answer will be Skipped.
    if (m_end == "left")
        StartRoutine([](HouseAd& ad) -> Routine {
            co_await RealSeconds(1);
            ad.Close(false);
        }(*this));
}

void HouseAd::FinishFilm()
{
    // Must come before Close, since TellResult reads it. With "never" the film counts as watched,
    // but the pop-up stays open.
    m_isWatched = true;
    if (m_end != "never")
        Close(false);
}

void HouseAds::ShowRewardAd(const std::string&, Callback<VideoResult> finished)
{
    if (m_showing) {
        finished(VideoResult::Skipped);
        return;
    }
    if (OutsideWorld::Now().ads.film == "failed") {
        AnswerLater([finished] { finished(VideoResult::Failed); });
        return;
    }
    m_showing = PopUpBase::ShowPopup<HouseAd>("Prefabs/Popups/HouseAd", [this] { TellResult(); });
    if (m_showing)
        m_finished = std::move(finished);
    else
        finished(VideoResult::Failed);
}

void HouseAds::TellResult()
{
    const bool isWatched = m_showing && m_showing->IsWatched();
    m_showing = nullptr;
    // Both members are emptied before the callback runs, so it can ask for the next ad at once.
    std::exchange(m_finished, {})(isWatched ? VideoResult::Finished : VideoResult::Skipped);
}

void HouseAds::SetBannerAdsEnabled(bool isEnabled)
{
    if (std::exchange(m_isBannerEnabled, isEnabled) == isEnabled)
        return;
    const float height = OutsideWorld::Now().ads.banner;
    if (m_banner)
        m_banner->Destroy();
    const Template* const look = isEnabled && height > 0 ? Template::Load("Prefabs/Ads/HouseBanner") : nullptr;
    if (look) {
        m_banner = look->Instantiate();
        m_banner->SurviveSceneLoads();
        Rect::Of(m_banner->Find("Strip"))->SetHeight(height);
    }
    AdEvents::OnBannersStatusChangedEvent.Raise();
}

float HouseAds::GetBannersHeight() const
{
    // Scaled from canvas units: a height of 50 at a scale of 2 gives 100.
    return OutsideWorld::Now().ads.banner * Canvas::ScreenScale();
}

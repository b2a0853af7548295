#include "ads/HouseAd.h"

#include <utility>

void HouseAd::OnStarted()
{
    m_film->Play("Film", {this, &HouseAd::FinishFilm});
}

void HouseAd::FinishFilm()
{
    m_isWatched = true;
    Close(false);
}

void HouseAds::ShowRewardAd(const std::string&, Callback<VideoResult> finished)
{
    if (m_showing) {
        finished(VideoResult::Skipped);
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
    std::exchange(m_finished, {})(isWatched ? VideoResult::Finished : VideoResult::Skipped);
}

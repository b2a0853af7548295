/*
 * Shows a loaded banner and, a minute later, loads another. The view is made at the first showing
 * and then only switched on and off. Loading doesn't change the picture: somebody who hears Loaded
 * has to call ShowAd again, and that also starts the next minute.
 */
#include "ads/fakeads/FakeAdsBanner.h"

#include "boot/Debugger.h"
#include "engine/content/Template.h"
#include "engine/ui/Button.h"

namespace {

const FakeAdsGUI::Kind Banner{"Banner",
                              FakeAdsEvents::OnFakeAdBanner,
                              &FakeAdsMediationSettings::bannerAdImpressionInfo,
                              &FakeAdsMediationSettings::bannerAdLoadDelay,
                              &FakeAdsMediationSettings::bannerAdNoFillRate,
                              400};

} // namespace

FakeAdsBanner::FakeAdsBanner(const FakeAdsMediationSettings& settings, const std::string& adUnit)
    : FakeAdsGUI(Banner, settings, adUnit)
{
}

void FakeAdsBanner::ShowAd()
{
    // Showing doesn't use up the ad, so a hidden banner can be shown again without a new load.
    if (!m_isFakeAdReady)
        return;
    if (!m_view) {
        const Template* const look = Template::Load("FakeAds/FakeAdsPrefabs/FakeAdsBanner");
        if (!look) {
            Debugger::Error("FAKE ADS :: Banner Prefab not found, FakeAdsMediator Might not have been imported.");
            return;
        }
        m_view = look->Instantiate();
        m_view->SurviveSceneLoads();
        m_view->Children().front()->Get<Button>()->OnClicked += {this, &FakeAdsBanner::OnClickedAd};
        Place();
    }
    ChooseNext(*m_view->Find("Banner/Pictures"));
    m_view->SetActive(true);
    m_isShowingAd = true;
    // Otherwise two showings within a minute would leave two waits running.
    m_next.Stop();
    m_next = m_routines.Run(LoadNext());
    m_kind.events.ShowSuccess.Raise(Info());
    m_kind.events.ImpressionReady.Raise(Info());
}

Routine FakeAdsBanner::LoadNext()
{
    co_await RealSeconds(60);
    LoadAd();
}

void FakeAdsBanner::DestroyAd()
{
    if (!m_isShowingAd)
        return;
    m_next.Stop();
    m_view->SetActive(false);
    // Cleared before Closed is raised, so listeners find the banner gone and not ready.
    m_isFakeAdReady = m_isShowingAd = false;
    m_kind.events.Closed.Raise(Info());
    LoadAd();
}

void FakeAdsBanner::Hide()
{
    // Nothing is raised and the minute runs on, so the next ad still loads behind a hidden banner.
    if (m_view)
        m_view->SetActive(false);
}

void FakeAdsBanner::SetAtTop(bool isAtTop)
{
    m_isAtTop = isAtTop;
    if (m_view)
        Place();
}

void FakeAdsBanner::Place() const
{
    Rect& rect = *Rect::Of(m_view->Children().front());
    // Anchor and pivot are the same point, so the banner touches its edge from inside: (0.5, 1) is
    // the middle of the top, (0.5, 0) that of the bottom.
    const glm::vec2 edge(0.5f, m_isAtTop ? 1 : 0);
    rect.SetAnchors(edge, edge);
    rect.SetPivot(edge);
}

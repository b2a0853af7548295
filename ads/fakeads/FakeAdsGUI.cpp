/*
 * Loads simulated ads and holds what banners and full-screen ads have in common. A load waits,
 * draws whether there is an ad, and raises Loaded with a fresh bid or LoadedFailed. Showing is
 * left to the derived classes, which read m_isFakeAdReady and raise the remaining events through
 * the same kind.
 */
#include "ads/fakeads/FakeAdsGUI.h"

#include "boot/CoroutineHelper.h"
#include "engine/core/Random.h"
#include "engine/window/OpenUrl.h"

#include <boost/algorithm/string/erase.hpp>

void FakeAdSettingsInfo::GenerateBid()
{
    revenue = Random::Between(adNetwork.minBid, adNetwork.maxBid);
}

// The settings are kept by reference, so they must outlive the ad, and changes to them count from
// the next load. The ad's data is a copy, since each load writes a new bid into it.
FakeAdsGUI::FakeAdsGUI(const Kind& kind, const FakeAdsMediationSettings& settings, const std::string& adUnit)
    : m_kind(kind)
    , m_mediatorSettings(settings)
    , m_info(settings.*kind.info)
{
    m_info.adUnit = adUnit;
}

FakeAdsGUI::~FakeAdsGUI()
{
    m_load.Stop();
    if (m_view)
        m_view->Destroy();
}

void FakeAdsGUI::LoadAd()
{
    // A call during a load is dropped; one result answers both.
    if (!m_load.IsRunning())
        m_load = CoroutineHelper::Run(Load());
}

Routine FakeAdsGUI::Load()
{
    co_await RealSeconds(m_mediatorSettings.*m_kind.loadDelay);
    // A rate of 0 always fills and 1 never does. A failed load also takes away an ad that was
    // ready before.
    m_isFakeAdReady = !Random::Chance(m_mediatorSettings.*m_kind.noFillRate);
    m_load = {}; // whoever hears of it may load the next one
    if (m_isFakeAdReady) {
        m_info.GenerateBid();
        m_kind.events.Loaded.Raise(m_info);
    } else {
        m_kind.events.LoadedFailed.Raise(
            {m_kind.noFillError, "Fake Ads :: ERROR - Could not load " + std::string(m_kind.name) + " due to No Fill.",
             m_info.adUnit});
    }
}

void FakeAdsGUI::FailToShow() const
{
    m_kind.events.ShowFailed.Raise({CAN_NOT_SHOW,
                                    "Fake Ads :: ERROR - Could not Show "
                                        + boost::erase_all_copy(std::string(m_kind.name), " ")
                                        + " an due to Ad not ready or Prefab not found!",
                                    m_info.adUnit});
}

void FakeAdsGUI::ChooseNext(const SceneObject& choices)
{
    // One counter for all ads of all kinds: if a banner takes 0 and a video 1, the banner's next
    // turn is 2. There must be at least one choice, or the remainder divides by zero.
    static std::size_t s_shown = 0;
    const std::size_t next = s_shown++ % choices.Children().size();
    for (std::size_t i = 0; i < choices.Children().size(); ++i)
        choices.Children()[i]->SetActive(i == next);
}

void FakeAdsGUI::OnClickedAd() const
{
    m_kind.events.Clicked.Raise(m_info);
    OpenUrl(m_mediatorSettings.publisherPage);
}

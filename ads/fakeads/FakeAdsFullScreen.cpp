/*
 * Opens a simulated film over the phone's screen and ends it in one of three ways: closed, skipped
 * or failed. ShowAd starts two routines, one that reports the showing and one that counts down to
 * the close button. Each ending goes through DestroyAd, which stops both and uses up the ad, and
 * then raises its own events. LoadAd must be called before the next showing.
 */
#include "ads/fakeads/FakeAdsFullScreen.h"

#include "boot/CoroutineHelper.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "platform/PhoneScreen.h"

using Settings = FakeAdsMediationSettings;

// The null at the end means no skipping, and OnClickedClose also takes it to mean no reward.
const FakeAdsFullScreen::FullScreenKind FakeAdsFullScreen::Interstitial{
    {"Interstitial", FakeAdsEvents::OnFakeAdInterstitial, &Settings::interstitialAdImpressionInfo,
     &Settings::interstitialAdLoadDelay, &Settings::interstitialAdNoFillRate},
    "FakeAds/FakeAdsPrefabs/FakeAdsInterstitial",
    "Interstitial",
    &Settings::interstitialAdCloseDelay,
    nullptr};
const FakeAdsFullScreen::FullScreenKind FakeAdsFullScreen::RewardVideo{
    {"Reward Video", FakeAdsEvents::OnFakeAdRewardVideo, &Settings::rewardVideoAdImpressionInfo,
     &Settings::rewardVideoAdLoadDelay, &Settings::rewardVideoAdNoFillRate},
    "FakeAds/FakeAdsPrefabs/FakeAdsRewardVideo",
    "RewardVideo",
    &Settings::rewardVideoAdCloseDelay,
    &Settings::rewardVideoAdSkipDelay};

FakeAdsFullScreen::FakeAdsFullScreen(const FullScreenKind& kind, const Settings& settings, const std::string& adUnit)
    : FakeAdsGUI(kind, settings, adUnit)
    , m_fullScreenKind(kind)
{
}

// Both routines work on this object, so they must not outlive it.
FakeAdsFullScreen::~FakeAdsFullScreen()
{
    m_report.Stop();
    m_closeAdCoroutine.Stop();
}

// The kind's prefix goes before the name: for a video, "CloseButton" is looked up as
// "RewardVideoCloseButton". Null if the prefab has no such button, which ShowAd and the countdown
// allow for with the skip button alone.
Button* FakeAdsFullScreen::FindButton(const char* name) const
{
    const SceneObject* const button = m_view->Children().front()->Find(m_fullScreenKind.buttons + name);
    return button ? button->Get<Button>() : nullptr;
}

void FakeAdsFullScreen::ShowAd()
{
    SceneObject* const view = m_isFakeAdReady && !m_isShowingAd ? PhoneScreen::Open(m_fullScreenKind.prefab) : nullptr;
    if (!view) { // what is on the screen already stays there
        FailToShow();
        return;
    }
    m_view = view;
    m_isShowingAd = true;
    m_view->SurviveSceneLoads();
    ChooseNext(*m_view->Find("Ad/Films"));
    m_view->Find("Ad/Visit")->Get<Button>()->OnClicked += {this, &FakeAdsFullScreen::OnClickedAd};
    FindButton("CloseButton")->OnClicked += {this, &FakeAdsFullScreen::OnClickedClose};
    FindButton("ForceFailButton")->OnClicked += {this, &FakeAdsFullScreen::OnClickedForceFail};
    if (Button* const skip = FindButton("SkipButton"))
        skip->OnClicked += {this, &FakeAdsFullScreen::OnClickedSkip};
    // Waits before it tells anything, so a failure forced right after ShowAd is heard without a
    // ShowSuccess before it.
    m_report = CoroutineHelper::Run(ReportShow());
    m_closeAdCoroutine = CoroutineHelper::Run(WaitBeforeCloseAd());
}

// In the player's time: the game may stand still behind it.
Routine FakeAdsFullScreen::ReportShow()
{
    co_await RealSeconds(0.1);
    m_kind.events.ShowSuccess.Raise(Info());
    m_kind.events.ImpressionReady.Raise(Info());
}

// With a close delay of 10 and a skip delay of 5, the label counts from 10 to 1, the skip button
// appears when it reads 5, and after ten seconds the label turns to X, closing is allowed and the
// skip button goes.
Routine FakeAdsFullScreen::WaitBeforeCloseAd()
{
    // Still true from the last showing, if that one ran to its end.
    m_isCloseAdCoroutineFinishRunning = false;
    Button* const close = FindButton("CloseButton");
    Button* const skip = FindButton("SkipButton");
    Label* const count = close->Owner()->Find("Label")->Get<Label>();
    const int seconds = m_mediatorSettings.*m_fullScreenKind.closeDelay;
    // Without a skip button skipDelay may be a null member pointer, which must not be followed.
    const int secondsToSkip = skip ? m_mediatorSettings.*m_fullScreenKind.skipDelay : 0;
    for (int left = seconds; left > 0; --left) {
        count->SetText(std::to_string(left));
        if (skip && seconds - left >= secondsToSkip)
            skip->Owner()->SetActive(true);
        co_await RealSeconds(1);
    }
    count->SetText("X");
    close->SetInteractable(true);
    if (skip)
        skip->Owner()->SetActive(false);
    m_isCloseAdCoroutineFinishRunning = true;
}

// Raises nothing itself: what the ending means is up to the caller. Does nothing if no ad is
// showing.
void FakeAdsFullScreen::DestroyAd()
{
    if (!m_isShowingAd)
        return;
    // ReportShow is still waiting, so ShowSuccess has not been raised.
    if (m_report.IsRunning())
        m_view->DestroyNow(); // it has never really been there
    else
        PhoneScreen::Close(*m_view);
    m_report.Stop();
    m_closeAdCoroutine.Stop();
    m_isFakeAdReady = m_isShowingAd = false;
}

void FakeAdsFullScreen::OnClickedClose()
{
    // First of all, so that whoever hears the events finds the ad gone and can load the next one.
    DestroyAd();
    // Only videos have a skip delay, so only they give a reward, and before Closed.
    if (m_fullScreenKind.skipDelay)
        m_kind.events.Rewarded.Raise(Info());
    m_kind.events.Closed.Raise(Info());
}

void FakeAdsFullScreen::OnClickedSkip()
{
    DestroyAd();
    m_kind.events.Closed.Raise(Info());
}

// Ends as a failure to show: listeners hear ShowFailed and no Closed.
void FakeAdsFullScreen::OnClickedForceFail()
{
    DestroyAd();
    FailToShow();
}

/*
 * Counts down while no full-screen ad covers the game, then makes the hidden pop-up visible and
 * usable. ClearAdWatch creates it after a short delay and takes it away once the ad has answered.
 */
#include "ads/ui/ClearAdPopUp.h"

#include "ads/AdsLog.h"
#include "boot/CoroutineHelper.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "platform/PhoneScreen.h"

void ClearAdPopUp::ClosePopUp()
{
    if (s_thisPopup)
        s_thisPopup->Close(true);
}

void ClearAdPopUp::OnCreated()
{
    // The old one must go before this one takes its place, or the call would close the new pop-up.
    ClosePopUp();
    s_thisPopup = this;
}

void ClearAdPopUp::OnFrame()
{
    if (PhoneScreen::IsOpen() || m_secondsUntilSeen <= 0)
        return;
    m_secondsUntilSeen -= Time::UnscaledDelta();
    if (m_secondsUntilSeen > 0)
        return;
    Get<CanvasGroup>()->SetAlpha(1);
    Owner()->ForEachInChildren<CanvasGroup>(true, [](CanvasGroup& part) {
        part.SetInteractable(true);
        part.SetBlocksPointer(true);
    });
    PlayAnimation("Intro", {});
}

void ClearAdWatch::Start(Callback<> closed)
{
    Stop();
    m_routine = CoroutineHelper::Run(ShowPopUp(std::move(closed)));
}

Routine ClearAdWatch::ShowPopUp(Callback<> closed)
{
    co_await RealSeconds(0.5);
    m_popUp = PopUpBase::ShowPopup<ClearAdPopUp>(PrefabTypes::ClearAdsPopup, [this, closed] {
        // Stop empties m_popUp before it destroys the pop-up, so closed is called only when the
        // closing began elsewhere.
        if (std::exchange(m_popUp, nullptr))
            closed();
    });
}

void ClearAdWatch::Stop()
{
    m_routine.Stop();
    if (SceneObject* const shown = m_popUp ? std::exchange(m_popUp, nullptr)->Owner() : nullptr) {
        LogAds(std::string(m_name) + " - Destroying popup");
        shown->Destroy();
    }
}

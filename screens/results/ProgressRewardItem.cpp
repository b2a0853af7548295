/*
 * Lets the bar of a present grow by what the day has added, shakes the present meanwhile, and
 * tells the pop-up how it ended. Config shows the stored progress and starts two routines that
 * share m_currentProgress: one raises it, the other reads it to set the strength of the shaking.
 * When the bar stops, a virtual handler for the locked or unlocked case plays its animation and
 * calls Complete. The chest puts that call off until the player has opened it.
 */
#include "screens/results/ProgressRewardItem.h"

#include "boot/AudioAccess.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Reply.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "game/cosmetics/CosmeticManager.h"
#include "game/people/Company.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "screens/results/PopUpProgressReward.h"
#include "toolkit/Tovalo.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace {

constexpr float All = 100; // percent
constexpr float SecondsBetweenHaptics = 0.1f;

} // namespace

void ProgressRewardItem::Config(int levelForOverride, PopUpProgressReward& popup)
{
    const ProgressRewardManager& rewards = *ProgressRewardManager::Instance();
    m_levelForOverride = levelForOverride;
    m_progressRewardPopup = &popup;
    m_itemData = rewards.ProgressRewardable()->GetNextProgressRewardUnlock();
    if (m_displayImage)
        m_displayImage->SetPicture(CosmeticManager::Instance()->PictureOf(*m_itemData));
    // Must come before the routines start, as both take m_currentProgress from here.
    UpdateDisplay(rewards.GetRewardProgressFromClientID(m_itemData->clientID));
    StartRoutine(IncreasePercentage());
    m_rattle = StartRoutine(Rattle());
}

void ProgressRewardItem::UpdateDisplay(float progress)
{
    m_currentProgress = progress;
    const auto rounded = static_cast<int>(std::nearbyint(progress)); // halves to the even one
    m_progressDisplayText->SetText(Tovalo::GetLocalisedText(m_percentageFormat, {std::to_string(rounded)}));
    // At 62.5 percent the label says 62, the bar is filled to 0.625 and the cover still hides
    // 0.375.
    if (m_fillImageBar)
        m_fillImageBar->SetFill(progress / All);
    if (m_fillImageDisplay)
        m_fillImageDisplay->SetFill(1 - progress / All);
}

Routine ProgressRewardItem::IncreasePercentage()
{
    co_await RealSeconds(m_lerpWait);
    ProgressRewardManager& rewards = *ProgressRewardManager::Instance();
    const float before = m_currentProgress;
    // Capped, so 80 with an increase of 30 gives 100 and the surplus is dropped; 70 with 20 gives
    // 90 and stays locked.
    const float after = std::min(before + static_cast<float>(rewards.GetRewardIncreaseUpTo(m_levelForOverride)), All);
    if (after >= All)
        if (auto* const company = World::Get().FindFirst<Company>())
            company->LeanIn();

    ProgressRewardManager::ItemFillStartedEvent.Raise();
    const float seconds =
        static_cast<float>(GameManager::Instance()->GameSetting().progressRewardSettings.fillLerpTime) / 1000;
    float nextHaptic = SecondsBetweenHaptics;
    // A tuned time of 0 skips the loop, and with it the division by seconds.
    for (float elapsed = 0; elapsed < seconds;) {
        co_await NextFrame();
        // Unscaled, like the wait above, so the bar keeps its pace whatever the game's time scale
        // is.
        elapsed += Time::UnscaledDelta();
        UpdateDisplay(glm::mix(before, after, std::min(elapsed / seconds, 1.0f)));
        if (elapsed >= nextHaptic) {
            Riredara::Haptics->Trigger(HapticType::MEDIUM);
            // Moves on by a fixed step and not from elapsed, which keeps the beat. After a frame
            // of 0.35 seconds the pulses due at 0.1, 0.2 and 0.3 come one per frame.
            nextHaptic += SecondsBetweenHaptics;
        }
    }
    // Needed when the loop never ran, for then nothing else has shown the new value.
    UpdateDisplay(after);
    const bool isUnlocked = after >= All; // and the evening isn't over before the player has answered
    if (!isUnlocked)
        rewards.EndEvening(m_levelForOverride, m_itemData->clientID, after);
    ProgressRewardManager::ItemFillEndedEvent.Raise(m_itemData->clientID, isUnlocked);
    if (!isUnlocked) {
        HandleItemStillLockedFlow();
        co_return;
    }
    Riredara::Haptics->TriggerBurst({.amount = 15, .timeBetween = SecondsBetweenHaptics, .type = HapticType::MEDIUM});
    Riredara::Audio->PlayOneShotSFX(Sounds().ProgressRewardTargetHit);
    HandleItemUnlockFlow();
}

// As if something in there wanted out, from evening to evening a little more.
Routine ProgressRewardItem::Rattle()
{
    constexpr float Swings = 3;
    while (m_present) {
        // Read anew for each shake, so the present follows the bar while it grows. Empty, it
        // swings by up to 2 degrees and rests 0.9 seconds; at half, 8 degrees and 0.5 seconds;
        // full, 14 degrees and 0.1 seconds.
        const float eagerness = m_currentProgress / All;
        co_await Finished(Tween::Custom(
            m_present.Get(), 0.4f, [present = m_present.Get(), degrees = 2 + 12 * eagerness](float share) {
                // Three full swings that die away: the last factor falls to 0, so the present ends
                // upright before it rests.
                const float swing = std::sin(share * Swings * 2 * std::numbers::pi_v<float>) * (1 - share);
                present->SetEulerAngles({0, 0, degrees * swing});
            }));
        co_await RealSeconds(0.9 - 0.8 * eagerness);
    }
}

void ProgressRewardItem::Complete(bool hasUnlocked)
{
    // A present that is still locked goes on shaking while the pop-up waits to close.
    if (hasUnlocked)
        m_rattle.Stop();
    m_progressRewardPopup->ProgressFlowComplete(hasUnlocked);
}

void ProgressRewardItem::HandleItemUnlockFlow()
{
    const Callback<> complete = [this] { Complete(true); };
    // With no animator, or if the clip doesn't start, nothing else would report back, and the
    // pop-up would never make its offer.
    if (!m_uiAnimator || !m_uiAnimator->PlayAnimation("Unlocked", complete))
        complete();
}

void ProgressRewardItem::HandleItemStillLockedFlow()
{
    // Told first, so the pop-up's closing delay runs alongside the animation and doesn't wait for
    // it.
    Complete(false);
    if (m_uiAnimator)
        m_uiAnimator->PlayAnimation("StillLocked");
}

void ChestRewardItem::OnCreated()
{
    m_uiAnimator->PlayAnimation("ProgressReward-Intro");
}

void ChestRewardItem::HandleItemUnlockFlow()
{
    // Complete isn't called here, so the pop-up makes no offer until the chest has been opened.
    m_canUnlock = true;
    m_uiAnimator->PlayAnimation("ProgressReward-TapToOpen-Wobble");
}

void ChestRewardItem::OnChestButtonPressed()
{
    // A press before the bar is full does nothing, and a second one can't start the opening again.
    if (std::exchange(m_canUnlock, false))
        StartRoutine(Open());
}

Routine ChestRewardItem::Open()
{
    // One state after the other, each with its own reply, so the pop-up hears of it only when both
    // are over.
    for (const char* const state : {"ProgressReward-ChestOpening", "ProgressReward-RewardItem-loop"}) {
        Reply<> isOver;
        m_uiAnimator->PlayAnimation(state, isOver);
        co_await isOver;
    }
    Complete(true);
}

void ChestRewardItem::PlayOutro(Callback<> finished)
{
    // Without an outro the callback is called directly, as the closing of the pop-up hangs on it.
    if (!m_uiAnimator->PlayAnimation("ProgressReward-Outro", finished))
        finished();
}

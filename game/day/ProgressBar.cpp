/*
 * Fills a bar as the sections of a class get done. Each progress event adds one to a count, whose
 * share of the sections per class is where a tween of the bar's fill ends. The steps of that tween
 * go through SetFill, which also rings the school bell near the end.
 */
#include "game/day/ProgressBar.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "toolkit/Tovalo.h"

#include <algorithm>

namespace Gameplay {

namespace {

constexpr float FillTime = 0.5f; // seconds
constexpr float RingBellAmount = 0.95f;

} // namespace

void ProgressBar::OnCreated()
{
    GameplayEvents::MinigameProgressMade += {this, &ProgressBar::MakeProgress};
    GameplayEvents::MinigameProgressReset += {this, &ProgressBar::Reset};
    m_day->SetText(Tovalo::GetLocalisedText("GameScreen.Days",
                                            {std::to_string(GameLevelManager::Instance()->GetLevelNumber() + 1)}));
}

void ProgressBar::OnStarted()
{
    m_max = MiniGameManager::Instance()->GetSectionsPerMiniGame();
}

float ProgressBar::NormalisedPercent() const
{
    // With no sections the share is 1, which also avoids dividing by zero. With 4 sections, 3 done
    // give 0.75.
    return m_max > 0 ? std::min(1.0f, static_cast<float>(m_currentCount) / static_cast<float>(m_max)) : 1;
}

void ProgressBar::MakeProgress()
{
    ++m_currentCount;
    m_lerp.Kill();
    m_lerp =
        Tween::Value(this, m_barImage->Fill(), NormalisedPercent(), FillTime, [this](float share) { SetFill(share); });
}

void ProgressBar::SetFill(float share)
{
    m_barImage->SetFill(share);
    // The flag is touched only above 0.95: the first step past it rings, later ones return here
    // until Reset.
    if (share <= RingBellAmount || std::exchange(m_bellAnimPlaying, true))
        return;
    m_bellAnim->PlayAnimation("LevelProgress-SchoolBell-Ring");
    Riredara::Audio->PlaySFX(Sounds().classBell, {.channel = AudioAccess::CHANNEL_PROJECT_2});
}

void ProgressBar::Reset()
{
    OnStarted();
    m_bellAnimPlaying = false;
    m_bellAnim->PlayAnimation("LevelProgress-SchoolBell-Idle");
    Riredara::Audio->StopSFX(Sounds().classBell, AudioAccess::CHANNEL_PROJECT_2);
    m_lerp.Kill();
}

} // namespace Gameplay

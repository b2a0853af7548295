#include "minigames/pencil/PencilMiniGameController.h"

#include "ads/vocabulary/AdLocations.h"
#include "boot/AdsAccess.h"
#include "boot/AudioAccess.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Time.h"
#include "game/analytics/GameAnalytics.h"
#include "game/EnumNames.h"
#include "game/GameBuckets.h"
#include "game/GameplayEvents.h"
#include "game/MiniGameManager.h"
#include "game/PopUpTransition.h"
#include "toolkit/QXInput.h"

#include <utility>

namespace {

constexpr float TimeBetweenHaptics = 0.1f; // seconds
constexpr float TimeToCelebrate = 1.5f;

void GoToNextClass()
{
    MiniGameManager::Instance()->FinishMiniGame();
    MiniGameManager::Instance()->MiniGameComplete(true);
}

void LeaveBehindCurtain()
{
    Riredara::Ads->ShowInterstitialAd(AdLocations::Int::PENCIL_COMPLETE, &GoToNextClass);
}

void CloseCurtain()
{
    StageAnalyticsEvents::SendStageEnd();
    PopUpTransition::Show(&LeaveBehindCurtain);
}

} // namespace

void PencilMiniGameController::Tell(std::string_view moment) const
{
    Debugger::Log("PENCIL :: " + std::string(moment) + ": pencil " + std::to_string(m_currentPencil + 1) + " of "
                  + std::to_string(AmountOfPencils()) + ", "
                  + std::to_string(static_cast<int>(100 * GetCurrentPencil()->NormalisedHealth())) + " % left, tip "
                  + NameOf(GetCurrentPencil()->GetState()));
}

void PencilMiniGameController::Started()
{
    Tell("Started");
    m_pencilStartPos = GetCurrentPencil()->Owner()->Position();
    GetCurrentPencil()->PickUp({this, &PencilMiniGameController::LetPlayerSharpen});
}

void PencilMiniGameController::LetPlayerSharpen()
{
    Tell("ReadyToSharpen");
    m_allowInput = !m_hasFinished;
    if (!std::exchange(m_ftueShown, true) && !BucketFTUE::SeenPencilSharpeningFtue())
        GameplayEvents::ShowPencilFTUE.Raise();
}

void PencilMiniGameController::OnFrame()
{
    if (m_hasFinished || !m_allowInput)
        return;
    if (QXInput::GetMouseButton(0)) {
        if (!std::exchange(m_isPressed, true))
            m_pushIn = StartRoutine(PushIn());
        if (m_pencilInSharpener)
            Sharpen();
    } else if (std::exchange(m_isPressed, false)) {
        PullOut();
    }
}

Routine PencilMiniGameController::PushIn()
{
    Tell("MouseDown");
    co_await RealSeconds(GetCurrentPencil()->Sharpen());
    m_pencilInSharpener = true;
}

void PencilMiniGameController::Sharpen()
{
    if ((m_hapticsTimer -= Time::Delta()) < 0) {
        m_hapticsTimer = TimeBetweenHaptics;
        Riredara::Haptics->Trigger(HapticType::LIGHT);
    }
    StartSharpener();
    const float left = GetCurrentPencil()->ScaleDown();
    if (GetCurrentPencil()->CheckHealth())
        UseUp();
    else
        GetCurrentPencil()->Owner()->SetPosition(m_pencilStartPos + m_pencilEndPos * (1 - left));
}

void PencilMiniGameController::StartSharpener()
{
    if (std::exchange(m_sharpenerStarted, true))
        return;
    Tell("PencilInSharpener");
    m_sharpeningVFX->SetActive(true);
    m_sharpenerAnim->PlayAnimation("PencilSharpener_On");
    Riredara::Audio->PlaySFX(Sounds().motorSound, {.looping = true});
}

void PencilMiniGameController::StopSharpening()
{
    m_pushIn.Stop();
    m_pencilInSharpener = false;
    m_hapticsTimer = TimeBetweenHaptics;
    if (!std::exchange(m_sharpenerStarted, false))
        return;
    Tell("StopSharpening");
    m_sharpeningVFX->SetActive(false);
    if (m_sharpenerAnim->Owner()->IsActive()) // or the class is being cleared away
        m_sharpenerAnim->PlayAnimation("Default");
    Riredara::Audio->Stop(AudioAccess::CHANNEL_SFX);
}

void PencilMiniGameController::PullOut()
{
    Tell("GetMouseUp(0)");
    m_allowInput = false; // until it is out
    StopSharpening();
    GetCurrentPencil()->PullOut({this, &PencilMiniGameController::CheckPencil});
}

void PencilMiniGameController::UseUp()
{
    m_isPressed = false;
    m_allowInput = false;
    SendFeedback();
    GetCurrentPencil()->ShowBlunt();
    StopSharpening();
    GetCurrentPencil()->PullOut({this, &PencilMiniGameController::FinishPencil});
}

void PencilMiniGameController::CheckPencil()
{
    SendFeedback();
    if (GetCurrentPencil()->CheckState())
        FinishPencil();
    else
        m_allowInput = !m_hasFinished;
}

void PencilMiniGameController::SendFeedback()
{
    BucketFTUE::SetSeenPencilSharpeningFtue(true);
    const bool isUsedUp = GetCurrentPencil()->CheckHealth();
    GameplayEvents::PencilSharpened.Raise(isUsedUp ? PencilTipState::BLUNT : GetCurrentPencil()->GetState(), isUsedUp);
}

void PencilMiniGameController::FinishPencil()
{
    Tell("Handle Finished");
    if (const auto heap = static_cast<std::size_t>(m_currentPencil); heap < m_heaps.size())
        m_heaps[heap]->SetActive(true);
    GetCurrentPencil()->Place({this, &PencilMiniGameController::NextPencil});
}

void PencilMiniGameController::NextPencil()
{
    if (m_hasFinished)
        return;
    GameplayEvents::MinigameProgressMade.Raise();
    if (m_currentPencil + 1 < AmountOfPencils()) {
        ++m_currentPencil;
        Started();
        return;
    }
    GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::PENCIL_SHARPENING, ChoiceContext::NO_CHOICE, 0);
    End();
}

void PencilMiniGameController::ForceComplete()
{
    if (m_hasFinished)
        return;
    StopSharpening();
    End();
}

// What is still to come comes only while this class is there.
void PencilMiniGameController::End()
{
    m_hasFinished = true;
    GameplayEvents::ShowMicroGameCompleteUI.Raise();
    Tween::Delay(this, TimeToCelebrate).Then(&CloseCurtain);
}

void PencilMiniGameController::OnDestroyed()
{
    StopSharpening();
}

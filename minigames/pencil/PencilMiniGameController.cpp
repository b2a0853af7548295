/*
 * Takes a row of pencils through the sharpener. SharpenAll() waits for SharpenCurrent(), which
 * repeats HoldInSharpener() until the pencil is done; m_pencil, set at the top of the loop, tells
 * them which one is meant. Results go out as events, to which the hint and the feedback on the
 * screen listen. Motor animation, sound and shavings are switched together, behind
 * m_sharpenerStarted.
 */
#include "minigames/pencil/PencilMiniGameController.h"

#include "ads/vocabulary/AdLocations.h"
#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/drawing/Palette.h"
#include "engine/scene/Reply.h"
#include "engine/scene/Time.h"
#include "engine/window/Display.h"
#include "game/analytics/GameAnalytics.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/pencil/PencilEvents.h"
#include "toolkit/touch/RoomTouch.h"

#include <utility>

namespace {

constexpr float TimeToSeeThem = 0.3f; // seconds, for a curtain to go

void Paint(const SceneObject& object, const Colour& colour)
{
    object.ForEachInChildren<Palette>(true, [&](Palette& palette) { palette.Set("pencil", colour); });
}

} // namespace

PencilMiniGameController::PencilMiniGameController()
    : MicroGameController({.ad = AdLocations::Int::PENCIL_COMPLETE, .isStageOverBeforeAd = true})
{
}

void PencilMiniGameController::SetUp()
{
    CharacterSelectionManager::HideTeacher(); // who would stand in the picture
    GameplayEvents::ToggleClassroomCosmetics.Raise(false, {ClassroomCosmeticType::PET});
    Hop(1, TimeToSeeThem);
    // Shuffled before anything is painted: pencil, heap and flying shavings look up their colour
    // by the same index, and so they match.
    Random::Shuffle(m_colours);
    for (std::size_t i = 0; i < m_pencils.size(); ++i) {
        Paint(*m_pencils[i]->Owner(), ColourOf(i));
        if (i < m_heaps.size())
            Paint(*m_heaps[i], ColourOf(i));
    }
}

const Colour& PencilMiniGameController::ColourOf(std::size_t pencil) const
{
    // Colours come round again when there are fewer of them than pencils: with three, pencil 3
    // gets colour 0. There has to be at least one.
    return m_colours.at(pencil % m_colours.size());
}

void PencilMiniGameController::StartMiniGame()
{
    StartRoutine(SharpenAll());
}

Routine PencilMiniGameController::SharpenAll()
{
    for (std::size_t i = 0; i < m_pencils.size(); ++i) {
        m_pencil = m_pencils[i];
        Paint(*m_sharpeningVFX, ColourOf(i));
        co_await SharpenCurrent();
        if (i < m_heaps.size())
            m_heaps[i]->SetActive(true);
        ProjectAnalyticsHandler::SendPencilSharpened(static_cast<int>(m_pencil->GetHealth() * 100),
                                                     static_cast<int>(m_pencil->GetState()), static_cast<int>(i));
        // The animation answers through the Reply, so progress counts only when the pencil has
        // been put back.
        Reply<> placed;
        m_pencil->Place(placed);
        co_await placed;
        GameplayEvents::MinigameProgressMade.Raise();
    }
    // Raised before Finish(), so that the praise can still be seen.
    GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::PENCIL_SHARPENING, ChoiceContext::NO_CHOICE, 0);
    Finish();
}

Routine PencilMiniGameController::SharpenCurrent()
{
    Tell("Started");
    // Taken anew for each pencil, since Grind() measures its way from here.
    m_pencilStartPos = m_pencil->Owner()->Position();
    Reply<> lifted;
    m_pencil->PickUp(lifted);
    co_await lifted;
    Tell("ReadyToSharpen");
    if (m_pencil == m_pencils.front() && !BucketFTUE::SeenPencilSharpeningFtue())
        GameplayEvents::ShowPencilFTUE.Raise();
    // Neither length nor cycle is reset between two tries: a pencil let go at 50 in its cycle goes
    // on from 50. After five seconds of grinding in all it is used up.
    do {
        co_await Until([] { return RoomTouch::IsHeld(); });
        co_await HoldInSharpener();
        // The two cases tell their result at different times: a used-up pencil at once, when the
        // finger may still be down, another one when it has been pulled out.
        const bool isUsedUp = m_pencil->CheckHealth();
        if (isUsedUp) {
            SendFeedback();
            m_pencil->ShowBlunt();
        }
        Reply<> out;
        m_pencil->PullOut(out);
        co_await out;
        if (!isUsedUp)
            SendFeedback();
    } while (!m_pencil->CheckState());
    Tell("Handle Finished");
}

Routine PencilMiniGameController::HoldInSharpener()
{
    Tell("MouseDown");
    // Grinding waits until the pencil has arrived. A shorter tap wears nothing off, yet the pencil
    // is pulled out and judged as it is.
    const double timeToArrive = Time::RealSinceStart() + m_pencil->Sharpen();
    for (; RoomTouch::IsHeld() && !m_pencil->CheckHealth(); co_await NextFrame())
        if (Time::RealSinceStart() >= timeToArrive)
            Grind();
    if (!m_pencil->CheckHealth())
        Tell("GetMouseUp(0)");
    StopSharpener();
}

void PencilMiniGameController::Grind()
{
    m_haptics.Tick();
    StartSharpener();
    const float left = m_pencil->ScaleDown();
    // With 0.8 left, the pencil stands a fifth of m_pencilEndPos away from its start.
    m_pencil->Owner()->SetPosition(m_pencilStartPos + m_pencilEndPos * (1 - left));
}

void PencilMiniGameController::StartSharpener()
{
    // Grind() comes here on each of its frames; the exchange lets only the first through, or the
    // looping sound would be started again and again.
    if (std::exchange(m_sharpenerStarted, true))
        return;
    Tell("PencilInSharpener");
    m_sharpeningVFX->SetActive(true);
    m_sharpenerAnim->PlayAnimation("PencilSharpener_On");
    Riredara::Audio->PlaySFX(Sounds().motorSound, {.looping = true});
}

void PencilMiniGameController::StopSharpener()
{
    // Also reached from PackUp() and OnDestroyed(), maybe before a pencil was chosen; then the
    // motor is off, and Tell() is not called without one.
    if (!std::exchange(m_sharpenerStarted, false))
        return;
    Tell("StopSharpening");
    m_sharpeningVFX->SetActive(false);
    if (m_sharpenerAnim->Owner()->IsActive()) // or the class is being cleared away
        m_sharpenerAnim->PlayAnimation("Default");
    Riredara::Audio->StopSFX(Sounds().motorSound);
}

void PencilMiniGameController::PackUp()
{
    StopSharpener();
    Hop(5, 0);
}

// One after the other, in a wave.
void PencilMiniGameController::Hop(int times, float later)
{
    constexpr float Height = 0.07f, Up = 0.14f, BetweenTwo = 0.09f;
    for (const Ref<Pencil>& pencil : m_pencils) {
        SceneObject* const body = pencil->Owner();
        // With 0.3 to wait, the first starts at 0.39 and the second at 0.48. One hop is two
        // passes, up and down, hence twice the number.
        Tween::Position(body, body->Position() + glm::vec3(0, Height, 0), Up)
            .Ease(Easing::OutQuad)
            .After(later += BetweenTwo)
            .Repeat(2 * times, true);
    }
}

void PencilMiniGameController::SendFeedback()
{
    BucketFTUE::SetSeenPencilSharpeningFtue(true);
    const bool isUsedUp = m_pencil->CheckHealth();
    // A used-up pencil counts as BLUNT, even if its tip was perfect at that moment.
    GameplayEvents::PencilSharpened.Raise(isUsedUp ? PencilTipState::BLUNT : m_pencil->GetState(), isUsedUp);
}

void PencilMiniGameController::Tell(std::string_view moment) const
{
    Log::Message("PENCIL :: " + std::string(moment) + ": " + m_pencil->Owner()->Name() + ", "
                 + std::to_string(static_cast<int>(100 * m_pencil->NormalisedHealth())) + " % left, tip "
                 + NameOf(m_pencil->GetState()));
}

// Whether a tip becomes perfect is a matter of luck.
void PencilMiniGameController::OfferMoves(Moves& moves) const
{
    moves.Hold(glm::vec2(Display::Get().size) / 2.0f, Random::Between(0.5f, 2.5f));
}

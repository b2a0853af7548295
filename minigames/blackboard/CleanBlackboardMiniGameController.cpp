#include "minigames/blackboard/CleanBlackboardMiniGameController.h"

#include "ads/vocabulary/AdLocations.h"
#include "boot/AudioAccess.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/window/Display.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/blackboard/CleanBlackboardEvents.h"
#include "toolkit/touch/ControlUtils.h"
#include "toolkit/touch/RoomTouch.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <cmath>
#include <utility>

namespace {

constexpr float MIN_ERASER_HAPTICS_TIMER = 0.2f, MAX_ERASER_HAPTICS_TIMER = 0.8f; // seconds
constexpr float ERASER_MOVEMENT_SPEED = 2000 / 60.0f; // how far it goes with a finger that crosses the screen
constexpr float MAX_MOVEMENT = 30; // a second: it doesn't catch up with a hasty finger
constexpr float CatchUp = 0.2f; // of the way to where it should be, in a sixtieth of a second
constexpr float START_ERASER_WAIT = 1;
constexpr float ERASER_PUSH_TIME = 1;
constexpr float ERASER_START_ROTATION = 15; // degrees
constexpr float ArtistComesFrom = 1; // metres to the side, where the player doesn't see it
constexpr float EraserSize = 0.12f; // of the screen's width, from its middle to where a finger is beside it
constexpr float HintReach = 3.6f; // how far a hint moves the eraser to each side
constexpr float HintFinger = 1 / 3.0f; // of that way is what its hand does, as any finger
constexpr float TimeToTakeHold = 0.7f; // seconds, for the hint's hand

// The same at any frame rate
float Share(float inSixtieth)
{
    return 1 - std::pow(1 - inSixtieth, Time::Delta() * 60);
}

} // namespace

CleanBlackboardMiniGameController::CleanBlackboardMiniGameController()
    : MicroGameController({.ad = AdLocations::Int::CLEAN_BLACKBOARD_COMPLETE})
{
}

void CleanBlackboardMiniGameController::SetUp()
{
    CharacterSelectionManager::HideTeacher(); // who would stand in the picture
    m_gpuDrawer = Random::Of(m_possibleBlackboards)->Instantiate<GPUDrawer>(Owner());
    GameplayEvents::CleanBlackboardComplete += {this, &CleanBlackboardMiniGameController::Finish};
    PlaceEraser();
    m_eraser->SetActive(false);
}

void CleanBlackboardMiniGameController::StartMiniGame()
{
    CameraManager::Instance()->CleanBlackboardLookAt();
    m_artist = Random::Of(m_artists)->Instantiate<Student>(m_artistPlace.Get());
    m_artist->Nervous();
    const glm::vec3 place = m_artistPlace->Position();
    m_artistPlace->SetPosition(place - glm::vec3(ArtistComesFrom, 0, 0));
    Tween::Position(m_artistPlace.Get(), place, 0.7f).Ease(Easing::OutBack).After(0.3f);
    StartRoutine(BringEraser());
}

// From where the player stands, onto the middle of the board
Routine CleanBlackboardMiniGameController::BringEraser()
{
    co_await Seconds(START_ERASER_WAIT);
    const glm::vec3 place = m_eraser->Position();
    const glm::vec3 eye = CameraManager::Instance()->MainCamera()->Owner()->WorldPosition();
    m_eraser->SetActive(true);
    m_eraser->SetWorldPosition(glm::mix(m_eraser->WorldPosition(), eye, 0.6f) + glm::vec3(0.3f, -0.9f, 0));
    m_eraser->SetEulerAngles({0, 0, -60});
    Tween::Rotation(m_eraser.Get(), RotationFromEuler({0, 0, ERASER_START_ROTATION}), ERASER_PUSH_TIME)
        .Ease(Easing::InSine);
    co_await Finished(Tween::Position(m_eraser.Get(), place, ERASER_PUSH_TIME).Ease(Easing::InOutSine));
    m_gameHasStarted = true;
    m_gpuDrawer->StartCleaning();
    m_isShowingFTUE = !BucketFTUE::SeenCleanBlackboardFtue();
    GameplayEvents::ShowCleanBlackboardUI.Raise(m_isShowingFTUE);
}

void CleanBlackboardMiniGameController::OnFrame()
{
    if (!m_gameHasStarted)
        return;
    if (RoomTouch::HasBegun())
        Press();
    else if (m_isHeld && RoomTouch::IsHeld())
        Drag();
    else if (std::exchange(m_isHeld, false))
        Lift();
    else if (m_isShowingFTUE)
        ShowHow();
}

// The hint's hand has taken hold of the eraser, and moves it to and fro.
void CleanBlackboardMiniGameController::ShowHow()
{
    m_secondsOfHint += Time::Delta();
    const double seconds = std::max(0.0, m_secondsOfHint - TimeToTakeHold);
    m_eraserPos.x = HintReach * static_cast<float>(std::sin(3 * seconds));
    PlaceEraser();
    m_hintPlace->SetPosition(m_eraser->Position() * HintFinger);
}

void CleanBlackboardMiniGameController::Press()
{
    m_isHeld = true;
    m_eraserTargetPos = m_eraserPos;
    m_previousScaledMousePos = ControlUtils::UnscaledMousePosition();
    m_timeToHaptics = Random::Between(MIN_ERASER_HAPTICS_TIMER, MAX_ERASER_HAPTICS_TIMER);
    if (glm::distance(Input::PointerPosition(), OnScreen(m_eraserPos)) > EraserSize * Display::Get().size.x)
        Hop();
    if (std::exchange(m_isShowingFTUE, false)) {
        m_gpuDrawer->Get<BlackboardCleaningArea>()->BeginAt(ShareOfBoard());
        BucketFTUE::SetSeenCleanBlackboardFtue(true);
        GameplayEvents::HideCleanBlackboardFTUE.Raise();
    }
}

void CleanBlackboardMiniGameController::Drag()
{
    if ((m_timeToHaptics -= Time::Delta()) <= 0) {
        m_timeToHaptics = Random::Between(MIN_ERASER_HAPTICS_TIMER, MAX_ERASER_HAPTICS_TIMER);
        Riredara::Haptics->Trigger(HapticType::LIGHT);
    }
    const glm::vec2 finger = ControlUtils::UnscaledMousePosition();
    const glm::vec2 way = (finger - std::exchange(m_previousScaledMousePos, finger)) * ERASER_MOVEMENT_SPEED;
    const float most = MAX_MOVEMENT * Time::Delta();
    m_eraserTargetPos = glm::clamp(m_eraserTargetPos + glm::clamp(way, -most, most), -Reach, Reach);

    const glm::vec2 step = (m_eraserTargetPos - m_eraserPos) * Share(CatchUp);
    m_eraserPos += step;
    PlaceEraser();
    m_gpuDrawer->Get<BlackboardCleaningArea>()->SetPos(ShareOfBoard());
    const bool isMoving = glm::length(step) > 0.02f;
    Rub(isMoving);
    if (isMoving)
        TurnEraser(step);
}

void CleanBlackboardMiniGameController::Lift()
{
    Rub(false);
    m_lastWay = {};
}

void CleanBlackboardMiniGameController::Rub(bool isMoving)
{
    m_dust->SetPouring(isMoving);
    if (std::exchange(m_isRubbing, isMoving) == isMoving)
        return;
    if (isMoving)
        Riredara::Audio->PlaySFX(Sounds().chalkWiped, {.looping = true});
    else
        Riredara::Audio->StopSFX(Sounds().chalkWiped);
}

// Here I am: whoever has pressed beside it sees what his finger moves.
void CleanBlackboardMiniGameController::Hop()
{
    Tween::KillAllOf(m_eraser.Get());
    Tween::Scale(m_eraser.Get(), glm::vec3(1.3f), 0.09f)
        .Ease(Easing::OutQuad)
        .Then(Tween::Scale(m_eraser.Get(), glm::vec3(1), 0.22f).Ease(Easing::OutBack));
}

// The player sees the board from its front, where right is left.
void CleanBlackboardMiniGameController::PlaceEraser()
{
    const glm::vec2 place = m_eraserPos / (2 * Reach) * m_boardSize;
    m_eraser->SetPosition({-place.x, place.y, 0});
}

glm::vec2 CleanBlackboardMiniGameController::OnScreen(const glm::vec2& placeOnBoard) const
{
    const glm::vec2 place = placeOnBoard / (2 * Reach) * m_boardSize;
    const glm::vec4 inRoom = Owner()->WorldMatrix() * glm::vec4(-place.x, place.y, 0, 1);
    return CameraManager::Instance()->MainCamera()->WorldToScreen(inRoom);
}

void CleanBlackboardMiniGameController::TurnEraser(const glm::vec2& way)
{
    const glm::vec2 now = glm::normalize(way);
    if (glm::dot(now, std::exchange(m_lastWay, now)) < -0.2f)
        Riredara::Audio->PlayOneShotSFX(Sounds().chalkSqueak);
    const float across = std::remainder(glm::degrees(std::atan2(now.y, -now.x)) + 90, 180.0f);
    m_eraser->SetRotation(glm::slerp(m_eraser->Rotation(), RotationFromEuler({0, 0, across}), Share(CatchUp)));
}

void CleanBlackboardMiniGameController::PackUp()
{
    m_gameHasStarted = false;
    Rub(false);
    m_gpuDrawer->StopCleaning();
    m_gpuDrawer->WipeAll();
    m_shine->SetActive(true);
    m_artist->LetGo();
    Riredara::Audio->PlaySFX(Sounds().shortPositive, {.channel = AudioAccess::CHANNEL_PROJECT_1});
    GameplayEvents::MinigameProgressMade.Raise();
    GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::CLEAN_BLACKBOARD, ChoiceContext::NO_CHOICE, 0);
}

void CleanBlackboardMiniGameController::CleanUp()
{
    CameraManager::Instance()->CleanBlackboardReset();
}

// To and fro, from the top of the board to its bottom; or only over one half of it
void CleanBlackboardMiniGameController::OfferMoves(Moves& moves) const
{
    if (!m_gameHasStarted)
        return;
    const float pixels = static_cast<float>(Display::Get().size.x) / ERASER_MOVEMENT_SPEED;
    const auto finger = [&](const glm::vec2& eraser) { return OnScreen({}) + (eraser - m_eraserPos) * pixels; };
    std::vector<glm::vec2> way{finger(m_eraserPos)};
    const float left = moves.DoesRight() ? -Reach : 0;
    for (float row = Reach - 1; row > -Reach; row -= 2) {
        way.push_back(finger({way.size() % 4 == 1 ? left : Reach, row}));
        way.push_back(finger({way.size() % 4 == 2 ? Reach : left, row}));
    }
    moves.Drag(way, 5);
}

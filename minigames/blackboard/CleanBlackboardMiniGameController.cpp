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
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/blackboard/CleanBlackboardEvents.h"
#include "settings/PlayableSettings.h"
#include "toolkit/touch/QXInput.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <cmath>
#include <utility>

namespace {

constexpr float MIN_ERASER_HAPTICS_TIMER = 0.2f, MAX_ERASER_HAPTICS_TIMER = 0.8f; // seconds
constexpr float MovementSpeed = 2000 / 60.0f; // of the eraser, for each width of the screen that the finger goes
constexpr float MAX_MOVEMENT = 30; // a second
constexpr float CatchUp = 0.2f; // of the way to where it should be, in a sixtieth of a second
constexpr float START_ERASER_WAIT = 1;
constexpr float ERASER_PUSH_TIME = 1;
constexpr float ERASER_START_ROTATION = 15; // degrees
constexpr float ArtistComesFrom = 1; // metres to the side, where the player doesn't see it
constexpr float EraserRadius = 0.075f; // a share of the board's width
constexpr int Tolerance = 8; // of 255
constexpr float MostLikeness = 0.99f; // that can be asked for: no wiped board is more than clean
const Colour Nothing(1, 1, 1, 0);

glm::vec2 Finger()
{
    return Input::PointerPosition() / static_cast<float>(Display::Get().size.x);
}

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
    m_drawing = Random::Of(m_possibleBlackboards).Get()->Instantiate(Owner())->Get<PaintLayer>();
    m_drawing->Fill(m_wet);
    m_cleanBoard = m_drawing->Pixels();
    m_drawing->Fill(Nothing);
    PlaceEraser();
    m_eraser->SetActive(false);
}

void CleanBlackboardMiniGameController::StartMiniGame()
{
    CameraManager::Instance()->CleanBlackboardLookAt();
    m_artist = Random::Of(m_artists).Get()->Instantiate(m_artistPlace.Get())->Get<Student>();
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
    m_eraser->SetWorldPosition(glm::mix(m_eraser->WorldPosition(), eye, 0.6f) + glm::vec3(0.09f, -0.9f, 0));
    m_eraser->SetEulerAngles({0, 0, -60});
    Tween::Rotation(m_eraser.Get(), RotationFromEuler({0, 0, ERASER_START_ROTATION}), ERASER_PUSH_TIME)
        .Ease(Easing::InSine);
    co_await Finished(Tween::Position(m_eraser.Get(), place, ERASER_PUSH_TIME).Ease(Easing::InOutSine));
    m_gameHasStarted = true;
    m_isShowingFTUE = !BucketFTUE::SeenCleanBlackboardFtue();
    GameplayEvents::ShowCleanBlackboardUI.Raise(m_isShowingFTUE);
}

void CleanBlackboardMiniGameController::OnFrame()
{
    if (!m_gameHasStarted)
        return;
    if (QXInput::GetMouseButtonDown(0))
        Press();
    else if (m_isHeld && QXInput::GetMouseButton(0))
        Drag();
    else if (std::exchange(m_isHeld, false))
        Lift();
}

void CleanBlackboardMiniGameController::Press()
{
    m_isHeld = true;
    m_finger = Finger();
    m_eraserTargetPos = m_eraserPos;
    m_timeToHaptics = Random::Between(MIN_ERASER_HAPTICS_TIMER, MAX_ERASER_HAPTICS_TIMER);
    Tween::Position(m_eraser.Get(), m_eraser->Position() * glm::vec3(1, 1, 0), 0.06f); // it presses on the board
    if (std::exchange(m_isShowingFTUE, false)) {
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
    const glm::vec2 finger = Finger();
    const float most = MAX_MOVEMENT * Time::Delta();
    const glm::vec2 way = glm::clamp((finger - std::exchange(m_finger, finger)) * MovementSpeed, -most, most);
    m_eraserTargetPos = glm::clamp(m_eraserTargetPos + way, -Reach, Reach);

    const glm::vec2 from = ShareOfBoard();
    const glm::vec2 step = (m_eraserTargetPos - m_eraserPos) * Share(CatchUp);
    m_eraserPos += step;
    PlaceEraser();
    m_drawing->Stroke(from, ShareOfBoard(), EraserRadius, m_wet);
    const bool isMoving = glm::length(step) > 0.02f;
    Rub(isMoving);
    if (isMoving)
        TurnEraser(step);
    const float wanted = GameManager::Instance()->GameSetting().MiniGameSettings.cleanBlackboardClearThreshold;
    if (Likeness(m_drawing->Pixels(), m_cleanBoard, Tolerance)
        > NearestPlayable("cleanBlackboardClearThreshold", wanted, 0.0f, MostLikeness)) {
        GameplayEvents::CleanBlackboardComplete.Raise();
        Finish();
    }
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

// The player sees the board from its front, where right is left.
void CleanBlackboardMiniGameController::PlaceEraser()
{
    const glm::vec2 place = m_eraserPos / (2 * Reach) * m_boardSize;
    m_eraser->SetPosition({-place.x, place.y, 0});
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
    m_drawing->Fill(m_wet);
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
    const glm::vec2 middle = glm::vec2(Display::Get().size) / 2.0f;
    const float width = static_cast<float>(Display::Get().size.x);
    const auto towards = [&](const glm::vec2& place) { return middle + (place - m_eraserPos) * width / MovementSpeed; };
    const float row = Random::Between(-Reach, Reach);
    const float side = Random::Chance(0.5f) ? 1.6f * Reach : -1.6f * Reach; // it lags behind
    moves.Drag({middle, towards({moves.DoesRight() ? -side : 0, row}), towards({side, row}), towards({side, row})},
               1.2f);
}

/*
 * Lets the player drag students to pegs on the wall and hang them there. OnFrame() turns the touch
 * into steps: PickUp() chooses a student, Drag() and Hover() run while the finger is down, and
 * Drop() lets go. m_selectedStudent tells whether a drag is on. A second of hovering leads to
 * Hook(), which takes the peg off the free list and ends the punishment with the last one.
 */
#include "minigames/punishment/HangStudentsController.h"

#include "engine/core/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "engine/script/ScriptCommands.h"
#include "game/records/GameDocuments.h"
#include "minigames/punishment/PunishmentEvents.h"
#include "minigames/punishment/PunishmentMinigame.h"
#include "settings/PlayableSettings.h"
#include "settings/SettingsDocument.h"
#include "toolkit/touch/RoomTouch.h"

#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr float HOVER_ATTACH_DELAY = 1; // seconds
constexpr float PegRadius = 0.34f; // metres, for a finger
constexpr float LeastDistance = 0.7f; // between two who hang
constexpr glm::vec3 HangsBefore(0, 0, 0.24f); // its peg
constexpr float TimeToHookOn = 0.16f;

} // namespace

// On as many pegs as there are to be, anywhere on the wall where none is near.
void HangStudentsController::Config()
{
    PunishmentController::Config();
    const int count = NearestPlayable("studentsToHang", SettingsDocument<PostTilbaGameSettings>()->studentsToHang, 1,
                                      PunishmentMinigame::NUMBER_OF_STUDENTS);
    while (NumberOfStudentsToHang() < count) {
        // Found before the new peg joins m_pegs, or it would count among its own neighbours.
        const glm::vec3 place = PlaceForPeg();
        m_pegs.emplace_back(m_wallPeg->Instantiate<HangStudentWallPeg>(Owner()));
        m_pegs.back()->Owner()->SetPosition(place);
    }
    // A list of its own: it shrinks with each student hung, while m_pegs keeps them all.
    m_availableWallPegs = m_pegs;
}

// Where there is no room left, as far from the others as it gets.
glm::vec3 HangStudentsController::PlaceForPeg() const
{
    constexpr int Attempts = 100;
    glm::vec3 roomiest(0);
    // Below any distance, so that the first try is taken in any case. If tries give 0.3, 0.5 and
    // 0.45, the one with 0.5 is kept.
    float room = -1;
    for (int i = 0; i < Attempts && room < LeastDistance; ++i) {
        // m_spawnArea is half the size of the area: an x of 2 gives places from -2 to 2.
        const glm::vec3 place = m_spawnArea * glm::vec3(Random::Between(-1.0f, 1.0f), Random::Between(-1.0f, 1.0f), 0);
        // Capped at what is enough, so a place at 0.7 or more ends the search; with no pegs yet,
        // that is the first one.
        float nearest = LeastDistance;
        for (const auto& peg : m_pegs)
            nearest = std::min(nearest, glm::distance(peg->Owner()->Position(), place));
        if (nearest > room) {
            room = nearest;
            roomiest = place;
        }
    }
    return roomiest;
}

glm::vec3 HangStudentsController::GetFirstWallPegHookPosition() const
{
    return m_availableWallPegs.empty() ? Owner()->WorldPosition()
                                       : m_availableWallPegs.front()->GetHookColliderPosition();
}

float HangStudentsController::HoverProgressNormalized() const
{
    return std::min(1.0f, m_hoverTimer / HOVER_ATTACH_DELAY);
}

void HangStudentsController::OnFrame()
{
    if (!m_inputEnabled)
        return;
    // After Hook() the finger may still be down, but nobody is selected then, and nothing happens
    // until a new touch begins.
    if (RoomTouch::HasBegun())
        PickUp();
    else if (m_selectedStudent && RoomTouch::IsHeld()) {
        Drag();
        Hover();
    } else if (m_selectedStudent) {
        Drop();
    }
}

void HangStudentsController::PickUp()
{
    const auto hit = Physics::Cast(Camera::Main()->ScreenToRay(Input::PointerPosition()));
    Student* const student = hit ? hit->collider->Owner()->GetInParents<Student>() : nullptr;
    // Who hangs already counts as punished and cannot be taken down again.
    if (!student || student->IsRagdolling() || IsPunished(student))
        return;
    // Set before Finger() is called, which takes its depth from the selected student.
    m_selectedStudent = student;
    m_hand = student->Owner()->WorldPosition() + m_collar;
    // The way from finger to collar is kept for the whole drag, so the child does not jump to the
    // finger. Collar at (1, 2) and finger at (1.2, 1.5) give (-0.2, 0.5).
    m_grip = m_hand - Finger();
    m_handSpeed = glm::vec2(0);
    m_swing = m_swingSpeed = 0;
    student->OnPegDragBegins();
}

// Where the finger is in the plane of the child that it holds.
glm::vec2 HangStudentsController::Finger() const
{
    const Camera& camera = *Camera::Main();
    const float depth = camera.WorldToScreen(m_selectedStudent->Owner()->WorldPosition()).z;
    return camera.ScreenToWorld({Input::PointerPosition(), depth});
}

// A child has weight: it lags behind the hand that holds it, and swings on when that stops.
void HangStudentsController::Drag()
{
    constexpr float Length = 0.9f, Gravity = 14, Friction = 2.2f, Furthest = 0.75f;
    // Never 0, because the speed is divided by it.
    const float step = std::max(Time::Delta(), 0.001f);
    // The hand is at the collar, so both limits in y are raised by its height: a child hanging
    // straight stays between 0 and m_reach.y.
    const glm::vec2 hand =
        glm::clamp(Finger() + m_grip, glm::vec2(-m_reach.x, m_collar.y), glm::vec2(m_reach.x, m_reach.y + m_collar.y));
    const glm::vec2 speed = (hand - std::exchange(m_hand, hand)) / step;
    // Only a change of speed sideways pushes the child, and against its direction: from rest to
    // 1.8, a child hanging straight gets 1.8 / 0.9 = 2 radians per second the other way. A hand in
    // steady motion lets it settle.
    const float push = speed.x - std::exchange(m_handSpeed, speed).x;
    m_swingSpeed -= push * std::cos(m_swing) / Length;
    m_swingSpeed -= (Gravity / Length * std::sin(m_swing) + Friction * m_swingSpeed) * step;
    m_swing = std::clamp(m_swing + m_swingSpeed * step, -Furthest, Furthest);

    SceneObject& student = *m_selectedStudent->Owner();
    const glm::quat turn = RotationFromEuler({0, 0, glm::degrees(m_swing)});
    student.SetRotation(turn);
    // The turned collar is taken off the hand, so the child swings about its collar and not about
    // its own origin.
    student.SetWorldPosition(glm::vec3(hand, student.WorldPosition().z) - turn * m_collar);
}

// A peg counts when the finger is near it on the screen.
void HangStudentsController::Hover()
{
    const glm::vec2 finger = Input::PointerPosition();
    Ref<HangStudentWallPeg> near;
    for (const auto& peg : m_availableWallPegs) {
        const glm::vec3 hook = peg->GetHookColliderPosition();
        const glm::vec2 middle(Camera::Main()->WorldToScreen(hook));
        // The radius is measured on the screen at the hook itself, so it fits however far away the
        // camera is. Pegs 0.7 apart leave room for two circles of 0.34; where they are closer and
        // both match, the later one in the list counts.
        const glm::vec2 edge(Camera::Main()->WorldToScreen(hook + glm::vec3(PegRadius, 0, 0)));
        if (glm::distance(finger, middle) < glm::distance(edge, middle))
            near = peg;
    }
    // The first frame at a peg only remembers it, and time counts from the next. Leaving or
    // changing pegs starts again from 0. Hook() returns past the last line, which would otherwise
    // remember the peg that has just been taken.
    if (!near || near != m_hoveredPeg)
        m_hoverTimer = 0;
    else if ((m_hoverTimer += Time::Delta()) >= HOVER_ATTACH_DELAY)
        return Hook();
    m_hoveredPeg = near;
}

void HangStudentsController::Drop()
{
    m_hoveredPeg = nullptr;
    m_hoverTimer = 0;
    // The selection is empty before the student hears of it; false means that no peg was reached.
    std::exchange(m_selectedStudent, {})->OnPegDragEnds(false);
}

void HangStudentsController::Hook()
{
    // Both are held by reference here, as the members that name them are cleared below.
    HangStudentWallPeg& peg = *m_hoveredPeg;
    Student& student = *m_selectedStudent;
    peg.OnStudentAttached();
    // While m_hoveredPeg is still set, since the search compares with it.
    std::erase(m_availableWallPegs, m_hoveredPeg);
    m_hoveredPeg = nullptr;
    m_hoverTimer = 0;
    m_selectedStudent = nullptr;
    Punish(&student);
    student.OnPegDragEnds(true);
    // The peg becomes the parent before the tweens begin, because their targets are relative to
    // it: the collar ends 0.24 in front of the peg, and the swing turns back to upright.
    student.Owner()->SetParent(peg.Owner(), true);
    Tween::Position(student.Owner(), HangsBefore - m_collar, TimeToHookOn).Ease(Easing::OutBack);
    Tween::Rotation(student.Owner(), glm::quat(1, 0, 0, 0), TimeToHookOn);
    GameplayEvents::StudentHung.Raise();
    if (m_availableWallPegs.empty())
        GameplayEvents::EndPunishment.Raise();
}

// Somebody to a peg, and long enough; or to where there is none.
void HangStudentsController::OfferMoves(Moves& moves) const
{
    if (!m_inputEnabled || m_selectedStudent)
        return;
    const glm::vec2 peg(Camera::Main()->WorldToScreen(Random::Of(m_availableWallPegs)->GetHookColliderPosition()));
    for (const auto& student : Row()) {
        // The same students that PickUp() would refuse.
        if (student->IsRagdolling() || IsPunished(student.Get()))
            continue;
        const glm::vec2 from = PointOnScreen(*student->Owner());
        // With the peg as middle and last point, the finger has time to rest there: the move takes
        // 3 seconds, and hooking on needs one. Otherwise it goes by a point 30 away from the start
        // and reaches the peg only at the end.
        moves.Drag({from, moves.DoesRight() ? peg : from + glm::vec2(0, 30), peg}, 2 * HOVER_ATTACH_DELAY + 1);
    }
}

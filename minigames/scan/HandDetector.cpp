/*
 * Moves the hand scanner after the finger and turns its distance from the nearest hidden thing
 * into lamps, ticks, zoom and a filling ring. Each frame goes from the finger to the hand's place,
 * then to the nearest thing, the smoothed lamp index and at last the zoom. That index is the
 * shared measure: lamps, ticking and the zoom threshold all read it. When the ring is full, Find
 * hands the thing to its own FoundItem, which tells the controller. SetDragging and SetZoomed act
 * only on a change, so they can be called in every frame.
 */
#include "minigames/scan/HandDetector.h"

#include "boot/AudioAccess.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/script/Moves.h"
#include "engine/ui/Pointers.h"
#include "engine/window/Display.h"
#include "game/people/StudentManager.h"
#include "toolkit/touch/QXInput.h"
#include "toolkit/widgets/Presence.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr int CloseUpPriority = 100; // above all shots of the game

// The share of the remaining way to go in this frame: speed 5 and 0.02 s give a tenth. The limit
// of 1 keeps a long frame from overshooting the goal.
float Step(float speed)
{
    return std::min(1.0f, Time::Delta() * speed);
}

// From the bottom left, in units of the interface.
glm::vec2 FingerPosition()
{
    // Both axes are scaled by the height, so a unit is equally long across and up.
    return Input::PointerPosition() * static_cast<float>(Display::ReferenceSize.y)
        / static_cast<float>(Display::Get().size.y);
}

} // namespace

void HandDetector::OnStarted()
{
    // The resting state, to which the hand and the camera return when the finger is lifted.
    m_scannerStartPos = Owner()->Position();
    m_defaultScale = Owner()->Scale().x;
    m_defaultRotationZ = m_meshPivot->EulerAngles().z;
    m_initialFOV = m_pattingCamera->FieldOfView();
}

void HandDetector::SetCanMove(bool canMove)
{
    m_canMove = canMove;
    if (canMove)
        return;
    SetDragging(false);
    // Puts the lamps out at once, instead of letting ShowLeds fade them.
    m_currentLedIndex = 0;
}

void HandDetector::OnFrame()
{
    FollowFinger();
    // Looked for after the hand has moved, so that the distance belongs to this frame. ShowLeds
    // must also run before the threshold is asked, since it updates the index.
    const BodyCheckItem* const nearest = m_isDraggingScanner ? NearestItem() : nullptr;
    Tilt();
    ShowLeds(nearest);
    SetZoomed(nearest && IsAboveZoomThreshold());
}

void HandDetector::OnDisabled()
{
    SetDragging(false);
    SetZoomed(false);
}

void HandDetector::FollowFinger()
{
    if (m_canMove && QXInput::GetMouseButtonDown(0) && !Pointers::IsOverInterface()) {
        // Move runs in this same frame; without this the hand would jump by the way from where the
        // last drag ended.
        m_lastMousePos = FingerPosition();
        SetDragging(true);
    } else if (m_isDraggingScanner && !QXInput::GetMouseButton(0)) {
        SetDragging(false);
    }
    Move();
}

void HandDetector::SetDragging(bool dragging)
{
    if (std::exchange(m_isDraggingScanner, dragging) == dragging)
        return;
    m_pattingCamera->SetPriority(dragging ? CloseUpPriority : 0);
    m_ticking.Stop();
    if (dragging)
        m_ticking = StartRoutine(Tick());
}

void HandDetector::Move()
{
    glm::vec3 place = Owner()->Position();
    const float step = Step(m_zLerpSpeed);
    if (m_isDraggingScanner) {
        const glm::vec2 finger = FingerPosition();
        const glm::vec2 way = (finger - std::exchange(m_lastMousePos, finger)) * m_dragSensitivity;
        // A finger going right lowers x: 100 units at a sensitivity of 0.0025 are 0.25 m. Across
        // and up the hand follows directly, while its depth glides to the scanning distance.
        place += glm::vec3(-way.x, way.y, (m_scannerZOffsetWhenScanning - place.z) * step);
    } else {
        place = glm::mix(place, m_scannerStartPos, step);
    }
    Owner()->SetPosition({std::clamp(place.x, m_dragBoundsX.x, m_dragBoundsX.y),
                          std::clamp(place.y, m_dragBoundsY.x, m_dragBoundsY.y), place.z});
}

void HandDetector::Tilt()
{
    const float scale = m_isDraggingScanner ? m_scaleWhenPressed : m_defaultScale;
    Owner()->SetScale(glm::mix(Owner()->Scale().x, scale, Step(m_transformLerpSpeed)));
    glm::vec3 angles = m_meshPivot->EulerAngles();
    const float tilt = m_isDraggingScanner ? m_rotationWhenPressed : m_defaultRotationZ;
    // The remainder picks the shorter way round: from 350 to -25 degrees it is -15, not -375.
    angles.z += std::remainder(tilt - angles.z, 360.0f) * Step(m_rotationLerpSpeed);
    m_meshPivot->SetEulerAngles(angles);
}

// Null when there is no student, no pockets or nothing left on this side. Depth does not count,
// only the distance that WayTo gives.
BodyCheckItem* HandDetector::NearestItem() const
{
    const auto* const pockets = BodyCheckItemController::Of(StudentManager::Instance()->GetCurrentStudent());
    BodyCheckItem* nearest = nullptr;
    if (pockets)
        for (const auto& item : pockets->ItemsOnThisSide())
            if (!nearest || glm::length(WayTo(*item)) < glm::length(WayTo(*nearest)))
                nearest = item.Get();
    return nearest;
}

glm::vec2 HandDetector::WayTo(const BodyCheckItem& item) const
{
    const glm::vec3 eye = Camera::Main()->Owner()->WorldPosition();
    const glm::vec3 here = Owner()->WorldPosition();
    const glm::vec3 sight = item.Owner()->WorldPosition() - eye;
    // Follows the line of sight to the depth of the hand. With the eye at z 2, the hand at 1 and
    // the thing at 0, that is half of the way; what remains is the offset from the hand.
    return glm::vec2(eye + sight * (here.z - eye.z) / sight.z - here);
}

float HandDetector::LedIndexOf(const BodyCheckItem* item) const
{
    if (!item || m_maxDetectDistance <= 0)
        return 0;
    // With 8 lamps and a range of 0.5 m, a distance of 0.125 m is a closeness of 0.75 and gives
    // index 6. From the edge of the range outwards it is 0.
    const float closeness = std::clamp(1 - glm::length(WayTo(*item)) / m_maxDetectDistance, 0.0f, 1.0f);
    return closeness * static_cast<float>(LedFrames() - 1);
}

bool HandDetector::IsAboveZoomThreshold() const
{
    // All lamps dark counts as a frame too, so 8 lamps make 9 frames and the threshold is 7.
    // Rounding lets an index of 6.6 pass.
    return std::nearbyint(m_currentLedIndex) >= static_cast<float>(LedFrames() - ZOOM_FRAME_THRESHOLD);
}

void HandDetector::ShowLeds(const BodyCheckItem* nearest)
{
    // Glides both up and down, so lamps and zoom lag a little behind the hand.
    m_currentLedIndex += (LedIndexOf(nearest) - m_currentLedIndex) * Step(m_ledDepleteSpeed);
    const auto lit = static_cast<std::size_t>(std::nearbyint(m_currentLedIndex));
    for (std::size_t i = 0; i < m_leds.size(); ++i)
        if (m_leds[i]->IsActiveSelf() != (i < lit))
            m_leds[i]->SetActive(i < lit);
}

void HandDetector::SetZoomed(bool zoomed)
{
    // Find leaves m_zoomActive as it is, so a new ring starts only after the hand has lost the
    // threshold once.
    if (std::exchange(m_zoomActive, zoomed) == zoomed)
        return;
    m_zoomInTween.Kill();
    // Starts from the present angle, so a zoom that is broken off turns back without a jump.
    m_zoomInTween =
        Tween::Value(m_pattingCamera.Get(), m_pattingCamera->FieldOfView(), zoomed ? m_zoomInFOV : m_initialFOV,
                     m_zoomLerpTime, [camera = m_pattingCamera](float degrees) { camera->SetFieldOfView(degrees); });
    if (zoomed) {
        Presence::Of(*m_holdIndicator).Show();
        m_imageFillTween.Kill();
        m_imageFillTween = Tween::Value(this, m_fillImage->Fill(), 1, m_imageFillTime,
                                        [ring = m_fillImage](float share) { ring->SetFill(share); });
        // Only a full ring finds something; losing the threshold earlier kills the tween and
        // empties the ring.
        m_imageFillTween.Then({this, &HandDetector::Find});
        Riredara::Audio->PlaySFX(Sounds().handScanner, {.looping = true, .channel = AudioAccess::CHANNEL_PROJECT_1});
    } else {
        m_imageFillTween.Kill();
        m_fillImage->SetFill(0);
        Presence::Of(*m_holdIndicator).Hide();
        Riredara::Audio->StopSFX(Sounds().handScanner, AudioAccess::CHANNEL_PROJECT_1);
    }
    OnHot.Raise(zoomed);
}

void HandDetector::Find()
{
    m_ticking.Stop(); // until the finger comes down again
    Riredara::Haptics->TriggerBurst({.amount = HAPTICS_FOUND_BURST_AMOUNT,
                                     .timeBetween = HAPTICS_FOUND_TIME_BETWEEN_BURST,
                                     .type = HapticType::MEDIUM});
    m_fillImage->SetFill(0);
    // Asked again, because another thing may have become the nearest while the ring was filling.
    if (BodyCheckItem* const found = NearestItem())
        found->FoundItem();
}

// Cold, warm, hot: to be played by ear.
Routine HandDetector::Tick()
{
    while (true) {
        const float heat = std::min(1.0f, m_currentLedIndex / static_cast<float>(LedFrames()));
        Riredara::Haptics->Trigger(HapticType::LIGHT);
        Riredara::Audio->PlayOneShotSFX(Sounds().handScanner, 0.4f + 0.6f * heat, AudioAccess::CHANNEL_SFX,
                                        0.7f + 0.8f * heat);
        // A heat of 0.5 waits 0.2 s. The heat is read anew for each tick, so a change in distance
        // is heard from the next one on.
        co_await Seconds(glm::mix(HAPTICS_EVERY_MIN, HAPTICS_EVERY_MAX, heat));
    }
}

void HandDetector::OfferMoves(Moves& moves) const
{
    const BodyCheckItem* const item = NearestItem();
    if (!m_canMove || m_isDraggingScanner || !item)
        return;
    const glm::vec2 way = WayTo(*item);
    const glm::vec2 size(Display::Get().size);
    const glm::vec2 start = size * glm::vec2(0.5f, 0.4f);
    // Undoes Move and FingerPosition: 0.25 m towards higher x are 100 units to the left, or 200
    // pixels on a display twice as high as the reference.
    const glm::vec2 end =
        start + glm::vec2(-way.x, way.y) / m_dragSensitivity * size.y / static_cast<float>(Display::ReferenceSize.y);
    const float stay = m_imageFillTime + 1;
    // The repeated end holds the finger still while the ring fills; with 1.25 s for the ring the
    // whole drag takes 4.5 s.
    moves.Drag({start, end, end, end, end}, 2 * stay);
}

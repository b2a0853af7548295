/*
 * Lets the player drag a bucket along the row and pour slime on the children. Each frame the
 * finger decides m_isDragging and the bucket's place, Tip turns the bucket toward the angle that
 * follows from it, and Pour counts time while it is fully tipped. Count works apart from this, on
 * touches that the drops report. Pour raises the end by time, however many children were hit.
 */
#include "minigames/punishment/SlimeBucketController.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "engine/window/Display.h"
#include "game/records/GameDocuments.h"
#include "game/startup/GameManager.h"
#include "minigames/punishment/PunishmentEvents.h"
#include "settings/PlayableSettings.h"
#include "settings/SettingsDocument.h"
#include "toolkit/touch/ControlUtils.h"
#include "toolkit/touch/QXInput.h"

#include <algorithm>
#include <cmath>
#include <utility>

void SlimeBucketController::Config()
{
    constexpr int MostSeconds = 120;
    PunishmentController::Config();
    // Pour divides by this, so it must stay above zero; 1 is passed as the lower bound.
    m_secondsOfSlime = static_cast<float>(
        NearestPlayable("secondsOfSlime", SettingsDocument<PostTilbaGameSettings>()->secondsOfSlime, 1, MostSeconds));
    m_slimeBucket->SetActive(false);
}

void SlimeBucketController::BeginPunishment()
{
    PunishmentController::BeginPunishment();
    m_slimeBucket->SetActive(true);
    m_slime->OnTouched += {this, &SlimeBucketController::Count};
    Riredara::Audio->PlayOneShotSFX(Sounds().slimeBucket);
}

void SlimeBucketController::OnFrame()
{
    if (m_inputEnabled)
        FollowFinger();
    // Runs without input too, so the bucket turns upright again after Stop.
    Tip();
    if (m_isPouring)
        Pour();
}

void SlimeBucketController::FollowFinger()
{
    constexpr float MaxStep = 3; // widths of the screen, a second
    const float finger = ControlUtils::UnscaledMousePosition().x;
    const float most = MaxStep * Time::Delta();
    // The last place is renewed even when nothing is dragged, and the frame of the press moves
    // nothing, so a new touch elsewhere doesn't make the bucket jump. In a frame of 0.02 s, way is
    // at most 0.06.
    const float way = std::clamp(finger - std::exchange(m_lastFinger, finger), -most, most);
    if (QXInput::GetMouseButtonDown(0))
        m_isDragging = !GameManager::IsPointerOverUIElement();
    else if (!QXInput::GetMouseButton(0))
        m_isDragging = false;
    else if (m_isDragging) {
        glm::vec3 place = m_slimeBucket->Position();
        place.x = std::clamp(place.x - way * m_moveSpeed, -m_xDragLimit, m_xDragLimit);
        m_slimeBucket->SetPosition(place);
    }
}

void SlimeBucketController::Tip()
{
    const float target = m_isDragging ? -m_tipRotationAmount : 0;
    const float step = m_rotationSpeed * Time::Delta();
    // The clamp makes the last step just what is left, so the tilt doesn't swing past its target.
    // From 0 to 75 degrees takes half a second.
    m_tilt += std::clamp(target - m_tilt, -step, step);
    m_bucket->SetEulerAngles({0, 0, m_tilt});
    SetPouring(m_isDragging && std::abs(m_tilt - target) < 0.01f);
}

void SlimeBucketController::SetPouring(bool pouring)
{
    // Tip calls this each frame, but the drops and the looping sound are told of changes only.
    if (std::exchange(m_isPouring, pouring) == pouring)
        return;
    m_slime->SetPouring(pouring);
    if (pouring)
        Riredara::Audio->PlaySFX(Sounds().slimePouring, {.looping = true, .channel = AudioAccess::CHANNEL_PROJECT_2});
    else
        Riredara::Audio->StopSFX(Sounds().slimePouring, AudioAccess::CHANNEL_PROJECT_2);
}

void SlimeBucketController::Pour()
{
    m_totalPouredTime = std::min(m_secondsOfSlime, m_totalPouredTime + Time::Delta());
    GameplayEvents::SlimePouredProgress.Raise(m_totalPouredTime / m_secondsOfSlime);
    if (m_totalPouredTime >= m_secondsOfSlime)
        GameplayEvents::EndPunishment.Raise();
}

void SlimeBucketController::Count(Collider& limb, int drops)
{
    auto* const student = limb.Owner()->GetInParents<Student>();
    if (!student || IsPunished(student))
        return;
    // Touches on all limbs of a child go into one sum: with 2400 so far, 100 more reach 2500 and
    // punish.
    if ((m_studentsHitBySlime[student] += drops) < m_dropsToSlime)
        return;
    Punish(student);
    student->PlaySlimeReact();
}

void SlimeBucketController::Stop()
{
    m_slime->OnTouched -= {this, &SlimeBucketController::Count}; // what still falls doesn't count
    m_isDragging = false;
    SetPouring(false);
}

// Along the row and back
void SlimeBucketController::OfferMoves(Moves& moves) const
{
    const glm::vec2 size(Display::Get().size);
    if (m_inputEnabled)
        moves.Drag({size * glm::vec2(0.5f), size * glm::vec2(0.1f, 0.5f), size * glm::vec2(0.9f, 0.5f)}, 4);
}

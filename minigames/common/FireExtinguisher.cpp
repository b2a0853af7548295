/*
 * Lets the player spray foam by dragging. StartFireExtinguisher has to come first, since OnFrame
 * does nothing until it has set the teacher, the camera and the aim. Each frame the aim tells what
 * the finger does: going down starts the sound and the pose, holding turns the teacher and casts a
 * ray for a new blob, lifting ends both. The blobs are kept in m_spawnedFoam until they go by
 * themselves or ClearAllFoam takes them; Stop leaves them where they are.
 */
#include "minigames/common/FireExtinguisher.h"

#include "boot/AudioAccess.h"
#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/Student.h"
#include "game/vocabulary/GameplayEvents.h"

#include <glm/gtx/quaternion.hpp>

#include <utility>

void FireExtinguisher::StartFireExtinguisher(SceneObject* currentCamera, Location location, const glm::vec2& minClamp,
                                             const glm::vec2& maxClamp, Student* target)
{
    m_started = true;
    m_currentCamera = currentCamera;
    m_currentLocation = location;
    m_currentTeacher = CharacterSelectionManager::Instance()->GetTeacher();
    // The aim starts from where the teacher faces now, so the view doesn't jump. Teacher and
    // target must both exist here.
    m_aim = FingerAim(m_currentTeacher->Owner()->EulerAngles(), minClamp, maxClamp);
    m_currentTeacher->ShowExtinguisher();
    m_inHand->SetActive(true);
    FingerAim::ShowWayBack(target->Owner()->Find("Figure/Body/Hips"));
    TurnTeacher();
}

void FireExtinguisher::Stop(bool resetRotation)
{
    // Stop may come twice, or without a start: sound, way back and hand are only dealt with if it
    // was running. Resetting the teacher doesn't depend on that.
    if (std::exchange(m_started, false)) {
        // A finger that is still down won't be followed any more, so its Up can't end the sound.
        Riredara::Audio->StopSFX(Sounds().waterSpray);
        FingerAim::HideWayBack();
        m_inHand->SetActive(false);
    }
    if (m_currentTeacher && resetRotation)
        m_currentTeacher->ResetRotation();
}

void FireExtinguisher::OnFrame()
{
    if (!m_started)
        return;
    switch (m_aim.Follow()) {
    case FingerAim::Finger::Down:
        Riredara::Audio->PlaySFX(Sounds().waterSpray, {.looping = true});
        m_currentTeacher->ShootExtinguisher();
        break;
    case FingerAim::Finger::Held:
        TurnTeacher();
        Fire();
        break;
    case FingerAim::Finger::Up:
        Riredara::Audio->StopSFX(Sounds().waterSpray);
        m_currentTeacher->IdleExtinguisher();
        break;
    case FingerAim::Finger::Away: break;
    }
}

void FireExtinguisher::TurnTeacher()
{
    if (m_currentLocation == Location::BREAK_UP_FIGHT)
        m_currentTeacher->UpdateRotationForFireExtinguisher(m_aim.Rotation());
    else
        m_currentTeacher->UpdatePositionRotationHallMonitor(m_currentTeacher->Owner()->WorldPosition(),
                                                            m_aim.Rotation());
}

void FireExtinguisher::Fire()
{
    constexpr float Thickness = 0.03f; // metres above the limb's collider, which is thinner than its clothes
    // The ray follows the camera's forward axis, not the place of the finger on the screen.
    const auto hit =
        Physics::Cast({m_currentCamera->WorldPosition(), m_currentCamera->WorldRotation() * glm::vec3(0, 0, 1)});
    // Looking at nothing solid gives neither a tick nor foam.
    if (!hit)
        return;
    m_haptics.Tick();

    SceneObject* const blob = m_foamTemplate->Instantiate(nullptr);
    // Moved out along the normal: a hit on a floor at height 0 puts the blob at 0.03.
    blob->SetWorldPosition(hit->point + hit->normal * Thickness);
    const glm::quat roll = RotationFromEuler({0, 0, Random::Between(0.0f, 360.0f)}); // or all would make one lump
    // The roll is applied first, about the blob's own z axis, and then that axis is turned onto
    // the normal; so the roll never tilts the blob off the surface.
    blob->SetWorldRotation(glm::rotation(glm::vec3(0, 0, 1), hit->normal) * roll);
    // As a child of what was hit, the blob moves along with a limb.
    blob->SetParent(hit->collider->Owner(), true);
    m_spawnedFoam.emplace_back(blob->Get<Foam>());
    // The scale is read before Setup sets it to zero, and is what the blob grows to.
    m_spawnedFoam.back()->Setup(this, blob->Scale());

    // The collider may sit on a limb, so the child is looked for among its parents; walls and
    // furniture have none.
    if (auto* const student = hit->collider->Owner()->GetInParents<Student>()) {
        student->Sprayed();
        GameplayEvents::StudentFoamed.Raise(student);
    }
}

void FireExtinguisher::ClearAllFoam()
{
    // Foam::DestroyFoam doesn't call back here, so the list isn't changed while it is walked
    // through.
    for (const auto& foam : m_spawnedFoam)
        if (foam)
            foam->DestroyFoam();
    m_spawnedFoam.clear();
}

void FireExtinguisher::DestroyFoam(const Foam* foam)
{
    // Drops references to blobs that are already gone as well, such as those destroyed along with
    // their parent.
    std::erase_if(m_spawnedFoam, [foam](const Ref<Foam>& known) { return !known || known == foam; });
}

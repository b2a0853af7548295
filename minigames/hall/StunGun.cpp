/*
 * Arms, aims and fires once per session: StartFireExtinguisher takes the camera and the limits of
 * the aim, OnFrame asks m_aim each frame what the finger does and turns the teacher to match, and
 * lifting it calls Fire. A ray that meets no Student leaves m_started set, so the next drag aims
 * again. A hit clears it, and OnFrame then does nothing until the next start. Stop puts the gun
 * away in either case.
 */
#include "minigames/hall/StunGun.h"

#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/physics/Physics.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/Student.h"
#include "game/records/GameBuckets.h"
#include "minigames/hall/HallMonitorEvents.h"

#include <utility>

void StunGun::StartFireExtinguisher(SceneObject* currentCamera, const glm::vec2& minClamp, const glm::vec2& maxClamp,
                                    Student* target)
{
    m_started = true;
    m_hasMoved = false;
    m_currentCamera = currentCamera;
    m_currentTeacher = CharacterSelectionManager::Instance()->GetTeacher();
    m_aim = FingerAim(m_currentTeacher->Owner()->EulerAngles(), minClamp, maxClamp);
    m_currentTeacher->ShowStunGun();
    m_inHand->SetActive(true);
    FingerAim::ShowWayBack(target->Owner()->Find("Figure/Body/Hips"));
    m_isShowingFTUE = !BucketFTUE::SeenHallMonitorStunFtue();
    if (m_isShowingFTUE)
        GameplayEvents::ShowStunFTUE.Raise();
    Riredara::Haptics->Trigger(HapticType::LIGHT);
}

void StunGun::OnFrame()
{
    if (!m_started)
        return;
    switch (m_aim.Follow()) {
    case FingerAim::Finger::Down:
        // Set on the press, not on a drag: a finger that was already down at the start cannot fire
        // by being lifted.
        m_hasMoved = true;
        if (std::exchange(m_isShowingFTUE, false)) {
            BucketFTUE::SetSeenHallMonitorStunFtue(true);
            GameplayEvents::HideStunFTUE.Raise();
        }
        break;
    case FingerAim::Finger::Held:
        m_currentTeacher->UpdatePositionRotationHallMonitor(m_currentTeacher->Owner()->WorldPosition(),
                                                            m_aim.Rotation());
        break;
    case FingerAim::Finger::Up:
        if (m_hasMoved)
            Fire();
        break;
    case FingerAim::Finger::Away: break;
    }
}

void StunGun::Fire()
{
    m_currentTeacher->ShootStunGun();
    // The ray leaves the camera along its own forward axis, so what counts is the middle of the
    // view, not where the gun points.
    const auto hit =
        Physics::Cast({m_currentCamera->WorldPosition(), m_currentCamera->WorldRotation() * glm::vec3(0, 0, 1)});
    Student* const student = hit ? hit->collider->Owner()->GetInParents<Student>() : nullptr;
    if (!student)
        return;
    m_started = false;
    FingerAim::HideWayBack();
    student->Tasered();
    StartRoutine(Flicker(student->Owner()->Get<Coat>()));
    Riredara::Haptics->TriggerBurst({.amount = 20, .timeBetween = 0.1f, .type = HapticType::MEDIUM});
    GameplayEvents::StudentTasered.Raise(student);
}

// He shines while it tingles. No faster than this: flashes can harm.
Routine StunGun::Flicker(Ref<Coat> shine)
{
    // Four steps of 0.25 seconds: two flashes in one second, and the coat ends switched off.
    for (const bool isOn : {true, false, true, false}) {
        shine->SetEnabled(isOn);
        co_await Seconds(0.25);
    }
}

void StunGun::Stop()
{
    m_started = false;
    m_inHand->SetActive(false);
    FingerAim::HideWayBack();
    // Without a start there is no teacher to turn back.
    if (m_currentTeacher)
        m_currentTeacher->ResetRotation();
}

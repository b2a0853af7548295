/*
 * Runs a class in which children come up one by one and their papers are marked. SetUp borrows the
 * paper camera and levels it at whoever waits; StartMiniGame tilts it down to the paper, and
 * MarkAll then goes back and forth between paper and children until all are done. CleanUp gives
 * the camera back as it was, so the rotation kept in SetUp must be taken before the camera is
 * touched.
 */
#include "minigames/common/HandInController.h"

#include "engine/animation/Tween.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/StudentManager.h"
#include "game/vocabulary/GameplayEvents.h"

namespace {

constexpr float TimeToLook = 0.5f; // seconds

} // namespace

void HandInController::SetUp()
{
    // The camera looks straight ahead at who is waiting, until the class begins.
    m_paperCamera = CameraManager::Instance()->GetCamera(CameraManager::GameplayCameras::Paper);
    m_paperCameraRotation = m_paperCamera->Owner()->Rotation();
    const glm::vec3 down = m_paperCamera->Owner()->EulerAngles();
    m_paperCamera->Owner()->SetEulerAngles({0, down.y, down.z});

    StudentManager::Instance()->Spawn(AmountOfStudents());
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher()) {
        teacher->ClothesEnabled(false);
        teacher->Show();
        teacher->PlayRandomIdleStandAnimation({Teacher::TeacherStandIdleAnimStates::Idle02});
    }
    GameplayEvents::ToggleClassroomCosmetics.Raise(true, {});
}

int HandInController::Sections() const
{
    // Counts the children who were spawned, so it depends on SetUp.
    return StudentManager::Instance()->AmountOfStudents();
}

void HandInController::StartMiniGame()
{
    Look(m_paperCameraRotation);
    if (Student* const student = StudentManager::Instance()->GetCurrentStudent())
        HandIn(*student);
    StartRoutine(MarkAll());
}

Routine HandInController::MarkAll()
{
    for (int i = 0; i < Sections(); ++i) {
        co_await MarkNext();
        const glm::vec3 down = EulerFromRotation(m_paperCameraRotation);
        // Only the pitch changes; yaw and roll stay those of the view on the paper.
        Look(RotationFromEuler({m_pitchToChildren, down.y, down.z}));
        // Nobody comes after the last one, so waiting would never end: with 3 children, i = 2
        // leaves here.
        if (i + 1 == Sections())
            break;
        co_await Until([i] { return StudentManager::Instance()->CurrentStudentIndex() > i; });
        Look(m_paperCameraRotation);
    }
    Finish();
}

void HandInController::Look(const glm::quat& rotation)
{
    // A turn that is still under way would pull against the new one.
    Tween::KillAllOf(m_paperCamera->Owner());
    Tween::Rotation(m_paperCamera->Owner(), rotation, TimeToLook).Ease(Easing::InOutSine);
}

void HandInController::CleanUp()
{
    // SetUp may not have got as far as the camera.
    if (m_paperCamera) {
        // Otherwise a turn still under way would overwrite the rotation that is put back.
        Tween::KillAllOf(m_paperCamera->Owner());
        m_paperCamera->Owner()->SetRotation(m_paperCameraRotation);
    }
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher()) {
        teacher->ClothesEnabled(true);
        teacher->PlayRandomIdleStandAnimation();
    }
    StudentManager::Instance()->DestroyStudents();
}

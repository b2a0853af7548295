/*
 * Lets the finger turn a camera shot and measures how long it rests on the hostage taker. Enable
 * remembers the shot's rotation and starts the timer at zero; each frame then follows the finger
 * and casts a ray from the main camera. When the timer is full, the controller disables itself and
 * raises the event to fire.
 */
#include "minigames/scan/HostageCameraController.h"

#include "engine/animation/Tween.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "game/people/Student.h"
#include "game/records/GameDocuments.h"
#include "game/stage/CameraManager.h"
#include "minigames/scan/ScanEvents.h"
#include "settings/SettingsDocument.h"

#include <algorithm>

namespace {

constexpr glm::vec2 MinAim{-10, 170}, MaxAim{20, 190}; // pitch and yaw
constexpr float TimeToLookBack = 0.2f; // seconds

} // namespace

void HostageCameraController::Enable(SceneObject& shot)
{
    // Sends a shot that is still in use back before its rotation is overwritten.
    Disable();
    m_shot = &shot;
    m_cachedRotation = shot.Rotation();
    m_aim = FingerAim(shot.EulerAngles(), MinAim, MaxAim, DegreesPerScreen());
    m_timer = 0;
    m_inputEnabled = true;
}

void HostageCameraController::Disable()
{
    if (!std::exchange(m_inputEnabled, false) || !m_shot)
        return;
    Tween::Rotation(m_shot.Get(), m_cachedRotation, TimeToLookBack);
}

void HostageCameraController::OnFrame()
{
    if (!m_inputEnabled)
        return;
    if (m_aim.Follow() == FingerAim::Finger::Held)
        m_shot->SetRotation(m_aim.Rotation());
    // Runs without a finger too, so the time goes on counting.
    CheckAim();
}

void HostageCameraController::CheckAim()
{
    const SceneObject& eye = *CameraManager::Instance()->MainCamera()->Owner();
    const auto hit = Physics::Cast({eye.WorldPosition(), eye.Forward()});
    const Student* const seen = hit ? hit->collider->Owner()->GetInParents<Student>() : nullptr;
    const bool isOnHim = seen && seen->IsHostageTaker();
    if (isOnHim)
        m_haptics.Tick();
    const int needed = SettingsDocument<ScannerMiniGameSettings>()->hostageSettings.taserCountdownTime;
    // Looking away runs the time back at the same speed instead of clearing it.
    m_timer = std::max(0.0f, m_timer + (isOnHim ? Time::Delta() : -Time::Delta()));
    // The setting is in milliseconds: 0.75 s of 1500 fill half. At least 1 is used, so a setting
    // of 0 does not divide by zero.
    const float fill = std::min(1.0f, m_timer * 1000 / static_cast<float>(std::max(1, needed)));
    GameplayEvents::UpdateHostageStunGunProgressBar.Raise(fill);
    if (fill < 1)
        return;
    // Before the event, so that it is raised once and a listener may call Enable again.
    Disable();
    GameplayEvents::HostageStunGunReadyToFire.Raise();
}

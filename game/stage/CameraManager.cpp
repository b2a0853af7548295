/*
 * Switches between named shots and moves some of them. Init records where each shot stands and
 * turns all of them off; ActivateCamera then raises one above the rest, and the shot before it
 * stays on for the blend. The setters that move a shot go through GetCamera, so a missing one
 * gives a warning and no change. The reset methods return to the poses that Init recorded, so
 * nothing may move a shot before that.
 */
#include "game/stage/CameraManager.h"

#include "engine/drawing/CameraDirector.h"
#include "toolkit/CameraUtils.h"

using enum CameraManager::GameplayCameras;

namespace {

void PlayOn(const Ref<UIAnimator>& rig, const char* state)
{
    if (rig)
        rig->PlayAnimation(state);
}

} // namespace

void CameraManager::Init()
{
    for (const NamedShot& named : m_cameras) {
        if (!named.shot)
            continue;
        // World poses, so that a reset puts the shot back in the same place whatever its parent
        // has done since.
        m_startPoses[named.camera] = {named.shot->Owner()->WorldPosition(), named.shot->Owner()->WorldRotation()};
        named.shot->SetPriority(0);
        named.shot->SetEnabled(false);
    }
}

VirtualCamera* CameraManager::GetCamera(GameplayCameras camera) const
{
    // An entry whose shot is empty is passed over as if it weren't listed.
    for (const NamedShot& named : m_cameras)
        if (named.camera == camera && named.shot)
            return named.shot.Get();
    Debugger::Warning("Camera not found for " + std::to_string(static_cast<int>(camera)));
    return nullptr;
}

// Two shots are on at the most: the live one, and the one from which the camera comes.
void CameraManager::ActivateCamera(GameplayCameras camera)
{
    VirtualCamera* const shot = GetCamera(camera);
    // Leaves before anything is changed, so the current shot stays live if the wanted one is
    // missing.
    if (!shot)
        return;
    m_currentCamera = camera;
    // Has to be read before the next line overwrites it. If the live shot is activated again, both
    // are the same and only that one stays on.
    m_blendFromVirtualCamera = m_activeVirtualCamera;
    m_activeVirtualCamera = shot;
    for (const NamedShot& named : m_cameras) {
        if (!named.shot)
            continue;
        // After Home, Main and Paper in turn, Paper is on with priority 11, Main is on with 0, and
        // Home is off.
        const bool isLive = named.shot == m_activeVirtualCamera;
        named.shot->SetPriority(isLive ? CAM_PRIORITY : 0);
        named.shot->SetEnabled(isLive || named.shot == m_blendFromVirtualCamera);
    }
}

void CameraManager::Cut()
{
    if (auto* const director = m_mainCamera ? m_mainCamera->Get<CameraDirector>() : nullptr)
        director->Cut();
}

void CameraManager::TriggerShake(float shakeDuration)
{
    StartRoutine(Shake(shakeDuration));
}

Routine CameraManager::Shake(float seconds)
{
    const Ref<VirtualCamera> paper = GetCamera(Paper);
    if (!paper)
        co_return;
    paper->SetNoise(m_shakeAmplitude, m_shakeFrequency);
    co_await Seconds(seconds);
    // The shot may have gone during the wait, so it is tested again.
    if (paper)
        paper->SetNoise(0, 0);
}

void CameraManager::AskTheClassStandUp()
{
    PlayOn(m_askTheClassAnimator, "AskTheClass-StandUp");
}

void CameraManager::CheatingStandUp()
{
    PlayOn(m_cheatingAnimator, "AskTheClass-StandUp");
}

void CameraManager::CleanBlackboardLookAt()
{
    PlayOn(m_cleanBlackboardAnimator, "CleanBlackboardLookAt");
}

void CameraManager::CleanBlackboardReset()
{
    PlayOn(m_cleanBlackboardAnimator, "Base");
}

void CameraManager::BreakUpFightLookUp()
{
    PlayOn(m_breakUpFightAnimator, "BreakUpFightLookUp");
}

void CameraManager::ResetBreakUpFight()
{
    PlayOn(m_breakUpFightAnimator, "Base");
}

// Whoever looks down at a full class stays above it until the children have run.
void CameraManager::AwaitResults()
{
    constexpr float OverHeads = 2.2f; // metres
    // Goes by the height of the live shot, so this has to be called before switching to another.
    // At 2.5 it passes over; at exactly 2.2, or with no live shot, it awaits.
    const bool isAbove = m_activeVirtualCamera && m_activeVirtualCamera->Owner()->WorldPosition().y > OverHeads;
    PlayOn(m_levelCompleteAnimator, isAbove ? "LevelComplete-PassesOver" : "LevelComplete-Awaits");
}

void CameraManager::MakeRoomForResults()
{
    PlayOn(m_levelCompleteAnimator, "LevelComplete-LooksDown");
}

void CameraManager::SetPose(GameplayCameras camera, const Pose& pose)
{
    if (VirtualCamera* const shot = GetCamera(camera)) {
        shot->Owner()->SetWorldPosition(pose.position);
        shot->Owner()->SetWorldRotation(pose.rotation);
    }
}

void CameraManager::ResetPose(GameplayCameras camera)
{
    // A camera that had no shot in Init has no start pose, and nothing happens.
    if (const auto start = m_startPoses.find(camera); start != m_startPoses.end())
        SetPose(camera, start->second);
}

void CameraManager::SetZoomedCamera(const glm::vec3& position, const glm::quat& rotation, float fieldOfView)
{
    SetPose(AskTheClassZoomed, {position, rotation});
    // The field of view isn't part of a Pose, so ResetPose wouldn't bring the old one back.
    if (VirtualCamera* const shot = GetCamera(AskTheClassZoomed))
        shot->SetFieldOfView(fieldOfView);
}

void CameraManager::SetCheatingRotation(const glm::quat& rotation)
{
    // Both shots turn together, so going from one to the other keeps the direction.
    for (const GameplayCameras camera : {Cheating, CheatingZoomed})
        if (VirtualCamera* const shot = GetCamera(camera))
            shot->Owner()->SetWorldRotation(rotation);
}

void CameraManager::SetCheatingZoom(float fieldOfView)
{
    if (VirtualCamera* const shot = GetCamera(CheatingZoomed))
        shot->SetFieldOfView(fieldOfView);
}

void CameraManager::FocusOn(GameplayCameras camera, const glm::vec3& place)
{
    constexpr float Depth = 0.4f; // of whoever is there
    // Measured from where the shot stands now, so it has to be moved first. A place 5 away gives a
    // focus of 5.4.
    if (VirtualCamera* const shot = GetCamera(camera))
        shot->SetFocus(glm::distance(shot->Owner()->WorldPosition(), place) + Depth);
}

void CameraManager::ResetCheatingRotation()
{
    // Puts back the positions too, though SetCheatingRotation changes only the rotations.
    ResetPose(Cheating);
    ResetPose(CheatingZoomed);
}

void CameraManager::SetBreakUpFightRotation(const glm::vec3& position, const glm::quat& rotation)
{
    SetPose(BreakUpFireExtinguisher, {position, rotation});
}

void CameraManager::ResetBreakUpFightFireExtinguisher()
{
    ResetPose(BreakUpFireExtinguisher);
}

void CameraManager::SetHallMonitorPositionRotation(const glm::vec3& position, const glm::quat& rotation)
{
    SetPose(HallMonitor, {position, rotation});
}

void CameraManager::ResetHallMonitor()
{
    ResetPose(HallMonitor);
}

void CameraManager::FitCharacterSelectCamera(const Bounds& characterBounds)
{
    constexpr float Padding = 0.08f; // a share of their size
    const VirtualCamera* const shot = GetCamera(CharacterSelection);
    if (!shot || !m_mainCamera)
        return;
    // The fit moves the shot back from where it stands. Without this reset, each new character
    // would be framed from the place left by the one before.
    ResetCharacterSelectCamera();
    CameraUtils::MoveTransformBackToFitBounds(*shot->Owner(), shot->FieldOfView(), *m_mainCamera, characterBounds,
                                              Padding);
}

void CameraManager::ResetCharacterSelectCamera()
{
    ResetPose(CharacterSelection);
}

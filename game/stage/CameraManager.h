#pragma once

#include "boot/MonoSingleton.h"
#include "engine/drawing/Bounds.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/VirtualCamera.h"
#include "toolkit/widgets/UIAnimator.h"

#include <map>

// The shots of the game by name. A class switches to its own, and the camera travels there; nothing switches back by
// itself.
class CameraManager : public MonoSingleton<CameraManager> {
public:
    enum class GameplayCameras {
        Home,
        Main,
        Paper,
        LevelComplete,
        Pencil,
        CharacterSelection,
        AskTheClass,
        AskTheClassZoomed,
        Cheating,
        CheatingZoomed,
        CleanBlackboard,
        BreakUpFight,
        BreakUpFireExtinguisher,
        HallMonitor,
        HallMonitorLevelComplete,
        BodyScan,
        BodyScanPatDown,
        Punishment,
        ShopCharacters,
        ShopClassroom,
        ShopClassroom_Blackboard,
        ShopClassroom_Decoration,
        ShopClassroom_Pet,
        ShopClassroom_Desk,
        Hostage
    };

    void ActivateCamera(GameplayCameras camera);
    void Cut(); // to the current one, where nobody sees the way
    GameplayCameras CurrentCamera() const { return m_currentCamera; }
    VirtualCamera* GetCamera(GameplayCameras camera) const; // null, and a warning, if there is no such shot
    Camera* MainCamera() const { return m_mainCamera.Get(); }

    void TriggerShake(float shakeDuration); // of the paper; seconds of the game

    // The rigs of some shots get up and look down again.
    void AskTheClassStandUp();
    void CheatingStandUp();
    void CleanBlackboardLookAt();
    void CleanBlackboardReset();
    void BreakUpFightLookUp();
    void ResetBreakUpFight();
    void AwaitResults(); // looks at the teacher and the children around him
    void MakeRoomForResults(); // they go up, and leave the lower half to the card

    // Shots that a class leads itself; each goes back to where it stood at first.
    void SetZoomedCamera(const glm::vec3& position, const glm::quat& rotation, float fieldOfView);
    void SetCheatingRotation(const glm::quat& rotation);
    void SetCheatingZoom(float fieldOfView);
    // In a close-up, what lies behind the place grows pale.
    void FocusOn(GameplayCameras camera, const glm::vec3& place);
    void ResetCheatingRotation();
    void SetBreakUpFightRotation(const glm::vec3& position, const glm::quat& rotation);
    void ResetBreakUpFightFireExtinguisher();
    void SetHallMonitorPositionRotation(const glm::vec3& position, const glm::quat& rotation);
    void ResetHallMonitor();
    void FitCharacterSelectCamera(const Bounds& characterBounds); // further back, until they are in the picture
    void ResetCharacterSelectCamera();

private:
    static constexpr int CAM_PRIORITY = 11;

    // A shot, named like one of the cameras.
    struct NamedShot {
        GameplayCameras camera = GameplayCameras::Home;
        Ref<VirtualCamera> shot;
        BOOST_DESCRIBE_CLASS(NamedShot, (), (camera, shot), (), ())
    };
    struct Pose {
        glm::vec3 position{0};
        glm::quat rotation{1, 0, 0, 0};
    };

    void Init() override;
    void SetPose(GameplayCameras camera, const Pose& pose);
    void ResetPose(GameplayCameras camera);
    Routine Shake(float seconds);

    Ref<Camera> m_mainCamera;
    std::vector<NamedShot> m_cameras;
    float m_shakeAmplitude = 1;
    float m_shakeFrequency = 12;
    Ref<UIAnimator> m_askTheClassAnimator, m_cheatingAnimator, m_cleanBlackboardAnimator, m_breakUpFightAnimator,
        m_levelCompleteAnimator;

    std::map<GameplayCameras, Pose> m_startPoses;
    Ref<VirtualCamera> m_activeVirtualCamera;
    Ref<VirtualCamera> m_blendFromVirtualCamera;
    GameplayCameras m_currentCamera = GameplayCameras::Home;

    BOOST_DESCRIBE_NESTED_ENUM(GameplayCameras, Home, Main, Paper, LevelComplete, Pencil, CharacterSelection,
                               AskTheClass, AskTheClassZoomed, Cheating, CheatingZoomed, CleanBlackboard, BreakUpFight,
                               BreakUpFireExtinguisher, HallMonitor, HallMonitorLevelComplete, BodyScan,
                               BodyScanPatDown, Punishment, ShopCharacters, ShopClassroom, ShopClassroom_Blackboard,
                               ShopClassroom_Decoration, ShopClassroom_Pet, ShopClassroom_Desk, Hostage)
    BOOST_DESCRIBE_CLASS(CameraManager, (MonoSingleton<CameraManager>), (), (),
                         (m_mainCamera, m_cameras, m_shakeAmplitude, m_shakeFrequency, m_askTheClassAnimator,
                          m_cheatingAnimator, m_cleanBlackboardAnimator, m_breakUpFightAnimator,
                          m_levelCompleteAnimator))
};

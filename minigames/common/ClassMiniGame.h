#pragma once

#include "minigames/common/ClassController.h"

// One kind of class whose controller does all there is to do: the day sees this, and the scene says which class it is,
// where it stands, and from where the player looks at it.
class ClassMiniGame : public MiniGame {
public:
    void SetUp() override;
    void Started() override;
    void ForceComplete() override;
    void Finished() override;
    void Clean() override;
    int SectionsPerGame() const override;
    void AddStartScreen() override;

    void OnCreated() override;

protected:
    ClassController* SpawnedController() const { return m_spawnedController.Get(); }
    // What is told about it; marking has several kinds.
    virtual MiniGameTypes Kind() const { return m_kind; }

private:
    void CountProgress() { ++m_progressMade; }

    MiniGameTypes m_kind = MiniGameTypes::COUNT;
    Ref<SceneObject> m_parent;
    CameraManager::GameplayCameras m_camera = CameraManager::GameplayCameras::Main;

    Ref<ClassController> m_spawnedController;
    int m_progressMade = 0; // sections

    BOOST_DESCRIBE_CLASS(ClassMiniGame, (MiniGame), (), (), (m_kind, m_parent, m_camera))
};

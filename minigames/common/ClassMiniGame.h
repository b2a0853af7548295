#pragma once

#include "minigames/common/ClassController.h"

#include <optional>

// A class whose controller does all there is to do: the day sees this, and the scene says which kinds it plays, where
// it stands, and from where the player looks at it.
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

private:
    void CountProgress() { ++m_progressMade; }

    Ref<SceneObject> m_parent;
    std::optional<CameraManager::GameplayCameras> m_camera;

    MiniGameTypes m_kind = MiniGameTypes::COUNT; // the one that is played
    Ref<ClassController> m_spawnedController;
    int m_progressMade = 0; // sections

    BOOST_DESCRIBE_CLASS(ClassMiniGame, (MiniGame), (), (), (m_parent, m_camera))
};

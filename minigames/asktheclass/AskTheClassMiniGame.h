#pragma once

#include "minigames/asktheclass/AskTheClassMiniGameController.h"

// The player asks the class a few questions, and says whether what the children answer is right.
class AskTheClassMiniGame : public MiniGame {
public:
    void SetUp() override;
    void Started() override;
    void ForceComplete() override;
    void Finished() override;
    void Clean() override;
    int SectionsPerGame() const override { return m_spawnedController ? m_spawnedController->AmountOfQuestions() : 0; }
    void AddStartScreen() override;

private:
    Ref<SceneObject> m_parent;
    Ref<AskTheClassMiniGameController> m_spawnedController;

    BOOST_DESCRIBE_CLASS(AskTheClassMiniGame, (MiniGame), (), (), (m_parent))
};

#pragma once

#include "minigames/pencil/PencilMiniGameController.h"

// The micro game with which many days begin. It starts by itself, and there is no wage for it.
class SharpeningPencilMiniGame : public MiniGame {
public:
    void SetUp() override;
    void ForceComplete() override;
    void Finished() override;
    void Clean() override;
    int SectionsPerGame() const override { return m_miniGame ? m_miniGame->AmountOfPencils() : 0; }

private:
    Routine Begin();

    Ref<SceneObject> m_parent;
    Ref<PencilMiniGameController> m_miniGame;
    RoutineHandle m_begin;

    BOOST_DESCRIBE_CLASS(SharpeningPencilMiniGame, (MiniGame), (), (), (m_parent))
};

#pragma once

#include "game/day/MiniGame.h"
#include "minigames/punishment/PunishmentController.h"

#include <vector>

// The punishments of the room, one of each kind. The one of the day is led from here.
class PunishmentMiniGameController : public MiniGameController {
public:
    void SetPunishment(const PunishmentData& punishmentData);
    PunishmentController* CurrentPunishment() const { return m_currentPunishment.Get(); }

    void OnCreated() override;
    void OfferMoves(Moves& moves) const override { moves.Choose("Punish", "LetGo"); } // so that plays meet them all

private:
    void Begin();
    void End();

    Ref<SceneObject> m_teacherPosition;
    std::vector<Ref<PunishmentController>> m_miniGames;
    Ref<PunishmentController> m_currentPunishment;

    BOOST_DESCRIBE_CLASS(PunishmentMiniGameController, (MiniGameController), (), (), (m_teacherPosition, m_miniGames))
};

// The end of the day. Four sinners stand in a row and confess, and the player lets them go or, for a film, punishes
// them. Only then come the results of the last class.
class PunishmentMinigame : public MiniGameBeforeResults {
public:
    static constexpr int NUMBER_OF_STUDENTS = 4;

    void SetUp() override;
    void ForceComplete() override;
    void Finished() override;
    void Clean() override;
    int SectionsPerGame() const override { return 1; }

    PunishmentController* CurrentPunishment() const;
    void FinishBehindCurtain();

    void OnCreated() override;
    void OnFailed() override { Finished(); } // the results still have to come

private:
    const PunishmentData& Choose() const;
    Routine Confess();
    void HideReasons();
    void LetGo();
    Routine Relieve();
    void LeaveStage();
    void DropStudent(int index);

    Ref<SceneObject> m_parent;
    std::vector<PunishmentData> m_punishments;

    Ref<PunishmentMiniGameController> m_spawnedController;
    RoutineHandle m_confession;
    RoutineHandle m_noPunishmentsRoutine;
    bool m_isOver = true;

    BOOST_DESCRIBE_CLASS(PunishmentMinigame, (MiniGameBeforeResults), (), (), (m_parent, m_punishments))
};

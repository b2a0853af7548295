#pragma once

#include "toolkit/extras/movement/GhostPlayer.h"

// A ghost that needs nothing but something to look at.
class GhostFigure : public IGhostPlayer {
public:
    void SetRecordData(const glm::vec3& position, const glm::quat& rotation, const Metadata&) override
    {
        Owner()->SetWorldPosition(position);
        Owner()->SetWorldRotation(rotation);
    }
    void TriggerEvent(int, const Metadata&) override { }
    void Finish() override { }
    bool IsMoving() const override { return true; }
    float RubberBandingValue() const override { return 1; }

private:
    BOOST_DESCRIBE_CLASS(GhostFigure, (IGhostPlayer), (), (), ())
};

// The player races his fastest run of a level, and records the next one until somebody calls Finish.
class GhostRace : public Component {
public:
    void Finish() { GhostManager::Instance()->FinishRecording(m_level); }

    void OnStarted() override
    {
        GhostManager& runs = *GhostManager::Instance();
        const bool hasGhost = runs.BuildFileNamesForLevel(m_level, GhostManager::CompareType::TIME) > 0;
        m_ghost->Owner()->SetActive(hasGhost);
        if (hasGhost) {
            GhostManager::GhostData run = *runs.GetAndRemoveGhostData();
            m_ghost->Owner()->SetWorldPosition(run.m_frames.front().Position());
            m_ghost->StartPlayback(std::move(run));
        }
        StartRoutine(Record());
    }

private:
    Routine Record()
    {
        GhostManager& runs = *GhostManager::Instance();
        co_await NextFrame(); // a player who stands on a path has found it by then
        runs.StartRecording(m_player->WorldPosition(), m_player->WorldRotation());
        for (;; co_await NextFrame())
            runs.Record(m_player->WorldPosition(), m_player->WorldRotation());
    }

    std::string m_level;
    Ref<SceneObject> m_player;
    Ref<GhostPlayer> m_ghost;

    BOOST_DESCRIBE_CLASS(GhostRace, (Component), (Finish), (), (m_level, m_player, m_ghost))
};

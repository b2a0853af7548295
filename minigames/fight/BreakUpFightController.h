#pragma once

#include "game/people/Student.h"
#include "minigames/common/ClassController.h"
#include "minigames/common/FireExtinguisher.h"

// Two children in a cloud of dust. The player claps his hands on the beat, which the game screen shows; or he watches a
// film and cools them down with the extinguisher, until both are white. It lasts until they have stopped.
class BreakUpFightController : public MicroGameController {
public:
    BreakUpFightController();

    void SetUp() override;
    void StartMiniGame() override;
    void CleanUp() override;

    void OnFrame() override;
    void OfferMoves(Moves& moves) const override;

private:
    void PackUp() override;

    void BreakUp();
    void TakeExtinguisher();
    void Cool(Student* foamedStudent);
    void Drain(float& bar, const Event<float>& tell);

    std::vector<Ref<SceneObject>> m_studentPositions;
    std::vector<Resource<Template>> m_studentTemplates;
    Ref<FireExtinguisher> m_fireExtinguisher;
    Ref<SceneObject> m_cloud;
    Ref<SceneObject> m_sprayPlace; // of the teacher

    std::vector<Ref<Student>> m_spawnedStudents;
    float m_leftFillAmount = 0, m_rightFillAmount = 0; // how white the first one is, and the others
    bool m_fireExtinguisherUsed = false;
    bool m_showingFireExtinguisherFTUE = false;

    BOOST_DESCRIBE_CLASS(BreakUpFightController, (MicroGameController), (), (),
                         (m_studentPositions, m_studentTemplates, m_fireExtinguisher, m_cloud, m_sprayPlace))
};

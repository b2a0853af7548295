#pragma once

#include "engine/drawing/VirtualCamera.h"
#include "game/MiniGame.h"
#include "game/Student.h"

#include <vector>

// Marking papers: one child after the other walks up to the desk and hands in a test, gets it back marked, and shows
// how it feels. Every kind of question is marked in this class; only the papers differ.
class MarkingMiniGame : public MiniGame {
public:
    void SetUp() override;
    void Started() override;
    void ForceComplete() override;
    void Finished() override;
    void Clean() override;
    int SectionsPerGame() const override;
    void AddStartScreen() override;

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void CheckPaper(int correctAnswers, int correctlyMarkedAnswers, int totalAnswers);
    void ReturnPaper();
    void ReturnPaperWithoutGrade();
    void LetTeacherReact();
    Routine EndSoon();
    Routine ShowResults();

    Resource<Template> m_desks;
    Ref<SceneObject> m_deskParent;

    Ref<SceneObject> m_spawnedDesk;
    Ref<VirtualCamera> m_paperCamera;
    glm::quat m_paperCameraRotation{1, 0, 0, 0}; // down at the desk
    std::vector<Ref<Student>> m_markedStudents;
    int m_totalStudents = 0;
    int m_totalAnswers = 0;
    int m_papersMarkedCorrectly = 0;
    bool m_isEnding = false;

    BOOST_DESCRIBE_CLASS(MarkingMiniGame, (MiniGame), (), (), (m_desks, m_deskParent))
};

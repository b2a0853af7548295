#pragma once

#include "engine/scene/Reply.h"
#include "game/people/Student.h"
#include "minigames/common/ClassController.h"
#include "minigames/common/FireExtinguisher.h"
#include "minigames/hall/StudentInformation.h"
#include "minigames/hall/StunGun.h"

// Where a child of the hall stands, how it stands there, and how it faces the teacher.
struct HallMonitorStudentPos {
    Ref<SceneObject> standardRotation, lookingAtTeacherRotation;
    Ref<SceneObject> m_happyVFX, m_sadVFX; // around a child that was treated fairly, or not; either may be missing
    BOOST_DESCRIBE_CLASS(HallMonitorStudentPos, (), (standardRotation, lookingAtTeacherRotation, m_happyVFX, m_sadVFX),
                         (), ())

    void PlayVFX(bool happy) const;
};

// One way through the hall. There is a child at each stop; at the last one it is a bully, with his victim beside him.
struct HallMonitorVariant {
    std::vector<HallMonitorStudentPos> studentPositions;
    std::vector<Ref<SceneObject>> stopPositions; // of the teacher
    BOOST_DESCRIBE_CLASS(HallMonitorVariant, (), (studentPositions, stopPositions), (), ())
};

// A walk through the hall. At each stop three cards tell something about a child, and if one of them is bad it must go
// to the principal; all others may go. A bully may not. Foam and stun gun are always right, and cost a film.
class HallMonitorMiniGameController : public LessonController {
public:
    HallMonitorMiniGameController();

    void SetUp() override;
    void StartMiniGame() override;
    int Sections() const override { return static_cast<int>(m_currentVariant.stopPositions.size()); }
    void CleanUp() override;

    void OnFrame() override;
    void OfferMoves(Moves& moves) const override;

private:
    enum class Choice { None, LetGo, SendToPrincipal, Spray, Stun };

    void PackUp() override;
    ClassResult Result() const override;

    Routine Patrol();
    Routine WalkToStop();
    Routine Talk();
    Routine TurnBack();
    Routine Spray();
    Routine Stun();
    void ShowCards();
    void LetGo();
    void SendToPrincipal();
    void Judge(bool correct);
    void Remember(HallMonitorResult student, HallMonitorBullyResult bully);
    void CountFoam(Student* student);

    bool IsOnBully() const { return m_currentStopPosition + 1 >= Sections(); }
    Student* CurrentStudent() const { return m_spawnedStudents[static_cast<std::size_t>(m_currentStopPosition)].Get(); }
    Student* Victim() const { return m_spawnedStudents.back().Get(); }

    void ChooseLetGo() { m_choice = Choice::LetGo; }
    void ChoosePrincipal() { m_choice = Choice::SendToPrincipal; }
    void ChooseSpray() { m_choice = Choice::Spray; }
    void ChooseStun() { m_choice = Choice::Stun; }

    std::vector<HallMonitorVariant> m_hallMonitorVariants;
    std::vector<Resource<Template>> m_studentTemplates;
    Ref<SceneObject> m_entrance;
    Ref<FireExtinguisher> m_fireExtinguisher;
    Ref<StunGun> m_stunGun;

    StudentInformationManager m_informationManager;
    HallMonitorVariant m_currentVariant;
    std::vector<Ref<Student>> m_spawnedStudents;
    Ref<Teacher> m_currentTeacher;
    int m_currentStopPosition = 0;
    Choice m_choice = Choice::None;
    bool m_shouldSendToPrinciple = false;
    int m_correctAnswers = 0;
    float m_sprayFillAmount = 0;
    bool m_isSpraying = false;
    bool m_hasUnlockedSpray = false;
    bool m_isShowingSprayFTUE = false;
    RVMiniGameType m_rvUsed = RVMiniGameType::NOT_USED;
    HallMonitorResult m_studentResults[2] = {HallMonitorResult::PRINCIPAL_CORRECT,
                                             HallMonitorResult::PRINCIPAL_CORRECT};
    HallMonitorBullyResult m_bullyResult = HallMonitorBullyResult::TASER;

    BOOST_DESCRIBE_CLASS(HallMonitorMiniGameController, (LessonController), (), (),
                         (m_hallMonitorVariants, m_studentTemplates, m_entrance, m_fireExtinguisher, m_stunGun))
};

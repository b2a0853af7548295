#pragma once

#include "boot/MonoSingleton.h"
#include "engine/core/Curve.h"
#include "game/people/Student.h"

#include <vector>

// The children of a class that come one after the other.
class StudentCollection : public Component {
public:
    int AmountOfStudents() const { return static_cast<int>(m_students.size()); }
    int CurrentStudentIndex() const { return m_currentStudentIndex; }
    const std::vector<Ref<Student>>& SpawnedStudentsList() const { return m_students; }
    Student* GetStudentAtIndex(int index) const; // null if there is none
    Student* GetCurrentStudent() const { return GetStudentAtIndex(m_currentStudentIndex); } // null after the last one

    void DestroyStudents();
    virtual void SpawnStudents(int /*amountOfStudents*/) { }
    virtual void StudentFinished() { }

protected:
    // Makes a child that sleeps still, somewhere in the row.
    static Student* Make(const Template& model, SceneObject* parent);
    // Goes on with the next child, if the publisher's settings want it after an ad.
    void ContinueAfterAd(Callback<> next) const;

    std::vector<Ref<Student>> m_students;
    int m_currentStudentIndex = 0;

private:
    BOOST_DESCRIBE_CLASS(StudentCollection, (Component), (), (), ())
};

// Those who walk up to the desk and hand in a paper or a craft.
class MarkingStudentManager : public StudentCollection {
public:
    void SpawnStudents(int amountOfStudents) override;
    void StudentFinished() override;

    void OnCreated() override;

private:
    glm::vec3 PlaceInLine(int place) const;
    void NextStep();
    void WalkForward(Student& student, int place);
    Routine Arrive(Ref<Student> student, int place);
    void MarkPaper(int correctAnswers, int correctlyMarkedAnswers, int totalAnswers);

    Ref<SceneObject> m_studentsParent;
    Curve m_walkingCurve{{{0, 0}, {1, 1}}};
    float m_stepAside = 0; // metres to the side from one place in the line to the next
    bool m_showNextInLine = false; // who comes to the front next hands in its work

    BOOST_DESCRIBE_CLASS(MarkingStudentManager, (StudentCollection), (), (),
                         (m_studentsParent, m_walkingCurve, m_stepAside))
};

// A row that waits for its punishment.
class PunishmentStudentManager : public StudentCollection {
public:
    void SpawnStudents(int amountOfStudents) override;

private:
    BOOST_DESCRIBE_CLASS(PunishmentStudentManager, (StudentCollection), (), (), ())
};

// A cast for the line at the scanner.
struct StudentQueue {
    std::vector<Resource<Template>> queue; // empty: all children
};
BOOST_DESCRIBE_STRUCT(StudentQueue, (), (queue))

// Those who walk through the scanner, perhaps with one among them who takes a hostage.
class ScanStudentManager : public StudentCollection {
public:
    void SpawnStudents(int amountOfStudents) override;
    void StudentFinished() override;
    void SpawnHostage(); // before the others
    Student* SpawnHostageVictim(); // beside the first in the line; not one of it
    Student* HostageStudent() const { return m_hostageStudent.Get(); }

    void OnCreated() override;

private:
    glm::vec3 PlaceInLine(int place) const;
    void Place(Student& student);
    void NextStep();
    void MoveStudentsForward();

    std::vector<StudentQueue> m_studentQueues;
    std::vector<Resource<Template>> m_terroristStudents;
    float m_stepAside = 0; // metres to the side from one place in the line to the next
    Ref<Student> m_hostageStudent;

    BOOST_DESCRIBE_CLASS(ScanStudentManager, (StudentCollection), (), (),
                         (m_studentQueues, m_terroristStudents, m_stepAside))
};

// The three lines of children; the kind of class decides which one is there.
class StudentManager : public MonoSingleton<StudentManager> {
public:
    void Config(MiniGameTypes miniGame);
    MiniGameTypes CurrentMiniGame() const { return m_currentMiniGame; }
    StudentCollection* GetStudentManagerFromType(MiniGameTypes type) const;
    StudentCollection* CurrentManager() const { return m_currentManager.Get(); }

    const std::vector<Resource<Template>>& GetPrefabs() const { return m_studentPrefabs; }
    // Those whom somebody names, or all if he names none.
    const std::vector<Resource<Template>>& ChooseFrom(const std::vector<Resource<Template>>& named) const
    {
        return named.empty() ? m_studentPrefabs : named;
    }
    int StudentPrefabCount() const { return static_cast<int>(m_studentPrefabs.size()); }

    // Of the current line
    void Spawn(int amount) { m_currentManager->SpawnStudents(amount); }
    void DestroyStudents() { m_currentManager->DestroyStudents(); }
    void StudentFinished() { m_currentManager->StudentFinished(); }
    int AmountOfStudents() const { return m_currentManager->AmountOfStudents(); }
    int CurrentStudentIndex() const { return m_currentManager->CurrentStudentIndex(); }
    Student* GetCurrentStudent() const { return m_currentManager->GetCurrentStudent(); }
    Student* GetStudentAtIndex(int index) const { return m_currentManager->GetStudentAtIndex(index); }

private:
    std::vector<Resource<Template>> m_studentPrefabs;
    Ref<MarkingStudentManager> m_markingStudentManager;
    Ref<ScanStudentManager> m_scanStudentManager;
    Ref<PunishmentStudentManager> m_punishmentStudentManager;
    Ref<StudentCollection> m_currentManager;
    MiniGameTypes m_currentMiniGame = MiniGameTypes::COUNT;

    BOOST_DESCRIBE_CLASS(StudentManager, (MonoSingleton<StudentManager>), (), (),
                         (m_studentPrefabs, m_markingStudentManager, m_scanStudentManager, m_punishmentStudentManager))
};

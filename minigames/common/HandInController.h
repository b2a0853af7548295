#pragma once

#include "engine/drawing/VirtualCamera.h"
#include "minigames/common/ClassController.h"

class Student;

// A lesson in which one child after the other walks up to the desk and hands in its work, gets it back marked, and
// shows how it feels. What the work is, and how it is marked, is for those who derive from it.
class HandInController : public LessonController {
public:
    void SetUp() override;
    void StartMiniGame() override;
    int Sections() const override; // one for each child
    void CleanUp() override;

protected:
    HandInController()
        : LessonController({.secondsToReact = 2.5f, .isOverBefore = true})
    {
    }

    virtual int AmountOfStudents() const = 0; // who are to come
    virtual void HandIn(Student& first) = 0; // the others do it when they arrive
    virtual Routine MarkNext() = 0; // what lies before the player, once it is there; then it goes back

private:
    Routine MarkAll();
    void Look(const glm::quat& rotation);

    float m_pitchToChildren = 10; // degrees: how the player looks up between two papers, with room for a jump
    Ref<VirtualCamera> m_paperCamera;
    glm::quat m_paperCameraRotation{1, 0, 0, 0}; // down at the desk

    BOOST_DESCRIBE_CLASS(HandInController, (LessonController), (), (), (m_pitchToChildren))
};

/*
 * Checks the teacher of a running class: the reaction to a grade, the complaint when no idle is
 * left to play, and a walk that the hall monitor camera follows. The teacher comes from the
 * selection manager that the class sets up, and the tests read the animation only after a little
 * time has passed.
 */
#include "game/people/CharacterSelectionManager.h"
#include "game/stage/CameraManager.h"
#include "tests/minigames/DueClass.h"

#include <glm/geometric.hpp>

using testing::AllOf;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using Idle = Teacher::TeacherStandIdleAnimStates;

namespace {

class TeacherInRoom : public DueClass {
protected:
    TeacherInRoom()
        : DueClass(1)
    {
    }

    std::string State()
    {
        // An event raised just before needs a few frames to reach the animator.
        Pass(0.1);
        return teacher.Owner()->GetInChildren<UIAnimator>()->GetCurrentAnim();
    }

    // Found after the base class is constructed, which has to come first because the class brings
    // the manager and its teacher.
    Teacher& teacher = *CharacterSelectionManager::Instance()->GetTeacher();
};

} // namespace

TEST_F(TeacherInRoom, ShowsHowAClassWent)
{
    // Repeated because a reaction may have several variants; 03 must not turn up in any round. The
    // bounds are tight: 0.5 is still great, 0.49 is bad.
    for (int i = 0; i < 10; ++i) {
        GameplayEvents::TeacherReact.Raise(1);
        EXPECT_THAT(State(), HasSubstr("Teacher-Perfect"));
        GameplayEvents::TeacherReact.Raise(0.5f);
        EXPECT_THAT(State(), HasSubstr("Teacher-Great"));
        GameplayEvents::TeacherReact.Raise(0.49f);
        EXPECT_THAT(State(), AllOf(HasSubstr("Teacher-Bad"), Not(HasSubstr("03"))));
    }
}

TEST_F(TeacherInRoom, StandsStillWithoutAnIdleThatItMayPlay)
{
    teacher.PlayRandomIdleStandAnimation({Idle::Idle01, Idle::Idle02, Idle::Idle03});
    // Once all three idles are excluded by the caller, and once there are no clips at all: each
    // call must complain once, which makes 2.
    teacher.Owner()->GetInChildren<Animator>()->SetClips(new ClipLibrary);
    teacher.PlayRandomIdleStandAnimation();
    EXPECT_EQ(std::ranges::count(complaints, "All anim states are excluded, cannot play any idle animation."), 2);
}

TEST_F(TeacherInRoom, WalksWithTheCameraUntilItsClassEnds)
{
    const SceneObject& shot =
        *CameraManager::Instance()->GetCamera(CameraManager::GameplayCameras::HallMonitor)->Owner();
    const SceneObject& shoulder = *teacher.Owner()->Find("CameraPlace");
    const glm::vec3 start = teacher.Owner()->WorldPosition();
    int arrivals = 0;
    // Two units in one second, so after 0.25 s the teacher should be 0.5 along.
    teacher.WalkTo(start + glm::vec3(0, 0, 2), 1, [&] { ++arrivals; });
    Pass(0.25);
    EXPECT_NEAR(teacher.Owner()->WorldPosition().z, start.z + 0.5f, 0.1f); // at an even pace, as the feet go
    EXPECT_LT(glm::distance(shot.WorldPosition(), shoulder.WorldPosition()), 1e-4f);
    Pass(1);
    EXPECT_EQ(arrivals, 1);

    teacher.WalkTo(start, 1, [&] { ++arrivals; });
    Pass(0.5);
    // Called halfway through the walk. A second later its time is long up, yet the arrival must
    // not be told, so the count stays at 1.
    teacher.ResetTeacher();
    Pass(1);
    EXPECT_EQ(teacher.Owner()->WorldPosition(), start);
    EXPECT_EQ(arrivals, 1);
    EXPECT_THAT(complaints, IsEmpty());
}

/*
 * Breaks off a marking class at six moments, from its very start to three seconds in, first by
 * forced completion and then by a plain reset. All rounds share one game, so whatever one leaves
 * behind meets the next, and the complaints are looked at after the last.
 */
#include "game/CameraManager.h"
#include "game/CharacterSelectionManager.h"
#include "game/StudentManager.h"
#include "tests/minigames/DueClass.h"

using testing::IsEmpty;

namespace {

class MarkingClass : public DueClass {
protected:
    MarkingClass()
        : DueClass(1)
    {
    }
};

} // namespace

TEST_F(MarkingClass, EndsOnceAndLeavesNothingWheneverItIsToldTo)
{
    MiniGameManager& classes = *MiniGameManager::Instance();
    const auto camera = [] {
        return CameraManager::Instance()->GetCamera(CameraManager::GameplayCameras::Paper)->Owner()->EulerAngles();
    };
    for (const bool isForced : {true, false})
        for (const double moment : {0.0, 0.2, 0.6, 1.1, 1.6, 3.0}) {
            GameplayEvents::GameStarted.Raise();
            Pass(moment);
            if (isForced) {
                timesFinished = 0;
                classes.ForceCompleteCurrentMiniGame();
                // The second call must not count: timesFinished was just set to 0 and has to be 1
                // after the wait.
                classes.ForceCompleteCurrentMiniGame();
                Pass(12);
                EXPECT_EQ(timesFinished, 1) << moment;
            }
            classes.Reset();
            Pass(0.1);
            EXPECT_FALSE(CharacterSelectionManager::Instance()->GetTeacher()->Owner()->GetInChildren<PaperBase>(true));
            EXPECT_EQ(StudentManager::Instance()->AmountOfStudents(), 3);
            EXPECT_EQ(camera().x, 0); // at the children who wait
        }
    EXPECT_THAT(complaints, IsEmpty());
}

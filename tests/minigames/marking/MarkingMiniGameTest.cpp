/*
 * Runs the marking class as a whole, from the start of the game to the paper in front of the
 * camera. The first test breaks it off at many moments and checks that a reset brings back the
 * same beginning each time. The second one measures how much of the screen a paper covers on
 * screens of several shapes.
 */
#include "engine/drawing/Bounds.h"
#include "engine/ui/Rect.h"
#include "engine/window/Display.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/StudentManager.h"
#include "game/stage/CameraManager.h"
#include "tests/minigames/DueClass.h"

#include <algorithm>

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
    // Each moment is tried twice: once the class is forced to its end before the reset, once the
    // reset itself interrupts it.
    for (const bool isForced : {true, false})
        for (const double moment : {0.0, 0.2, 0.6, 1.1, 1.6, 3.0, 3.2, 3.6, 4.0, 5.0, 6.0, 7.0}) {
            GameplayEvents::GameStarted.Raise();
            // A moment of 3.6 means three seconds until the paper is checked and 0.6 seconds into
            // what follows.
            Pass(std::min(moment, 3.0));
            if (moment > 3) {
                GameplayEvents::CheckPaper.Raise(3, 3, 3); // which goes back, and the next one comes
                Pass(moment - 3);
            }
            if (isForced) {
                // The count runs on through all rounds, so it must start from zero here.
                timesFinished = 0;
                classes.ForceCompleteCurrentMiniGame();
                // The second call must not finish the class again.
                classes.ForceCompleteCurrentMiniGame();
                Pass(12);
                EXPECT_EQ(timesFinished, 1) << moment;
            }
            classes.Reset();
            Pass(2);
            EXPECT_EQ(StudentManager::Instance()->CurrentStudentIndex(), 0) << moment;
            EXPECT_FALSE(CharacterSelectionManager::Instance()->GetTeacher()->Owner()->GetInChildren<PaperBase>(true));
            EXPECT_EQ(StudentManager::Instance()->AmountOfStudents(), 3);
            EXPECT_EQ(camera().x, 0); // at the children who wait
        }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(MarkingClass, ShowsAPaperInItsOwnSizeUnlessThatIsTooLarge)
{
    for (const glm::ivec2 screen :
         {glm::ivec2(540, 960), glm::ivec2(720, 1280), glm::ivec2(540, 1200), glm::ivec2(1200, 900)})
        for (const float enlarged : {1.0f, 2.0f}) {
            Display::Get().Resize(screen);
            // The reset has to bring a paper of the usual size, as the enlargement below
            // multiplies and would otherwise pile up from round to round.
            MiniGameManager::Instance()->Reset();
            Pass(1);
            SceneObject& paper =
                *StudentManager::Instance()->GetCurrentStudent()->Owner()->GetInChildren<PaperBase>(true)->Owner();
            // The parts grow and not the paper or its parent, so the scale read from the parent
            // below is the game's own doing.
            for (SceneObject* const part : paper.Children())
                part->SetScale(part->Scale() * enlarged);
            GameplayEvents::GameStarted.Raise();
            Pass(3);

            Bounds seen;
            for (const glm::vec3& corner : Rect::Of(paper.Find("Canvas"))->WorldCorners())
                seen.Add(Camera::Main()->WorldToViewport(corner));
            const float scale = paper.Parent()->Scale().x;
            // Viewport values are shares of the screen, so this is the share covered along the
            // fuller side: below 0.99 the paper fits, above 0.5 it is still large enough.
            const float covered = std::max(seen.Size().x, seen.Size().y);
            EXPECT_EQ(scale == 1, enlarged == 1) << screen.x << " x " << screen.y;
            EXPECT_LT(covered, 0.99f);
            EXPECT_GT(covered, 0.5f);
        }
}

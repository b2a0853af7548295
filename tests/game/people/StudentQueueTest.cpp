/*
 * Plays a marking class in which an ad location is switched on, so that finishing a child brings
 * up a pop-up and the next child is called by its button. The test presses that button twice, once
 * in a running class and once after the class was reset beneath it.
 */
#include "game/people/PopUpNextStudentInQueue.h"
#include "game/people/StudentManager.h"
#include "tests/minigames/DueClass.h"

using testing::IsEmpty;

namespace {

// The publisher wants an ad between two children at the desk.
class MarkingClassWithAds : public DueClass {
protected:
    MarkingClassWithAds()
        : DueClass(1, R"({ "CoreSettings": { "ads": { "interstitial": { "locations": [
              { "location": "New_Student_With_Button", "canShow": true } ] } } } })")
    {
    }

    static PopUpNextStudentInQueue* PopUp() { return World::Get().FindFirst<PopUpNextStudentInQueue>(); }
    static float PlaceOf(int student)
    {
        return StudentManager::Instance()->GetStudentAtIndex(student)->Owner()->Position().z;
    }
};

} // namespace

TEST_F(MarkingClassWithAds, CallsTheNextChildAfterTheAdUnlessItsClassIsOver)
{
    StudentManager& students = *StudentManager::Instance();
    students.StudentFinished();
    Pass(1);
    ASSERT_TRUE(PopUp());
    // The pop-up holds the queue: the index stays at 0 until the button is pressed.
    EXPECT_EQ(students.CurrentStudentIndex(), 0);
    PopUp()->OnButtonPressed();
    Pass(2);
    EXPECT_EQ(students.CurrentStudentIndex(), 1);
    // The child at the desk stands at -3.5 and the next one waits 0.75 behind, at -4.25.
    EXPECT_FLOAT_EQ(PlaceOf(1), -3.5f);
    EXPECT_FLOAT_EQ(PlaceOf(2), -4.25f);

    students.StudentFinished();
    Pass(1);
    ASSERT_TRUE(PopUp());
    // The pop-up outlives the reset, so its button is pressed in a new class. That press must not
    // move the queue on, and the first child has to be back at the desk.
    MiniGameManager::Instance()->Reset();
    Pass(0.1);
    PopUp()->OnButtonPressed();
    Pass(2);
    EXPECT_EQ(students.CurrentStudentIndex(), 0);
    EXPECT_FLOAT_EQ(PlaceOf(0), -3.5f);
    EXPECT_THAT(complaints, IsEmpty());
}

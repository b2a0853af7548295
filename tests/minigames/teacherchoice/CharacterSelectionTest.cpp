#include "engine/ui/PointerEvent.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/Student.h"
#include "game/stage/CameraManager.h"
#include "minigames/teacherchoice/CharacterSelectMiniGame.h"
#include "tests/minigames/DueClass.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class CharacterSelection : public DueClass {
protected:
    CharacterSelection()
        : DueClass(1)
    {
        GameplayEvents::TeacherSelected += {this, &CharacterSelection::HearSelected};
    }
    ~CharacterSelection() override { GameplayEvents::TeacherSelected -= {this, &CharacterSelection::HearSelected}; }

    std::vector<TeacherType> selected;

private:
    void HearSelected(TeacherType type, bool) { selected.push_back(type); }
};

} // namespace

TEST_F(CharacterSelection, ChangesHandsUntilItIsConfirmed)
{
    const SceneObject& choice = *Template::Load("Prefabs/Rooms/CharacterSelect")->Instantiate();
    const auto tap = [&](const char* teacher) {
        PointerEvent touch;
        choice.Find(teacher)->Get<CharacterSelectTeacher>()->OnPointerDown(touch);
        Pass(0.1);
    };
    const auto state = [&](const char* teacher) { return choice.Find(teacher)->Get<UIAnimator>()->GetCurrentAnim(); };
    tap("Female");
    tap("Female");
    EXPECT_THAT(selected, ElementsAre(TeacherType::Female));
    tap("Male");
    EXPECT_EQ(state("Female"), "CharSelect-StepBack");
    EXPECT_EQ(state("Male"), "CharSelect-StepFoward");
    GameplayEvents::CharacterSelectConfirmed.Raise(TeacherType::Male, true);
    tap("Female");
    EXPECT_EQ(state("Male"), "CharSelect-Selected");
    EXPECT_THAT(selected, ElementsAre(TeacherType::Female, TeacherType::Male));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(CharacterSelection, StepsBackUntilAllAreInThePicture)
{
    CameraManager& cameras = *CameraManager::Instance();
    const SceneObject& camera = *cameras.GetCamera(CameraManager::GameplayCameras::CharacterSelection)->Owner();
    const glm::vec3 start = camera.WorldPosition(), ahead = start + camera.Forward() * 2.0f;
    for (const float size : {20.0f, 0.5f}) { // each from where it stood at first
        cameras.FitCharacterSelectCamera({ahead - size / 2, ahead + size / 2});
        EXPECT_EQ(glm::distance(camera.WorldPosition(), start) > 5, size > 1);
    }
    cameras.FitCharacterSelectCamera({ahead - 10.0f, ahead + 10.0f});
    cameras.ResetCharacterSelectCamera();
    EXPECT_EQ(camera.WorldPosition(), start);
}

TEST_F(CharacterSelection, ShootsWhoeverTakesAHostage)
{
    const Teacher& teacher = *CharacterSelectionManager::Instance()->GetTeacher();
    Template::Load("Prefabs/Students/Ben")->Instantiate()->Get<Student>()->PlayHostageTakerTasedAnim({});
    Pass(0.2);
    EXPECT_EQ(teacher.Owner()->Find("Figure")->Get<UIAnimator>()->GetCurrentAnim(), "Teacher-Stungun-Shoot");
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(CharacterSelection, LeavesOneTeacherWhenThePlayerBecomesAnother)
{
    CharacterSelectionManager& choice = *CharacterSelectionManager::Instance();
    EXPECT_EQ(choice.GetInitialSelectedCharString(), "female");
    for (const bool isMale : {true, false, true}) {
        GameplayEvents::GameStarted.Raise();
        Pass(1); // a child hands its paper to the one that goes
        choice.SwapTeacherGender();
        Pass(3);
        EXPECT_EQ(choice.IsMale(), isMale);
        int teachers = 0;
        choice.Owner()->ForEachInChildren<Teacher>(true, [&](const Teacher&) { ++teachers; });
        EXPECT_EQ(teachers, 1);
        MiniGameManager::Instance()->Reset();
        Pass(1);
    }
    EXPECT_EQ(choice.GetInitialSelectedCharString(), "female");
    EXPECT_THAT(complaints, IsEmpty());
}

/*
 * Puts a child from its prefab through grading, questions, dragging, punishment and sudden
 * removal, and checks the animation it shows, where it ends up and that nothing was complained of.
 * The fixture supplies a world, silent audio and one student, and the tests move time on with Pass
 * between an act and its check. The last test uses a figure without a Student and steps its
 * animator and skirt by hand.
 */
#include "game/people/Student.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/drawing/Drape.h"
#include "kit/AllComponents.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"

#include <gmock/gmock.h>

using testing::IsEmpty;
using testing::StartsWith;

namespace {

class StudentTest : public testing::Test {
protected:
    StudentTest()
    {
        ListAllComponents();
        // m_silence is declared last but is already built here, since members are made before the
        // constructor's body runs.
        Riredara::Audio.Initialise(m_silence);
        student = Template::Load("Prefabs/Students/Ada")->Instantiate()->Get<Student>();
        Pass(0.1);
    }
    // Runs before the members go, so the audio access and the world still exist while the shared
    // services are cleared.
    ~StudentTest() override { Riredara::Clear(); }

    std::string State() const { return student->GetAnimator()->GetCurrentAnim(); }
    // Paths start at the hips: "." is the hips themselves and "../Shadow" is a neighbour of theirs
    // under Body.
    SceneObject& Part(const char* path) const { return *student->Owner()->Find("Figure/Body/Hips")->Find(path); }

    World world;
    Complaints complaints;
    Student* student;

private:
    AudioAccess m_silence;
};

} // namespace

TEST_F(StudentTest, ShowsWhatItThinksOfItsGrade)
{
    // One past the real grades, it means that no craft was graded and the marks on the paper
    // decide. With a real craft grade the paper gives way: 3 of 3 with GRADE_C shows a C.
    constexpr CraftGrade Paper = CraftGrade::COUNT;
    struct {
        int correct, total;
        CraftGrade craft;
        std::string reaction;
    } const cases[] = {{3, 3, Paper, "Character_GradeA-0"}, {2, 3, Paper, "Character_GradeB-0"},
                       {1, 3, Paper, "Character_GradeD-0"}, {0, 3, Paper, "Character_GradeF-0"},
                       {1, 1, Paper, "Character_GradeA-0"}, {3, 3, CraftGrade::GRADE_C, "Character_GradeC-0"}};
    // The same child takes every case in turn, so each reaction must also replace the one before
    // it.
    for (const auto& [correct, total, craft, reaction] : cases) {
        student->MarkPaper(correct, 0, total);
        student->MarkCraft(craft);
        student->ReceivePaper();
        Pass(0.7);
        EXPECT_THAT(State(), StartsWith(reaction)) << correct << " of " << total;
    }
}

TEST_F(StudentTest, DoesNotOfferItselfOnceItIsAsked)
{
    student->PutHandUp();
    Pass(0.1);
    student->AnswerQuestion("4");
    // Neither raising nor lowering the hand may disturb a child that is already answering, so both
    // are tried before the state is read.
    student->PutHandUp();
    student->PutHandDown();
    Pass(2);
    EXPECT_EQ(State(), "Character-Answering01");
    EXPECT_FALSE(student->Owner()->Find("Pointer")->IsActive());
}

TEST_F(StudentTest, FallsIfItMissesThePegAndGetsUpWhereItWasPickedUp)
{
    SceneObject* const floor = SceneObject::Create("Floor");
    floor->Add<BoxCollider>();
    floor->SetScale(glm::vec3(50, 1, 50));
    // Lowered by half its height of 1, the floor has its top at y = 0, which the heights of the
    // hips below are measured against.
    floor->SetPosition({0, -0.5f, 0});
    const glm::vec3 start(1, 0, -2);
    // Kept from before the fall, to show later that the ragdoll's limbs return to their places in
    // the figure.
    const glm::vec3 arm = Part("Chest/ShoulderLeft/ArmLeft").Position();
    student->Owner()->SetPosition(start);

    student->OnPegDragBegins();
    student->Owner()->SetPosition({0, 2, 0});
    Pass(0.1);
    student->OnPegDragEnds(false);
    Pass(2.5);
    EXPECT_TRUE(student->IsRagdolling());
    EXPECT_FALSE(Part("../Shadow").IsActive()); // which would lie in the air
    EXPECT_LT(Part(".").WorldPosition().y, 0.5f);
    EXPECT_GT(Part(".").WorldPosition().y, 0);
    // The child was let go at z = 0, so the body has come well over towards the start at z = -2.
    EXPECT_LT(Part(".").WorldPosition().z, -1);

    // Caught again; it doesn't get up in mid-air.
    student->OnPegDragBegins();
    student->Owner()->SetPosition({0, 2, 0});
    // The first fall had already run for 2.5 s, so this makes 3.5 s since it began. Getting up
    // takes less than the 3.2 s allowed below, so a rising left over from the first fall would
    // show here as a changed place or state.
    Pass(1);
    EXPECT_EQ(student->Owner()->Position(), glm::vec3(0, 2, 0));
    EXPECT_EQ(State(), "Anim-Drag");

    student->OnPegDragEnds(false);
    Pass(3.2);
    EXPECT_FALSE(student->IsRagdolling());
    // Back where it was first picked up, although it was caught the second time in the middle of a
    // fall.
    EXPECT_EQ(student->Owner()->Position(), start);
    EXPECT_EQ(Part("Chest/ShoulderLeft/ArmLeft").Position(), arm);
    EXPECT_THAT(State(), StartsWith("Character_Fear_Idle"));
    EXPECT_TRUE(Part("../Shadow").IsActive());

    student->OnPegDragBegins();
    // This time the peg is hit, so the child hangs there instead of falling.
    student->OnPegDragEnds(true);
    Pass(0.1);
    EXPECT_THAT(State(), StartsWith("Anim-Hooked"));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(StudentTest, IsGoneBeforeSomebodyHearsOfItUnlessHeIsToSeeToIt)
{
    int timesTold = 0;
    // With a callback the child stays active and the listener decides what becomes of it; without
    // one it is switched off.
    const Callback<> tell = [&] { ++timesTold; };
    student->SendToPrinciple(tell);
    Pass(5);
    EXPECT_EQ(timesTold, 1);
    EXPECT_TRUE(student->Owner()->IsActive());
    student->SendToPrinciple();
    Pass(5);
    EXPECT_FALSE(student->Owner()->IsActive());

    // The call before left the child inactive, so it is switched on again for the next case.
    student->Owner()->SetActive(true);
    // Adds one only if the child is already inactive when the callback comes. The count of 2
    // therefore proves the order as well as the call.
    student->SpottedCheating(true, [&] { timesTold += !student->Owner()->IsActive(); });
    Pass(5);
    EXPECT_EQ(timesTold, 2);
}

TEST_F(StudentTest, CanBeToldAnythingTwiceAndBeTakenAwayInTheMiddle)
{
    void (Student::*const acts[])() = {&Student::PutHandUp,
                                       &Student::PutHandDown,
                                       &Student::Celebrate,
                                       &Student::Sad,
                                       &Student::SittingConfused,
                                       &Student::RunOut,
                                       &Student::PlayRandomTestAnimation,
                                       &Student::StartFighting,
                                       &Student::StopFighting,
                                       &Student::Extinguished,
                                       &Student::Sprayed,
                                       &Student::Tasered,
                                       &Student::BullyReact,
                                       &Student::VictimReact,
                                       &Student::LetGo,
                                       &Student::PlayGrabbedByHostageEscapeAnim,
                                       &Student::PlayHitByPie,
                                       &Student::PlayFallIntoTrapdoor,
                                       &Student::PlaySlimeReact,
                                       &Student::OnPegDragBegins};
    // Twenty acts at three moments make 60 children, each a fresh one, so that no act can lean on
    // what another left behind.
    for (const double moment : {0.1, 0.9, 2.5})
        for (const auto act : acts) {
            Student* const child = Template::Load("Prefabs/Students/Ben")->Instantiate()->Get<Student>();
            (child->*act)();
            Pass(0.1);
            (child->*act)();
            Pass(moment);
            child->Owner()->Destroy();
            // Time goes on after the child is gone, so that anything still waiting to act on it
            // has the chance to complain.
            Pass(0.1);
        }
    EXPECT_THAT(complaints, IsEmpty());
}

// Whatever children do, and will do in classes to come. A tenth of a thigh may show as a fold.
TEST_F(StudentTest, NoThighComesThroughASkirt)
{
    constexpr float Hem = 0.18f, Width = 0.21f, Depth = 0.231f, Thigh = 0.055f; // of Skirt.json and Child.json
    SceneObject* const girl = Template::Load("Prefabs/Figures/Chloe")->Instantiate();
    auto* const animator = girl->Get<Animator>();
    SceneObject& hips = *girl->Find("Body/Hips");
    auto* const skirt = hips.Find("Clothes")->Get<Drape>();
    for (const auto& [state, clip] : ClipLibrary::Load("Animations/Child")->clips) {
        animator->Play(state);
        for (float time = 0; time < clip->length; time += 0.05f) {
            // No frames are run here, so the animator and then the skirt are stepped by hand. The
            // skirt comes second because it has to follow the pose just set.
            animator->Advance(0.05f);
            skirt->OnLateFrame();
            const glm::mat4 toHem = glm::inverse(hips.Find("Clothes/Hem")->WorldMatrix());
            for (const char* const knee : {"HipRight/LegRight/ShinRight", "HipLeft/LegLeft/ShinLeft"}) {
                const glm::vec3 below(toHem * glm::vec4(hips.Find(knee)->WorldPosition(), 1));
                // Slides from the knee towards the hem's origin to the height of the hem, where
                // the leg would touch the cloth. A knee at y = -0.36 is scaled by 0.18 / 0.36 =
                // 0.5; one at -0.1 would give 1.8, so the cap of 1 keeps the knee itself.
                const glm::vec3 place = below * std::min(1.0f, Hem / -below.y);
                // The hem is an ellipse, narrowed by the thigh's thickness to 0.155 by 0.176. A
                // size of 1 means the thigh just touches the cloth from inside.
                const float size = glm::length(glm::vec2(place.x / (Width - Thigh), place.z / (Depth - Thigh)));
                EXPECT_LT(size, 1.1f) << state << " after " << time;
            }
        }
    }
}

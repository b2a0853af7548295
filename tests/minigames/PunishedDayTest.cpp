/*
 * Plays the punishment that follows the last class of the day. Each test raises GameStarted or
 * goes straight to SetUpForPunishment, lets time pass and then looks at the world, the animations
 * or the events that were heard. Fixtures build on one another: PunishedDay counts the stages,
 * while FourPegs and Punishment hand settings down to DueClass, which writes them to a file before
 * the game is built.
 */
#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/script/Moves.h"
#include "game/day/MiniGameManager.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/StudentManager.h"
#include "minigames/punishment/HangStudentsController.h"
#include "minigames/punishment/PunishmentEvents.h"
#include "minigames/punishment/PunishmentMinigame.h"
#include "progress/GameCoreEvents.h"
#include "social/SocialPlatformEvents.h"
#include "tests/minigames/DueClass.h"

#include <set>

namespace {

// The last class of the first day, in which the children are asked.
class PunishedDay : public DueClass {
protected:
    explicit PunishedDay(std::string_view settings = "{}")
        : DueClass(2, settings)
    {
        // The base has built the game by now, so stages that started while it was loading are not
        // counted.
        GameCoreEvents::GameStageStarted += {this, &PunishedDay::CountStage};
    }
    ~PunishedDay() override { GameCoreEvents::GameStageStarted -= {this, &PunishedDay::CountStage}; }
    void CountStage(int, bool) { ++stages; }

    int stages = 0;
};

void Nothing() { } // instead of the results

} // namespace

TEST_F(PunishedDay, HasOneStageForItsLastClassAndNoQuestionOverThePunished)
{
    GameplayEvents::GameStarted.Raise();
    Pass(1);
    MiniGameManager::Instance()->SetUpForPunishment({});
    Pass(2);
    EXPECT_TRUE(World::Get().Find("Punishment/Decision"));
    EXPECT_FALSE(World::Get().Find("AskTheClass/Question"));
    EXPECT_EQ(stages, 1);

    GameplayEvents::TrapdoorButtonPressed.Raise(1);
    Pass(0.1);
    // Trapdoor 1 was pressed, so of the children 0 to 3 only number 1 may be falling.
    for (int i = 0; i < 4; ++i) {
        const auto* const body = StudentManager::Instance()->GetStudentAtIndex(i)->Owner()->GetInChildren<Animator>();
        EXPECT_EQ(body->IsCurrent("Character_TrapDown"), i == 1) << i;
    }
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(PunishedDay, PunishesNobodyOnceThePlayerWasTakenHome)
{
    GameplayEvents::GameStarted.Raise();
    Pass(1);
    MiniGameManager::Instance()->SetUpForPunishment({});
    Pass(0.1);
    SocialPlatformEvents::OnCloudDataRestored.Raise(); // while they still say why they are there
    Pass(1);
    EXPECT_THAT(complaints, testing::IsEmpty());
    MiniGameManager::Instance()->SetUpForPunishment({}); // an ad has ended late
    Pass(1);
    EXPECT_FALSE(World::Get().Find("Punishment/Decision"));
}

TEST_F(PunishedDay, BringsEachPunishmentInItsTurnAndThenNoneTwiceRunning)
{
    std::vector<PunishmentType> types;
    const Callback<const PunishmentData*> see = [&](const PunishmentData* data) { types.push_back(data->type); };
    GameplayEvents::StartDecidePunishment += see;
    // Twelve evenings with four kinds of punishment: the first four must come in a fixed order,
    // and the other eight must only differ from the one before.
    for (int evening = 0; evening < 12; ++evening) {
        MiniGameManager::Instance()->SetUpForPunishment(&Nothing);
        Pass(0.1);
        // Nobody is punished here, since only the kind on offer matters. The eight seconds pass
        // before the next evening is set up.
        GameplayEvents::NoPunishmentSelected.Raise();
        Pass(8);
    }
    GameplayEvents::StartDecidePunishment -= see;
    // An assertion that stops the test, because the next check reads four elements from the
    // beginning.
    ASSERT_EQ(types.size(), 12u);
    EXPECT_THAT(std::vector(types.begin(), types.begin() + 4),
                testing::ElementsAre(PunishmentType::TRAPDOOR, PunishmentType::PIES, PunishmentType::HANG_STUDENTS,
                                     PunishmentType::SLIME));
    // This finds the first two equal neighbours and gives the end if there are none. It also
    // covers the step from the fourth evening to the fifth.
    EXPECT_EQ(std::ranges::adjacent_find(types), types.end());
}

namespace {

class FourPegs : public PunishedDay {
protected:
    FourPegs()
        : PunishedDay(R"({ "PostTilbaGameSettings": { "punishmentOrder": ["HANG_STUDENTS"], "studentsToHang": 4 } })")
    {
    }
};

} // namespace

TEST_F(FourPegs, HangFarEnoughApartForFourHeads)
{
    MiniGameManager::Instance()->SetUpForPunishment(&Nothing);
    std::vector<glm::vec3> pegs;
    World::Get()
        .Find("Punishment(Clone)/Pegs")
        ->ForEachInChildren<HangStudentWallPeg>(
            false, [&](HangStudentWallPeg& peg) { pegs.push_back(peg.GetHookColliderPosition()); });
    ASSERT_EQ(pegs.size(), 4u);
    // With j below i each pair is measured once: four pegs make six pairs.
    for (std::size_t i = 0; i < pegs.size(); ++i)
        for (std::size_t j = 0; j < i; ++j)
            EXPECT_GT(glm::distance(pegs[i], pegs[j]), 0.35f);
}

TEST_F(FourPegs, LetWhoIsDroppedLieOnTheStageBeforeTheTeacher)
{
    MiniGameManager::Instance()->SetUpForPunishment(&Nothing);
    Pass(1);
    const float teacher = CharacterSelectionManager::Instance()->GetTeacher()->Owner()->WorldPosition().z;
    for (const auto& student : StudentManager::Instance()->CurrentManager()->SpawnedStudentsList()) {
        // A drag without a finger: the child is told that it begins, is lifted by 1.2 and is let
        // go. It then has two seconds to come down before its hips are looked at.
        student->OnPegDragBegins();
        student->Owner()->SetPosition(student->Owner()->Position() + glm::vec3(0, 1.2f, 0));
        student->OnPegDragEnds(false);
        Pass(2);
        const glm::vec3 hips = student->Owner()->Find("Figure/Body/Hips")->WorldPosition();
        // A greater z than that of the teacher counts as lying before the teacher, and a height
        // above 0 as not having gone through the floor.
        EXPECT_GT(hips.z, teacher);
        EXPECT_GT(hips.y, 0);
    }
}

namespace {

struct PunishmentCase {
    // Becomes the only entry of punishmentOrder in the settings, and also the name of the test.
    const char* name;
    int done; // children dropped or hung, pies thrown, frames of slime
    // A matcher, so that a case can give an exact number or, as for the slime, just a limit.
    testing::Matcher<std::size_t> relieved; // how many got off
};

class Punishment : public PunishedDay, public testing::WithParamInterface<PunishmentCase> {
protected:
    // The amounts for all four kinds are set in every case, but only those of the named kind come
    // into play. They have to agree with the numbers in the cases below.
    Punishment()
        : PunishedDay(R"({ "PostTilbaGameSettings": { "punishmentOrder": [")" + std::string(GetParam().name)
                      + R"("], "trapdoorsToDrop": 3, "numberOfPies": 1, "studentsToHang": 2, "secondsOfSlime": 3 } })")
    {
        GameplayEvents::TrapdoorButtonPressed += {this, &Punishment::CountChild};
        GameplayEvents::PieThrown += {this, &Punishment::Count};
        GameplayEvents::StudentHung += {this, &Punishment::Count};
        GameplayEvents::SlimePouredProgress += {this, &Punishment::CountSlime};
        GameplayEvents::EndPunishment += {this, &Punishment::End};
    }
    ~Punishment() override
    {
        GameplayEvents::TrapdoorButtonPressed -= {this, &Punishment::CountChild};
        GameplayEvents::PieThrown -= {this, &Punishment::Count};
        GameplayEvents::StudentHung -= {this, &Punishment::Count};
        GameplayEvents::SlimePouredProgress -= {this, &Punishment::CountSlime};
        GameplayEvents::EndPunishment -= {this, &Punishment::End};
    }

    void Count() { ++done; }
    void CountChild(int) { ++done; }
    // Counts how often progress is reported, not how far it has come. Three seconds at 60 frames a
    // second make about 180 reports, and the case expects 181.
    void CountSlime(float) { ++done; }
    void End() { isOver = true; }

    int done = 0;
    bool isOver = false;
};

} // namespace

TEST_P(Punishment, IsOverAfterAsMuchAsThePublisherWantsToTheReliefOfTheOthers)
{
    MiniGameManager::Instance()->SetUpForPunishment(&Nothing);
    Pass(1);
    GameplayEvents::BeginPunishment.Raise();
    Pass(2);
    Moves::Plan plan; // any of the things that the screen offers
    // Gives up after 3000 frames, which are 50 seconds. Time passes in the head of the loop, so a
    // frame that is left early by continue still counts and moves the game on.
    for (int frame = 0; frame < 3000 && !isOver; ++frame, Pass(1 / 60.0)) {
        if (plan.empty()) {
            const Moves moves(true, false);
            if (moves.All().empty())
                continue;
            plan = Random::Of(moves.All());
        }
        // An empty entry in the plan is a frame without a touch. It is still taken out, so the
        // plan keeps its timing.
        if (plan.front())
            Input::Report(*plan.front());
        plan.pop_front();
    }
    EXPECT_TRUE(isOver);
    EXPECT_EQ(done, GetParam().done);
    // Looks 25 times within 2.5 seconds, as the children need not be relieved at the same moment.
    // The set counts a child once however often it is seen.
    std::set<const Student*> relieved;
    for (int wait = 0; wait < 25; ++wait, Pass(0.1))
        for (const auto& student : StudentManager::Instance()->CurrentManager()->SpawnedStudentsList())
            if (student->Owner()->IsActive() && student->Owner()->GetInChildren<Animator>()->IsCurrent("Relieved"))
                relieved.insert(student.Get());
    EXPECT_THAT(relieved.size(), GetParam().relieved);
}

// There are four children. Three dropped leave one relieved, one pie leaves three and two hung
// leave two. For the slime it is only certain that not all four get off.
INSTANTIATE_TEST_SUITE_P(, Punishment,
                         testing::Values(PunishmentCase{"TRAPDOOR", 3, 1}, PunishmentCase{"PIES", 1, 3},
                                         PunishmentCase{"HANG_STUDENTS", 2, 2},
                                         PunishmentCase{"SLIME", 181, testing::Lt(4u)}),
                         [](const auto& punishment) { return punishment.param.name; });

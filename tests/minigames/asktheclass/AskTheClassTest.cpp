/*
 * Plays the class in which children put up their hands and the player judges their answers. Events
 * from the game fill the lists of the fixture: a question clears the answers, a selected child is
 * remembered, and its answer is read once the game waits for a verdict. A test therefore calls
 * Begin, then AskNext and Judge in turns, and in the end compares questions, answers and mistakes.
 * The right answers come from the same table of questions that the fixture loads by its path.
 */
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "game/people/Student.h"
#include "game/questions/QuestionsData.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/ClassScreens.h"
#include "game/vocabulary/GameScreenManager.h"
#include "minigames/asktheclass/AskTheClassEvents.h"
#include "minigames/asktheclass/AskTheClassMiniGameController.h"
#include "tests/minigames/DueClass.h"

#include <algorithm>
#include <map>
#include <set>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// A player in front of a class, who knows all the answers.
class AskingTheClass : public DueClass {
protected:
    AskingTheClass()
        : DueClass(2)
    {
        GameplayEvents::QuestionAsked += {this, &AskingTheClass::HearQuestion};
        GameplayEvents::StudentSelected += {this, &AskingTheClass::SeeSelected};
        GameplayEvents::AwaitAnswerReponse += {this, &AskingTheClass::HearAnswer};
        GameplayEvents::MinigameInteraction += {this, &AskingTheClass::CountMistakes};
        // The text of the question is the key, as it is all that QuestionAsked hands over. Of two
        // rows with the same text the later one would count.
        for (const AskTheClass& row : QuestionDataAskTheClass::Load("Questions/Minigame_AskClass")->Questions())
            m_rightAnswers[row.question] = row.rightAnswer;
    }
    ~AskingTheClass() override
    {
        GameplayEvents::QuestionAsked -= {this, &AskingTheClass::HearQuestion};
        GameplayEvents::StudentSelected -= {this, &AskingTheClass::SeeSelected};
        GameplayEvents::AwaitAnswerReponse -= {this, &AskingTheClass::HearAnswer};
        GameplayEvents::MinigameInteraction -= {this, &AskingTheClass::CountMistakes};
    }

    void Begin(const QXTilba::MiniGameSettings& settings)
    {
        // Skips the lesson for new players and changes the settings of the running game, both
        // before GameStarted is raised. The other Begin leaves the lesson to come.
        BucketFTUE::SetSeenAskTheClassFtue(true);
        const_cast<TilbaGameSettings&>(GameManager::Instance()->GameSetting()).MiniGameSettings = settings;
        Begin();
    }
    void Begin()
    {
        GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
        GameplayEvents::GameStarted.Raise();
    }

    static auto* Class()
    {
        // Starts two levels above the current mini game and searches downwards from there. No step
        // is checked for null, so there must be a current mini game.
        return MiniGameManager::Instance()
            ->CurrentMiniGame()
            ->Owner()
            ->Parent()
            ->Parent()
            ->GetInChildren<AskTheClassMiniGameController>();
    }
    // With its hand up; null if there is none.
    static Student* Volunteer()
    {
        Student* found = nullptr;
        Class()->Owner()->template ForEachInChildren<Student>(false, [&](Student& student) {
            // A raised hand is recognised by its active pointer. If several are up, the last one
            // visited is taken.
            if (student.Owner()->Find("Pointer")->IsActive())
                found = &student;
        });
        return found;
    }
    void Tap(const SceneObject& object)
    {
        // The point is worked out once, so the finger lifts where it came down even if the child
        // or the camera has moved in between.
        const glm::vec2 point(Camera::Main()->WorldToScreen(object.WorldPosition()));
        Input::Report({0, TouchPhase::Began, point});
        Pass(0.05);
        Input::Report({0, TouchPhase::Ended, point});
        Pass(0.05);
    }
    // Until the player is to judge what the next child says.
    bool AskNext()
    {
        m_hasAnswered = false;
        // Each turn passes 0.05 seconds, or 0.15 with a tap, so it waits at least 10 seconds
        // before it gives up. HearAnswer ends the loop by setting m_hasAnswered during one of
        // these passes.
        for (int wait = 0; wait < 200 && !m_hasAnswered; ++wait) {
            if (Student* const student = Volunteer())
                Tap(*student->Owner()->Find("Pointer"));
            Pass(0.05);
        }
        return m_hasAnswered;
    }
    static bool IsSomeoneConfused()
    {
        bool isConfused = false;
        Class()->Owner()->template ForEachInChildren<Student>(false, [&](const Student& student) {
            isConfused |= student.GetAnimator()->GetCurrentAnim().starts_with("Character_SittingConfused");
        });
        return isConfused;
    }
    // Needs a question and an answer that were already heard, so call it only after AskNext has
    // succeeded. A question that is not in the table makes at() throw.
    bool IsRight() const { return answers.back() == m_rightAnswers.at(questions.back()); }
    static SceneObject* Buttons()
    {
        return ScreenManager::Instance()->GetCanvas()->Owner()->Find("GameScreen(Clone)/AskTheClass/Buttons");
    }
    static bool CanPress(const char* button) { return Buttons()->Find(button)->Get<Button>()->IsInteractable(); }
    void Judge(bool answer)
    {
        // A failed assertion here leaves only Judge, and the test itself goes on.
        ASSERT_TRUE(Buttons()->IsActive());
        Pass(0.4);
        // Raises the click itself instead of touching the screen, so the button is not asked
        // whether it can be pressed. CanPress is there for that.
        Buttons()->Find(answer ? "Right" : "Wrong")->Get<Button>()->OnClicked.Raise();
    }

    std::vector<std::string> questions, answers; // answers of the current question
    std::vector<int> mistakes; // of the classes that have ended
    int timesSelected = 0;

private:
    void HearQuestion(const std::string& question)
    {
        questions.push_back(question);
        answers.clear();
    }
    void SeeSelected(Student* student)
    {
        m_answering = student;
        ++timesSelected;
    }
    void HearAnswer()
    {
        // StudentSelected must have come before, since the event for the answer does not say who
        // is speaking.
        answers.push_back(m_answering->GetAnswetText());
        m_hasAnswered = true;
    }
    void CountMistakes(MiniGameTypes, ChoiceContext, int wrongAnswers) { mistakes.push_back(wrongAnswers); }

    std::map<std::string, std::string> m_rightAnswers;
    Ref<Student> m_answering;
    bool m_hasAnswered = false;
};

} // namespace

TEST_F(AskingTheClass, HearsNoWrongAnswerTwiceAndTheRightOneAtLast)
{
    Begin({.askTheClassQuestion = 2, .askTheClassProbabilities = {0, 0, 0, 0, 0}});
    for (int question = 1; question <= 2; ++question) {
        for (int child = 1; child <= 4; ++child) {
            ASSERT_TRUE(AskNext());
            // With these probabilities the first three children are wrong and the fourth is right.
            EXPECT_EQ(IsRight(), child == 4);
            Pass(0.1);
            EXPECT_FALSE(IsSomeoneConfused()); // it would give the answer away
            Judge(child == 4);
        }
        EXPECT_THAT(questions, SizeIs(question));
        // A set drops repeated texts, so four entries mean that no answer was heard twice.
        EXPECT_THAT(std::set(answers.begin(), answers.end()), SizeIs(4));
    }
    Pass(6);
    EXPECT_THAT(mistakes, ElementsAre(0));
    EXPECT_EQ(timesFinished, 1);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(AskingTheClass, CountsEachMistakeOnceHoweverOftenThePlayerTaps)
{
    // With {0} the first child to answer is wrong and the second right. The first question thus
    // ends with a wrong answer accepted, the second takes two children, and the third takes one:
    // four selected, three questions.
    Begin({.askTheClassQuestion = 3, .askTheClassProbabilities = {0}});
    for (const bool answer :
         {true, false, true}) { // a wrong one accepted, a wrong one seen through, a right one accepted
        ASSERT_TRUE(AskNext());
        Judge(answer);
        // The same button again and then the other one: only the first verdict may count.
        Judge(answer);
        Judge(!answer);
    }
    ASSERT_TRUE(AskNext());
    Pass(1);
    // While an answer waits for its verdict no other hand may be up, and the number selected must
    // stay at four.
    EXPECT_EQ(Volunteer(), nullptr);
    EXPECT_EQ(timesSelected, 4);
    // The opposite of the truth is a mistake whatever the child said. With the wrong answer
    // accepted at first that makes two.
    Judge(!IsRight());
    Pass(8);
    EXPECT_THAT(mistakes, ElementsAre(2));
    EXPECT_THAT(questions, SizeIs(3));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(AskingTheClass, TeachesANewPlayerBothButtons)
{
    Begin();
    ASSERT_TRUE(AskNext());
    // The lesson has a fixed course: first a wrong answer with only the Wrong button open, then a
    // right one with only the Right button, then both.
    EXPECT_THAT(answers, ElementsAre("5"));
    EXPECT_TRUE(!CanPress("Right") && CanPress("Wrong"));
    Judge(false);
    ASSERT_TRUE(AskNext());
    EXPECT_TRUE(IsRight());
    EXPECT_TRUE(CanPress("Right") && !CanPress("Wrong"));
    Judge(true);
    ASSERT_TRUE(AskNext());
    EXPECT_TRUE(CanPress("Right") && CanPress("Wrong"));
    EXPECT_FALSE(BucketFTUE::SeenAskTheClassFtue()); // whoever leaves now is taught again
    Judge(IsRight());
}

TEST_F(AskingTheClass, EndsOnceAndLeavesNothingWheneverItIsToldTo)
{
    MiniGameManager& classes = *MiniGameManager::Instance();
    for (const bool isForced : {true, false})
        for (const double moment : {0.0, 1.0, 3.2, 4.0, 4.6, 6.2, 7.0, 8.2}) {
            Begin({.askTheClassQuestion = 3, .askTheClassProbabilities = {0}});
            // Moments up to 4 are plain waiting. Later ones wait 4 seconds, judge one answer and
            // then wait for what exceeds 6: for 4.6 that is nothing, for 8.2 it is 2.2 seconds.
            Pass(std::min(moment, 4.0));
            if (moment > 4 && AskNext())
                Judge(false);
            Pass(std::max(0.0, moment - 6));
            if (isForced) {
                timesFinished = 0;
                classes.ForceCompleteCurrentMiniGame();
                classes.ForceCompleteCurrentMiniGame();
                Pass(6);
                EXPECT_EQ(timesFinished, 1) << moment;
            }
            classes.Reset();
            Pass(0.5);
            GameplayEvents::AnswerAnswered.Raise(true); // to nobody
            EXPECT_EQ(Class()->Sections(), 0);
        }
    timesFinished = 0;
    // Without any question the class must still end by itself, and once.
    Begin({.askTheClassQuestion = 0}); // nothing to ask
    Pass(6);
    EXPECT_EQ(timesFinished, 1);
    EXPECT_THAT(complaints, IsEmpty());
}

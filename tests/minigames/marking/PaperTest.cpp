/*
 * Puts single papers before a player and marks them through touch input, as a finger would. The
 * fixture hands in a paper, turns mark shapes into touches around an answer box, and writes down
 * in told what PaperMarked and CheckPaper report. The tests then compare the answers that the
 * questions hold with these reports. A paper takes marks only after PaperMarkStart, which is why
 * most tests begin with Show and the one about early marks with HandIn.
 */
#include "minigames/marking/Paper.h"

#include "boot/AudioAccess.h"
#include "boot/HapticsAccess.h"
#include "engine/core/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/window/Display.h"
#include "game/vocabulary/GameplayEvents.h"
#include "kit/AllComponents.h"
#include "minigames/questions/AnswerBox.h"
#include "tests/game/SpeakingGame.h"
#include "tests/minigames/Hand.h"
#include "tests/Pass.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using Answers = QuestionBase::Answers;

namespace {

// Shapes around the middle of an answer box, with y up, so that (0, 0) falls on the box itself.
const std::vector<Hand::Stroke> Tick{{{-0.5f, 0}, {-0.2f, -0.45f}, {0.5f, 0.5f}}};
const std::vector<Hand::Stroke> Cross{{{-0.5f, 0.5f}, {0.5f, -0.5f}}, {{0.5f, 0.5f}, {-0.5f, -0.5f}}};

// A paper before the player, who marks it with a finger.
class MarkedPaper : public SpeakingGame {
protected:
    MarkedPaper()
    {
        ListAllComponents();
        Display::Get().Resize({540, 960});
    }
    ~MarkedPaper() override
    {
        // The events would otherwise keep calling a fixture that is gone.
        GameplayEvents::PaperMarked -= {this, &MarkedPaper::HearMarked};
        GameplayEvents::CheckPaper -= {this, &MarkedPaper::HearCheck};
    }

    void SetUp() override
    {
        SpeakingGame::SetUp();
        Riredara::Audio.Initialise(m_silence);
        Riredara::Haptics.Initialise(m_stillness);
        GameplayEvents::PaperMarked += {this, &MarkedPaper::HearMarked};
        GameplayEvents::CheckPaper += {this, &MarkedPaper::HearCheck};

        auto* const eye = SceneObject::Create("Camera")->Add<Camera>();
        eye->Owner()->SetPosition({0, 0, -1});
    }

    // It is on its way to the desk.
    Paper& HandIn(QuestionType type, bool isFirst = false)
    {
        Paper& paper = *Template::Load("Prefabs/Marking/Paper")->Instantiate()->Get<Paper>();
        paper.InitPaper(isFirst, type);
        paper.EnableCanvas();
        Pass(0.1);
        paper.ShowPaper();
        return paper;
    }
    Paper& Show(QuestionType type, bool isFirst = false)
    {
        Paper& paper = HandIn(type, isFirst);
        GameplayEvents::PaperMarkStart.Raise();
        // Gives the paper time to be ready for marks.
        Pass(0.5);
        return paper;
    }

    void Draw(const Paper& paper, int question, const std::vector<Hand::Stroke>& mark)
    {
        // The box is looked up anew for each mark, so the touches meet it wherever the paper lies
        // at that time.
        const glm::vec3 box = paper.questions()[question]->GetAnswerBox().Owner()->WorldPosition();
        const glm::vec2 middle(Camera::Main()->WorldToScreen(box));
        for (const Hand::Stroke& way : mark) {
            Hand::Stroke points = Hand{40, 0.2f, 0.15f}.Draw(way, 60);
            for (glm::vec2& point : points)
                point += middle - Hand::Corner;
            Input::Report({0, TouchPhase::Began, points.front()});
            Pass(1 / 60.0);
            for (const glm::vec2 point : points) {
                // One point for each frame of a sixtieth of a second, the same rate at which the
                // hand has made them. A different step would change the speed of the stroke.
                Input::Report({0, TouchPhase::Moved, point});
                Pass(1 / 60.0);
            }
            Input::Report({0, TouchPhase::Ended, points.back()});
            Pass(0.1);
        }
    }
    // To mark rightly is to judge the answer and not to tick it: a wrong answer gets a cross, and
    // that counts as right.
    void MarkRightly(const Paper& paper, int question)
    {
        Draw(paper, question, paper.questions()[question]->CheckIfCorrectAnswer() ? Tick : Cross);
    }

    static bool ShowsHow(const Paper& paper, int question)
    {
        const SceneObject& box = *paper.questions()[question]->GetAnswerBox().Owner();
        return box.Find("How/Tick")->IsActive() || box.Find("How/Cross")->IsActive();
    }

    // Reports in the order in which they come. A finished paper leaves two: whether it was
    // perfect, then the counts.
    std::vector<std::string> told;

private:
    void HearMarked(bool isRight) { told.push_back(isRight ? "perfect" : "not perfect"); }
    void HearCheck(int ticks, int right, int all)
    {
        told.push_back(std::to_string(ticks) + " ticks, " + std::to_string(right) + " of " + std::to_string(all));
    }

    AudioAccess m_silence;
    HapticsAccess m_stillness;
};

} // namespace

TEST_F(MarkedPaper, IsGradedOnceWhenAllHasAMark)
{
    for (const QuestionType type : {QuestionType::TEXT, QuestionType::IMAGE_TEXT, QuestionType::MISSING_LETTER})
        for (const bool isPerfect : {true, false}) {
            Paper& paper = Show(type);
            int ticks = 0;
            for (int i = 0; i < 3; ++i) {
                // Nothing may be reported before the third mark, and nothing may be left from the
                // paper before.
                EXPECT_THAT(told, IsEmpty());
                // On an imperfect paper question 1 gets the opposite mark. If its answer is
                // correct, this is true == false, so it gets a cross; if it is wrong, false ==
                // false gives it a tick.
                const bool isTick = paper.questions()[i]->CheckIfCorrectAnswer() == (isPerfect || i != 1);
                Draw(paper, i, isTick ? Tick : Cross);
                EXPECT_EQ(paper.questions()[i]->CurrentAnswer(), isTick ? Answers::CORRECT : Answers::INCORRECT);
                ticks += isTick;
            }
            Pass(4);
            // The grade counts ticks and not right marks: 0 ticks stamp an F, 1 a D, 2 a B and 3
            // an A. A perfectly marked paper with one correct answer thus shows a D.
            EXPECT_TRUE(paper.Owner()->Find(std::string("Canvas/Stamp/") + "FDBA"[ticks])->IsActive());
            for (int i = 0; i < 3; ++i) {
                EXPECT_EQ(paper.questions()[i]->Owner()->Find("Wrong")->IsActive(), !isPerfect && i == 1);
                EXPECT_EQ(paper.questions()[i]->CurrentAnswer(), Answers::NOT_SET); // it goes back without ink
            }
            // Another mark and another submit after the grading must not add a report, so told
            // still has its two entries below.
            Draw(paper, 0, Cross);
            paper.OnSubmit();
            Pass(4);
            EXPECT_THAT(told,
                        ElementsAre(isPerfect ? "perfect" : "not perfect",
                                    std::to_string(ticks) + " ticks, " + (isPerfect ? "3" : "2") + " of 3"));
            told.clear();
            // The old paper has to go before the next one is shown, or both would be there for the
            // same touches.
            paper.Owner()->DestroyNow();
        }
}

TEST_F(MarkedPaper, ShowsWhatItIsMarkedBy)
{
    // Makes one question of the given look without a paper around it.
    const auto ask = [](const char* look, const BaseQuestionData& data) -> QuestionBase& {
        auto& question = *Template::Load(std::string("Prefabs/Marking/") + look)->Instantiate()->Get<QuestionBase>();
        question.InitQuestion(data, false, 0, nullptr);
        return question;
    };
    TextQuestionData text;
    text.question = "A spider has _ legs.";
    ImageTextQuestionData image;
    image.image = "Cat";
    MissingLetterData letter;
    letter.image = "Cat";
    letter.question = "c_t";
    for (BaseQuestionData* const data : {static_cast<BaseQuestionData*>(&text), static_cast<BaseQuestionData*>(&image),
                                         static_cast<BaseQuestionData*>(&letter)}) {
        data->rightAnswer = "RIGHT";
        data->wrongAnswer = "WRONG";
    }
    // Either answer may be shown, so the question is asked which one it took and its label is
    // compared with that. Ten rounds give both a chance to come up.
    for (int student = 0; student < 10; ++student)
        for (const QuestionBase* const question :
             {&ask("TextQuestion", text), &ask("ImageTextQuestion", image), &ask("MissingLetterQuestion", letter)})
            EXPECT_THAT(question->Owner()->Find("Text")->Get<Label>()->Text(),
                        testing::HasSubstr(question->CheckIfCorrectAnswer() ? "RIGHT" : "WRONG"));

    DrawingQuestionData right, wrong; // for which there is only one picture
    // With only a correct picture the answer must be correct, with only a wrong one it must be
    // wrong, in each of the ten rounds.
    right.correctID = wrong.wrongID = "Cat";
    for (int student = 0; student < 10; ++student) {
        EXPECT_TRUE(ask("DrawingQuestion", right).CheckIfCorrectAnswer());
        EXPECT_FALSE(ask("DrawingQuestion", wrong).CheckIfCorrectAnswer());
    }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(MarkedPaper, WithADrawingHasOneQuestion)
{
    const Paper& paper = Show(QuestionType::DRAWING);
    MarkRightly(paper, 0);
    Pass(4);
    // The number of ticks is left open, since the drawing may be right or wrong and gets a tick or
    // a cross accordingly.
    EXPECT_THAT(told, ElementsAre("perfect", testing::EndsWith("1 of 1")));
}

TEST_F(MarkedPaper, IsNotMarkedBeforeItLiesThere)
{
    const Paper& paper = HandIn(QuestionType::TEXT);
    const auto isMarked = [&] { return paper.questions()[1]->CurrentAnswer() != Answers::NOT_SET; };
    Draw(paper, 1, Tick);
    GameplayEvents::PaperMarkStart.Raise();
    Pass(0.5);
    // The early mark must not be kept and counted once marking begins.
    EXPECT_FALSE(isMarked());
    EXPECT_TRUE(ShowsHow(paper, 0)) << "for somebody who was too early";
    Draw(paper, 1, Tick);
    EXPECT_TRUE(isMarked());
}

TEST_F(MarkedPaper, CanBeTakenBackFromTheLastMarkToTheFirst)
{
    Paper& paper = Show(QuestionType::TEXT);
    // Question 1 is marked before question 0, so the resets below show that the order of drawing
    // counts and not the place on the paper.
    Draw(paper, 1, Cross);
    Draw(paper, 0, Tick);
    const auto answers = [&] {
        return std::vector{paper.questions()[0]->CurrentAnswer(), paper.questions()[1]->CurrentAnswer()};
    };
    EXPECT_THAT(answers(), ElementsAre(Answers::CORRECT, Answers::INCORRECT));
    paper.Reset();
    EXPECT_THAT(answers(), ElementsAre(Answers::NOT_SET, Answers::INCORRECT));
    paper.Reset();
    // Only one mark is left for these two calls, so the second finds nothing to take back and must
    // do no harm.
    paper.Reset();
    EXPECT_THAT(answers(), ElementsAre(Answers::NOT_SET, Answers::NOT_SET));
    Draw(paper, 0, Cross);
    EXPECT_THAT(answers(), ElementsAre(Answers::INCORRECT, Answers::NOT_SET));
}

TEST_F(MarkedPaper, ExplainsItselfToANewPlayerQuestionByQuestion)
{
    const Paper& paper = Show(QuestionType::IMAGE_TEXT, true);
    EXPECT_TRUE(paper.questions()[0]->CheckIfCorrectAnswer());
    EXPECT_FALSE(paper.questions()[1]->CheckIfCorrectAnswer());
    // On the first paper the last question can't be marked while the ones before it are open. The
    // loop below then goes through them in order.
    Draw(paper, 2, Tick);
    EXPECT_EQ(paper.questions()[2]->CurrentAnswer(), Answers::NOT_SET);
    for (int i = 0; i < 3; ++i)
        MarkRightly(paper, i);
    Pass(4);
    EXPECT_THAT(told, ElementsAre("perfect", testing::EndsWith("3 of 3")));
}

TEST_F(MarkedPaper, ShowsHowToMarkItIfSomebodyOnlyTapsOrDoesNothing)
{
    const Paper& paper = Show(QuestionType::TEXT);
    EXPECT_FALSE(ShowsHow(paper, 0) || ShowsHow(paper, 1));
    // A stroke of 0.02 of the hand's size of 40 is shorter than one pixel, so it is a tap and no
    // line.
    Draw(paper, 1, {{{0, 0}, {0.02f, 0}}});
    Pass(1.5);
    EXPECT_TRUE(ShowsHow(paper, 1)) << "after a tap";
    MarkRightly(paper, 1);
    EXPECT_FALSE(ShowsHow(paper, 0) || ShowsHow(paper, 1));
    Pass(9);
    // The hint after a long wait goes to the first question without a mark, which is 0, and to no
    // other.
    EXPECT_TRUE(ShowsHow(paper, 0)) << "after a while";
    EXPECT_FALSE(ShowsHow(paper, 1) || ShowsHow(paper, 2));
}

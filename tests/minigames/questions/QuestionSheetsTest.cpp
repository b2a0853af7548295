#include "engine/content/Template.h"
#include "engine/drawing/Font.h"
#include "engine/ui/Label.h"
#include "game/questions/QuestionsData.h"
#include "kit/AllComponents.h"
#include "minigames/questions/QuestionBase.h"
#include "tests/game/SpeakingGame.h"

#include <gmock/gmock.h>

#include <set>

// What can be wrong with a row of resources/Questions that the game reads without complaint.

namespace {

class QuestionSheets : public SpeakingGame, public testing::WithParamInterface<const char*> {
protected:
    QuestionSheets() { ListAllComponents(); }

    // Those of a kind, in the language of the test.
    template <class Row> static std::vector<Row> Rows(const std::string& kind)
    {
        return QuestionsData<Row>::Load("Questions/Minigame_" + kind + GetParam())->Questions();
    }

    template <class Row> static void ExpectNoneTwice(const std::string& kind)
    {
        std::set<std::string> asked;
        for (const Row& row : Rows<Row>(kind)) {
            const std::string question = row.question.empty() ? row.rightAnswer : row.question;
            EXPECT_TRUE(asked.insert(row.image + " " + question).second) << kind << " " << row.image << question;
        }
    }

    template <class Row> static void ExpectAnswersToDiffer(const std::string& kind)
    {
        for (const Row& row : Rows<Row>(kind))
            EXPECT_NE(row.rightAnswer, row.wrongAnswer) << kind << " " << row.image << row.question;
    }

    // A letter that the children's hand doesn't know would be printed in the middle of a written word.
    template <class Row> static void ExpectInOneHand(const std::string& kind)
    {
        for (const Row& row : Rows<Row>(kind))
            for (const std::string& answer : {row.rightAnswer, row.wrongAnswer}) {
                TextLayout written;
                written.Set(answer, {.font = "Hand"});
                for (const TextLayout::Look& look : written.Looks())
                    EXPECT_EQ(look.font, &Font::Get("Hand")) << kind << " " << answer;
            }
    }

    // Texts shrink until they fit.
    static void ExpectReadable(const Label& label, float smallest)
    {
        EXPECT_GE(label.Layout().Style().size, smallest) << label.Text();
    }
    template <class Row> static void ExpectReadableOnPaper(const std::string& kind, float smallest)
    {
        for (Row row : Rows<Row>(kind)) {
            const std::string answers[] = {row.rightAnswer, row.wrongAnswer};
            for (const std::string& answer : answers) {
                row.rightAnswer = row.wrongAnswer = answer; // whichever the student writes
                SceneObject& question = *Template::Load("Prefabs/Marking/" + kind + "Question")->Instantiate();
                question.Get<QuestionBase>()->InitQuestion(row, false, 0, nullptr);
                ExpectReadable(*question.Find("Text")->Get<Label>(), smallest);
                question.DestroyNow();
            }
        }
    }
};

} // namespace

TEST_P(QuestionSheets, AskNothingTwice)
{
    ExpectNoneTwice<TextQuestionData>("Text");
    ExpectNoneTwice<ImageTextQuestionData>("ImageText");
    ExpectNoneTwice<MissingLetterData>("MissingLetter");
    ExpectNoneTwice<DrawingQuestionData>("Drawing");
    ExpectNoneTwice<AskTheClass>("AskClass");
}

TEST_P(QuestionSheets, HaveAnswersThatDiffer)
{
    ExpectAnswersToDiffer<TextQuestionData>("Text");
    ExpectAnswersToDiffer<ImageTextQuestionData>("ImageText");
    ExpectAnswersToDiffer<MissingLetterData>("MissingLetter");
    for (const DrawingQuestionData& row : Rows<DrawingQuestionData>("Drawing"))
        EXPECT_NE(row.correctID, row.wrongID) << row.question;
    for (const AskTheClass& row : Rows<AskTheClass>("AskClass"))
        EXPECT_THAT((std::set{row.rightAnswer, row.wrongAnswerA, row.wrongAnswerB, row.wrongAnswerC}),
                    testing::SizeIs(4))
            << row.question;
}

TEST_P(QuestionSheets, AreAnsweredInOneHand)
{
    ExpectInOneHand<TextQuestionData>("Text");
    ExpectInOneHand<ImageTextQuestionData>("ImageText");
    ExpectInOneHand<MissingLetterData>("MissingLetter");
}

TEST_P(QuestionSheets, AreWrittenInReadableLetters)
{
    ExpectReadableOnPaper<TextQuestionData>("Text", 46);
    ExpectReadableOnPaper<ImageTextQuestionData>("ImageText", 34);
    ExpectReadableOnPaper<MissingLetterData>("MissingLetter", 31);
    ExpectReadableOnPaper<DrawingQuestionData>("Drawing", 46);

    Label& asked = *Template::Load("Prefabs/Widgets/AskTheClass")->Instantiate()->Find("Question/Text")->Get<Label>();
    Label& said = *Template::Load("Prefabs/Widgets/AnswerBubble")->Instantiate()->Find("Bubble/Text")->Get<Label>();
    for (const AskTheClass& row : Rows<AskTheClass>("AskClass")) {
        asked.SetText(row.question);
        ExpectReadable(asked, 28);
        for (const std::string& answer : {row.rightAnswer, row.wrongAnswerA, row.wrongAnswerB, row.wrongAnswerC}) {
            said.SetText(answer);
            ExpectReadable(said, 38);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(InEveryLanguage, QuestionSheets, testing::Values("", "German", "Turkish"));

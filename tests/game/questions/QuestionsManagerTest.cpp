/*
 * Checks how questions are chosen by category, difficulty, type and number, how names and
 * languages are matched, and whether the real content is large enough. Most tests first put a
 * small bank of numbered questions in place of the game's and then compare the numbers that come
 * back. The last one leaves the game's own questions in place and builds the world again for each
 * language.
 */
#include "game/questions/QuestionsManager.h"

#include "tests/game/SpeakingGame.h"
#include "tests/TestResources.h"

#include <gmock/gmock.h>

#include <set>

using Category = QuestionCategory;
using Questions = QuestionsManager::Questions;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;
using testing::SizeIs;

namespace {

class QuestionsTest : public SpeakingGame {
protected:
    ~QuestionsTest() override { world.reset(); } // lets go of the questions before they are forgotten

    // Food questions in place of the game's, named by number; a row is what it has besides.
    QuestionsManager& Bank(const std::vector<std::string>& rows)
    {
        m_resources.emplace();
        // A row is added behind the question text and so begins with its own comma. The second
        // row, if Easy, becomes a food question "2" with the difficulty DiffEasy. The number comes
        // from the row's address, which is why the loop must go by reference.
        std::string sheet;
        for (const std::string& row : rows)
            sheet += (sheet.empty() ? "" : ",") + std::string(R"({ "category": "QuizCategory_food", "question": ")")
                + std::to_string(&row - rows.data() + 1) + "\"" + row + "}";
        // Each of the five types gets the same sheet, so a test may ask for whichever type it
        // likes.
        for (const char* const name : {"Text", "ImageText", "MissingLetter", "Drawing", "AskClass"})
            m_resources->Add("Questions/Minigame_" + std::string(name), R"({ "m_questions": [)" + sheet + "] }");
        m_resources->Add("SupportedQuestionLanguages", "{}");
        return *QuestionsManager::Instance();
    }

private:
    std::optional<TestResources> m_resources;
};

// Keeps the order of the questions, which several tests compare.
std::vector<std::string> TextsOf(const Questions& questions)
{
    std::vector<std::string> texts;
    for (const BaseQuestionData* const question : questions)
        texts.push_back(question->question);
    return texts;
}

constexpr const char* Easy = R"(, "difficulty": "DiffEasy")";
constexpr const char* Hard = R"(, "difficulty": "DiffHard")";

} // namespace

// Seven questions on papers of three: the third paper gets the last one and two that were seen, but never one twice.
TEST_F(QuestionsTest, NoneComesBackBeforeAllHadTheirTurn)
{
    QuestionsManager& bank = Bank(std::vector<std::string>(7, Easy));
    // Repeated for many rounds, so that a lucky draw can't hide a question that comes back too
    // early.
    for (int round = 0; round < 20; ++round) {
        std::set<std::string> seen;
        for (int paper = 0; paper < 3; ++paper) {
            const auto texts = TextsOf(bank.GetQuestions(Category::FOOD, {0, 1}, QuestionType::TEXT, 3));
            EXPECT_THAT(std::set(texts.begin(), texts.end()), SizeIs(3));
            seen.insert(texts.begin(), texts.end());
            // At least 3 after the first paper and 6 after the second. The third can add only the
            // one left over, and the check after the loop wants all 7.
            EXPECT_GE(seen.size(), std::min(3 * paper + 3, 6));
        }
        EXPECT_THAT(seen, SizeIs(7));
        // Forgets what was used, so the next round begins with all seven unseen.
        bank.ResetUsedCategories();
    }
}

TEST_F(QuestionsTest, AreAsHardAsWantedAndRatherHarderThanMissing)
{
    QuestionsManager& bank = Bank({Easy, Easy, Hard, "", R"(, "difficulty": "DiffVeryHard")"});
    const auto ask = [&](std::vector<int> difficulties, int amount) {
        return TextsOf(bank.GetPossibleQuestionsForCategory(Category::FOOD, difficulties, QuestionType::TEXT, amount));
    };
    // Two easy ones match and are enough for 2. For 3 the very hard one fills the gap, ahead of
    // the hard one and the one without a difficulty. Asking for 9 gives the five there are and no
    // question twice.
    EXPECT_THAT(ask({1, 2}, 2), ElementsAre("1", "2"));
    EXPECT_THAT(ask({1, 2}, 3), ElementsAre("1", "2", "5"));
    EXPECT_THAT(ask({1, 2}, 9), ElementsAre("1", "2", "5", "3", "4"));
}

TEST_F(QuestionsTest, AreFewerWhereThereAreNoMore)
{
    QuestionsManager& bank = Bank({Easy, Hard});
    EXPECT_THAT(bank.GetQuestions(Category::FOOD, {0, 1}, QuestionType::TEXT, 3), SizeIs(2));
    EXPECT_THAT(bank.GetQuestions(Category::SPORT, {0, 1}, QuestionType::TEXT, 3), SizeIs(0));
    EXPECT_THAT(bank.GetQuestions(Category::FOOD, {}, QuestionType::IMAGE_TEXT, 3),
                SizeIs(0)); // their picture is missing
    // Running short is complained of, but the caller still gets a list, shorter than asked or
    // empty.
    EXPECT_THAT(complaints, Contains("No possible questions - grabbing fallback"));
}

TEST_F(QuestionsTest, TheTutorialHasItsOwnInItsOwnOrder)
{
    QuestionsManager& bank = Bank({R"(, "ftueOrder": 3)", Easy, R"(, "ftueOrder": 1)", R"(, "ftueOrder": 2)"});
    // The number is cut before the sorting: 1 and 3 are met first in the sheet and then put in
    // order, so 4 is left out although its turn is before that of 1. With room for all, the order
    // is 3, 4, 1.
    EXPECT_THAT(TextsOf(bank.GetFTUEQuestions(QuestionType::TEXT, 2)), ElementsAre("3", "1")); // the first two it meets
    EXPECT_THAT(TextsOf(bank.GetFTUEQuestions(QuestionType::TEXT, 9)), ElementsAre("3", "4", "1"));
    // Only 2 has no place in the tutorial, so it is the only one an ordinary paper may get.
    EXPECT_THAT(TextsOf(bank.GetQuestions(Category::FOOD, {0, 1}, QuestionType::TEXT, 1)), ElementsAre("2"));
}

TEST_F(QuestionsTest, CategoriesAreKnownByTheEndOfTheirNames)
{
    const auto parse = &QuestionsManager::ParseSheetStringToCategory;
    // Only what follows the last underscore counts, in capitals or not. SCIENCE_fiction is
    // therefore looked up as fiction, which is no category.
    EXPECT_EQ(parse("A_b_Science"), Category::SCIENCE);
    EXPECT_EQ(parse("science"), Category::SCIENCE);
    EXPECT_EQ(parse("SCIENCE_fiction"), std::nullopt);
    EXPECT_EQ(QuestionsManager::ParseStringToCategory(""), Category::GENERALKNOWLEDGE);
}

TEST_F(QuestionsTest, AreInThePlayersLanguageNotTheCountrys)
{
    const QuestionLocalization languages{{{.languageCode = "en"}, {.languageCode = "de"}}};
    // The part before the underscore decides. en_DE passes by its en, while tr_DE fails although
    // DE looks like a language on the list.
    for (const char* const code : {"de", "de_AT", "en_DE"})
        EXPECT_TRUE(languages.IsLanguageSupported(code)) << code;
    for (const char* const code : {"", "tr_DE", "fr"})
        EXPECT_FALSE(languages.IsLanguageSupported(code)) << code;
}

// Every lesson has enough to ask of everybody, in each language, that a player meets nothing twice for days.
TEST_F(QuestionsTest, TheGameHasEnoughForDays)
{
    for (const char* const language : {"en", "de", "tr"}) {
        Device::Get().language = language;
        // The world is built again after the language is set, so that the questions and the
        // localisation are those of this language.
        world.reset();
        world.emplace();
        const QuestionsManager& bank = *QuestionsManager::Instance();
        EXPECT_EQ(Riredara::Localisation->GetCurrentLanguage(), language);
        for (int category = 0; category < 8; ++category)
            for (int type = 0; type < 5; ++type)
                for (int difficulty = 0; difficulty < 5; ++difficulty) {
                    Questions questions =
                        bank.GetPossibleQuestionsForCategory(Category(category), {difficulty}, QuestionType(type), 0);
                    // Tutorial questions don't come up in ordinary papers, so they mustn't count
                    // towards the twelve.
                    std::erase_if(questions, [](const BaseQuestionData* q) { return q->isFTUEQuestion; });
                    EXPECT_GE(questions.size(), 12) << language << category << type << difficulty;
                }
        EXPECT_THAT(bank.GetFTUEQuestions(QuestionType::IMAGE_TEXT, 9), SizeIs(9));
        EXPECT_THAT(bank.GetFTUEQuestions(QuestionType::ASK_THE_CLASS, 2), SizeIs(2));
    }
    EXPECT_THAT(complaints, SizeIs(0));
}

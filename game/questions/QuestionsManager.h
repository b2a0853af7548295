#pragma once

#include "boot/MonoSingleton.h"
#include "game/questions/QuestionLocalization.h"
#include "game/questions/QuestionsData.h"

#include <array>
#include <map>
#include <optional>
#include <string_view>
#include <vector>

// Every question that the game can ask, in the player's language:
//
//     QuestionsManager::Instance()->GetQuestions(QuestionType::TEXT, 3)
//
// None comes back before all its like have had their turn. The rows stay until the language changes; what shows one
// keeps what it needs of it.
class QuestionsManager : public MonoSingleton<QuestionsManager> {
public:
    using Category = QuestionCategory;
    using Questions = std::vector<const BaseQuestionData*>;

    // So many different ones of today's lesson, as difficult as the player can bear. Fewer if the lesson has no more of
    // this kind.
    Questions GetQuestions(QuestionType type, int amountOfQuestions);
    // The same of any lesson; difficulties are 0 for very easy to 4 for very hard.
    Questions GetQuestions(Category category, const std::vector<int>& difficulties, QuestionType type,
                           int amountOfQuestions);
    // Those of the tutorial, in their order; fewer if there are no more.
    Questions GetFTUEQuestions(QuestionType type, int amountOfQuestions) const;

    // All that are as difficult as wanted; harder ones fill up what is missing to the amount, then easier ones.
    Questions GetPossibleQuestionsForCategory(Category category, const std::vector<int>& difficulties,
                                              QuestionType type, int amountOfQuestions) const;
    Questions GetFallbackQuestions(Category category, QuestionType type) const; // all

    void ResetUsedCategories() { m_usedQuestions.clear(); }
    void LanguageChanged(); // the current class begins anew

    static QuestionType MiniGameToQuestionType(MiniGameTypes kind);
    // By what follows the last "_"; nothing for a category that the game doesn't know.
    static std::optional<Category> ParseSheetStringToCategory(std::string_view text);
    static Category ParseStringToCategory(std::string_view text);

private:
    using QuestionDifficulties = std::array<Questions, 5>; // from very easy to very hard

    void Init() override;
    void LoadQuestions();
    void OrganiseQuestions();
    template <class Row> void SetupQuestions(const Keep<const QuestionsData<Row>>& sheet, QuestionType type);
    const QuestionDifficulties& DifficultiesOf(Category category, QuestionType type) const;

    QuestionLocalization m_questionLocalization;
    Keep<const QuestionDataText> m_textQuestionData;
    Keep<const QuestionDataImageText> m_imageTextQuestionData;
    Keep<const QuestionDataMissingLetter> m_missingLetterQuestionData;
    Keep<const QuestionDataDrawing> m_drawingQuestionData;
    Keep<const QuestionDataAskTheClass> m_questionDataAskTheClass;

    std::map<Category, std::map<QuestionType, QuestionDifficulties>> m_newOrganisedQuestions;
    std::map<Category, std::map<QuestionType, Questions>> m_usedQuestions; // since all had their turn; never saved

    BOOST_DESCRIBE_CLASS(QuestionsManager, (MonoSingleton<QuestionsManager>), (), (), ())
};

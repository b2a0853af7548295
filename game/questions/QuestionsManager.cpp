/*
 * Loads the question sheets for the player's language and hands out random questions from them.
 * LoadQuestions picks the sheets, and OrganiseQuestions files pointers to their rows by category,
 * type and difficulty. GetQuestions draws from those lists and notes in m_usedQuestions what was
 * asked, so that later calls prefer the rest. Both maps point into the loaded sheets, so they have
 * to be rebuilt or emptied whenever the sheets are replaced.
 */
#include "game/questions/QuestionsManager.h"

#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "engine/content/Resources.h"
#include "engine/core/Random.h"
#include "engine/fields/Records.h"
#include "game/questions/DifficultyManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "savedata/DeviceSettings.h"

#include <algorithm>
#include <utility>

namespace {

// Compares pointers, not texts: two rows with the same wording are two questions.
void Remove(QuestionsManager::Questions& questions, const QuestionsManager::Questions& those)
{
    std::erase_if(questions, [&](const BaseQuestionData* question) { return std::ranges::count(those, question); });
}

} // namespace

void QuestionsManager::Init()
{
    // The languages must be known before LoadQuestions, which looks up the sheet's tag among them.
    if (const auto languages = Resources::Read("SupportedQuestionLanguages"))
        ReadRecord(*languages, m_questionLocalization);
    LoadQuestions();
}

void QuestionsManager::LanguageChanged()
{
    LoadQuestions();
    // Raised only after loading, so that listeners who ask for questions at once get the new ones.
    GameplayEvents::QuestionsReplaced.Raise();
}

// Players whose language has no questions can choose to have the whole game in English.
void QuestionsManager::LoadQuestions()
{
    // Stays empty for the English choice and for a device language without questions; both load
    // the sheets without a suffix.
    std::string tag;
    if (BucketGameplay::LocalizationPopupChoice()) {
        if (!QuestionLocalization::IsGameOnEnglish()) {
            Riredara::Localisation->SetCurrentLanguage("en");
            Debugger::Log("Force Setting the game to English", SharedSystems::GAME_CORE);
        }
    } else {
        Riredara::Localisation->SetCurrentLanguage(Riredara::Core->device->GetLanguageCode());
        if (const QuestionLanguage* const language = m_questionLocalization.GetSupportedLanguage())
            tag = language->scriptableTag;
        Debugger::Log("PopUpLocalization scriptableTag: " + tag);
    }
    m_textQuestionData = QuestionDataText::Load("Questions/Minigame_Text" + tag);
    m_imageTextQuestionData = QuestionDataImageText::Load("Questions/Minigame_ImageText" + tag);
    m_missingLetterQuestionData = QuestionDataMissingLetter::Load("Questions/Minigame_MissingLetter" + tag);
    m_drawingQuestionData = QuestionDataDrawing::Load("Questions/Minigame_Drawing" + tag);
    m_questionDataAskTheClass = QuestionDataAskTheClass::Load("Questions/Minigame_AskClass" + tag);
    // The old sheets may be gone by now, and with them the rows that both maps point to.
    // Organising refills the one map, and the reset empties the other.
    OrganiseQuestions();
    ResetUsedCategories();
}

void QuestionsManager::OrganiseQuestions()
{
    m_newOrganisedQuestions.clear();
    SetupQuestions(m_textQuestionData, QuestionType::TEXT);
    SetupQuestions(m_imageTextQuestionData, QuestionType::IMAGE_TEXT);
    SetupQuestions(m_missingLetterQuestionData, QuestionType::MISSING_LETTER);
    SetupQuestions(m_drawingQuestionData, QuestionType::DRAWING);
    SetupQuestions(m_questionDataAskTheClass, QuestionType::ASK_THE_CLASS);
}

template <class Row>
void QuestionsManager::SetupQuestions(const Keep<const QuestionsData<Row>>& sheet, QuestionType type)
{
    if (sheet)
        for (const Row& row : sheet->Questions())
            if (const auto category = row.Category())
                m_newOrganisedQuestions[*category][type].at(row.parsedDifficulty).push_back(&row);
}

const QuestionsManager::QuestionDifficulties& QuestionsManager::DifficultiesOf(Category category,
                                                                               QuestionType type) const
{
    // Five empty lists to refer to, so callers can index any difficulty without checking whether
    // the category or type exists.
    static const QuestionDifficulties None;
    const auto kinds = m_newOrganisedQuestions.find(category);
    if (kinds == m_newOrganisedQuestions.end() || !kinds->second.contains(type))
        return None;
    return kinds->second.at(type);
}

QuestionsManager::Questions QuestionsManager::GetQuestions(QuestionType type, int amountOfQuestions)
{
    const DifficultyManager& player = *DifficultyManager::Instance();
    const std::vector<int> difficulties = player.GetDifficulties();
    if (difficulties.size() <= 1)
        Debugger::Error("GetPossibleQuestions:: Less than 2 difficulties. Difficulty value: "
                        + std::to_string(player.GetCurrentDiffValue()));
    return GetQuestions(player.CurrentCatagory(), difficulties, type, amountOfQuestions);
}

QuestionsManager::Questions QuestionsManager::GetQuestions(Category category, const std::vector<int>& difficulties,
                                                           QuestionType type, int amountOfQuestions)
{
    Questions possible = GetPossibleQuestionsForCategory(category, difficulties, type, amountOfQuestions);
    // Has to be asked before m_usedQuestions[category] below creates the entry. The first call for
    // a category since the last reset therefore leaves out the tutorial's questions, whatever the
    // type; later calls leave out what was used.
    if (m_usedQuestions.contains(category))
        Remove(possible, m_usedQuestions[category][type]);
    else
        std::erase_if(possible, [](const BaseQuestionData* question) { return question->isFTUEQuestion; });

    Questions& used = m_usedQuestions[category][type];
    Questions chosen;
    while (static_cast<int>(chosen.size()) < amountOfQuestions) {
        if (possible.empty()) { // all had their turn
            // Starts a new round with the used questions, less those chosen in this call, so that
            // none appears twice in the result. With A and B used and C left, a call for two picks
            // C, takes back A, B and C, drops C and picks A or B.
            possible = std::exchange(used, {});
            Remove(possible, chosen);
        }
        if (possible.empty()) {
            Debugger::Error("No possible questions - grabbing fallback");
            // Reached when there was nothing used to take back either, for instance if only
            // tutorial questions were found. This takes every difficulty and the tutorial's
            // questions too.
            possible = GetFallbackQuestions(category, type);
            Remove(possible, chosen);
        }
        // Every question of this category and type is already chosen, so the result stays shorter
        // than asked.
        if (possible.empty())
            break;
        const auto pick = possible.begin() + Random::Index(static_cast<int>(possible.size()));
        chosen.push_back(*pick);
        used.push_back(*pick);
        possible.erase(pick);
    }
    return chosen;
}

QuestionsManager::Questions QuestionsManager::GetPossibleQuestionsForCategory(Category category,
                                                                              const std::vector<int>& difficulties,
                                                                              QuestionType type,
                                                                              int amountOfQuestions) const
{
    const QuestionDifficulties& known = DifficultiesOf(category, type);
    Questions possible;
    const auto add = [&](int difficulty) {
        // Not range-checked: difficulties must be 0 to 4.
        possible.insert(possible.end(), known[difficulty].begin(), known[difficulty].end());
    };
    std::ranges::for_each(difficulties, add);
    // Wanted 1 and 2, it tries 4, 3 and then 0, and stops as soon as there are enough. A
    // difficulty is added whole, so the result can exceed the amount. Used questions count here
    // too, as GetQuestions removes them only afterwards.
    for (int difficulty = 4; difficulty >= 0 && static_cast<int>(possible.size()) < amountOfQuestions; --difficulty)
        if (!std::ranges::count(difficulties, difficulty))
            add(difficulty);
    if (possible.empty())
        Debugger::Error("GetPossibleQuestions:: No possible questions");
    return possible;
}

QuestionsManager::Questions QuestionsManager::GetFallbackQuestions(Category category, QuestionType type) const
{
    Questions all;
    for (const Questions& difficulty : DifficultiesOf(category, type))
        all.insert(all.end(), difficulty.begin(), difficulty.end());
    return all;
}

QuestionsManager::Questions QuestionsManager::GetFTUEQuestions(QuestionType type, int amountOfQuestions) const
{
    Questions found;
    // Goes through all categories, not just today's, and leaves m_usedQuestions alone, so tutorial
    // questions don't count as asked.
    for (const auto& [category, kinds] : m_newOrganisedQuestions)
        for (const BaseQuestionData* const question : GetFallbackQuestions(category, type))
            if (question->isFTUEQuestion && static_cast<int>(found.size()) < amountOfQuestions)
                found.push_back(question);
    // They were gathered by category and difficulty; those with the same ftueOrder stay in that
    // sequence.
    std::ranges::stable_sort(found, {}, &BaseQuestionData::ftueOrder);
    return found;
}

QuestionType QuestionsManager::MiniGameToQuestionType(MiniGameTypes kind)
{
    switch (kind) {
    case MiniGameTypes::ASK_THE_CLASS: return QuestionType::ASK_THE_CLASS;
    case MiniGameTypes::MARKING_MISSING_TEXT: return QuestionType::MISSING_LETTER;
    case MiniGameTypes::MARKING_IMAGE_TEXT: return QuestionType::IMAGE_TEXT;
    case MiniGameTypes::MARKING_DRAWING: return QuestionType::DRAWING;
    case MiniGameTypes::MARKING_ARTSANDCRAFT: return QuestionType::ARTS_AND_CRAFT;
    // Every other mini-game gets plain text questions.
    default: return QuestionType::TEXT;
    }
}

std::optional<QuestionCategory> QuestionsManager::ParseSheetStringToCategory(std::string_view text)
{
    // "QuizCategory_SCIENCE" gives "SCIENCE". Without a "_", rfind returns npos, adding 1 wraps to
    // 0, and the whole text is looked up.
    return FromName<Category>(text.substr(text.rfind('_') + 1));
}

QuestionCategory QuestionsManager::ParseStringToCategory(std::string_view text)
{
    // Takes the bare name, without a prefix, and falls back to general knowledge where
    // ParseSheetStringToCategory returns nothing.
    return FromName<Category>(text).value_or(Category::GENERALKNOWLEDGE);
}

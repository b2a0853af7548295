#include "game/questions/QuestionsData.h"

#include "boot/Debugger.h"
#include "engine/core/ParseNumber.h"
#include "engine/fields/Records.h"

#include <boost/algorithm/string/predicate.hpp>

#include <algorithm>

namespace {

template <class Row> struct Sheet {
    std::vector<std::string> difficulties{"DiffVeryEasy", "DiffEasy", "DiffMedium", "DiffHard", "DiffVeryHard"};
    std::vector<Row> m_questions;
    BOOST_DESCRIBE_CLASS(Sheet, (), (difficulties, m_questions), (), ())
};

void ParseColumns(BaseQuestionData& row, const std::vector<std::string>& difficulties)
{
    if (const auto found = std::ranges::find(difficulties, row.difficulty); found != difficulties.end())
        row.parsedDifficulty = static_cast<int>(found - difficulties.begin());
    row.parsedAnsweredCorrectly = boost::iequals(row.answeredCorrectly, "true");
    row.parsedLevel = ParseNumber<int>(row.level).value_or(0);
    row.parsedStudent = ParseNumber<int>(row.student).value_or(0);
    row.isFTUEQuestion = row.ftueOrder > 0;
}

} // namespace

template <class Row>
Keep<const QuestionsData<Row>> QuestionsData<Row>::FromText(std::string_view json, const std::string& path)
{
    Sheet<Row> sheet;
    try {
        ReadContentOrThrow(json, sheet);
    } catch (const ReadError& error) {
        Debugger::Error("the questions " + path + " can't be used: " + error.text);
        return nullptr;
    }
    if (sheet.m_questions.empty())
        Debugger::Error(path + " doesn't have any data");
    for (Row& row : sheet.m_questions)
        ParseColumns(row, sheet.difficulties);
    std::erase_if(sheet.m_questions, [](const Row& row) {
        if (!row.HasItsPicture())
            Debugger::Warning(row.question + " image <color=green>" + row.image + "</color> is invalid");
        return !row.HasItsPicture();
    });
    const Keep<QuestionsData> data = new QuestionsData;
    data->m_questions = std::move(sheet.m_questions);
    return data;
}

template class QuestionsData<TextQuestionData>;
template class QuestionsData<ImageTextQuestionData>;
template class QuestionsData<MissingLetterData>;
template class QuestionsData<DrawingQuestionData>;
template class QuestionsData<AskTheClass>;

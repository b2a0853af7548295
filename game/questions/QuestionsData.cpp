/*
 * Reads a question sheet from JSON into typed rows. FromText parses the text, then hands the rows
 * to OnDataDownloaded, which works out the parsed columns and drops rows without their picture;
 * SetCollection sends rows from elsewhere down the same path.
 */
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
    // The place in the list is the difficulty: "DiffMedium" is third and gives 2. A name that
    // isn't listed leaves the row at 0, the easiest.
    if (const auto found = std::ranges::find(difficulties, row.difficulty); found != difficulties.end())
        row.parsedDifficulty = static_cast<int>(found - difficulties.begin());
    row.parsedAnsweredCorrectly = boost::iequals(row.answeredCorrectly, "true");
    // Text that isn't a number counts as 0.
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
    const Keep<QuestionsData> data = new QuestionsData;
    data->m_name = path;
    // Must be set before OnDataDownloaded, which looks up each row's difficulty in it.
    data->m_difficulties = std::move(sheet.difficulties);
    data->OnDataDownloaded(std::move(sheet.m_questions));
    return data;
}

template <class Row> void QuestionsData<Row>::OnDataDownloaded(std::vector<Row> rows)
{
    // QuestionsManager keeps pointers to single rows, so rows it has organised must not be
    // replaced or erased under it.
    m_questions = std::move(rows);
    if (m_questions.empty())
        Debugger::Error(m_name + " doesn't have any data");
    for (Row& row : m_questions)
        ParseColumns(row, m_difficulties);
    std::erase_if(m_questions, [](const Row& row) {
        if (!row.HasItsPicture())
            Debugger::Warning(row.question + " image <color=green>" + row.image + "</color> is invalid");
        return !row.HasItsPicture();
    });
}

template <class Row> void QuestionsData<Row>::SetCollection(std::vector<Row> rows)
{
    OnDataDownloaded(std::move(rows));
    if (!m_questions.empty())
        Debugger::Log("<color=green>" + m_name + " has successfully pulled from Google Sheet</color>");
}

// The members are defined here and not in the header, so each kind of row needs its own line.
template class QuestionsData<TextQuestionData>;
template class QuestionsData<ImageTextQuestionData>;
template class QuestionsData<MissingLetterData>;
template class QuestionsData<DrawingQuestionData>;
template class QuestionsData<AskTheClass>;

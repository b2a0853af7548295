#pragma once

#include "engine/content/Content.h"
#include "game/questions/QuestionData.h"

#include <string>
#include <vector>

// All questions of one kind in one language: a sheet below resources/Questions.
//
//     { "m_questions": [ { "category": "QuizCategory_FOOD", "difficulty": "DiffEasy", ... }, ... ] }
//
// "difficulties" can name five others, from easy to hard. A row whose picture isn't there is left out, and the log says
// so.
template <class Row> class QuestionsData : public Content<QuestionsData<Row>> {
public:
    static Keep<const QuestionsData> FromText(std::string_view json, const std::string& path);

    const std::vector<Row>& Questions() const { return m_questions; }

    void SetCollection(std::vector<Row> rows); // for a tool that has them from elsewhere
    void OnDataDownloaded(std::vector<Row> rows);

private:
    std::string m_name;
    std::vector<std::string> m_difficulties;
    std::vector<Row> m_questions;
};

using QuestionDataText = QuestionsData<TextQuestionData>;
using QuestionDataImageText = QuestionsData<ImageTextQuestionData>;
using QuestionDataMissingLetter = QuestionsData<MissingLetterData>;
using QuestionDataDrawing = QuestionsData<DrawingQuestionData>;
using QuestionDataAskTheClass = QuestionsData<AskTheClass>;

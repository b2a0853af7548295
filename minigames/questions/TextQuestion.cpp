/*
 * Turns one question into its visible text and a compact key for analytics.
 */
#include "minigames/questions/TextQuestion.h"

#include "game/vocabulary/EnumNames.h"

#include <boost/algorithm/string/erase.hpp>

void TextQuestion::SetupVisuals(const BaseQuestionData& data)
{
    std::string words = data.question;
    // The first gap is a backslash and the letter n, two characters, not a line break.
    for (const char* const gap : {"\\n", "_", " "})
        boost::erase_all(words, gap);
    const auto category = data.Category();
    m_analyticQuestion = // such as "SCI.Aspiderhaslegs.8"
        (category ? NameOf(*category).substr(0, 3) : "") + "." + words + ShownAnswer(data);
    m_questionText->SetText(WriteAnswer(data));
}

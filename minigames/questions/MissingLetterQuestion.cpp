/*
 * Writes the answer into the word and puts three dots under the letter that was missing.
 */
#include "minigames/questions/MissingLetterQuestion.h"

#include "game/questions/ImageLoader.h"

#include <algorithm>

void MissingLetterQuestion::SetupVisuals(const BaseQuestionData& data)
{
    m_questionImage->SetPicture(ImageLoader::LoadSprite(data.image, data.Category()));
    m_questionText->SetText(WriteAnswer(data));
    const std::string before = data.question.substr(0, data.question.find('_'));
    // Bytes that continue a character aren't counted, so a two-byte "é" before the gap counts
    // once. Without a "_" the whole text is counted, which fits WriteAnswer putting the answer at
    // the end.
    m_missingLetter = std::ranges::count_if(before, [](char byte) { return (byte & 0xC0) != 0x80; }); // in UTF-8
    PlaceDots();
}

void MissingLetterQuestion::PlaceDots()
{
    const auto& letters = m_questionText->Layout().Characters();
    // Also covers a text without characters; the dots then stay where they are.
    if (m_missingLetter >= letters.size())
        return;
    constexpr float BelowLine = 10;
    const TextLayout::Character& letter = letters[m_missingLetter];
    const glm::vec2 left = m_questionText->Origin() + letter.position - glm::vec2(0, BelowLine);
    const auto place = [&](const Ref<SceneObject>& dot, float share) {
        Rect::Need(*dot).SetPosition(left + glm::vec2(letter.width * share, 0));
    };
    place(m_leftDot, 0.2f);
    place(m_middleDot, 0.5f);
    place(m_rightDot, 0.8f);
}

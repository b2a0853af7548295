/*
 * Shows the question's text and one of two drawings, the right or the wrong one.
 */
#include "minigames/questions/DrawingQuestion.h"

#include "game/questions/ImageLoader.h"

void DrawingQuestion::SetupVisuals(const BaseQuestionData& data)
{
    const auto& drawing = static_cast<const DrawingQuestionData&>(data);
    const auto category = data.Category();
    m_analyticQuestion = drawing.correctID;
    // A drawing that isn't valid overrules chance, so this must come before the picture is chosen.
    // If neither is valid, the right one is taken.
    if (!ImageLoader::IsValid(drawing.wrongID, category))
        SetUseCorrectAnswer(true);
    else if (!ImageLoader::IsValid(drawing.correctID, category))
        SetUseCorrectAnswer(false);
    m_questionText->SetText(data.question);
    m_answerImage->SetPicture(
        ImageLoader::LoadSprite(CheckIfCorrectAnswer() ? drawing.correctID : drawing.wrongID, category));
}

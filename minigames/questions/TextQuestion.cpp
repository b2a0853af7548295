#include "minigames/questions/TextQuestion.h"

void TextQuestion::SetupVisuals(const BaseQuestionData& data)
{
    m_questionText->SetText(WriteAnswer(data));
}

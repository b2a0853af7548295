/*
 * Shows a picture with the right or the wrong word.
 */
#include "minigames/questions/ImageTextQuestion.h"

#include "game/questions/ImageLoader.h"

void ImageTextQuestion::SetupVisuals(const BaseQuestionData& data)
{
    m_analyticQuestion = data.image;
    const std::string& forced = static_cast<const ImageTextQuestionData&>(data).forceAnswer;
    // The forced text only decides between right and wrong, in place of chance; ShownAnswer still
    // supplies the word.
    if (!forced.empty())
        SetUseCorrectAnswer(forced == data.rightAnswer);
    m_questionImage->SetPicture(ImageLoader::LoadSprite(data.image, data.Category()));
    m_answerText->SetText(ShownAnswer(data));
}

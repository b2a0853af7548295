#pragma once

#include "engine/ui/Label.h"
#include "minigames/questions/QuestionBase.h"
#include "minigames/questions/QuestionPicture.h"

// A picture, and the word that the student has written beside it.
class ImageTextQuestion : public QuestionBase {
private:
    void SetupVisuals(const BaseQuestionData& data) override;

    Ref<QuestionPicture> m_questionImage;
    Ref<Label> m_answerText;

    BOOST_DESCRIBE_CLASS(ImageTextQuestion, (QuestionBase), (), (), (m_questionImage, m_answerText))
};

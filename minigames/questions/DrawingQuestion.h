/*
 * Adds to the base a label and a picture, which SetupVisuals fills once chance has chosen the
 * answer; marking stays with QuestionBase.
 */
#pragma once

#include "engine/ui/Label.h"
#include "minigames/questions/QuestionBase.h"
#include "minigames/questions/QuestionPicture.h"

// Something to draw, and what the student drew.
class DrawingQuestion : public QuestionBase {
private:
    void SetupVisuals(const BaseQuestionData& data) override;

    Ref<Label> m_questionText;
    Ref<QuestionPicture> m_answerImage;

    BOOST_DESCRIBE_CLASS(DrawingQuestion, (QuestionBase), (), (), (m_questionText, m_answerImage))
};

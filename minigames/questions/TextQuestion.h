#pragma once

#include "engine/ui/Label.h"
#include "minigames/questions/QuestionBase.h"

// A sentence with the answer written into it.
class TextQuestion : public QuestionBase {
private:
    void SetupVisuals(const BaseQuestionData& data) override;

    Ref<Label> m_questionText;

    BOOST_DESCRIBE_CLASS(TextQuestion, (QuestionBase), (), (), (m_questionText))
};

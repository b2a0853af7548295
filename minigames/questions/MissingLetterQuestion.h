#pragma once

#include "engine/ui/Label.h"
#include "minigames/questions/QuestionBase.h"
#include "minigames/questions/QuestionPicture.h"

// A picture and its name. A letter was missing there, above the three dots, and the student has put one in.
class MissingLetterQuestion : public QuestionBase {
public:
    void OnEnabled() override { PlaceDots(); }

private:
    void SetupVisuals(const BaseQuestionData& data) override;
    void PlaceDots();

    Ref<QuestionPicture> m_questionImage;
    Ref<Label> m_questionText;
    Ref<SceneObject> m_leftDot, m_middleDot, m_rightDot;

    std::size_t m_missingLetter = 0; // its place in the word

    BOOST_DESCRIBE_CLASS(MissingLetterQuestion, (QuestionBase), (), (),
                         (m_questionImage, m_questionText, m_leftDot, m_middleDot, m_rightDot))
};

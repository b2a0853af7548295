#pragma once

#include "engine/core/Colour.h"
#include "engine/scene/Component.h"
#include "minigames/marking/DrawnMark.h"

class Scribble;
class QuestionBase;

// Watches what the finger draws into the ink on the same object, and tells the question above it as soon as that is a
// tick or a cross. The ink turns green or red then, and takes no more.
//
// What is still unclear may grow for a moment: the second line of a cross, a tick over a scribble.
class CheckMarkRecognizer : public Component {
public:
    // Wipes the ink away and takes the mark back.
    void Restart();

    bool IsDrawing() const { return m_finger != Nobody; }

    // From the first stroke until a mark is recognised.
    bool IsProcessingStroke() const { return m_isProcessingStroke; }

    void OnStarted() override;
    void OnPointerDown(PointerEvent& press) override;
    void OnPointerUp(PointerEvent& release) override;
    void OnDisabled() override;

private:
    static constexpr int Nobody = -1;

    Routine RecognizeMark();
    bool CheckForMarkRecognition();
    void StopDrawingSound();

    DrawnMark m_mark;
    float m_incorrectMinRecognitionScore = 0.15f;
    float m_correctMinRecognitionScore = 0.85f;
    float m_clearScore = 0.8f; // from which on nobody waits for more
    Colour m_strokeColor{1, 1, 1};
    Colour m_correctStrokeColor{0, 1, 0};
    Colour m_incorrectStrokeColor{1, 0, 0};

    Ref<Scribble> m_uiDrawingImage;
    Ref<QuestionBase> m_parentQuestionBase;
    float m_recognizerDelay = 0; // seconds
    RoutineHandle m_recognition;
    bool m_isProcessingStroke = false;
    bool m_isRecognized = false;
    int m_finger = Nobody; // that draws

    BOOST_DESCRIBE_CLASS(CheckMarkRecognizer, (Component), (), (),
                         (m_mark, m_incorrectMinRecognitionScore, m_correctMinRecognitionScore, m_clearScore,
                          m_strokeColor, m_correctStrokeColor, m_incorrectStrokeColor))
};

#pragma once

#include "engine/content/Resource.h"
#include "engine/content/Template.h"
#include "engine/ui/Canvas.h"
#include "kit/drawing/InkStroke.h"
#include "minigames/marking/Paper.h"
#include "minigames/questions/QuestionBase.h"
#include "toolkit/extras/Pool.h"
#include "toolkit/widgets/UIAnimator.h"

#include <memory>
#include <string>

// A sheet for a drawing of many strokes. After each stroke it says what is there as a text, for whoever may recognise
// it. On a question of a paper it also takes the answer: a tick or a cross for the whole drawing.
class DrawingArea : public Component {
public:
    void EnableCanvas(); // blank
    void ClearDrawing();
    void ClearButtonPressed(); // too late once it was recognised
    void SetCanDraw(bool canDraw) { m_canDraw = canDraw; }
    const std::string& GetStringOutPut() const { return m_outPut; }
    bool CanBeGuessed() const { return m_enabled && !m_outPut.empty(); }

    void SetAnswer(int answerToSet); // of QuestionBase::Answers
    void SendAnswer();
    void PlayCanvasSmashAnim();
    void SetLayer() const; // moves the strokes to "Default", for cameras that see that layer alone

    static void ResetDynamicGuessNumber();
    static void TryIncreaseDynamicGuessNumber();

    // Points of the screen.
    bool IsPositionInRect(const glm::vec2& position) const { return IsPositionInRect(position, *Rect::Of(Owner())); }
    static bool IsPositionInRect(const glm::vec2& position, const Rect& rect);
    // Its left and upper edge, from the upper left corner, and its width and height.
    static glm::vec4 RectTransformToScreenSpace(const Rect& rect);

    void OnCreated() override;
    void OnFrame() override;

private:
    void Freeze();
    void StepClocks();
    void Capture();
    void BeginStroke();
    void FinishStroke();
    void ProcessDrawing();
    void Release(InkStroke* stroke);
    glm::vec2 PointerPlace() const;
    float Width() const { return Rect::Of(Owner())->Size().x; }

    Resource<Template> m_drawingStroke;
    Ref<UIAnimator> m_canvasAnimator;

    Ref<Canvas> m_toplevelCanvas;
    Ref<Paper> m_paperParent;
    Ref<QuestionBase> m_questionParent;
    std::unique_ptr<Pool<InkStroke>> m_strokePool;
    Ref<InkStroke> m_currentStroke;
    std::vector<Ref<InkStroke>> m_lineList;
    bool m_enabled = false; // until somebody has recognised it
    bool m_canDraw = true;
    bool m_waitForCanDraw = false; // an answer stands there, to be sent soon
    float m_drawingTimer = 0, m_waitTimer = 0; // seconds
    std::string m_outPut;
    QuestionBase::Answers m_currentAnswer = QuestionBase::Answers::NOT_SET;

    BOOST_DESCRIBE_CLASS(DrawingArea, (Component), (ClearButtonPressed, SetAnswer, SetCanDraw, PlayCanvasSmashAnim), (),
                         (m_drawingStroke, m_canvasAnimator))
};

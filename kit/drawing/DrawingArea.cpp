/*
 * Turns pointer movement into ink strokes, keeps the finished ones in a list and writes the whole
 * list as text after each stroke. OnFrame drives it while the sheet is enabled: first the clocks,
 * then the clear button, then the pointer. An answer given through SetAnswer colours the strokes
 * at once, but reaches the question only when its wait has run out. ClearDrawing is the common way
 * back to a blank sheet, for the start, the clear button, the end of the game and an answer that
 * is taken back. Freeze stops the frame work until EnableCanvas.
 */
#include "kit/drawing/DrawingArea.h"

#include "engine/input/Input.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Time.h"
#include "engine/ui/Pointers.h"
#include "engine/window/Display.h"
#include "game/records/GameBuckets.h"
#include "kit/drawing/DrawingEvents.h"
#include "kit/drawing/DrawingText.h"
#include "kit/drawing/InkoraConfig.h"
#include "toolkit/touch/QXInput.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <utility>

namespace {

// Shares of the area's width
constexpr float Step = 0.003f; // between two points of a stroke, at least
constexpr float Dot = 0.05f; // what a tap leaves

} // namespace

void DrawingArea::OnCreated()
{
    GameplayEvents::GameOver += {this, &DrawingArea::ClearDrawing};
    GameplayEvents::RobotHasCorrectGuessEvent += {this, &DrawingArea::Freeze};
    Input::SetMultiTouch(false); // from now on, in the whole game: the hand that draws rests on the screen
    m_toplevelCanvas = Owner()->GetInParents<Canvas>();
    m_paperParent = Owner()->GetInParents<Paper>();
    m_questionParent = Owner()->GetInParents<QuestionBase>();
    if (!m_drawingStroke.Get())
        Debugger::Error(Owner()->Path() + " names no m_drawingStroke, so nothing can be drawn");
    m_strokePool = std::make_unique<Pool<InkStroke>>(true, m_drawingStroke.Get(), 0, Owner());
    EnableCanvas();
}

void DrawingArea::EnableCanvas()
{
    ClearDrawing();
    if (m_toplevelCanvas)
        m_toplevelCanvas->SetEnabled(true);
    m_enabled = true;
    m_drawingTimer = 0;
}

void DrawingArea::PlayCanvasSmashAnim()
{
    ClearDrawing();
    if (m_toplevelCanvas)
        m_toplevelCanvas->SetEnabled(false);
    if (m_canvasAnimator)
        m_canvasAnimator->Play("Anim-Canvas-Break");
}

// The strokes and their text stay, but OnFrame returns at once and CanBeGuessed is false. An
// answer that still waits is not sent in this state.
void DrawingArea::Freeze()
{
    m_enabled = false;
}

bool DrawingArea::IsPositionInRect(const glm::vec2& position, const Rect& rect)
{
    return rect.Contains(Canvas::ToLocal(rect, position));
}

glm::vec4 DrawingArea::RectTransformToScreenSpace(const Rect& rect)
{
    const auto corners = rect.WorldCorners();
    // Corner 1 is the upper left one and corner 3 lies opposite. The result counts y from the top:
    // on a display 1000 high, an upper edge at 800 becomes 200.
    const glm::vec2 upperLeft(corners[1]), size = glm::abs(glm::vec2(corners[3]) - upperLeft);
    return {upperLeft.x, static_cast<float>(Display::Get().size.y) - upperLeft.y, size};
}

void DrawingArea::SetLayer() const
{
    for (const Ref<InkStroke>& stroke : m_lineList)
        stroke->Owner()->SetLayer(Layers::Number("Default"));
}

glm::vec2 DrawingArea::PointerPlace() const
{
    return Canvas::ToLocal(*Rect::Of(Owner()), Input::PointerPosition());
}

void DrawingArea::OnFrame()
{
    if (!m_enabled)
        return;
    StepClocks();
    const Button* const reset = m_paperParent ? m_paperParent->GetClearButton() : nullptr;
    if (reset && QXInput::GetMouseButtonDown(0) && Pointers::Selected() == reset->Owner())
        return ClearButtonPressed();
    Capture();
}

void DrawingArea::StepClocks()
{
    m_drawingTimer += Time::Delta();
    // The setting is in milliseconds, the clock in seconds: 2000 means a step every 2 seconds. The
    // clock runs whether or not the pen is down.
    if (m_drawingTimer >= InkoraConfig::Instance().increaseDynamicGuessTime / 1000) {
        TryIncreaseDynamicGuessNumber();
        m_drawingTimer = 0;
    }
    constexpr float Wait = 1.5f; // until an answer counts
    // The sum stands behind the ||, so the wait timer only advances while an answer is waiting.
    if (!m_waitForCanDraw || (m_waitTimer += Time::Delta()) < Wait)
        return;
    // No stroke can begin from here on, until SetCanDraw, a NOT_SET answer or a clear opens the
    // sheet again.
    m_waitForCanDraw = m_canDraw = false;
    m_waitTimer = 0;
    SendAnswer();
}

void DrawingArea::Capture()
{
    // The release below is tested without this, so a stroke also ends when the pointer has left
    // the sheet. While it is outside with the button held no points are added, and the line goes
    // on straight to where it comes back.
    const bool isFree = !Pointers::Selected() && m_canDraw && IsPositionInRect(Input::PointerPosition());
    if (QXInput::GetMouseButtonDown(0) && isFree) {
        BeginStroke();
    } else if (m_currentStroke && !QXInput::GetMouseButton(0)) {
        FinishStroke();
    } else if (m_currentStroke && isFree) {
        auto& points = m_currentStroke->points;
        // On a sheet 1000 wide, a point counts once it is more than 3 units from the last. There
        // is a last one, because BeginStroke puts in the first.
        if (const glm::vec2 point = PointerPlace(); glm::distance(point, points.back()) > Step * Width())
            points.push_back(point);
    }
}

void DrawingArea::BeginStroke()
{
    m_currentStroke = m_strokePool->GetElement(nullptr, false);
    if (!m_currentStroke)
        return;
    m_currentStroke->points = {PointerPlace()};
    // A stroke from the pool may still be red or green from an earlier answer.
    m_currentStroke->SetTint(Colour(0, 0, 0));
    GameplayEvents::StartedStroke.Raise();
}

void DrawingArea::FinishStroke()
{
    auto& points = m_currentStroke->points;
    // A tap has one point, which makes no line. On a sheet 1000 wide it gets a second one 50 units
    // to the right.
    if (points.size() == 1)
        points.push_back(points[0] + glm::vec2(Dot * Width(), 0));
    m_lineList.push_back(std::exchange(m_currentStroke, nullptr));
    // A stroke finished while an answer waits makes the wait start over.
    m_waitTimer = 0;
    ProcessDrawing(); // first, for those who look at it then
    GameplayEvents::FinishedStroke.Raise();
}

void DrawingArea::ProcessDrawing()
{
    DrawingText::Strokes strokes;
    for (const Ref<InkStroke>& stroke : m_lineList)
        strokes.push_back(stroke->points);
    // Written anew from all strokes, because a new one can change the extent of the drawing and
    // with it the scale of the others.
    m_outPut = DrawingText::Write(strokes);
}

void DrawingArea::SetAnswer(int answerToSet)
{
    using enum QuestionBase::Answers;
    const auto answer = static_cast<QuestionBase::Answers>(answerToSet);
    constexpr std::size_t Drawn = 2; // strokes that are more than a slip of the finger
    const bool isDrawn = m_lineList.size() >= Drawn;
    // A cross on fewer than two strokes is ignored and changes nothing; a tick counts even then.
    if (answer == INCORRECT && !isDrawn)
        return;
    m_currentAnswer = answer;
    if (m_questionParent)
        m_questionParent->SetQuestionVisuals(answer);
    const Colour colour = answer == CORRECT ? Colour(0, 1, 0) : answer == INCORRECT ? Colour(1, 0, 0) : Colour(0, 0, 0);
    for (const Ref<InkStroke>& stroke : m_lineList)
        stroke->SetTint(colour);
    m_waitForCanDraw = answer != NOT_SET;
    m_waitTimer = 0;
    if (answer != NOT_SET)
        return;
    m_canDraw = true;
    if (isDrawn)
        ClearDrawing();
}

void DrawingArea::SendAnswer()
{
    if (m_questionParent)
        m_questionParent->SetQuestionCompleted(m_currentAnswer);
}

void DrawingArea::ClearButtonPressed()
{
    if (m_enabled)
        ClearDrawing();
}

void DrawingArea::ClearDrawing()
{
    // Set before SendAnswer, which passes this field on: the question gets NOT_SET at once,
    // without the wait.
    m_currentAnswer = QuestionBase::Answers::NOT_SET;
    if (m_questionParent)
        m_questionParent->SetQuestionVisuals(m_currentAnswer);
    SendAnswer();
    m_waitForCanDraw = false;
    m_canDraw = true;
    for (const Ref<InkStroke>& stroke : std::exchange(m_lineList, {}))
        Release(stroke.Get());
    Release(std::exchange(m_currentStroke, nullptr).Get());
    m_outPut.clear();
}

void DrawingArea::Release(InkStroke* stroke)
{
    // ClearDrawing also comes here when no stroke is under way.
    if (!stroke)
        return;
    stroke->points.clear();
    m_strokePool->ReturnElement(stroke);
}

void DrawingArea::ResetDynamicGuessNumber()
{
    BucketInkora::SetDynamicNumResultsToCheck(
        BucketInkora::GetLevelNumResultsToCheck(InkoraConfig::Instance().defaultNumResultsToCheck));
}

void DrawingArea::TryIncreaseDynamicGuessNumber()
{
    const InkoraConfig& config = InkoraConfig::Instance();
    const int now = BucketInkora::GetDynamicNumResultsToCheck(
        BucketInkora::GetLevelNumResultsToCheck(config.defaultNumResultsToCheck));
    // With the usual limits of 2 and 5, a 2 becomes 3 and a 5 stays 5.
    BucketInkora::SetDynamicNumResultsToCheck(
        std::max(config.minNumResultsToCheck, std::min(now + 1, config.maxNumResultsToCheck)));
}

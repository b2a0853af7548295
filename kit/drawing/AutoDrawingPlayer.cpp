/*
 * Replays a recorded drawing from DrawingDataParse as growing lines. StartDrawing copies the
 * strokes into m_data, fits them to the area and starts the routine Draw, which runs DrawStroke
 * for each stroke, waits out the end delay, switches the canvas off and calls back.
 * m_currentStroke, m_currentTime and m_drawTime are the shared position, which the routines move
 * and the public getters read.
 */
#include "kit/drawing/AutoDrawingPlayer.h"

#include "engine/scene/Time.h"

#include <glm/common.hpp>

#include <algorithm>
#include <limits>

void AutoDrawingPlayer::OnCreated()
{
    const glm::vec3 scale = m_drawAreaParent->Scale();
    m_drawAreaParent->SetScale({scale.x, -scale.y, scale.z}); // the y of drawings points down
}

void AutoDrawingPlayer::StartDrawing(const AIControl& aiSettings, int stage, Callback<> drawingCompleteCallback)
{
    const DataSet* const data = DrawingDataParse::Instance()->GetData(stage);
    if (!data)
        return;
    // At 0 or below m_drawTime would never reach the next point and the routine would wait for
    // ever. Written this way, the test refuses NaN too.
    if (!(aiSettings.timeMultiplier > 0))
        return Debugger::Error("a robot that draws needs a speed above 0");
    // Stopped before m_data changes, since the running routine indexes into it.
    StopDrawing();
    ClearDrawing();
    m_data = data->drawing;
    Fit();
    m_drawingCompleteCallback = std::move(drawingCompleteCallback);
    m_drawing = StartRoutine(Draw(aiSettings));
}

void AutoDrawingPlayer::StopDrawing()
{
    if (m_drawing.IsRunning() && m_currentStroke == 0 && m_drawTime == 0) // the tip stands there until it begins
        Play(m_anim, "TipOutro");
    m_drawing.Stop();
    m_currentStroke = m_currentTime = 0;
    m_drawTime = 0;
}

void AutoDrawingPlayer::StopEndDelay()
{
    m_canCallEndDelayCallback = false;
    // Past the last stroke only the end delay is left, so the routine can go, and the canvas then
    // stays on. Before that the drawing continues.
    if (m_currentStroke >= m_data.size())
        m_drawing.Stop();
}

void AutoDrawingPlayer::Enable()
{
    if (m_topLevelCanvas)
        m_topLevelCanvas->SetEnabled(true);
}

void AutoDrawingPlayer::PlayCanvasSmashAnim()
{
    StopDrawing();
    ClearDrawing();
    Play(m_canvasAnimator, "Anim-Canvas-Break");
}

void AutoDrawingPlayer::ClearDrawing()
{
    for (const Ref<SceneObject>& stroke : std::exchange(m_children, {}))
        if (stroke)
            stroke->Destroy();
}

void AutoDrawingPlayer::Play(const Ref<UIAnimator>& animator, const char* state) const
{
    if (animator)
        animator->Play(state);
}

// As large as the area allows, from its upper left corner.
void AutoDrawingPlayer::Fit()
{
    glm::vec2 low(std::numeric_limits<float>::max()), high(-low);
    for (const DrawingText::Stroke& stroke : m_data)
        for (std::size_t i = 0; i < stroke[0].size(); ++i) {
            low = glm::min(low, glm::vec2(stroke[0][i], stroke[1][i]));
            high = glm::max(high, glm::vec2(stroke[0][i], stroke[1][i]));
        }
    const glm::vec2 scales = m_drawAreaScale->Size() / glm::max(high - low, glm::vec2(1e-3f)); // one may be flat
    // The smaller factor keeps the proportions: 200 by 100 in an area of 400 by 400 gives 2 and 4,
    // so 2 is used and the drawing becomes 400 by 200.
    const float scale = std::min(scales.x, scales.y);
    for (DrawingText::Stroke& stroke : m_data)
        for (int axis = 0; axis < 2; ++axis)
            for (float& place : stroke[static_cast<std::size_t>(axis)])
                place = (place - low[axis]) * scale;
}

glm::vec2 AutoDrawingPlayer::Point(std::size_t index) const
{
    if (m_currentStroke >= m_data.size())
        return {};
    const DrawingText::Stroke& stroke = m_data[m_currentStroke];
    // At the last point of a stroke the next one is that point itself.
    index = std::min(index, stroke[0].size() - 1);
    return {stroke[0][index], stroke[1][index]};
}

float AutoDrawingPlayer::Seconds(std::size_t index) const
{
    // Times count from the start of the drawing, not of the stroke: 1500 gives 1.5.
    return m_data[m_currentStroke][2][index] / 1000;
}

glm::vec2 AutoDrawingPlayer::LineRenderPos() const
{
    return Point(m_currentTime);
}

glm::vec2 AutoDrawingPlayer::NextLineRenderPos() const
{
    return Point(m_currentTime + 1);
}

float AutoDrawingPlayer::GetTimePercent() const
{
    // The last time of the last stroke is the whole length. Draw sets m_drawTime back to 0 after
    // that stroke, so the result is 0 again during the end delay.
    const float whole = m_data.empty() ? 0 : m_data.back()[2].back() / 1000;
    return whole > 0 ? glm::clamp(m_drawTime / whole, 0.0f, 1.0f) : 0;
}

Routine AutoDrawingPlayer::Draw(AIControl robot)
{
    Play(m_anim, "TipIntro");
    co_await ::Seconds(robot.startDelay / 1000);
    Play(m_anim, "TipOutro");
    while (m_currentStroke < m_data.size()) {
        co_await DrawStroke(robot);
        // Reset before the stroke delay, so that the getters meanwhile give the first point of the
        // next stroke.
        m_currentTime = 0;
        if (++m_currentStroke < m_data.size() && robot.strokeDelay > 0)
            co_await ::Seconds(robot.strokeDelay / 1000);
    }
    m_drawTime = 0;
    ClearDrawing();
    co_await ::Seconds(robot.endDelay / 1000);
    if (m_topLevelCanvas)
        m_topLevelCanvas->SetEnabled(false);
    // Emptied before the call, so a callback that starts another drawing can set a new one without
    // losing it.
    if (m_canCallEndDelayCallback)
        std::exchange(m_drawingCompleteCallback, {})();
}

// The line grows to where the hand was at each moment, which most often is between two points.
Routine AutoDrawingPlayer::DrawStroke(AIControl robot)
{
    const std::size_t count = m_data[m_currentStroke][0].size();
    auto* const line = m_line->Instantiate<InkStroke>(m_drawAreaParent.Get());
    m_children.emplace_back(line->Owner());
    // The last entry is the moving tip, those before it are fixed.
    line->points = {Point(0), Point(0)};
    while (m_currentTime + 1 < count || m_drawTime < Seconds(count - 1)) {
        co_await NextFrame();
        m_drawTime += Time::Delta() * robot.timeMultiplier;
        // A long frame can pass several points; each one passed becomes fixed and gets a new tip
        // after it.
        while (m_currentTime + 1 < count && m_drawTime >= Seconds(m_currentTime + 1)) {
            line->points.back() = Point(++m_currentTime);
            line->points.push_back(line->points.back());
        }
        // Until the first point's time has passed the tip stays there. Between points at 1 and 1.4
        // seconds, 1.1 gives a quarter of the way; way can't be 0, as m_drawTime lies between the
        // two.
        if (m_currentTime + 1 < count && m_drawTime > Seconds(m_currentTime)) {
            const float way = Seconds(m_currentTime + 1) - Seconds(m_currentTime);
            line->points.back() =
                glm::mix(Point(m_currentTime), Point(m_currentTime + 1), (m_drawTime - Seconds(m_currentTime)) / way);
        }
    }
}

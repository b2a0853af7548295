#pragma once

#include "engine/content/Resource.h"
#include "engine/content/Template.h"
#include "engine/ui/Canvas.h"
#include "kit/drawing/DrawingDataParse.h"
#include "kit/drawing/InkStroke.h"
#include "toolkit/widgets/UIAnimator.h"

// How a robot draws: times are milliseconds.
struct AIControl {
    float timeMultiplier = 1; // how much faster than whoever drew it
    float startDelay = 0, endDelay = 0, strokeDelay = 0;
    BOOST_DESCRIBE_CLASS(AIControl, (), (timeMultiplier, startDelay, endDelay, strokeDelay), (), ())
};

// Robots of different skill. What follows them is kept for files that have it.
struct ClientAISettings {
    std::vector<AIControl> aIControls;
    float minSpeedMulti = 0, maxSpeedMulti = 0;
    float minGlobalDifficultyMulti = 0, maxGlobalDifficultyMulti = 0;
    float globalDifficultyMultiIncrease = 0, globalDifficultyMultiDecrease = 0;
    float defaultPogressionValue = 0;
    float progressionIncreaseValue = 0, progressionDecreaseValue = 0;
    float progressionInternalMax = 0, progressionInternalMin = 0;
    BOOST_DESCRIBE_CLASS(ClientAISettings, (),
                         (aIControls, minSpeedMulti, maxSpeedMulti, minGlobalDifficultyMulti, maxGlobalDifficultyMulti,
                          globalDifficultyMultiIncrease, globalDifficultyMultiDecrease, defaultPogressionValue,
                          progressionIncreaseValue, progressionDecreaseValue, progressionInternalMax,
                          progressionInternalMin),
                         (), ())
};

// Draws a recorded drawing again, stroke by stroke, as if somebody did it right now.
class AutoDrawingPlayer : public Component {
public:
    void StartDrawing(const AIControl& aiSettings, int stage, Callback<> drawingCompleteCallback = {});
    void StopDrawing();
    void StopEndDelay(); // and nobody hears that it is complete
    void Enable();
    void PlayCanvasSmashAnim();
    void ClearDrawing();
    float GetTimePercent() const; // 0 to 1
    glm::vec2 LineRenderPos() const; // the point that is being drawn, and the next one of its stroke
    glm::vec2 NextLineRenderPos() const;

    void OnCreated() override;

private:
    Routine Draw(AIControl robot);
    Routine DrawStroke(AIControl robot);
    void Fit();
    void Play(const Ref<UIAnimator>& animator, const char* state) const;
    glm::vec2 Point(std::size_t index) const;
    float Seconds(std::size_t index) const;

    Resource<Template> m_line; // an InkStroke
    Ref<Rect> m_drawAreaScale; // the drawing fills it
    Ref<SceneObject> m_drawAreaParent; // in its upper left corner
    Ref<UIAnimator> m_anim, m_canvasAnimator;
    Ref<Canvas> m_topLevelCanvas;
    ClientAISettings m_robots;

    std::vector<DrawingText::Stroke> m_data;
    std::size_t m_currentStroke = 0, m_currentTime = 0; // and its point
    float m_drawTime = 0; // seconds since it began, by the drawing's own clock
    std::vector<Ref<SceneObject>> m_children; // the strokes
    Callback<> m_drawingCompleteCallback;
    bool m_canCallEndDelayCallback = true;
    RoutineHandle m_drawing;

    BOOST_DESCRIBE_CLASS(AutoDrawingPlayer, (Component), (StopDrawing, ClearDrawing, PlayCanvasSmashAnim), (),
                         (m_line, m_drawAreaScale, m_drawAreaParent, m_anim, m_canvasAnimator, m_topLevelCanvas,
                          m_robots))
};

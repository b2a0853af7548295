#pragma once

#include "engine/content/Resource.h"
#include "engine/content/Template.h"
#include "engine/core/Callback.h"
#include "engine/drawing/Camera.h"
#include "engine/ui/Rect.h"

#include <vector>

struct IndicatorOptions {
    bool forceShowOnScreen = false; // also over a target that is in sight
    int indicatorModelIndex = 0; // of those that are registered; 0 is the one of content
    Callback<> enterScreenCallback = {}, exitScreenCallback = {}; // once each; only what was seen can leave
};

// Points to things in the room: each target has an indicator that stands at the edge of this rectangle, on the side on
// which the target is, while the camera doesn't see it.
class OnScreenIndicators : public Component {
public:
    static OnScreenIndicators* Instance() { return s_instance.Get(); } // the last one that was created

    void RegisterIndicatorObject(const Resource<Template>& indicator) { m_indicators.push_back(indicator); }

    // The number tells the target apart from all others there ever were.
    int AddTarget(SceneObject* target, const IndicatorOptions& options = {});
    int AddTarget(SceneObject* target, const Resource<Template>& indicator, IndicatorOptions options = {});
    void RemoveTarget(const SceneObject* target);
    void ClearAllTargets();
    // Its place among the targets, which changes as they go; -1 if it has gone.
    int GetIndicatorIndex(int uniqueId) const;
    void ToggleIndicator(int indicatorIndex, bool isActive = false);

    void SetTargetCamera(Camera* camera) { m_targetCamera = camera; } // the main one unless told
    void Show() { m_showing = true; }
    void Hide() { m_showing = false; }

    // So that its largest part is 1.
    static glm::vec3 Vector3Maximize(const glm::vec3& vector);

    void OnCreated() override { s_instance = this; }
    void OnLateFrame() override;

private:
    struct TargetData {
        Ref<SceneObject> target, indicator;
        int uniqueId = 0;
        IndicatorOptions options;
        bool active = true;
        bool wasShown = false; // in the frame before
        bool onceOnScreen = false, hasLeft = false;
        glm::vec3 foundAhead{0};
        bool isFoundAhead = false;
    };
    std::vector<TargetData>::iterator Find(const SceneObject* target);
    void Update(TargetData& data, const Camera& camera);
    glm::vec3 LookAhead(TargetData& data, const Camera& camera) const;
    void Place(TargetData& data, glm::vec2 screenShare, bool isInSight);

    static inline Ref<OnScreenIndicators> s_instance;

    Resource<Template> m_model;
    bool m_rotate = false; // its upper end points to the target
    bool m_clearOnScreenExit = false; // instead stands over targets in sight, and never again over those that left
    bool m_projectDirection = false; // for targets on their way: points to where they will come into sight
    float m_projectionStep = 1; // metres
    bool m_scaleWithDistance = false;
    float m_minScale = 1, m_maxScale = 2; // far from the middle of the screen, and there
    float m_edgeBuffer = 50;
    float m_tolerance = 0; // widths of the picture that a target may be beyond its edge, and count as in sight

    std::vector<Resource<Template>> m_indicators; // besides the one of content
    std::vector<TargetData> m_targetData;
    Ref<Camera> m_targetCamera;
    int m_lastId = 0;
    bool m_showing = true;

    BOOST_DESCRIBE_CLASS(OnScreenIndicators, (Component), (Show, Hide), (),
                         (m_model, m_rotate, m_clearOnScreenExit, m_projectDirection, m_projectionStep,
                          m_scaleWithDistance, m_minScale, m_maxScale, m_edgeBuffer, m_tolerance))
};

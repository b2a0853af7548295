#pragma once

#include "engine/animation/Tween.h"
#include "engine/drawing/VirtualCamera.h"
#include "engine/ui/Image.h"
#include "minigames/scan/BodyCheckItemController.h"

#include <glm/vec2.hpp>

class Moves;

// A hand scanner that the player drags over a child. The nearer it comes to what is hidden, the faster it ticks and
// trembles, and the more of its lamps are lit. With nearly all of them on, the camera comes close and a ring fills;
// when it is full, the thing is found. For the next one it fills once the hand has been away.
class HandDetector : public Component {
public:
    Event<bool> OnHot; // it has something, or has lost it

    void SetCanMove(bool canMove);
    bool IsAboveZoomThreshold() const;
    void OfferMoves(Moves& moves) const;

    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    static constexpr float HAPTICS_EVERY_MIN = 0.3f, HAPTICS_EVERY_MAX = 0.1f; // seconds, cold and hot
    static constexpr int HAPTICS_FOUND_BURST_AMOUNT = 2;
    static constexpr float HAPTICS_FOUND_TIME_BETWEEN_BURST = 0.5f;
    static constexpr int ZOOM_FRAME_THRESHOLD = 2;

    void FollowFinger();
    void SetDragging(bool dragging);
    void Move();
    void Tilt();
    void ShowLeds(const BodyCheckItem* nearest);
    void SetZoomed(bool zoomed);
    void Find();
    Routine Tick();

    BodyCheckItem* NearestItem() const; // on the side of the child that is searched
    glm::vec2 WayTo(const BodyCheckItem& item) const; // as the player sees it: over it, however deep it sits
    float LedIndexOf(const BodyCheckItem* item) const;
    int LedFrames() const { return static_cast<int>(m_leds.size()) + 1; }

    Ref<VirtualCamera> m_pattingCamera; // live while the finger is down
    float m_dragSensitivity = 0.0025f; // metres for each unit of the interface
    float m_transformLerpSpeed = 5;
    glm::vec2 m_dragBoundsX{-0.45f, 0.45f}, m_dragBoundsY{0, 1.1f};
    float m_zLerpSpeed = 6;
    float m_scannerZOffsetWhenScanning = 0.35f;
    std::vector<Ref<SceneObject>> m_leds; // what shines of them, from the first to the last
    float m_maxDetectDistance = 0.5f;
    float m_ledDepleteSpeed = 5;
    Ref<SceneObject> m_meshPivot;
    float m_scaleWhenPressed = 1.2f;
    float m_rotationWhenPressed = -25; // degrees
    float m_rotationLerpSpeed = 5;
    Ref<SceneObject> m_holdIndicator;
    Ref<Image> m_fillImage;
    float m_imageFillTime = 1.25f;
    float m_zoomLerpTime = 0.25f;
    float m_zoomInFOV = 40;

    glm::vec3 m_scannerStartPos{0};
    float m_defaultScale = 1, m_defaultRotationZ = 0, m_initialFOV = 0;
    glm::vec2 m_lastMousePos{0};
    bool m_canMove = false;
    bool m_isDraggingScanner = false;
    bool m_zoomActive = false;
    float m_currentLedIndex = 0;
    Tween m_imageFillTween, m_zoomInTween;
    RoutineHandle m_ticking;

    BOOST_DESCRIBE_CLASS(HandDetector, (Component), (), (),
                         (m_pattingCamera, m_dragSensitivity, m_transformLerpSpeed, m_dragBoundsX, m_dragBoundsY,
                          m_zLerpSpeed, m_scannerZOffsetWhenScanning, m_leds, m_maxDetectDistance, m_ledDepleteSpeed,
                          m_meshPivot, m_scaleWhenPressed, m_rotationWhenPressed, m_rotationLerpSpeed, m_holdIndicator,
                          m_fillImage, m_imageFillTime, m_zoomLerpTime, m_zoomInFOV))
};

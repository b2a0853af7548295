#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Ray.h"
#include "engine/scene/Component.h"

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

class RenderTarget;

// An eye in the room: it looks along the +Z of its object. The first active one is the main camera, whose picture is on
// the screen; others only say where things would be in theirs.
//
// One with a picture size is never the main camera: the interface shows its picture, wherever a RawImage has this
// camera. That costs its drawing in every frame, so it should be active only while somebody looks.
//
//     { "type": "Camera", "m_layers": ["Unseen"], "m_pictureSize": [200, 320] }
//
// Viewport points run from (0, 0) at the bottom left of the camera's picture to (1, 1); their z is the distance in
// front of the camera in metres, and negative behind it. Screen points are pixels from the bottom left of the screen,
// with the same z.
//
// If its picture is more slender than the reference screen it sees more above and below, so that nothing is cut off at
// the sides; if it is wider, more to the left and right.
class Camera : public Component {
public:
    // What stands there is seen only by a camera that names it.
    static constexpr const char* UnseenLayer = "Unseen";

    static Camera* Main() { return s_active.empty() ? nullptr : s_active.front(); }

    float FieldOfView() const { return m_fieldOfView; } // vertical, in degrees, on the reference screen
    void SetFieldOfView(float degrees) { m_fieldOfView = degrees; }
    // Its share of the screen: x, y, width, height.
    const glm::vec4& Viewport() const { return m_viewport; }
    void SetViewport(const glm::vec4& share) { m_viewport = share; }
    // What is farther away than the focus grows pale, until at twice the distance so much of it is lost in warm haze.
    float Focus() const { return m_focus; } // metres
    float Haze() const { return m_haze; }
    void SetHaze(float focus, float share)
    {
        m_focus = focus;
        m_haze = share;
    }
    const Colour& Background() const { return m_background; }
    std::uint32_t SeenLayers() const; // a bit for each that it sees

    static std::span<Camera* const> WithPictures() { return s_withPictures; }
    // In units of the interface.
    const glm::vec2& PictureSize() const { return m_pictureSize; }
    // Null until it was drawn.
    const std::shared_ptr<RenderTarget>& Picture() const { return m_picture; }
    void SetPicture(std::shared_ptr<RenderTarget> picture) { m_picture = std::move(picture); } // by whoever draws

    // Width over height of the picture.
    float Aspect() const;
    // Of what it sees at a distance of one metre.
    float HeightAtOneMetre() const;
    glm::mat4 ToViewSpace() const; // x right, y up, z ahead, in metres
    glm::mat4 ToClipSpace() const;

    glm::vec3 WorldToViewport(const glm::vec3& point) const;
    glm::vec3 ViewportToWorld(const glm::vec3& point) const;
    glm::vec3 WorldToScreen(const glm::vec3& point) const;
    glm::vec3 ScreenToWorld(const glm::vec3& point) const;
    Ray ViewportToRay(glm::vec2 point) const;
    Ray ScreenToRay(glm::vec2 point) const;

    void OnEnabled() override { (HasPicture() ? s_withPictures : s_active).push_back(this); }
    void OnDisabled() override { std::erase(HasPicture() ? s_withPictures : s_active, this); }

private:
    bool HasPicture() const { return m_pictureSize != glm::vec2(0); }
    glm::vec2 ScreenToViewport(glm::vec2 point) const;

    static inline std::vector<Camera*> s_active, s_withPictures;

    float m_fieldOfView = 36;
    float m_near = 0.1f;
    float m_far = 40;
    float m_focus = 2;
    float m_haze = 0;
    glm::vec4 m_viewport{0, 0, 1, 1};
    Colour m_background{0xBFE6FF}; // where there is no room
    std::vector<std::string> m_layers; // all but the unseen one if none is named
    glm::vec2 m_pictureSize{0};

    std::shared_ptr<RenderTarget> m_picture;

    BOOST_DESCRIBE_CLASS(Camera, (Component), (), (),
                         (m_fieldOfView, m_near, m_far, m_focus, m_haze, m_viewport, m_background, m_layers,
                          m_pictureSize))
};

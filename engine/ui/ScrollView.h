#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Rect.h"

// A window onto something larger: the finger pushes the content, which runs on when let go and springs back from its
// ends. Put a Mask on the same object, and something that catches fingers.
class ScrollView : public Component {
public:
    Event<glm::vec2> OnScrolled; // the new normalised position

    // Shares of the hidden part: (0, 0) shows the bottom left, y = 1 the top. What fits stands at the top left.
    glm::vec2 NormalisedPosition() const;
    void SetNormalisedPosition(glm::vec2 position);

    void OnStarted() override;
    void OnLateFrame() override;
    void OnDisabled() override { m_finger = -1, m_speed = glm::vec2(0); }
    void OnPointerDown(PointerEvent& press) override;
    void OnBeginDrag(PointerEvent& drag) override;
    void OnDrag(PointerEvent& drag) override;
    void OnEndDrag(PointerEvent& drag) override;

private:
    glm::vec2 Hidden() const; // how much longer the content is
    glm::vec2 Corner() const; // its bottom left, from that of the window
    glm::vec2 Beyond() const; // how far it is past an end
    void Push(glm::vec2 way);
    void RunOn(float seconds);

    Ref<Rect> m_content;
    bool m_horizontal = false, m_vertical = true;
    float m_slowing = 0.135f; // the share of its speed that the content keeps for a second
    float m_springSeconds = 0.1f; // to come back from beyond an end

    int m_finger = -1;
    glm::vec2 m_pushed{0}; // by the finger, since the last frame
    glm::vec2 m_speed{0};
    glm::vec2 m_told{0};

    BOOST_DESCRIBE_CLASS(ScrollView, (Component), (OnScrolled), (),
                         (m_content, m_horizontal, m_vertical, m_slowing, m_springSeconds))
};

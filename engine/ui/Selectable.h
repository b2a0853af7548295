#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Rect.h"

// A control that the player can press: a button, a toggle. The last one that was pressed is Pointers::Selected.
//
// It is soft: a finger squashes it, and it swings back. If its object shows a panel, the face of that goes down with
// the finger, and turns pale while the control is not interactable. A quick tap goes all the way down too.
class Selectable : public Component {
public:
    Event<> OnTouched; // a finger came down on it; whether that becomes a press is still open

    // Its own flag, and those of all canvas groups above.
    bool IsInteractable() const;
    void SetInteractable(bool interactable) { m_interactable = interactable; }

    void OnEnabled() override;
    void OnFrame() override;
    void OnPointerDown(PointerEvent& press) override;
    void OnPointerUp(PointerEvent& press) override;
    void OnPointerClick(PointerEvent& press) override;

protected:
    // The player pressed and released it while it was interactable.
    virtual void Press() { }

private:
    bool IsHeld() const;
    void Show();

    bool m_interactable = true;
    float m_secondsDown = 0.06f;
    float m_secondsUp = 0.32f;
    glm::vec2 m_squashed{1.03f, 0.94f}; // its size when it is all the way down
    float m_secondsPale = 0.25f; // slow enough not to be seen while a pop-up closes

    int m_finger = -1; // that holds it
    bool m_goesDown = false;
    float m_depth = 0; // of the face; 1 is all the way down
    float m_back = 1; // how much of the way up is over
    float m_paleness = 0;

    BOOST_DESCRIBE_CLASS(Selectable, (Component), (OnTouched), (),
                         (m_interactable, m_secondsDown, m_secondsUp, m_squashed, m_secondsPale))
};

#pragma once

#include "engine/ui/Rect.h"

// Fades an object with everything below it, and says whether fingers reach what is there.
class CanvasGroup : public Component {
public:
    float Alpha() const { return m_alpha; }
    void SetAlpha(float alpha) { m_alpha = alpha; }

    // Controls below a group that is not interactable take no presses.
    bool IsInteractable() const { return m_interactable; }
    void SetInteractable(bool interactable) { m_interactable = interactable; }

    // If not, fingers reach what lies behind.
    bool BlocksPointer() const { return m_blocksPointer; }
    void SetBlocksPointer(bool blocks) { m_blocksPointer = blocks; }

    void OnEnabled() override { Rect::Need(*Owner()).m_group = this; }
    void OnDisabled() override { Rect::Need(*Owner()).m_group = nullptr; }

private:
    float m_alpha = 1;
    bool m_interactable = true;
    bool m_blocksPointer = true;

    BOOST_DESCRIBE_CLASS(CanvasGroup, (Component), (), (), (m_alpha, m_interactable, m_blocksPointer))
};

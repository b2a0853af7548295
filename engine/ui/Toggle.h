#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"

// A switch: each press turns it on or off.
class Toggle : public Selectable {
public:
    Event<bool> OnChanged;

    bool IsOn() const { return m_isOn; }
    void SetOn(bool on); // tells OnChanged if that is new

    void OnCreated() override { ShowMark(); }
    void OnFieldsChanged() override { ShowMark(); }

private:
    void Press() override { SetOn(!m_isOn); }
    void ShowMark();

    bool m_isOn = false;
    Ref<SceneObject> m_onMark, m_offMark; // seen while it is on, and while it is off

    BOOST_DESCRIBE_CLASS(Toggle, (Selectable), (OnChanged), (), (m_isOn, m_onMark, m_offMark))
};

/*
 * Keeps a flag and shows the mark that goes with it; listeners of OnChanged find both already
 * changed.
 */
#include "engine/ui/Toggle.h"

void Toggle::SetOn(bool on)
{
    if (on == m_isOn)
        return;
    m_isOn = on;
    ShowMark();
    OnChanged.Raise(on);
}

void Toggle::ShowMark()
{
    if (m_onMark)
        m_onMark->SetActive(m_isOn);
    if (m_offMark)
        m_offMark->SetActive(!m_isOn);
}

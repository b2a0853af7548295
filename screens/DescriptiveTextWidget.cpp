/*
 * Puts a localised text on a label, at creation if it is set to do so, and hides it when a finger
 * goes down while no popup is active.
 */
#include "screens/DescriptiveTextWidget.h"

#include "engine/input/Input.h"
#include "toolkit/PopUpBase.h"
#include "toolkit/Tovalo.h"

void DescriptiveTextWidget::OnCreated()
{
    if (m_autoAssign)
        SetValue(m_stringKey);
}

void DescriptiveTextWidget::SetValue(const std::string& locKey)
{
    m_text->SetText(Tovalo::GetLocalisedText(locKey));
    ShowText();
}

void DescriptiveTextWidget::OnFrame()
{
    const Touch* const finger = Input::Find(0);
    if (finger && finger->phase == TouchPhase::Began && !PopUpBase::IsTherePopupActive())
        HideText();
}

/*
 * Looks up the words of a key and shows them, at creation from m_stringKey or whenever SetValue is
 * called, which also brings back a hidden line.
 */
#include "minigames/hud/DescriptiveTextWidget.h"

#include "game/vocabulary/GameplayEvents.h"
#include "toolkit/touch/QXInput.h"
#include "toolkit/Tovalo.h"

void DescriptiveTextWidget::OnCreated()
{
    GameplayEvents::MiniGameFinished += {this, &DescriptiveTextWidget::HideAfterClass};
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
    if (QXInput::GetMouseButtonDown(0))
        HideText();
}

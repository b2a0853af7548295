/*
 * Fills one card: its colour from the verdict, its words from a localisation key.
 */
#include "minigames/hall/StudentInfoPanel.h"

#include "toolkit/Tovalo.h"

void StudentInfoPanel::Setup(const std::string& text, bool letGo)
{
    m_background->SetTint(letGo ? m_letGoBackgroundColour : m_sprayBackgroundColour);
    m_infoText->SetText(Tovalo::GetLocalisedText(text));
}

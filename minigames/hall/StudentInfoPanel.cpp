#include "minigames/hall/StudentInfoPanel.h"

#include "engine/animation/Tween.h"
#include "toolkit/Tovalo.h"

// The colour comes a moment later than the words: who reads is quicker than who waits for it.
void StudentInfoPanel::Setup(const std::string& text, bool letGo)
{
    constexpr float TimeToRead = 4, TimeToColour = 0.3f;
    Tween::KillAllOf(m_background.Get());
    m_background->SetTint(m_unknownBackgroundColour);
    Tween::Tint(m_background.Get(), letGo ? m_letGoBackgroundColour : m_sprayBackgroundColour, TimeToColour)
        .After(TimeToRead);
    m_infoText->SetText(Tovalo::GetLocalisedText(text));
}

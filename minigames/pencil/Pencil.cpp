/*
 * Wears a pencil down while it is ground, and picks the tip that shows. Two counts run in
 * ScaleDown(): the length, which falls from 100 to 0 in five seconds and stays there, and the
 * cycle, which starts again at 100 once it drops below 0.
 */
#include "minigames/pencil/Pencil.h"

#include "engine/scene/Time.h"

#include <algorithm>

namespace {

constexpr float LengthPerSecond = 20; // percent
constexpr float CyclePerSecond = 100;

struct Tip {
    float above; // share of the cycle that is left
    PencilTipState state;
};
constexpr Tip Tips[] = {{0.8f, PencilTipState::BLUNT},
                        {0.6f, PencilTipState::STILL_BLUNT},
                        {0.4f, PencilTipState::MIDDLE},
                        {0.35f, PencilTipState::NEARLY_SHARP},
                        {0, PencilTipState::PERFECT}};

} // namespace

float Pencil::ScaleDown()
{
    m_pencilHealth = std::max(0.0f, m_pencilHealth - LengthPerSecond * Time::Delta());
    m_pencilHealthCycle -= CyclePerSecond * Time::Delta();
    if (m_pencilHealthCycle < 0)
        m_pencilHealthCycle = 100;
    m_tipContainer->SetPosition(glm::mix(m_startPos->Position(), m_endPos->Position(), NormalisedHealth()));
    m_shaft->SetScale(glm::mix(m_startScale, m_endScale, NormalisedHealth()));
    SetTip(m_pencilHealthCycle / 100);
    return NormalisedHealth();
}

void Pencil::ShowBlunt()
{
    SetTip(1);
}

void Pencil::SetTip(float sharpness)
{
    const auto* const tip = std::ranges::find_if(Tips, [sharpness](const Tip& each) { return sharpness > each.above; });
    // Exactly 0 is above no entry, so the state stays as it was.
    if (tip != std::end(Tips))
        m_tipState = tip->state;
    // m_tips must lie in the order of the PencilTipState values.
    for (std::size_t i = 0; i < m_tips.size(); ++i)
        m_tips[i]->SetActive(i == static_cast<std::size_t>(m_tipState));
}

float Pencil::Sharpen()
{
    m_anim->PlayAnimation(m_sharpen);
    return m_anim->GetAnimator()->LengthOf(m_sharpen);
}

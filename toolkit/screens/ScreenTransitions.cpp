/*
 * Chooses a transition by the full class name of the other screen.
 */
#include "toolkit/screens/ScreenTransitions.h"

#include "toolkit/screens/Screen.h"

#include <algorithm>

const ScreenTransitionData& ScreenTransitions::GetTransitionTo(const Screen* screen) const
{
    // Null matches no entry and so gets the generic transition.
    const auto specific = std::ranges::find_if(m_specificTransitions, [&](const SpecificTransition& each) {
        return screen && each.screenTypeString == screen->Type().fullName;
    });
    return specific == m_specificTransitions.end() ? m_genericTransition : specific->transition;
}

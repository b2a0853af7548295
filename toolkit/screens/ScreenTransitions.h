#pragma once

#include "engine/scene/Component.h"

#include <string>
#include <vector>

class Screen;

// How a screen comes and goes. One that says nothing is there, and gone, at once.
struct ScreenTransitionData {
    bool hasIntro = false;
    std::string introAnimation; // a state of the screen's animator
    float waitBeforeIntroTime = 0; // seconds
    bool hasOutro = false;
    std::string outroAnimation;
    float stayAliveAfterOutroTime = 0; // seconds, for what still flies about
};
BOOST_DESCRIBE_STRUCT(ScreenTransitionData, (),
                      (hasIntro, introAnimation, waitBeforeIntroTime, hasOutro, outroAnimation,
                       stayAliveAfterOutroTime))

// Lets a screen come and go in its own way, and in other ways from and to certain other screens:
//
//     { "type": "ScreenTransitions",
//       "m_genericTransition": { "hasIntro": true, "introAnimation": "Intro" },
//       "m_specificTransitions": [ { "screenTypeString": "HomeScreen", "transition": { } } ] }
class ScreenTransitions : public Component {
public:
    struct SpecificTransition {
        std::string screenTypeString; // the class of the other screen
        ScreenTransitionData transition;
    };

    const ScreenTransitionData& GenericTransition() const { return m_genericTransition; }
    void SetGenericTransition(ScreenTransitionData transition) { m_genericTransition = std::move(transition); }
    const std::vector<SpecificTransition>& GetSpecificTransitions() const { return m_specificTransitions; }

    // For coming from that screen, or leaving for it; null is no screen at all.
    const ScreenTransitionData& GetTransitionTo(const Screen* screen) const;

private:
    ScreenTransitionData m_genericTransition;
    std::vector<SpecificTransition> m_specificTransitions; // the first that fits holds

    BOOST_DESCRIBE_CLASS(ScreenTransitions, (Component), (), (), (m_genericTransition, m_specificTransitions))
};
BOOST_DESCRIBE_STRUCT(ScreenTransitions::SpecificTransition, (), (screenTypeString, transition))

#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "kit/progress/Experience.h"

#include <string>

// A bar that fills with the player's experience, between the numbers of his level and the next.
class ExperienceWidget : public Component {
public:
    Callback<> ProgressAnimationEnded;

    void Init();
    void SetValue(float newValue, bool animate);
    void GiveXP(int xp) { ExperienceManager::Instance()->GiveXP(xp); } // for buttons and clips

    void OnCreated() override;
    void OnEnabled() override;

private:
    void TakeChange(float progress) { SetValue(progress, true); }
    void TakeLevelUp(int) { m_leveledUp = true; }
    void Restart();
    Routine Fill();

    Ref<Label> m_levelText, m_nextLevelText;
    Ref<Image> m_progressImage;
    std::string m_suffix, m_prefix;
    int m_valueInterpSpeed = 4; // a step is this part of what is missing
    float m_valueDelay = 0.03f; // seconds between two steps
    float m_stepValue = 0.02f; // at least
    bool m_resetOnLevelUp = true; // the full bar begins anew

    bool m_leveledUp = false;
    float m_value = 0, m_followValue = 0; // what it is, and what it shows
    RoutineHandle m_filling;

    BOOST_DESCRIBE_CLASS(ExperienceWidget, (Component), (GiveXP), (),
                         (m_levelText, m_nextLevelText, m_progressImage, m_suffix, m_prefix, m_valueInterpSpeed,
                          m_valueDelay, m_stepValue, m_resetOnLevelUp))
};

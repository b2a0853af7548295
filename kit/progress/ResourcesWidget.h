#pragma once

#include "boot/HapticsAccess.h"
#include "engine/ui/Label.h"
#include "kit/progress/ResourcesManager.h"

#include <string>

// How many of a resource the player has. When that changes, the number runs to its new value.
class ResourcesWidget : public Component {
public:
    void Init();
    void SetValue(std::int64_t newValue, bool animate);
    void Add(int amount) { ResourcesManager::Instance()->Add(m_resource, amount); } // for buttons and clips

    void OnCreated() override;
    void OnEnabled() override;

private:
    void TakeChange(const std::string& resource, std::int64_t newValue);
    void Show();
    Routine CountOn();

    Ref<Label> m_currentValue;
    std::string m_resource;
    std::string m_resourceSuffix, m_resourcePrefix;
    int m_valueInterpSpeed = 4; // a step is this part of what is missing, at least 1
    float m_valueDelay = 0.03f; // seconds between two steps
    bool m_hapticsEnabled = false;
    float m_timeBetweenHaptics = 0.2f; // seconds, of which only frames with a step count
    HapticType m_hapticType = HapticType::LIGHT;
    bool m_registers = false; // the resource too, if nobody has yet

    float m_hapticTimer = 0;
    std::int64_t m_value = 0, m_followValue = 0; // how many there are, and how many it shows
    RoutineHandle m_counting;

    BOOST_DESCRIBE_CLASS(ResourcesWidget, (Component), (Add), (),
                         (m_currentValue, m_resource, m_resourceSuffix, m_resourcePrefix, m_valueInterpSpeed,
                          m_valueDelay, m_hapticsEnabled, m_timeBetweenHaptics, m_hapticType, m_registers))
};

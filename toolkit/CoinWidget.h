#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Label.h"

#include <cstdint>
#include <string>

// Shows how much money the player has. When that changes, the number runs to its new value, to be seen, heard and felt.
class CoinWidget : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override { ShowBalance(); }
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void ShowBalance();
    void TakeBalance(std::int64_t newAmount, const std::string& currencyID, std::int64_t difference);
    void Step();
    void SetMoney();

    std::string m_currencyID;
    Ref<Label> m_currentMoney;
    int m_valueInterpSpeed = 4; // a step is this part of what is missing, at least 1
    float m_valueDelay = 0.03f; // seconds between two steps
    float m_timeBetweenHaptics = 0.2f; // seconds, of which only frames with a step count

    std::int64_t m_value = 0;
    std::int64_t m_followValue = 0; // the number shown
    float m_delayTimer = 0;
    float m_hapticTimer = 0;
    bool m_audioPlayed = false; // for the count that is going on

    BOOST_DESCRIBE_CLASS(CoinWidget, (Component), (), (),
                         (m_currencyID, m_currentMoney, m_valueInterpSpeed, m_valueDelay, m_timeBetweenHaptics))
};

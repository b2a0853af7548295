#pragma once

#include "boot/HapticsAccess.h"
#include "engine/ui/Label.h"
#include "toolkit/widgets/AnimatorHelper.h"

#include <cstdint>
#include <string>

// Shows how much money the player has. When that changes, the number runs to its new value, to be seen, heard and felt.
class CoinWidget : public Component {
public:
    void SetCurrencyID(const std::string& currency);
    void SetValue(std::int64_t newValue, bool animate = true); // whatever the bank says, until that changes
    void Pause(bool paused) { m_paused = paused; }

    void OnCreated() override;
    void OnEnabled() override { ShowBalance(); }
    void OnFrame() override;

protected:
    // For a game that writes its money in another way, or elsewhere.
    virtual std::string GetFormattedMoneyText() const;
    virtual void SetMoney();

private:
    void ShowBalance();
    void TakeBalance(std::int64_t newAmount, const std::string& currencyID, std::int64_t difference);
    void TakeVisibility(const std::string& currencyID, bool isVisible);
    void Step();

    std::string m_currencyID;
    Ref<Label> m_currentMoney;
    bool m_localised = true; // as "Generic.MoneyFormat" says; else plain digits between these
    std::string m_currencyPrefix, m_currencySuffix;
    Ref<AnimatorHelper> m_animatorHelper; // knows "Visible" and "Hidden", if the widget can go
    int m_valueInterpSpeed = 4; // a step is this part of what is missing, at least 1
    float m_valueDelay = 0.03f; // seconds between two steps
    bool m_useUnscaledTime = false;
    bool m_hapticsEnabled = true;
    float m_timeBetweenHaptics = 0.2f; // seconds, of which only frames with a step count
    HapticType m_hapticType = HapticType::LIGHT;

    std::int64_t m_value = 0;
    std::int64_t m_followValue = 0; // the number shown
    float m_delayTimer = 0;
    float m_hapticTimer = 0;
    bool m_audioPlayed = false; // for the count that is going on
    bool m_paused = false;

    BOOST_DESCRIBE_CLASS(CoinWidget, (Component), (), (),
                         (m_currencyID, m_currentMoney, m_localised, m_currencyPrefix, m_currencySuffix,
                          m_animatorHelper, m_valueInterpSpeed, m_valueDelay, m_useUnscaledTime, m_hapticsEnabled,
                          m_timeBetweenHaptics, m_hapticType))
};

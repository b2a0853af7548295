/*
 * Keeps two amounts, the target and the one shown, and lets the second run after the first. Money
 * events and SetValue move the target; OnFrame waits out the delay between steps, Step moves the
 * shown number with sound and haptics, and SetMoney writes it. ShowBalance sets both at once, so
 * enabling the widget or changing its currency starts no count.
 */
#include "toolkit/widgets/CoinWidget.h"

#include "boot/AudioAccess.h"
#include "boot/CoreEvents.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "economy/BaseBank.h"
#include "engine/scene/Time.h"
#include "progress/GameCoreEvents.h"
#include "toolkit/MoneyHelper.h"

#include <algorithm>

void CoinWidget::OnCreated()
{
    GameCoreEvents::MoneyValueChanged += {this, &CoinWidget::TakeBalance};
    GameCoreEvents::BankVisibilityToggleEvent += {this, &CoinWidget::TakeVisibility};
    CoreEvents::OnBucketDataUpdated += {this, &CoinWidget::ShowBalance};
}

void CoinWidget::ShowBalance()
{
    const BaseBank* const bank = Riredara::GameCore ? Riredara::GameCore->bank : nullptr;
    m_value = m_followValue = bank ? bank->FetchCurrentMoney(m_currencyID) : 0;
    SetMoney();
}

void CoinWidget::TakeBalance(std::int64_t newAmount, const std::string& currencyID, std::int64_t)
{
    if (currencyID == m_currencyID)
        SetValue(newAmount);
}

void CoinWidget::TakeVisibility(const std::string& currencyID, bool isVisible)
{
    if (currencyID == m_currencyID && m_animatorHelper)
        m_animatorHelper->Play(isVisible ? "Visible" : "Hidden");
}

void CoinWidget::SetCurrencyID(const std::string& currency)
{
    m_currencyID = currency;
    ShowBalance();
}

void CoinWidget::SetValue(std::int64_t newValue, bool animate)
{
    // If 120 is shown on the way from 100 to 150, a new value of 200 makes the number jump to 150
    // and count from there.
    if (newValue != m_value)
        m_followValue = std::exchange(m_value, newValue); // a count that is still going on ends here
    if (!animate)
        m_followValue = newValue;
    SetMoney();
}

void CoinWidget::OnFrame()
{
    // Equal amounts alone don't end the work: the sound flag keeps it going until the tally has
    // been silenced, one delay after the last step.
    if (m_paused || (m_followValue == m_value && !m_audioPlayed))
        return;
    m_delayTimer += m_useUnscaledTime ? Time::UnscaledDelta() : Time::Delta();
    if (m_delayTimer < m_valueDelay)
        return;
    m_delayTimer = 0;
    if (m_followValue != m_value) {
        Step();
    } else {
        m_audioPlayed = false;
        Riredara::Audio->StopSFX(Sounds().CoinWidgetTallyUp);
        Riredara::Audio->StopSFX(Sounds().CoinWidgetTallyDown);
    }
}

void CoinWidget::Step()
{
    const bool isMore = m_value > m_followValue;
    if (!std::exchange(m_audioPlayed, true))
        Riredara::Audio->PlaySFX(isMore ? Sounds().CoinWidgetTallyUp : Sounds().CoinWidgetTallyDown);
    // The division truncates, so a step can't overshoot: from 100 to 200 with a speed of 4 come
    // 125, 143, 157, and the last 3 go one by one.
    const std::int64_t step = (m_value - m_followValue) / std::max(m_valueInterpSpeed, 1);
    m_followValue += step != 0 ? step : isMore ? 1 : -1;
    m_hapticTimer += Time::Delta();
    if (m_hapticsEnabled && m_hapticTimer >= m_timeBetweenHaptics) {
        // Keeps the remainder: at 0.21 seconds with an interval of 0.2, 0.01 counts towards the
        // next pulse.
        m_hapticTimer -= m_timeBetweenHaptics;
        Riredara::Haptics->Trigger(m_hapticType);
    }
    SetMoney();
}

std::string CoinWidget::GetFormattedMoneyText() const
{
    return m_localised && Riredara::Localisation ? MoneyHelper::Format(static_cast<double>(m_followValue))
                                                 : m_currencyPrefix + std::to_string(m_followValue) + m_currencySuffix;
}

void CoinWidget::SetMoney()
{
    if (m_currentMoney) // or it is only heard
        m_currentMoney->SetText(GetFormattedMoneyText());
}

/*
 * Works out the pay for the time away, shows it and pays it out. Configure offers either the video
 * buttons or the plain continue button, and both lead to Collect, which pays one share and closes.
 * A successful video calls Pay by itself for the remaining shares.
 */
#include "kit/progress/OfflineEarningsPopUp.h"

#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "kit/progress/UpgradeManager.h"
#include "toolkit/MathHelper.h"
#include "toolkit/MoneyHelper.h"
#include "toolkit/Tovalo.h"

#include <cmath>

void OfflineEarningsPopUp::Configure(int time, float earningsPerMinute,
                                     const std::optional<QXTilba::RVButtonSettings>& buttons)
{
    // Whole minutes times the rounded rate: 150 seconds at 2.6 give 2 * 3 = 6.
    m_amount = MathHelper::ToLong(static_cast<long double>(time / 60) * std::nearbyint(earningsPerMinute));
    if (m_amountUI)
        m_amountUI->SetText(m_symbol + MoneyHelper::Format(static_cast<double>(m_amount), m_earnedAmountFormat));
    const bool hasButtons = m_earningsButtons && buttons;
    if (m_earningsButtons)
        m_earningsButtons->Owner()->SetActive(hasButtons);
    if (m_continueButton)
        m_continueButton->SetActive(!hasButtons);
    if (hasButtons)
        m_earningsButtons->Config(
            m_amount, *buttons,
            {{this, &OfflineEarningsPopUp::OnButtonSelection}, {this, &OfflineEarningsPopUp::OnVideoSuccess}});
}

void OfflineEarningsPopUp::Collect()
{
    // Several buttons lead here, and only the first press may pay.
    if (std::exchange(m_isCollected, true))
        return;
    UpgradeManager::Instance()->ResetOfflineTime();
    Pay(1);
    Close(true);
    s_isShowing = false;
}

void OfflineEarningsPopUp::Pay(int times) const
{
    BaseBank& bank = *Riredara::GameCore->bank;
    // A video with a multiplier of 3 comes here with 2, which makes three shares together with the
    // one from Collect.
    const std::int64_t sum = MathHelper::ToLong(static_cast<long double>(m_amount) * times);
    if (sum > 0)
        bank.AddMoney(sum, OFFLINE_EARNINGS_DESCRIPTION, "collect", bank.GetGameRewardCurrencyID());
    Tovalo::Save();
}

void OfflineEarningsPopUp::OnDestroyed()
{
    if (!m_isCollected)
        s_isShowing = false; // or nobody would be paid any more
    PopUpBase::OnDestroyed();
}

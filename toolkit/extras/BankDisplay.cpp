/*
 * Writes the balance of the game's reward currency into a label at the start and again whenever
 * money changes; the event is only a signal, and the amount is fetched from the bank.
 */
#include "toolkit/extras/BankDisplay.h"

#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "progress/GameCoreEvents.h"
#include "toolkit/MoneyHelper.h"

void BankDisplay::OnCreated()
{
    GameCoreEvents::MoneyValueChanged += {this, &BankDisplay::TakeChange};
}

void BankDisplay::OnDestroyed()
{
    GameCoreEvents::MoneyValueChanged -= {this, &BankDisplay::TakeChange};
}

void BankDisplay::OnStarted()
{
    // Without the services or a bank, the label keeps the text it has.
    if (const BaseBank* const bank = Riredara::GameCore ? Riredara::GameCore->bank : nullptr)
        m_displayValue->SetText(
            MoneyHelper::Format(static_cast<double>(bank->FetchCurrentMoney(bank->GetGameRewardCurrencyID()))));
}

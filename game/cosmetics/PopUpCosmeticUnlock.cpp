/*
 * Shows a cosmetic's picture and name, then closes by itself after a delay or at the player's
 * press; either way TryAwardPrize comes first.
 */
#include "game/cosmetics/PopUpCosmeticUnlock.h"

#include "game/cosmetics/CosmeticManager.h"
#include "toolkit/Tovalo.h"

void PopUpCosmeticUnlock::Config(const CosmeticData& unlockData, Callback<> closeCallback, bool autoClose,
                                 bool awardOnClose)
{
    // Only the address is kept, so the cosmetic must outlive the pop-up.
    m_unlockData = &unlockData;
    m_closeCallback = std::move(closeCallback);
    m_autoAwardUnlock = awardOnClose;
    m_displayImage->SetPicture(CosmeticManager::Instance()->PictureOf(unlockData));
    if (m_displayName)
        m_displayName->SetText(Tovalo::GetLocalisedText(unlockData.localKey));
    if (autoClose)
        StartRoutine(CloseLater());
}

Routine PopUpCosmeticUnlock::CloseLater()
{
    co_await Seconds(CLOSED_DELAY);
    TryAwardPrize();
    m_closeCallback();
    Close(true);
}

void PopUpCosmeticUnlock::OnCloseButtonPressed()
{
    // Ends a waiting CloseLater, which would otherwise award the prize and call the callback as
    // well.
    StopRoutines();
    TryAwardPrize();
    Close(true);
}

void PopUpCosmeticUnlock::TryAwardPrize()
{
    if (m_autoAwardUnlock)
        CosmeticManager::Instance()->UnlockCosmeticWithClientID(m_unlockData->clientID, true);
}

/*
 * Shows one cosmetic in the shop grid and does what a tap on it means. Config reads price and
 * locks from the shop settings, FindState derives one state from them, and Show keeps that state
 * and plays its animation; OnButtonClicked then acts on the state last shown. Buying, the end of a
 * video and a tap on an owned item all end in UnlockAndEquip, which has the whole shop configured
 * again. The data must be assigned before any of this.
 */
#include "screens/shop/LectovaCosmeticButton.h"

#include "ads/vocabulary/AdLocations.h"
#include "boot/AudioAccess.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "savedata/SaveDataManager.h"
#include "screens/shop/CosmeticSelectScreen.h"
#include "settings/SettingsDocument.h"
#include "toolkit/screens/ScreenManager.h"
#include "toolkit/Tovalo.h"

#include <algorithm>

void LectovaCosmeticButton::Config()
{
    m_displayImage->SetPicture(LectovaCosmeticManager::Instance()->PictureOf(*m_cosmeticData));
    m_background->SetTint(m_cosmeticData->shopButtonBackgroundColor);
    m_backgroundGradient->SetTint(m_cosmeticData->shopButtonBackgroundColorGradient);

    const auto shop = SettingsDocument<ShopSettings>();
    const auto& items = LectovaCosmeticManager::ItemsOf(*shop, m_cosmeticData->category);
    const auto item = std::ranges::find(items, m_cosmeticData->clientID, &ShopSettings::CosmeticOrderData::clientId);
    // An item that the shop settings don't list keeps the lock, video and price values it had.
    if (item != items.end()) {
        m_isLocked = item->isLocked;
        m_isRewardVideo = item->isRewardVideo;
        // A negative price counts as 0, so that a purchase can't pay money out.
        m_costAmount = std::max(0, item->price);
    }
    const ButtonState state = FindState();
    // The sound marks a change to EQUIPPED while the shop is open; a refresh that finds the item
    // still equipped stays silent.
    if (state == ButtonState::EQUIPPED && m_isShown && m_state != state) // not when the shop opens
        Riredara::Audio->PlayOneShotSFX(Sounds().menuNeutral);
    m_isShown = true;
    Show(state);
}

LectovaCosmeticButton::ButtonState LectovaCosmeticButton::FindState() const
{
    using enum ButtonState;
    const LectovaCosmeticManager& cosmetics = *LectovaCosmeticManager::Instance();
    const BaseBank& bank = *Riredara::GameCore->bank;
    // The order decides: a lock goes before ownership, ownership before the video, and only then
    // does the price count. At a price of 300, a balance of 250 gives COST_LOCKED_UNAFFORDABLE and
    // one of 300 COST_LOCKED.
    if (m_isLocked)
        return LOCKED;
    if (cosmetics.IsOwned(m_cosmeticData->clientID))
        return cosmetics.IsWorn(*m_cosmeticData) ? EQUIPPED : UNEQUIPPED;
    if (m_isRewardVideo)
        return RV_LOCKED;
    return bank.CanAfford(m_costAmount, bank.GetGameRewardCurrencyID()) ? COST_LOCKED : COST_LOCKED_UNAFFORDABLE;
}

void LectovaCosmeticButton::Show(ButtonState state)
{
    m_state = state;
    m_cost->SetText(std::to_string(m_costAmount));
    switch (state) {
    case ButtonState::LOCKED: m_animator->Play("Locked"); break;
    case ButtonState::RV_LOCKED: m_animator->Play("Locked_RV"); break;
    case ButtonState::COST_LOCKED: m_animator->Play("Locked_Price"); break;
    case ButtonState::COST_LOCKED_UNAFFORDABLE: m_animator->Play("Locked_Price_Unaffordable"); break;
    case ButtonState::UNEQUIPPED: m_animator->Play("Unequipped"); break;
    // Raised each time the equipped state is shown, also on opening and on a mere refresh. A
    // listener that configured the buttons again would lead back here.
    case ButtonState::EQUIPPED: m_animator->Play("Equipped"); GameplayEvents::CosmeticChanged.Raise();
    }
}

void LectovaCosmeticButton::OnButtonClicked()
{
    switch (m_state) {
    case ButtonState::LOCKED:
        Riredara::Audio->PlayOneShotSFX(Sounds().shortNegative);
        m_animator->Play("Locked_Tapped");
        break;
    case ButtonState::RV_LOCKED:
        Riredara::Audio->PlayOneShotSFX(Sounds().menuNeutral);
        // Nothing is unlocked yet; that waits for TakeReward.
        Tovalo::ShowRewardAd(AdLocations::Reward::SHOP_COSMETIC, {this, &LectovaCosmeticButton::TakeReward});
        break;
    case ButtonState::COST_LOCKED: Buy(); break;
    case ButtonState::COST_LOCKED_UNAFFORDABLE: {
        const BaseBank& bank = *Riredara::GameCore->bank;
        // Positive as long as the balance hasn't changed since the state was shown: a price of 300
        // and a balance of 250 leave 50.
        const std::int64_t missing = m_costAmount - bank.FetchCurrentMoney(bank.GetGameRewardCurrencyID());
        m_missing->SetText(Tovalo::GetLocalisedText("Shop.Missing", {std::to_string(missing)}));
        Riredara::Audio->PlayOneShotSFX(Sounds().moneylockedButton);
        m_animator->Play("Locked_Price_Unaffordable_Tapped");
        break;
    }
    case ButtonState::UNEQUIPPED: UnlockAndEquip(); break;
    case ButtonState::EQUIPPED: Riredara::Audio->PlayOneShotSFX(Sounds().menuNeutral); break;
    }
}

void LectovaCosmeticButton::Buy()
{
    // Stays alive to the end of the function, so that the unlocking, the payment and the equipping
    // fall within one step.
    const SaveDataManager::Step purchase;
    BaseBank& bank = *Riredara::GameCore->bank;
    // Asked again because the shown state may be older than the balance.
    if (!bank.CanAfford(m_costAmount, bank.GetGameRewardCurrencyID()))
        return;
    const std::string& clientID = m_cosmeticData->clientID;
    LectovaCosmeticManager::Instance()->UnlockCosmeticWithClientID(m_cosmeticData->category, clientID, false);
    bank.Purchase(m_costAmount, {}, bank.GetGameRewardCurrencyID());
    Riredara::Audio->PlayOneShotSFX(Sounds().moneyCollect);
    GameplayEvents::CosmeticPurchasedWithCoins.Raise(clientID);
    // Comes after the payment, so the refresh measures the other buttons against what is left, and
    // some may turn unaffordable.
    UnlockAndEquip();
}

void LectovaCosmeticButton::TakeReward()
{
    if (!LectovaCosmeticManager::Exist())
        return; // the game ends, and with it the film
    GameplayEvents::RVCosmeticUnlocked.Raise(m_cosmeticData->clientID);
    UnlockAndEquip();
    // Last, so that the save already holds the unlocked item; no step is opened here as it is in
    // Buy.
    Tovalo::Save();
}

// The film may have ended after the shop was left.
void LectovaCosmeticButton::UnlockAndEquip()
{
    // Runs whichever screen is up, so the item isn't lost. For one that is owned already, it is
    // this call that puts it on.
    LectovaCosmeticManager::Instance()->UnlockCosmeticWithClientID(m_cosmeticData->category, m_cosmeticData->clientID,
                                                                   true);
    // On any other screen the cast gives null and there is nothing to refresh. Otherwise the
    // buttons are brought up to date before the new item is shown off.
    if (auto* const shop = dynamic_cast<CosmeticSelectScreen*>(ScreenManager::Instance()->GetCurrentScreen())) {
        shop->ReConfigShopButtons();
        shop->ShowOff();
    }
}

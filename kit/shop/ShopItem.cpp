/*
 * Sells one product of the catalogue from a cell. Setup stores the product and calls the virtual
 * Init, in which the subclasses let their base go first. A press, or the last film of the video
 * button, leads through the network check to the market, and its answer comes back in
 * OnProductBought, which the subclasses also hand to their base first. An equippable item then
 * raises events, from which other cells and the record of worn items learn of it. The product is
 * held by pointer, so it must outlive the cell.
 */
#include "kit/shop/ShopItem.h"

#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "economy/MarketEvents.h"
#include "kit/shop/ServerShopEvents.h"
#include "kit/shop/ShopItemManager.h"
#include "platform/Network.h"
#include "progress/GameCoreEvents.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/Tovalo.h"

void RewardVideoButton::OnCreated()
{
    GameCoreEvents::MoneyValueChanged += {this, &RewardVideoButton::TakeMoneyChange};
}

void RewardVideoButton::Config(const Product& product, Callback<> purchase)
{
    m_product = &product;
    m_currencyCode = product.GetCostCurrency();
    m_purchase = std::move(purchase);
    UpdateText();
}

void RewardVideoButton::UpdateText()
{
    // With 2 in the purse and a cost of 5 this reads "2/5". The product is still null if the
    // button is enabled before Config.
    if (m_amount && m_product)
        m_amount->SetText(std::to_string(Riredara::GameCore->bank->FetchCurrentMoney(m_currencyCode)) + "/"
                          + std::to_string(m_product->GetCost()));
}

void RewardVideoButton::OnPress()
{
    if (m_product)
        Tovalo::ShowRewardAd(m_currencyCode, {this, &RewardVideoButton::OnVideoSuccess});
}

void RewardVideoButton::OnVideoSuccess()
{
    BaseBank& bank = *Riredara::GameCore->bank;
    bank.AddMoney(1, "none", "collect", m_currencyCode);
    Tovalo::Save(); // the next film may be watched tomorrow
    // At a cost of 5, the film that brings the purse from 4 to 5 buys at once; before that it only
    // adds to the purse. The callback is the cell's OnPurchasePressed, so this purchase needs the
    // network too.
    if (bank.CanAfford(m_product->GetCost(), m_currencyCode))
        m_purchase();
}

void ShopItem::Setup(const Product& product, const std::string& category)
{
    m_product = &product;
    m_category = category;
    Init();
}

void ShopItem::Init()
{
    if (m_nameText)
        m_nameText->SetText(m_product->name);
    if (!m_product->costs.empty()) {
        const std::string code = m_product->GetCostCurrency();
        const Currency* const currency = Riredara::TilbaMarket->GetCatalogue().GetCurrencyWithCode(code);
        if (m_currencyImage && currency)
            m_currencyImage->SetImageURL(currency->imageUrl);
        if (m_priceText)
            m_priceText->SetText(std::to_string(m_product->GetCost()));
        // The mark may stand anywhere in the currency's code. It decides which look UpdateVisuals
        // gives an item that the player can't afford.
        m_rv = code.find("_rv") != code.npos;
        if (m_rewardVideoButton)
            m_rewardVideoButton->Config(*m_product, {this, &ShopItem::OnPurchasePressed});
    }
    if (m_productImage)
        m_productImage->SetImageURL(m_product->imageUrl);
    if (m_notificationWidget)
        m_notificationWidget->SetCode(m_product->code);
}

void ShopItem::OnPurchasePressed()
{
    if (Network::IsReachable())
        BuyProduct();
    else
        Riredara::Core->ui->ShowInfoPopUp();
}

void ShopItem::BuyProduct()
{
    // The blocker is also the lock: while it is there, a second call, by press or by film, can't
    // send the same purchase twice.
    if (m_inputBlocker)
        return;
    m_inputBlocker = PopUpBase::ShowPopup<InputBlocker>("Prefabs/Popups/Popup-InputBlocker");
    Riredara::TilbaMarket->BuyProduct(m_product, {this, &ShopItem::OnProductBought});
}

void ShopItem::OnProductBought(const Product*, PurchaseResult)
{
    if (m_inputBlocker)
        m_inputBlocker->Close(false);
}

void ShopItemNonConsumable::Init()
{
    ShopItem::Init();
    const IMarketServer& market = *Riredara::TilbaMarket;
    const std::vector<std::string> codes = Sold().GetInventoryItemCodes();
    m_purchased = market.HasPurchasedProduct(Sold());
    // Only the first code counts, so a product that gives several items is represented by the
    // first of them.
    m_item = codes.empty() ? nullptr : market.GetCatalogue().GetInventoryItem(codes.front());
}

void ShopItemNonConsumable::OnProductBought(const Product* product, PurchaseResult result)
{
    ShopItem::OnProductBought(product, result);
    // A failed purchase doesn't take away what an earlier one has given.
    m_purchased |= result == PurchaseResult::SUCCESS;
}

void ShopItemEquippable::OnCreated()
{
    ServerShopEvents::ItemEquipped += {this, &ShopItemEquippable::TakeChange};
    MarketEvents::InventoryFetched += {this, &ShopItemEquippable::UpdateVisuals};
    GameCoreEvents::MoneyValueChanged += {this, &ShopItemEquippable::TakeMoneyChange};
}

void ShopItemEquippable::TakeMoneyChange(std::int64_t, const std::string&, std::int64_t)
{
    // The look of an owned item doesn't depend on the purse, so only the others are drawn again.
    if (!m_purchased)
        UpdateVisuals();
}

void ShopItemEquippable::Init()
{
    ShopItemNonConsumable::Init();
    // Replaces what the base has found: here owning the item counts, not having bought this
    // product. Without an item it is never owned.
    m_purchased = m_item && Riredara::TilbaMarket->PlayerOwnsInventoryItem(*m_item);
    UpdateVisuals();
}

void ShopItemEquippable::OnProductBought(const Product* product, PurchaseResult result)
{
    // The base has to set m_purchased first, because the events below lead to UpdateVisuals, which
    // reads it.
    ShopItemNonConsumable::OnProductBought(product, result);
    if (result != PurchaseResult::SUCCESS || !m_item)
        return UpdateVisuals();
    ServerShopEvents::ItemEquipped.Raise(*m_item, Category());
    ServerShopEvents::ItemPurchased.Raise(*m_item, Category());
}

void ShopItemEquippable::OnEquipPressed()
{
    if (m_item && m_purchased)
        ServerShopEvents::ItemEquipped.Raise(*m_item, Category());
}

void ShopItemEquippable::UpdateVisuals()
{
    // The cell can be enabled before Setup, when Sold() would follow a null pointer; the category
    // is still empty then.
    if (Category().empty() || !IsActive())
        return;
    const bool isWorn = Sold().clientID == ShopItemManager::Instance()->GetEquippedItem(Category());
    // The first match wins: an owned item that the player could also afford is "Equippable", not
    // "Purchasable".
    m_animatorHelper->Play(isWorn                                                ? "Equipped"
                               : m_purchased && m_item                           ? "Equippable"
                               : Riredara::TilbaMarket->CanAffordProduct(Sold()) ? "Purchasable"
                               : IsForVideos()                                   ? "RewardVideo"
                                                                                 : "CannotAfford");
}

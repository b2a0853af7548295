/*
 * Fills a shelf with cells for the products of its category, and a bar with purses for the listed
 * currencies. Both go through the catalogue once, when they start or are created, and don't follow
 * later changes of it.
 */
#include "kit/shop/ShopWidget.h"

#include "boot/Riredara.h"
#include "kit/shop/ShopItem.h"
#include "kit/shop/ShopItemManager.h"
#include "toolkit/widgets/CoinWidget.h"

#include <algorithm>

void ShopWidget::OnStarted()
{
    for (const Product* const product : Riredara::TilbaMarket->GetCatalogue().GetAllShopProducts(m_category, false))
        if (CanShow(*product))
            m_cell->Instantiate<ShopItem>(&*m_shopItemParent)->Setup(*product, m_category);
}

bool ShopWidget::CanShow(const Product& product) const
{
    const Catalogue& catalogue = Riredara::TilbaMarket->GetCatalogue();
    // Everything the product gives must be known: an item that the game can show, or else a
    // currency. One unknown code hides the whole product, while a product that gives nothing is
    // shown.
    return std::ranges::all_of(product.GetInventoryItemCodes(), [&](const std::string& code) {
        const InventoryItem* const item = catalogue.GetInventoryItem(code);
        return item ? ShopItemManager::Instance()->IsItemAvailable(m_category, item->clientID)
                    : catalogue.GetCurrencyWithCode(code) != nullptr;
    });
}

void CurrenciesWidget::OnCreated()
{
    for (const std::string& code : m_currencies) {
        const Currency* const currency = Riredara::TilbaMarket->GetCatalogue().GetCurrencyWithCode(code);
        if (!currency) {
            Debugger::Error("there is no currency \"" + code + "\"");
            // A wrong code costs only its own purse; the others still appear.
            continue;
        }
        SceneObject* const purse = m_currencyWidget->Instantiate(&*m_transform);
        purse->Get<CoinWidget>()->SetCurrencyID(code);
        if (auto* const image = purse->GetInChildren<ServerImage>())
            image->SetImageURL(currency->imageUrl);
    }
}

/*
 * Lights a badge on each product that is new and affordable, and a common one if there is any.
 * Widgets report themselves by event once they have their product's code, and the manager of the
 * same category collects them. Changes of money, purchases and a fetched inventory each lead to a
 * full new check.
 */
#include "kit/shop/ShopNotificationManager.h"

#include "boot/Riredara.h"
#include "economy/IMarketServer.h"
#include "economy/MarketEvents.h"
#include "kit/shop/ServerShopEvents.h"
#include "progress/GameCoreEvents.h"

void NotificationWidget::SetCode(const std::string& code)
{
    if (!m_code.empty())
        return Debugger::Error("code has already been set: " + m_code + " / " + code);
    // The code must be set before the event, because TakeWidget files the widget under it.
    m_code = code;
    ServerShopEvents::NotificationWidgetCreated.Raise(this, m_category);
}

void ShopNotificationManager::OnCreated()
{
    ServerShopEvents::NotificationWidgetCreated += {this, &ShopNotificationManager::TakeWidget};
    ServerShopEvents::ItemPurchased += {this, &ShopNotificationManager::TakePurchase};
    MarketEvents::InventoryFetched += {this, &ShopNotificationManager::Check};
    GameCoreEvents::MoneyValueChanged += {this, &ShopNotificationManager::TakeMoneyChange};
}

// The cells with the badges come in the first frame, too.
Routine ShopNotificationManager::CheckSoon()
{
    co_await NextFrame();
    Check();
}

void ShopNotificationManager::TakeWidget(NotificationWidget* widget, const std::string& category)
{
    if (category == m_category)
        m_widgets[widget->Code()] = widget;
}

void ShopNotificationManager::Check()
{
    const IMarketServer& market = *Riredara::TilbaMarket;
    bool isAny = false;
    for (const Product* const product : market.GetCatalogue().GetAllShopProducts(m_category, false)) {
        // Locked products are known by the client's id, while the badges below are found by the
        // product's code.
        const bool isNew = market.CanAffordProduct(*product) && !market.HasPurchasedProduct(*product)
            && !m_lockedProducts.contains(product->clientID);
        // Counts products without a badge of their own too, so the common one can be lit alone.
        isAny |= isNew;
        if (const auto badge = m_widgets.find(product->code); badge != m_widgets.end() && badge->second)
            badge->second->Owner()->SetActive(isNew);
    }
    if (m_notificationWidget)
        m_notificationWidget->Owner()->SetActive(isAny);
}

#pragma once

#include "engine/core/Event.h"

#include <string>

class NotificationWidget;
struct InventoryItem;

// What happens in the catalogue's shop, each with the code of its category.
struct ServerShopEvents {
    static inline Event<const InventoryItem&, const std::string&> ItemEquipped;
    static inline Event<const InventoryItem&, const std::string&> ItemPurchased;
    static inline Event<NotificationWidget*, const std::string&> NotificationWidgetCreated;
};

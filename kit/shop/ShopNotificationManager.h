#pragma once

#include "engine/scene/SceneObject.h"

#include <cstdint>
#include <map>
#include <set>
#include <string>

struct InventoryItem;

// A badge: the player can afford something new.
class NotificationWidget : public Component {
public:
    void SetCode(const std::string& code); // of its product, once
    const std::string& Code() const { return m_code; }

    void OnCreated() override { Owner()->SetActive(false); }

private:
    std::string m_category;

    std::string m_code;

    BOOST_DESCRIBE_CLASS(NotificationWidget, (Component), (), (), (m_category))
};

// Shows the badges of a category, and one for all of them.
class ShopNotificationManager : public Component {
public:
    void SetItemLocked(const std::string& itemCode) { m_lockedProducts.insert(itemCode); } // the client's id

    void OnCreated() override;
    void OnStarted() override { StartRoutine(CheckSoon()); }

private:
    void TakeWidget(NotificationWidget* widget, const std::string& category);
    void TakePurchase(const InventoryItem&, const std::string&) { Check(); }
    void TakeMoneyChange(std::int64_t, const std::string&, std::int64_t) { Check(); }
    Routine CheckSoon();
    void Check();

    std::string m_category;
    Ref<NotificationWidget> m_notificationWidget;

    std::map<std::string, Ref<NotificationWidget>> m_widgets; // by the code of the product
    std::set<std::string> m_lockedProducts;

    BOOST_DESCRIBE_CLASS(ShopNotificationManager, (Component), (), (), (m_category, m_notificationWidget))
};

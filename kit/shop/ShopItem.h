#pragma once

#include "economy/IMarketServer.h"
#include "engine/ui/Label.h"
#include "kit/shop/ServerImage.h"
#include "kit/shop/ShopNotificationManager.h"
#include "toolkit/popups/PopUpBase.h"
#include "toolkit/widgets/AnimatorHelper.h"

#include <cstdint>
#include <string>

// Covers the screen while something is bought.
class InputBlocker : public PopUpBase {
private:
    bool AllowHardBackButtonPress() const override { return false; }

    BOOST_DESCRIBE_CLASS(InputBlocker, (PopUpBase), (), (), ())
};

// Pays for a product with films: each is worth one of its currency, and the last one buys it.
class RewardVideoButton : public Component {
public:
    void Config(const Product& product, Callback<> purchase);
    void UpdateText();
    void OnPress();

    void OnCreated() override;
    void OnEnabled() override { UpdateText(); }

private:
    void OnVideoSuccess();
    void TakeMoneyChange(std::int64_t, const std::string&, std::int64_t) { UpdateText(); }

    Ref<Label> m_amount;

    std::string m_currencyCode;
    Callback<> m_purchase;
    const Product* m_product = nullptr; // of the catalogue

    BOOST_DESCRIBE_CLASS(RewardVideoButton, (Component), (OnPress), (), (m_amount))
};

// A product on the shelf, which can be bought again and again.
class ShopItem : public Component {
public:
    void Setup(const Product& product, const std::string& category);
    void OnPurchasePressed();
    void BuyProduct();

protected:
    virtual void Init();
    virtual void OnProductBought(const Product* product, PurchaseResult result);

    const Product& Sold() const { return *m_product; }
    const std::string& Category() const { return m_category; }
    bool IsForVideos() const { return m_rv; }

private:
    Ref<Label> m_nameText, m_priceText;
    Ref<ServerImage> m_productImage, m_currencyImage;
    Ref<NotificationWidget> m_notificationWidget;
    Ref<RewardVideoButton> m_rewardVideoButton;

    const Product* m_product = nullptr; // of the catalogue
    std::string m_category;
    Ref<InputBlocker> m_inputBlocker;
    bool m_rv = false;

    BOOST_DESCRIBE_CLASS(ShopItem, (Component), (OnPurchasePressed), (),
                         (m_nameText, m_priceText, m_productImage, m_currencyImage, m_notificationWidget,
                          m_rewardVideoButton))
};

// One that the player has for good.
class ShopItemNonConsumable : public ShopItem {
protected:
    void Init() override;
    void OnProductBought(const Product* product, PurchaseResult result) override;

    const InventoryItem* m_item = nullptr; // that it gives; null if it gives none
    bool m_purchased = false;

private:
    BOOST_DESCRIBE_CLASS(ShopItemNonConsumable, (ShopItem), (), (), ())
};

// One that can be worn, and is as soon as it was bought.
class ShopItemEquippable : public ShopItemNonConsumable {
public:
    void OnEquipPressed();
    void SetLocked() { m_animatorHelper->Play("Locked"); }

    void OnCreated() override;
    void OnEnabled() override { UpdateVisuals(); }

protected:
    void Init() override;
    void OnProductBought(const Product* product, PurchaseResult result) override;
    virtual void UpdateVisuals();

private:
    void TakeChange(const InventoryItem&, const std::string&) { UpdateVisuals(); }
    void TakeMoneyChange(std::int64_t, const std::string&, std::int64_t);

    Ref<AnimatorHelper> m_animatorHelper;

    BOOST_DESCRIBE_CLASS(ShopItemEquippable, (ShopItemNonConsumable), (OnEquipPressed), (), (m_animatorHelper))
};

#pragma once

#include "engine/content/Resource.h"
#include "engine/content/Template.h"

#include <string>
#include <vector>

struct Product;

// A shelf: everything of a category that the catalogue sells and this version of the game can show.
class ShopWidget : public Component {
public:
    void OnStarted() override;

private:
    bool CanShow(const Product& product) const;

    std::string m_category;
    Resource<Template> m_cell; // with a ShopItem
    Ref<SceneObject> m_shopItemParent;

    BOOST_DESCRIBE_CLASS(ShopWidget, (Component), (), (), (m_category, m_cell, m_shopItemParent))
};

// A purse for each currency.
class CurrenciesWidget : public Component {
public:
    void OnCreated() override;

private:
    Resource<Template> m_currencyWidget; // with a CoinWidget, and perhaps a ServerImage
    std::vector<std::string> m_currencies;
    Ref<SceneObject> m_transform; // they go below it

    BOOST_DESCRIBE_CLASS(CurrenciesWidget, (Component), (), (), (m_currencyWidget, m_currencies, m_transform))
};

#pragma once

#include "engine/ui/Selectable.h"
#include "screens/shop/ClassroomShopCategoryIndicator.h"
#include "screens/shop/CosmeticSelectScreen.h"

// Things for the classroom. First the player chooses one of its places; then the camera goes there, and shows what
// there is for it.
class ShopScreenClassroom : public CosmeticSelectScreen {
public:
    void OpenShop(CosmeticCategory category, bool wasFtueActive, bool isClassWaiting) override;
    void IndicatorPressed(ClassroomCosmeticType type);
    void OnPressedResetCosmetic();
    void OnClosePressed() override;
    void ReConfigShopButtons() override;

    void OnCreated() override;

private:
    using Ids = std::vector<std::string>;

    Routine PlayIndicators(bool areComing);
    void TakePurchase(const std::string& clientID) { Remember(m_coinPurchasedItems, clientID); }
    void TakeReward(const std::string& clientID) { Remember(m_rvWatchedItems, clientID); }
    void TakeChange() { m_anyShopChangesMade = true; }
    void Remember(Ids& visit, const std::string& clientID);
    void ReportVisit() const;

    std::vector<Ref<ClassroomShopCategoryIndicator>> m_categoryIndicators;
    float m_delayBetwenIndicatorAnimations = 0.05f; // seconds
    Ref<Label> m_title; // of the open place
    Ref<Selectable> m_resetButton;

    ClassroomCosmeticType m_currentCategory = ClassroomCosmeticType::NONE; // none: the player chooses
    RoutineHandle m_indicators;
    bool m_anyShopChangesMade = false;
    Ids m_coinPurchasedItems, m_rvWatchedItems, m_viewedClassroomCosmeticCategories;

    BOOST_DESCRIBE_CLASS(ShopScreenClassroom, (CosmeticSelectScreen), (OnPressedResetCosmetic), (),
                         (m_categoryIndicators, m_delayBetwenIndicatorAnimations, m_title, m_resetButton))
};

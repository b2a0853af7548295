#pragma once

#include "engine/script/Moves.h"
#include "engine/ui/Image.h"
#include "game/vocabulary/GameScreenManager.h"
#include "game/vocabulary/GameTypes.h"
#include "screens/home/FrontButton.h"
#include "toolkit/widgets/AnimatorHelper.h"

// Leads to the shop of one category. It shows what is worn, and whether something new can be had; and on one evening a
// hand leads the player there for the first time.
class OpenCosmeticShopButton : public FrontButton, public Playable {
public:
    void Config();
    void OpenShop();

    void OnCreated() override;
    void OfferMoves(Moves& moves) const override;

private:
    void UpdateVisuals();
    void TakeMoney(std::int64_t balance, const std::string& currencyID, std::int64_t difference);
    void TakeOutfit(const std::string& clientID, const std::string& inventoryID);
    void TryShowForcedFTUEOnHomeScreen();
    bool IsHandDue() const;
    Routine ShowHand();
    void Open();

    Ref<Image> m_cosmeticIcon;
    Ref<Graphic> m_cosmeticBackground, m_cosmeticBackgroundGradient;
    Ref<SceneObject> m_notificationIcon;
    CosmeticCategory m_category = CosmeticCategory::TEACHER;
    Ref<AnimatorHelper> m_ftueHand;
    Ref<SceneObject> m_bgBlocker;
    bool m_ftueHandOnLeft = false;

    BOOST_DESCRIBE_CLASS(OpenCosmeticShopButton, (FrontButton), (OpenShop), (),
                         (m_cosmeticIcon, m_cosmeticBackground, m_cosmeticBackgroundGradient, m_notificationIcon,
                          m_category, m_ftueHand, m_bgBlocker, m_ftueHandOnLeft))
};

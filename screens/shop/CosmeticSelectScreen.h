#pragma once

#include "engine/script/Moves.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/stage/CameraManager.h"
#include "game/vocabulary/GameTypes.h"
#include "screens/shop/LectovaCosmeticButton.h"
#include "toolkit/screens/Screen.h"

#include <vector>

// A shop: a grid with all that there is for somebody, and the one who wears it. Whoever shows it opens it at once, and
// the player goes back to where he came from.
class CosmeticSelectScreen : public Screen, public Playable {
public:
    virtual void OpenShop(CosmeticCategory category, bool wasFtueActive, bool isClassWaiting);
    virtual void OnClosePressed();
    virtual void ReConfigShopButtons();
    virtual void ShowOff() { } // something new is worn

    void OfferMoves(Moves& moves) const override; // buys what can be bought, and then leaves soon

protected:
    using Shelf = LectovaCosmeticManager::Shelf;

    void CloseShop();
    void GoBack(); // from where the shop was opened
    void RepopulateShopCosmeticsForCurrentCategory(const Shelf& shelf);

    CosmeticCategory m_cosmeticCategory = CosmeticCategory::TEACHER;

private:
    Resource<Template> m_cosmeticButtonTemplate;
    Ref<SceneObject> m_cosmeticButtonsContainer;

    std::vector<Ref<LectovaCosmeticButton>> m_cosmeticButtons;
    CameraManager::GameplayCameras m_previousCamera = CameraManager::GameplayCameras::Home;
    bool m_isClassWaiting = false; // behind the start screen that the shop has replaced

    BOOST_DESCRIBE_CLASS(CosmeticSelectScreen, (Screen), (OnClosePressed), (),
                         (m_cosmeticButtonTemplate, m_cosmeticButtonsContainer))
};

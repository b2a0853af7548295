/*
 * Runs what the shops have in common: opening, filling the grid with one button for each cosmetic
 * on the shelf, refreshing the buttons and going back. OpenShop stores the category, the camera
 * and whether a class is waiting; RepopulateShopCosmeticsForCurrentCategory needs that category,
 * and GoBack the other two. The buttons work out their own state in Config, so ReConfigShopButtons
 * is enough after a purchase. OfferMoves suggests moves from the same states.
 */
#include "screens/shop/CosmeticSelectScreen.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/animation/Tween.h"
#include "engine/script/ScriptCommands.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollView.h"
#include "game/day/MiniGameManager.h"
#include "game/stage/PopUpTransition.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "settings/SettingsDocument.h"

namespace {

constexpr float SecondTap = 0.5f; // seconds after the first at the most

} // namespace

void CosmeticSelectScreen::OpenShop(CosmeticCategory category, bool wasFtueActive, bool isClassWaiting)
{
    m_cosmeticCategory = category;
    m_isClassWaiting = isClassWaiting;
    // Taken before the event goes out, so that a listener who changes the camera can't alter where
    // GoBack leads.
    m_previousCamera = CameraManager::Instance()->CurrentCamera();
    GameplayEvents::OnShopOpened.Raise(category, wasFtueActive);
    // A second tap on the button that led here buys nothing.
    const Ref<CanvasGroup> cells = m_cosmeticButtonsContainer->Get<CanvasGroup>();
    cells->SetBlocksPointer(false);
    // The lambda holds its own reference, since the local one is gone when the delay ends.
    Tween::Delay(Owner(), SecondTap).Then([cells] { cells->SetBlocksPointer(true); });
}

void CosmeticSelectScreen::OnClosePressed()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().menuNeutral);
}

void CosmeticSelectScreen::CloseShop()
{
    GameplayEvents::OnShopClosed.Raise(m_cosmeticCategory);
}

void CosmeticSelectScreen::GoBack()
{
    // A waiting class is resumed through the reset behind a transition; neither the camera nor the
    // home screen is restored then.
    if (m_isClassWaiting) {
        PopUpTransition::Show({MiniGameManager::Instance(), &MiniGameManager::Reset});
        return;
    }
    CameraManager::Instance()->ActivateCamera(m_previousCamera);
    GameScreenManager::ReplaceScreen(GameScreenManager::HOME_SCREEN);
}

void CosmeticSelectScreen::RepopulateShopCosmeticsForCurrentCategory(const Shelf& shelf)
{
    // An empty shelf alone is no error; it is reported only if the settings list nothing for the
    // category either.
    if (shelf.empty() && LectovaCosmeticManager::ItemsOf(*SettingsDocument<ShopSettings>(), m_cosmeticCategory).empty())
        Debugger::Error("Shop item order is null for category: " + NameOf(m_cosmeticCategory));
    m_cosmeticButtonsContainer->SetActive(false); // comes in anew
    // This relies on DestroyNow taking the child out of the list at once, or the loop would never
    // end.
    while (!m_cosmeticButtonsContainer->Children().empty())
        m_cosmeticButtonsContainer->Children().front()->DestroyNow();
    m_cosmeticButtons.clear();
    for (const LectovaCosmeticData* const cosmetic : shelf) {
        SceneObject* const button = m_cosmeticButtonTemplate->Instantiate(m_cosmeticButtonsContainer.Get());
        button->SetName(cosmetic->clientID);
        m_cosmeticButtons.emplace_back(button->Get<LectovaCosmeticButton>());
        // The data has to be there before ReConfigShopButtons below, because Config reads it
        // without a check.
        m_cosmeticButtons.back()->AssignDataScriptables(*cosmetic);
    }
    m_cosmeticButtonsContainer->SetActive(true);
    ReConfigShopButtons();
}

void CosmeticSelectScreen::OfferMoves(Moves& moves) const
{
    constexpr int Weight = 4; // more likely than any of the others
    // Weight is given by repetition: the same tap is offered four times.
    const auto tap = [&moves](const SceneObject& object) {
        for (int i = 0; i < Weight; ++i)
            moves.Tap(object);
    };
    bool isAnyForSale = false;
    for (const auto& button : m_cosmeticButtons) {
        // COST_LOCKED means that the money is enough, so things that are too dear, locked or
        // behind a video are passed over.
        if (!moves.WantsNewThing() || button->State() != LectovaCosmeticButton::ButtonState::COST_LOCKED)
            continue;
        isAnyForSale = true;
        const SceneObject& cell = *button->Owner();
        tap(cell);
        const ScrollView* const list = cell.GetInParents<ScrollView>();
        if (list && !CanBeTouched(cell)) {
            // For a cell below the list's own point the stroke goes from 0.3 up to 0.7 and pulls
            // the lower rows into view; for one above it goes the other way.
            const bool isBelow = PointOnScreen(cell).y < PointOnScreen(*list->Owner()).y;
            moves.Draw(*list->Owner(), {{{0.5f, isBelow ? 0.3f : 0.7f}, {0.5f, isBelow ? 0.7f : 0.3f}}});
        }
    }
    if (!moves.WantsNewThing())
        moves.Avoid("Face"); // of any thing
    // Also the way out when no new thing is wanted, since the loop then skips every button.
    if (!isAnyForSale)
        tap(*Owner()->Find("Back"));
}

void CosmeticSelectScreen::ReConfigShopButtons()
{
    for (const auto& button : m_cosmeticButtons)
        button->Config();
}

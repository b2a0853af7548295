#include "screens/home/HomeScreen.h"

#include "analytics/store/RatingsManager.h"
#include "boot/Riredara.h"
#include "game/cosmetics/CosmeticButton.h"
#include "game/cosmetics/CosmeticManager.h"
#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/stage/CameraManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "screens/home/BeginClass.h"
#include "screens/home/ChristmasCosmeticRewardPopUp.h"
#include "toolkit/Tovalo.h"

#include <algorithm>

namespace {

bool HasSomething(const SceneObject& place)
{
    return std::ranges::any_of(place.Children(), [](const SceneObject* child) { return child->IsActiveSelf(); });
}

} // namespace

void HomeScreen::OnStarted()
{
    // A button that isn't there yet leaves no gap; one that is only taken out for a while does, or the others would
    // jump.
    for (SceneObject* const place : m_menu->Children())
        place->SetActive(HasSomething(*place));
    m_miniGameUnlock->Owner()->SetActive(false);
    m_spinWheel->Owner()->SetActive(false);
    ReConfigNewMiniGameUnlockButton();
    ReconfigShopButtons();
    GameplayEvents::OnHomeScreenActive.Raise();
    Riredara::Rating->TryShowRatingsPopUp();
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher()) {
        if (teacher->Owner()->IsActive() && !teacher->IsWalkingOff())
            teacher->PlayRandomIdleStandAnimation();
        else
            teacher->Come();
    }
    m_playButtonText->SetText(Tovalo::GetLocalisedText(
        "StartScreen.TapToStartLevel", {std::to_string(GameLevelManager::Instance()->GetLevelNumber() + 1)}));
    ChristmasCosmeticRewardPopUp::ShowIfDue();
}

void HomeScreen::Config(bool loadLevelSelect)
{
    if (!loadLevelSelect)
        return;
    CameraManager::Instance()->ActivateCamera(CameraManager::GameplayCameras::Home);
    GameplayEvents::ToggleClassroomCosmetics.Raise(true, {});
}

// Whoever has shown the screen, and whatever was opened from it since: without a lesson there is nothing to begin.
void HomeScreen::StartGame()
{
    if (MiniGameManager::Instance()->GoOnFromHome())
        return;
    if (DifficultyManager::Instance()->HasSelectedCatagory())
        BeginClass();
    else
        BeginLessonChoice();
}

void HomeScreen::HandleMiniGameUnlockSequence(MiniGameTypes won)
{
    m_spinWheel->Owner()->SetActive(true);
    m_spinWheel->Owner()->SetSiblingIndex(-1); // over a shop's button, too, if the player was faster than its hand
    m_spinWheel->ConfigAndSpinWheel(won, {this, &HomeScreen::ReConfigNewMiniGameUnlockButton});
}

void HomeScreen::ReconfigShopButtons()
{
    for (const auto& button : {m_teacherShopButton, m_studentShopButton, m_classroomShopButton})
        if (button->IsActive()) // none before its day
            button->Config();
}

void HomeScreen::UpdateCosmeticButton()
{
    if (CosmeticManager::Instance()->NumberOfUnlocks() > CosmeticButton::MIN_NUM_UNLOCKS)
        m_swapButtonUI->SetActive(true);
}

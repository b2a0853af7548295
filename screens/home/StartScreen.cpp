/*
 * Prepares the screen shown before a class. At its start it may ask for a rating and sets up or
 * hides the cosmetic buttons. Title and hint depend on the mini-game handed in from outside, and
 * the start button only calls BeginClass.
 */
#include "screens/home/StartScreen.h"

#include "analytics/store/RatingsManager.h"
#include "boot/Riredara.h"
#include "game/day/GameLevelManager.h"
#include "game/records/GameAssets.h"
#include "game/startup/GameplaySessionTracker.h"
#include "screens/home/BeginClass.h"
#include "toolkit/Tovalo.h"

void StartScreen::OnStarted()
{
    Riredara::Rating->TryShowRatingsPopUp();
    for (const auto& button : m_cosmeticButtons)
        if (!GameplaySessionTracker::HasRebooted())
            button->Owner()->SetActive(false);
        else if (button->IsActive()) { // none before its day
            button->Config();
            GameLevelManager::Instance()->TryRemovePips(); // it stands where they do
        }
}

void StartScreen::OverrideTitleText(MiniGameTypes miniGame)
{
    m_descriptiveText->SetValue("DescriptiveText.TapToStart");
    if (miniGame == MiniGameTypes::PENCIL_SHARPENING)
        m_descriptiveText->HideText();
    // A mini-game without a title of its own leaves the label as it is.
    if (const std::string& title = MiniGameData::Instance().Of(miniGame).titleKey; !title.empty())
        m_title->SetText(Tovalo::GetLocalisedText(title));
}

void StartScreen::StartGame()
{
    BeginClass();
}

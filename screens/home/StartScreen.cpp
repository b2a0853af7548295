#include "screens/home/StartScreen.h"

#include "analytics/store/RatingsManager.h"
#include "boot/LocalisationKeys.h"
#include "boot/Riredara.h"
#include "game/startup/GameplaySessionTracker.h"
#include "screens/home/BeginClass.h"
#include "toolkit/Tovalo.h"

namespace {

// Null for a class that goes without a title of its own.
const char* TitleOf(MiniGameTypes miniGame)
{
    switch (miniGame) {
    case MiniGameTypes::ASK_THE_CLASS: return LocalisationKeys::StartScreen_AskTheClass;
    case MiniGameTypes::MARKING_TEXT:
    case MiniGameTypes::MARKING_MISSING_TEXT:
    case MiniGameTypes::MARKING_IMAGE_TEXT:
    case MiniGameTypes::MARKING_DRAWING:
    case MiniGameTypes::MARKING_ARTSANDCRAFT: return LocalisationKeys::StartScreen_Marking;
    case MiniGameTypes::CHEATING: return LocalisationKeys::StartScreen_Cheating;
    case MiniGameTypes::CLEAN_BLACKBOARD: return LocalisationKeys::StartScreen_CleanTheBoard;
    case MiniGameTypes::BREAK_UP_FIGHT: return LocalisationKeys::StartScreen_BreakItUp;
    case MiniGameTypes::HALL_MONITOR: return LocalisationKeys::StartScreen_MonitorTheHalls;
    case MiniGameTypes::BODY_SCAN: return LocalisationKeys::StartScreen_BodyScanner;
    case MiniGameTypes::PENCIL_SHARPENING:
    case MiniGameTypes::PUNISHING:
    case MiniGameTypes::COUNT: break;
    }
    return nullptr;
}

} // namespace

void StartScreen::OnStarted()
{
    Riredara::Rating->TryShowRatingsPopUp();
    for (const auto& button : m_cosmeticButtons)
        if (!GameplaySessionTracker::HasRebooted())
            button->Owner()->SetActive(false);
        else if (button->IsActive()) // none before its day
            button->Config();
}

void StartScreen::OverrideTitleText(MiniGameTypes miniGame)
{
    m_descriptiveText->SetValue("DescriptiveText.TapToStart");
    if (miniGame == MiniGameTypes::PENCIL_SHARPENING)
        m_descriptiveText->HideText();
    if (const char* const title = TitleOf(miniGame))
        m_title->SetText(Tovalo::GetLocalisedText(title));
}

void StartScreen::StartGame()
{
    BeginClass();
}

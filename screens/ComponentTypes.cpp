#include "screens/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "screens/ArtsAndCraftUI.h"
#include "screens/AskTheClassUI.h"
#include "screens/BackgroundDoodles.h"
#include "screens/BreakUpFightUIGroup.h"
#include "screens/CharacterSelectScreen.h"
#include "screens/CheatingUIGroup.h"
#include "screens/CleanBlackboardUIGroup.h"
#include "screens/CoinsFly.h"
#include "screens/GameOverScreen.h"
#include "screens/GameScreen.h"
#include "screens/HallMonitorUIGroup.h"
#include "screens/HomeScreen.h"
#include "screens/HomeScreenUIHandler.h"
#include "screens/HudFeedback.h"
#include "screens/HudHint.h"
#include "screens/InfoButton.h"
#include "screens/InfoContentWidget.h"
#include "screens/LevelCompleteScreen.h"
#include "screens/LevelSelectScreen.h"
#include "screens/MicroGameUI.h"
#include "screens/MiniGameUnlock.h"
#include "screens/NewMiniGameUnlockButton.h"
#include "screens/PencilSharpeningUI.h"
#include "screens/PopUpGameInfo.h"
#include "screens/PunishmentUIGroup.h"
#include "screens/ScannerUIGroup.h"
#include "screens/SettingsButton.h"
#include "screens/SettingsPopUp.h"
#include "screens/ShopScreenCharacters.h"
#include "screens/ShopScreenClassroom.h"
#include "screens/SpinWheel.h"
#include "screens/SpinWheelSegment.h"
#include "screens/Star.h"
#include "screens/StartScreen.h"

void ListScreenComponents()
{
    ListComponents<ArtsAndCraftUI>();
    ListComponents<AskTheClassUI>();
    ListComponents<BackgroundDoodles>();
    ListComponents<BreakUpFightUIGroup>();
    ListComponents<CharacterSelectScreen>();
    ListComponents<CheatingUIGroup>();
    ListComponents<CleanBlackboardUIGroup>();
    ListComponents<ClassroomShopCategoryIndicator>();
    ListComponents<CoinsFly>();
    ListComponents<CraftModelFeedbackText>();
    ListComponents<DecisionFeedback>();
    ListComponents<DescriptiveTextWidget>();
    ListComponents<GameOverScreen>();
    ListComponents<GameScreen>();
    ListComponents<HallMonitorUIGroup>();
    ListComponents<HomeScreen>();
    ListComponents<HomeScreenUIHandler>();
    ListComponents<HomeTab>();
    ListComponents<HudHint>();
    ListComponents<InfoButton>();
    ListComponents<InfoContentWidget>();
    ListComponents<LevelCompleteScreen>();
    ListComponents<LevelSelectScreen>();
    ListComponents<LectovaCosmeticButton>();
    ListComponents<MicroGameUI>();
    ListComponents<MiniGameUnlock>();
    ListComponents<NewMiniGameUnlockButton>();
    ListComponents<OpenCosmeticShopButton>();
    ListComponents<PencilSharpeningFeedback>();
    ListComponents<PencilSharpeningFTUE>();
    ListComponents<PopUpGameInfo>();
    ListComponents<PopupElement>();
    ListComponents<PieProgressIcon>();
    ListComponents<PunishmentDecisionButtons>();
    ListComponents<PunishmentHangStudentGroup>();
    ListComponents<PunishmentPieThrowGroup>();
    ListComponents<PunishmentProgressBar>();
    ListComponents<PunishmentSlimeGroup>();
    ListComponents<PunishmentTrapdoorButtons>();
    ListComponents<PunishmentTrapdoorGroup>();
    ListComponents<PunishmentUIGroup>();
    ListComponents<TrapdoorButton>();
    ListComponents<ScannerButtonsPopupElement, XRayPopupElement, ItemFoundPopupElement, FoundObjectPopupElement>();
    ListComponents<DecisionPopupElement, ProgressPopupElement, HostageCountdownPopupElement>();
    ListComponents<ScannerUIGroup>();
    ListComponents<SettingsButton>();
    ListComponents<SettingsPopUp>();
    ListComponents<ShopScreenCharacters, ShopScreenClassroom>();
    ListComponents<Star>();
    ListComponents<SpinWheel>();
    ListComponents<SpinWheelSegment>();
    ListComponents<StartScreen>();
    ListComponents<StudentInfoPanel>();
    ListComponents<VideoEarningsButtons>();
}

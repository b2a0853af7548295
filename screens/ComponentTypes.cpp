#include "screens/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "screens/ArtsAndCraftUI.h"
#include "screens/AskTheClassUI.h"
#include "screens/BackgroundDoodles.h"
#include "screens/BreakUpFightUIGroup.h"
#include "screens/CharacterSelectScreen.h"
#include "screens/CheatingUIGroup.h"
#include "screens/ChristmasCosmeticRewardPopUp.h"
#include "screens/CleanBlackboardUIGroup.h"
#include "screens/CoinsFly.h"
#include "screens/DoubleCoinsBadge.h"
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
#include "screens/PopOutCharacterSpawner.h"
#include "screens/PopUpGameInfo.h"
#include "screens/PunishmentUIGroup.h"
#include "screens/results/EarningsQTE.h"
#include "screens/results/LeaderboardScreen.h"
#include "screens/results/PopUpProgressReward.h"
#include "screens/results/PopUpQTELastChance.h"
#include "screens/results/ProgressRewardAudio.h"
#include "screens/results/ProgressRewardRecolour.h"
#include "screens/ScannerUIGroup.h"
#include "screens/SettingsButton.h"
#include "screens/SettingsPopUp.h"
#include "screens/ShopScreenCharacters.h"
#include "screens/ShopScreenClassroom.h"
#include "screens/SpinWheel.h"
#include "screens/SpinWheelSegment.h"
#include "screens/Star.h"
#include "screens/StartScreen.h"
#include "screens/toolbar/LockedPopUp.h"
#include "screens/toolbar/SelectionRect.h"
#include "screens/toolbar/SubScreenManager.h"
#include "screens/toolbar/TabNotification.h"
#include "screens/toolbar/TabToolbar.h"
#include "screens/toolbar/TabToolbarSwipeDetector.h"

void ListScreenComponents()
{
    ListComponents<ArtsAndCraftUI>();
    ListComponents<AskTheClassUI>();
    ListComponents<BackgroundDoodles>();
    ListComponents<BreakUpFightUIGroup>();
    ListComponents<CharacterSelectScreen>();
    ListComponents<CheatingUIGroup>();
    ListComponents<ChestRewardItem>();
    ListComponents<ChristmasCosmeticRewardPopUp>();
    ListComponents<CleanBlackboardUIGroup>();
    ListComponents<ClassroomShopCategoryIndicator>();
    ListComponents<CoinsFly>();
    ListComponents<CraftModelFeedbackText>();
    ListComponents<DecisionFeedback>();
    ListComponents<DescriptiveTextWidget>();
    ListComponents<DoubleCoinsBadge>();
    ListComponents<EarningsQTE>();
    ListComponents<GameOverScreen>();
    ListComponents<GameScreen>();
    ListComponents<HallMonitorUIGroup>();
    ListComponents<HomeScreen>();
    ListComponents<HomeScreenUIHandler>();
    ListComponents<HomeTab>();
    ListComponents<HudHint>();
    ListComponents<InfoButton>();
    ListComponents<InfoContentWidget>();
    ListComponents<LeaderboardCell>();
    ListComponents<LeaderboardScreen>();
    ListComponents<LeaderboardWidget>();
    ListComponents<LectovaPopUpProgressReward>();
    ListComponents<LevelCompleteScreen>();
    ListComponents<LevelSelectScreen>();
    ListComponents<LectovaCosmeticButton>();
    ListComponents<LockedPopUp>();
    ListComponents<LockTabUntilDay>();
    ListComponents<MicroGameUI>();
    ListComponents<MiniGameUnlock>();
    ListComponents<NewMiniGameUnlockButton>();
    ListComponents<OpenCosmeticShopButton>();
    ListComponents<PencilSharpeningFeedback>();
    ListComponents<PencilSharpeningFTUE>();
    ListComponents<PopOutCharacterSpawner>();
    ListComponents<PopUpChestReward>();
    ListComponents<PopUpGameInfo>();
    ListComponents<PopupElement>();
    ListComponents<PieProgressIcon>();
    ListComponents<PopUpProgressReward>();
    ListComponents<PopUpQTELastChance>();
    ListComponents<ProgressRewardAudio>();
    ListComponents<ProgressRewardItem>();
    ListComponents<ProgressRewardManager>();
    ListComponents<ProgressRewardRecolour>();
    ListComponents<PunishmentDecisionButtons>();
    ListComponents<PunishmentHangStudentGroup>();
    ListComponents<PunishmentPieThrowGroup>();
    ListComponents<PunishmentProgressBar>();
    ListComponents<PunishmentSlimeGroup>();
    ListComponents<PunishmentTrapdoorButtons>();
    ListComponents<PunishmentTrapdoorGroup>();
    ListComponents<PunishmentUIGroup>();
    ListComponents<SelectionRect>();
    ListComponents<SubScreenManager>();
    ListComponents<TabNotification>();
    ListComponents<TabToolbar>();
    ListComponents<TabToolbarButton>();
    ListComponents<TabToolbarSwipeDetector>();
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

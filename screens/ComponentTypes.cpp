/*
 * Names the component classes of the screens to ListComponents, one call after another, without
 * conditions or results. The classes are passed as template arguments, so each must be declared by
 * one of the headers above. A new screen component needs both its header and a call here.
 */
#include "screens/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "screens/home/BackgroundDoodles.h"
#include "screens/home/ChristmasCosmeticRewardPopUp.h"
#include "screens/home/DoubleCoinsBadge.h"
#include "screens/home/HomeScreen.h"
#include "screens/home/HomeScreenUIHandler.h"
#include "screens/home/NewMiniGameUnlockButton.h"
#include "screens/home/PopOutCharacterSpawner.h"
#include "screens/home/SettingsButton.h"
#include "screens/home/SettingsPopUp.h"
#include "screens/home/StartScreen.h"
#include "screens/results/CoinsFly.h"
#include "screens/results/EarningsQTE.h"
#include "screens/results/GameOverScreen.h"
#include "screens/results/LeaderboardScreen.h"
#include "screens/results/LevelCompleteScreen.h"
#include "screens/results/PopUpProgressReward.h"
#include "screens/results/PopUpQTELastChance.h"
#include "screens/results/ProgressRewardAudio.h"
#include "screens/results/ProgressRewardRecolour.h"
#include "screens/results/Star.h"
#include "screens/shop/ShopScreenCharacters.h"
#include "screens/shop/ShopScreenClassroom.h"
#include "screens/toolbar/LockedPopUp.h"
#include "screens/toolbar/SelectionRect.h"
#include "screens/toolbar/SubScreenManager.h"
#include "screens/toolbar/TabNotification.h"
#include "screens/toolbar/TabToolbar.h"
#include "screens/toolbar/TabToolbarSwipeDetector.h"
#include "screens/unlock/MiniGameUnlock.h"
#include "screens/unlock/SpinWheel.h"
#include "screens/unlock/SpinWheelSegment.h"

void ListScreenComponents()
{
    ListComponents<BackgroundDoodles>();
    // Not every class has a header of its own name above: this one, like HomeTab or
    // LeaderboardCell, comes in through another, so an include that seems unneeded may still be
    // required.
    ListComponents<ChestRewardItem>();
    ListComponents<ChristmasCosmeticRewardPopUp>();
    ListComponents<ClassroomShopCategoryIndicator>();
    ListComponents<CoinsFly>();
    ListComponents<DoubleCoinsBadge>();
    ListComponents<EarningsQTE>();
    ListComponents<GameOverScreen>();
    ListComponents<HomeScreen>();
    ListComponents<HomeScreenUIHandler>();
    ListComponents<HomeTab>();
    ListComponents<LeaderboardCell>();
    ListComponents<LeaderboardScreen>();
    ListComponents<LeaderboardWidget>();
    ListComponents<LectovaPopUpProgressReward>();
    ListComponents<LevelCompleteScreen>();
    // The order is only roughly alphabetical, here and further down, where SettingsButton follows
    // the tabs. Search the whole list before adding a class.
    ListComponents<LectovaCosmeticButton>();
    ListComponents<LockedPopUp>();
    ListComponents<LockTabUntilDay>();
    ListComponents<MiniGameUnlock>();
    ListComponents<NewMiniGameUnlockButton>();
    ListComponents<OpenCosmeticShopButton>();
    ListComponents<PopOutCharacterSpawner>();
    ListComponents<PopUpChestReward>();
    ListComponents<PopUpProgressReward>();
    ListComponents<PopUpQTELastChance>();
    // One call can take several classes. Both belong to the audio of progress rewards, and a
    // search for a single class must look inside such pairs too.
    ListComponents<ProgressRewardAudio, ProgressRewardItemAudio>();
    ListComponents<ProgressRewardItem>();
    ListComponents<ProgressRewardManager>();
    ListComponents<ProgressRewardRecolour>();
    ListComponents<SelectionRect>();
    ListComponents<SubScreenManager>();
    ListComponents<TabNotification>();
    ListComponents<TabToolbar>();
    ListComponents<TabToolbarButton>();
    ListComponents<TabToolbarSwipeDetector>();
    ListComponents<SettingsButton>();
    ListComponents<SettingsPopUp>();
    // The second call with two classes, the character and classroom shops; their headers are
    // included separately above.
    ListComponents<ShopScreenCharacters, ShopScreenClassroom>();
    ListComponents<Star>();
    ListComponents<SpinWheel>();
    ListComponents<SpinWheelSegment>();
    ListComponents<StartScreen>();
    // Also without a header of its own name above, so its declaration depends on what the included
    // ones bring along.
    ListComponents<VideoEarningsButtons>();
}

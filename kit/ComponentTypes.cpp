/*
 * Lists the kit's component classes with ListComponents, one call for each class, in three groups:
 * progress, drawing and the shop. ListAllComponents calls this last, after the other rooms. A
 * component class added to the kit needs its own line here before templates can use it.
 */
#include "kit/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "kit/drawing/DrawingDesk.h"
#include "kit/drawing/GuessingGame.h"
#include "kit/progress/ExperienceWidget.h"
#include "kit/progress/OfflineEarningsPopUp.h"
#include "kit/progress/RankingWidget.h"
#include "kit/progress/ResourcesWidget.h"
#include "kit/progress/ScoreWidget.h"
#include "kit/progress/SimplePaletteManager.h"
#include "kit/progress/TimerWidget.h"
#include "kit/progress/TryShowAmbientAd.h"
#include "kit/progress/UpgradeButton.h"
#include "kit/progress/UpgradeManager.h"
#include "kit/shop/ShopItem.h"
#include "kit/shop/ShopItemManager.h"
#include "kit/shop/ShopWidget.h"

// Each group is in alphabetical order, letter case aside, which makes a missing class easy to
// spot: DrawingDesk stands before DrawStringData because "i" comes before "s".
void ListKitComponents()
{
    // Progress
    ListComponents<Experience>();
    ListComponents<ExperienceManager>();
    ListComponents<ExperienceWidget>();
    ListComponents<InGameRVOfferedAnalyticsButton>();
    ListComponents<OfflineEarningsPopUp>();
    ListComponents<RankedPlayer>();
    ListComponents<RankingCell>();
    ListComponents<RankingWidget>();
    ListComponents<RealTimeRankingWidget>();
    ListComponents<ResourcesWidget>();
    ListComponents<ScoreWidget>();
    ListComponents<SimplePaletteManager>();
    ListComponents<TimerWidget>();
    ListComponents<TryShowAmbientAd>();
    ListComponents<UpgradeButton>();
    ListComponents<UpgradeButtonGroup>();
    ListComponents<UpgradeList>();

    // Drawing
    ListComponents<AutoDrawingPlayer>();
    ListComponents<DrawingArea>();
    ListComponents<DrawingDesk>();
    // Listed because it is a Component, whatever its name suggests; it draws the strokes of a text
    // in one go.
    ListComponents<DrawStringData>();
    ListComponents<GuessingGame>();
    ListComponents<GuessSupplier>();
    ListComponents<InkoraWordsManager>();
    // AutoDrawingPlayer and DrawStringData both instantiate their line templates as an InkStroke,
    // so content has to know this class for either to draw.
    ListComponents<InkStroke>();
    ListComponents<Ribbon>();
    ListComponents<RobotGuesser>();
    ListComponents<WordsManager>();

    // The catalogue's shop
    ListComponents<CurrenciesWidget>();
    ListComponents<EquippableItem>();
    ListComponents<EquippableItemManager>();
    ListComponents<InputBlocker>();
    ListComponents<NotificationWidget>();
    ListComponents<RewardVideoButton>();
    ListComponents<ServerImage>();
    ListComponents<ShopItem>();
    ListComponents<ShopItemEquippable>();
    ListComponents<ShopItemManager>();
    ListComponents<ShopItemNonConsumable>();
    ListComponents<ShopNotificationManager>();
    ListComponents<ShopWidget>();
}

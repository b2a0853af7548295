/*
 * Keeps the button for the next class in step with what the player can have, and sells it to him.
 * Each update puts the button back in its row, works out price and availability, and brings it to
 * the front again if nothing else leads the player. A purchase hands the class to the home
 * screen's wheel, which has the button configured anew through a callback. The price found by the
 * last check is the one that a press pays.
 */
#include "screens/home/NewMiniGameUnlockButton.h"

#include "boot/AudioAccess.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "game/analytics/GameAnalytics.h"
#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "game/records/GameBuckets.h"
#include "game/records/GameDocuments.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "screens/home/HomeScreen.h"
#include "settings/PlayableSettings.h"
#include "settings/SettingsDocument.h"
#include "toolkit/widgets/Presence.h"

#include <limits>

void NewMiniGameUnlockButton::UpdateUnlockButton()
{
    // Has to come before BringToFront, which remembers the present parent as the place in the row:
    // from the front, that would be the screen itself.
    PutBack();
    const int index = MiniGameManager::Instance()->GetNextUnlock().index;
    // A negative index means that no class is left. The check is skipped then, and with it the
    // price and animation that it sets.
    const bool isAvailable = index >= 0 && IsAvailable(index);
    const std::string today = std::to_string(GameLevelManager::Instance()->GetLevelNumber());
    HomeScreen& home = *Owner()->GetInParents<HomeScreen>();
    const bool comesToFront = isAvailable && !home.IsSpinWheelActive() && !home.IsBeingLedToShop();

    m_unlockButton->SetInteractable(isAvailable);
    // Read before the day is marked below, so the shade comes up on the first such update of a day
    // and is hidden by later ones.
    if (comesToFront && !BucketGameplay::GetHasForcedMinigameUnlockForDay(today, false))
        m_forceUpgrade->SetActive(true);
    else
        Presence::Of(*m_forceUpgrade).Hide();
    m_lockedOverlay->Owner()->SetActive(index >= 0 && !isAvailable);
    ToggleVFX(comesToFront);
    if (index < 0)
        m_animator->Play("MinigameButton-ComingSoon");
    if (!comesToFront)
        return;
    BringToFront(*home.Owner());
    BucketGameplay::SetHasForcedMinigameUnlockForDay(today, true);
    Riredara::Audio->PlaySFX(Sounds().sparkle);
    m_animator->Play("MiniGameButton-Loop");
}

// Whether the next one can be had now, for nothing or for money; more of it than it costs.
bool NewMiniGameUnlockButton::IsAvailable(int index)
{
    const auto settings = SettingsDocument<PostTilbaGameSettings>();
    if (settings->newMiniGameUnlockSettings.isFreeOffer) {
        m_cost = 0;
        // With an offer every 3 days, a counter of 2 is too early and 3 is due.
        const bool isDue =
            BucketGameplay::FreeMinigameUnlockDayCounter() >= settings->newMiniGameUnlockSettings.freeOfferEveryXDays;
        if (!isDue)
            m_animator->Play("MinigameButton-FreeInXDays");
        return isDue;
    }
    const QXTilba::EconomySettings& prices = GameManager::Instance()->GameSetting().EconomySettings;
    // Reckoned in 64 bits, as the product might not fit an int. A base of 100 and a multiplier of
    // 50 give 200 for index 2, and a balance of 200 is not enough for it: it takes 201.
    const std::int64_t cost = prices.upgradeBaseCost + std::int64_t{prices.upgrageLevelMultiplier} * index;
    m_cost = static_cast<int>(
        NearestPlayable<std::int64_t>("The price of a class", cost, 0, std::numeric_limits<int>::max()));
    m_unlockPrice->SetText("$" + std::to_string(m_cost));
    const BaseBank& bank = *Riredara::GameCore->bank;
    const bool isAffordable = bank.FetchCurrentMoney(bank.GetGameRewardCurrencyID()) > m_cost;
    if (!isAffordable)
        m_animator->Play("MinigameButton-Unavailable");
    return isAffordable;
}

// The class is the player's at once, together with the money that it took: the wheel only tells him which it is.
void NewMiniGameUnlockButton::OnButtonPressed()
{
    HomeScreen& home = *Owner()->GetInParents<HomeScreen>();
    MiniGameManager& classes = *MiniGameManager::Instance();
    const MiniGameTypes won = classes.GetNextUnlock().type;
    // While the wheel is there a second press would buy the class after this one.
    if (home.IsSpinWheelActive() || won == MiniGameTypes::COUNT)
        return;
    if (classes.UnlockMiniGame(won, m_cost)) {
        CurrencyAnalyticsEvents::SendSpent(m_cost, "coins", CurrencyAnalyticsEvents::SpendContext::BOUGHT_LESSON);
        home.HandleMiniGameUnlockSequence(won);
    }
    // Runs after a refused purchase, too. After a successful one the wheel is up, so the button
    // goes back to its row and the shade is hidden.
    UpdateUnlockButton();
}

void NewMiniGameUnlockButton::OnLockedPressed()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().moneylockedButton);
    m_lockedOverlay->Play("Shakes");
}

void NewMiniGameUnlockButton::OnForceUpgradePressed()
{
    StartRoutine(EndForcedUpgrade());
}

Routine NewMiniGameUnlockButton::EndForcedUpgrade()
{
    Presence::Of(*m_forceUpgrade).Hide();
    // The shop buttons listen to this event and do nothing while the shade is still active, so it
    // must be gone before the event is raised.
    co_await Until([this] { return !IsForceUpgradeActive(); });
    GameplayEvents::FinishedForcedMiniGameUnlockFlow.Raise();
}

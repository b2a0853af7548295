/*
 * Turns what happens in the game into analytics events. ForEachEvent holds the one table that
 * pairs game events with handlers, and both Init and OnDestroyed walk it to subscribe and
 * unsubscribe. Some handlers send a report at once. Others gather state first: the switches when
 * the settings open, the actions during a mini-game, the unlocks and counters of a shop visit. The
 * handler of the matching closing or finishing event then sends what was gathered.
 */
#include "game/reports/ProjectAnalyticsManager.h"

#include "boot/AudioAccess.h"
#include "boot/CoreEvents.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "game/cosmetics/ItemInventory.h"
#include "game/day/MiniGameManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameEventCatalogue.h"
#include "game/vocabulary/GameplayEvents.h"
#include "toolkit/popups/PopUpBase.h"

#include <boost/algorithm/string/join.hpp>

#include <algorithm>
#include <utility>

namespace {

bool IsSettings(const PopUpBase& popUp)
{
    return popUp.Type().name == "SettingsPopUp";
}

// Gives the words that go into the action list of a report; a choice without a case here goes out
// under its NameOf name. OnMinigameInteraction also compares stored words with the result, so both
// sides must come from this function.
std::string ShortName(ChoiceContext choice)
{
    switch (choice) {
    case ChoiceContext::NO_CHOICE: return "NONE";
    case ChoiceContext::SEND_TO_PRINCIPAL: return "PRINCIPAL";
    case ChoiceContext::RELEASED: return "RELEASE";
    case ChoiceContext::BREAK_FIGHT: return "STOP_FIGHT";
    case ChoiceContext::WRONG_ANSWER: return "WRONG";
    case ChoiceContext::RIGHT_ANSWER: return "RIGHT";
    case ChoiceContext::PAT_DOWN: return "PAT";
    case ChoiceContext::LET_GO: return "GO";
    case ChoiceContext::LET_GO_EARLY: return "GO_EARLY";
    default: return NameOf(choice);
    }
}

// COUNT stands for "no mini-game". It is the answer while there is no manager, which is asked for
// with Exist() before Instance() is touched.
MiniGameTypes CurrentMiniGame()
{
    return MiniGameManager::Exist() ? MiniGameManager::Instance()->GetCurrentMiniGame() : MiniGameTypes::COUNT;
}

} // namespace

// A new event needs one line here and is then both added and removed. Each handler's parameters
// must fit its event.
void ProjectAnalyticsManager::ForEachEvent(auto&& change)
{
    using Self = ProjectAnalyticsManager;
    change(CoreEvents::PopupShown, &Self::OnPopUpShown);
    change(CoreEvents::PopupClosed, &Self::OnPopUpClosed);
    change(GameplayEvents::CharacterSelectConfirmed, &Self::OnCharacterPicked);
    change(GameplayEvents::ClassroomSelected, &Self::OnClassroomSelected);
    change(GameplayEvents::MiniGameStarted, &Self::OnMiniGameStarted);
    change(GameplayEvents::MinigameInteraction, &Self::OnMinigameInteraction);
    change(GameplayEvents::MiniGameFinished, &Self::OnMiniGameFinished);
    change(GameplayEvents::OnShopOpened, &Self::OnShopOpened);
    change(GameplayEvents::OnShopClosed, &Self::OnShopClosed);
    change(GameplayEvents::StudentCosmeticUpdated, &Self::OnCosmeticApplied);
    change(ItemInventory::ItemEquipped, &Self::OnItemEquipped);
    change(GameplayEvents::RVCosmeticUnlocked, &Self::OnCosmeticUnlockedByVideo);
    change(GameplayEvents::CosmeticPurchasedWithCoins, &Self::OnCosmeticPurchased);
    change(GameplayEvents::OnHomeScreenActive, &Self::OnHomeScreenActive);
    change(GameplayEvents::OnChristmasPopupClosed, &Self::OnChristmasPopupClosed);
    change(GameplayEvents::OnClassroomUpgradeShopClosed, &Self::OnClassroomShopClosed);
}

void ProjectAnalyticsManager::Init()
{
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
}

void ProjectAnalyticsManager::OnDestroyed()
{
    // Has to name the same object and method pairs that Init added, which the shared table
    // ensures.
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
}

ProjectAnalyticsManager::Switches ProjectAnalyticsManager::Switches::Now()
{
    return {Riredara::Audio->SFXEnabled(), Riredara::Haptics->GetEnabled()};
}

void ProjectAnalyticsManager::OnPopUpShown(PopUpBase* popUp)
{
    if (IsSettings(*popUp))
        m_settingsBefore = Switches::Now();
}

void ProjectAnalyticsManager::OnPopUpClosed(PopUpBase* popUp)
{
    // Audio is tested before Switches::Now() goes through it, as a pop-up can also close while the
    // program shuts down.
    if (!IsSettings(*popUp) || !Riredara::Audio) // or the program ends
        return;
    const Switches now = Switches::Now();
    // The first value tells whether either switch differs from the snapshot. With both on before
    // and the sound off now, the event holds true, false, true. A switch turned off and on again
    // counts as unchanged.
    SendGameEvent(SettingsEvent{now != m_settingsBefore, now.hasSound, now.hasHaptics});
}

void ProjectAnalyticsManager::OnCharacterPicked(TeacherType type, bool)
{
    SendGameEvent(TeacherChosenEvent{NameOf(type)});
}

void ProjectAnalyticsManager::OnClassroomSelected(QuestionCategory category)
{
    // Is stored before the check below, so the actions report can name the category even if no
    // lesson event goes out.
    m_classroom = NameOf(category);
    const MiniGameTypes miniGame = CurrentMiniGame();
    if (miniGame == MiniGameTypes::COUNT) {
        Debugger::Warning("Invalid minigame when trying to send game_status event");
        return;
    }
    SendGameEvent(LessonEvent{m_classroom, NameOf(miniGame)});
}

void ProjectAnalyticsManager::OnMiniGameStarted(MiniGameTypes)
{
    // Both are emptied at the start, so the report at the finish names a category only if one was
    // selected after this point.
    m_actions.clear();
    m_classroom.clear();
}

void ProjectAnalyticsManager::OnMinigameInteraction(MiniGameTypes, ChoiceContext choice, int)
{
    // Whoever lets a child go without a look at its pockets does it early.
    if (choice == ChoiceContext::LET_GO
        && (m_actions.empty() || m_actions.back() != ShortName(ChoiceContext::PAT_DOWN)))
        choice = ChoiceContext::LET_GO_EARLY;
    // Only the action just before counts for the early release. PAT_DOWN, LET_GO, LET_GO gives
    // PAT, GO, GO_EARLY: the second LET_GO follows a GO, not a PAT.
    m_actions.push_back(ShortName(choice));
}

void ProjectAnalyticsManager::OnMiniGameFinished(MiniGameTypes type)
{
    // The exchange empties the list while it is joined, so a second finish without any new action
    // reports an empty string. PAT and GO become "PAT, GO".
    SendGameEvent(ActionsEvent{m_classroom, NameOf(type), boost::join(std::exchange(m_actions, {}), ", ")});
}

void ProjectAnalyticsManager::OnShopOpened(CosmeticCategory category, bool wasFtueActive)
{
    // This snapshot is what OnShopClosed compares with, so it has to be taken before the player
    // can unlock anything. The two counters are not reset here but when a visit closes.
    m_shop.unlockedBefore = BucketGameplay::UnlockedShopCosmetics();
    SendGameEvent(ShopOpenedEvent{NameOf(category), wasFtueActive});
}

void ProjectAnalyticsManager::OnShopClosed(CosmeticCategory category)
{
    // Takes the visit and leaves an empty one with zeroed counters for the next.
    const ShopVisit visit = std::exchange(m_shop, {});
    std::vector<std::string> unlocked;
    // Keeps what is unlocked now but was not at the opening, each id once and in the order of the
    // bucket. With a, b before and a, b, c, c now, the report says "c". If no opening was
    // recorded, the snapshot is empty and all unlocked ids count as new.
    for (const std::string& id : BucketGameplay::UnlockedShopCosmetics())
        if (!std::ranges::count(visit.unlockedBefore, id) && !std::ranges::count(unlocked, id))
            unlocked.push_back(id);
    // The worn skin is the last one applied or equipped at any time. It is not cleared between
    // visits, so it may date from an earlier one, and it is empty if there was none yet.
    SendGameEvent(ShopClosedEvent{.shop = NameOf(category),
                                  .worn = m_lastAppliedSkin,
                                  .unlocked = boost::join(unlocked, ","),
                                  .sameShop = NameOf(category),
                                  .videos = visit.rewardedVideos,
                                  .bought = visit.boughtWithCoins,
                                  .hasBought = visit.boughtWithCoins > 0});
}

void ProjectAnalyticsManager::OnClassroomShopClosed(bool hasChanged, const std::string& equipped,
                                                    const std::string& bought, const std::string& byVideo,
                                                    const std::string& viewed, const std::string& unlocked)
{
    // The unlocked items travel beside the event, as the second argument, and not as one of its
    // fields.
    SendGameEvent(ClassroomShopClosedEvent{hasChanged, equipped, bought, byVideo, viewed}, unlocked);
}

void ProjectAnalyticsManager::OnHomeScreenActive()
{
    SendGameEvent(HomeScreenEvent());
}

void ProjectAnalyticsManager::OnChristmasPopupClosed(const std::string& rewardType, const std::string& closedBy,
                                                     bool isClaimed)
{
    SendGameEvent(ChristmasPopUpEvent{rewardType, closedBy, isClaimed});
}

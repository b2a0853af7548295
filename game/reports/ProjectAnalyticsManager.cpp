#include "game/reports/ProjectAnalyticsManager.h"

#include "analytics/vocabulary/GenericEvent.h"
#include "boot/AudioAccess.h"
#include "boot/CoreEvents.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "game/cosmetics/ItemInventory.h"
#include "game/day/MiniGameManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "toolkit/PopUpBase.h"

#include <boost/algorithm/string/join.hpp>

#include <algorithm>
#include <utility>

namespace {

void Send(const char* name, auto addTo, const std::string& atLength = {})
{
    auto event = std::make_unique<GenericEvent>();
    event->SetEventName(name);
    addTo(*event);
    GenericEvent::Send(std::move(event), atLength);
}

bool IsSettings(const PopUpBase& popUp)
{
    return popUp.Type().name == "SettingsPopUp";
}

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

MiniGameTypes CurrentMiniGame()
{
    return MiniGameManager::Exist() ? MiniGameManager::Instance()->GetCurrentMiniGame() : MiniGameTypes::COUNT;
}

} // namespace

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
    if (!IsSettings(*popUp) || !Riredara::Audio) // or the program ends
        return;
    const Switches now = Switches::Now();
    Send("settings", [&](GenericEvent& event) {
        event.SetBoolParam(0, now != m_settingsBefore);
        event.SetBoolParam(1, now.hasSound);
        event.SetBoolParam(2, now.hasHaptics);
    });
}

void ProjectAnalyticsManager::OnCharacterPicked(TeacherType type, bool)
{
    Send("character", [&](GenericEvent& event) { event.SetStringParam(0, NameOf(type)); });
}

void ProjectAnalyticsManager::OnClassroomSelected(QuestionCategory category)
{
    m_classroom = NameOf(category);
    const MiniGameTypes miniGame = CurrentMiniGame();
    if (miniGame == MiniGameTypes::COUNT) {
        Debugger::Warning("Invalid minigame when trying to send game_status event");
        return;
    }
    Send("game_status", [&](GenericEvent& event) {
        event.SetStringParam(0, m_classroom);
        event.SetStringParam(1, NameOf(miniGame));
    });
}

void ProjectAnalyticsManager::OnMiniGameStarted(MiniGameTypes)
{
    m_actions.clear();
    m_classroom.clear();
}

void ProjectAnalyticsManager::OnMinigameInteraction(MiniGameTypes, ChoiceContext choice, int)
{
    // Whoever lets a child go without a look at its pockets does it early.
    if (choice == ChoiceContext::LET_GO
        && (m_actions.empty() || m_actions.back() != ShortName(ChoiceContext::PAT_DOWN)))
        choice = ChoiceContext::LET_GO_EARLY;
    m_actions.push_back(ShortName(choice));
}

void ProjectAnalyticsManager::OnMiniGameFinished(MiniGameTypes type)
{
    Send("mini_game_action", [&](GenericEvent& event) {
        event.SetStringParam(0, m_classroom);
        event.SetStringParam(1, NameOf(type));
        event.SetStringParam(2, boost::join(std::exchange(m_actions, {}), ", "));
    });
}

void ProjectAnalyticsManager::OnShopOpened(CosmeticCategory category, bool wasFtueActive)
{
    m_shop.unlockedBefore = BucketGameplay::UnlockedShopCosmetics();
    Send("shop_open", [&](GenericEvent& event) {
        event.SetStringParam(0, NameOf(category));
        event.SetBoolParam(0, wasFtueActive);
    });
}

void ProjectAnalyticsManager::OnShopClosed(CosmeticCategory category)
{
    const ShopVisit visit = std::exchange(m_shop, {});
    std::vector<std::string> unlocked;
    for (const std::string& id : BucketGameplay::UnlockedShopCosmetics())
        if (!std::ranges::count(visit.unlockedBefore, id) && !std::ranges::count(unlocked, id))
            unlocked.push_back(id);
    Send("shop_closed", [&](GenericEvent& event) {
        event.SetStringParam(0, NameOf(category));
        event.SetStringParam(1, m_lastAppliedSkin);
        event.SetStringParam(2, boost::join(unlocked, ","));
        event.SetStringParam(3, NameOf(category));
        event.SetIntParam(0, visit.rewardedVideos);
        event.SetIntParam(1, visit.boughtWithCoins);
        event.SetBoolParam(0, visit.boughtWithCoins > 0);
    });
}

void ProjectAnalyticsManager::OnClassroomShopClosed(bool hasChanged, const std::string& equipped,
                                                    const std::string& bought, const std::string& byVideo,
                                                    const std::string& viewed, const std::string& unlocked)
{
    // Misspelt as its receivers know it.
    Send(
        "upgrade_clasroom_closed",
        [&](GenericEvent& event) {
            event.SetBoolParam(0, hasChanged);
            event.SetStringParam(0, equipped);
            event.SetStringParam(1, bought);
            event.SetStringParam(2, byVideo);
            event.SetStringParam(3, viewed);
        },
        unlocked);
}

void ProjectAnalyticsManager::OnHomeScreenActive()
{
    Send("home_screen_impressions", [](GenericEvent&) {});
}

void ProjectAnalyticsManager::OnChristmasPopupClosed(const std::string& rewardType, const std::string& closedBy,
                                                     bool isClaimed)
{
    Send("christmas_popup", [&](GenericEvent& event) {
        event.SetBoolParam(0, isClaimed);
        event.SetStringParam(0, rewardType);
        event.SetStringParam(1, closedBy);
    });
}

/*
 * Runs the classroom shop in two steps kept in m_currentCategory: at NONE the indicators of the
 * places are out, otherwise one place is open with its camera shot and its shelf. IndicatorPressed
 * goes in; OnClosePressed comes back out and, from NONE, leaves the shop. Along the way purchases,
 * rewards and visited places are noted, and ReportVisit sends them off in one event at the end.
 */
#include "screens/shop/ShopScreenClassroom.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/fields/Records.h"
#include "game/cosmetics/ClassroomCosmeticsHandler.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"

#include <boost/algorithm/string/join.hpp>

#include <algorithm>
#include <map>

using enum ClassroomCosmeticType;
using Shot = CameraManager::GameplayCameras;

namespace {

// NONE, or a value without a case, gives the view of the whole room.
Shot ShotOf(ClassroomCosmeticType place)
{
    switch (place) {
    case BLACKBOARD: return Shot::ShopClassroom_Blackboard;
    case DECORATION: return Shot::ShopClassroom_Decoration;
    case PET: return Shot::ShopClassroom_Pet;
    case DESK: return Shot::ShopClassroom_Desk;
    case NONE: break;
    }
    return Shot::ShopClassroom;
}

void AddOnce(std::vector<std::string>& list, const std::string& id)
{
    if (std::ranges::find(list, id) == list.end())
        list.push_back(id);
}

} // namespace

void ShopScreenClassroom::OnCreated()
{
    GameplayEvents::CosmeticPurchasedWithCoins += {this, &ShopScreenClassroom::TakePurchase};
    GameplayEvents::RVCosmeticUnlocked += {this, &ShopScreenClassroom::TakeReward};
    GameplayEvents::CosmeticChanged += {this, &ShopScreenClassroom::TakeChange};
}

void ShopScreenClassroom::Remember(Ids& visit, const std::string& clientID)
{
    Riredara::Audio->PlayOneShotSFX(Sounds().sparkle, 1, AudioAccess::CHANNEL_PROJECT_1);
    // Something bought or won counts as a change by itself, without waiting for CosmeticChanged.
    TakeChange();
    AddOnce(visit, clientID);
}

void ShopScreenClassroom::OpenShop(CosmeticCategory category, bool wasFtueActive, bool isClassWaiting)
{
    CosmeticSelectScreen::OpenShop(category, wasFtueActive, isClassWaiting);
    for (const auto& indicator : m_categoryIndicators)
        indicator->Config(*this);
    m_indicators = StartRoutine(PlayIndicators(true));
    CameraManager::Instance()->ActivateCamera(Shot::ShopClassroom);
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher())
        teacher->WalkOff(); // out of the way of what there is to see
}

Routine ShopScreenClassroom::PlayIndicators(bool areComing)
{
    for (const auto& indicator : m_categoryIndicators) {
        if (areComing)
            indicator->PlayIntro();
        else
            indicator->PlayOutro();
        co_await Seconds(m_delayBetwenIndicatorAnimations);
    }
}

void ShopScreenClassroom::IndicatorPressed(ClassroomCosmeticType type)
{
    // While a place is open, further presses are ignored until OnClosePressed sets NONE again.
    if (m_currentCategory != NONE || type == NONE)
        return;
    m_currentCategory = type;
    AddOnce(m_viewedClassroomCosmeticCategories, NameOf(type));
    CameraManager::Instance()->ActivateCamera(ShotOf(type));
    GetAnimator()->Play("ShopScreen-Intro");
    // An intro may still be under way, and would go on bringing in indicators that this run sends
    // out.
    m_indicators.Stop();
    m_indicators = StartRoutine(PlayIndicators(false));
    for (const auto& indicator : m_categoryIndicators)
        if (indicator->Category() == type)
            m_title->SetText(indicator->Text());
    // The cast below holds only while the CLASSROOM shelf has nothing but
    // LectovaClassroomCosmeticData on it.
    Shelf shelf = LectovaCosmeticManager::Instance()->ShelfOf(CosmeticCategory::CLASSROOM);
    std::erase_if(shelf, [type](const LectovaCosmeticData* cosmetic) {
        return static_cast<const LectovaClassroomCosmeticData&>(*cosmetic).classroomCosmeticType != type;
    });
    RepopulateShopCosmeticsForCurrentCategory(shelf);
}

void ShopScreenClassroom::OnPressedResetCosmetic()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().buttonNegative);
    // The reset goes out before the refresh, which reads what is equipped.
    GameplayEvents::ClassroomCosmeticResetToDefault.Raise(m_currentCategory);
    ReConfigShopButtons();
}

void ShopScreenClassroom::ReConfigShopButtons()
{
    CosmeticSelectScreen::ReConfigShopButtons();
    // With the default already in place there is nothing to reset.
    m_resetButton->SetInteractable(LectovaCosmeticManager::Instance()->GetEquippedClassroomCosmeticID(m_currentCategory)
                                   != ClassroomCosmeticsHandler::DefaultOf(m_currentCategory));
}

void ShopScreenClassroom::OnClosePressed()
{
    CosmeticSelectScreen::OnClosePressed();
    // The first press closes the open place and stays in the shop; the next, with NONE set, leaves
    // it.
    if (m_currentCategory != NONE) {
        m_currentCategory = NONE;
        CameraManager::Instance()->ActivateCamera(Shot::ShopClassroom);
        GetAnimator()->Play("ShopScreen-Outro");
        m_indicators.Stop();
        m_indicators = StartRoutine(PlayIndicators(true));
        return;
    }
    GoBack();
    ReportVisit();
    CloseShop();
}

void ShopScreenClassroom::ReportVisit() const
{
    const LectovaCosmeticManager& cosmetics = *LectovaCosmeticManager::Instance();
    Ids worn;
    std::map<std::string, Ids> unlocked;
    for (const ClassroomCosmeticType place : ClassroomCosmeticsHandler::Places) {
        AddOnce(worn, cosmetics.GetEquippedClassroomCosmeticID(place));
        // Naming the key creates an empty list, so a place with nothing unlocked is reported too.
        unlocked[NameOf(place)];
    }
    for (const auto& thing : LectovaCosmeticManager::Instance()->GetClassroomCosmeticDatas())
        if (thing.classroomCosmeticType != NONE && cosmetics.HasUnlockedCosmetic(thing.clientID))
            AddOnce(unlocked[NameOf(thing.classroomCosmeticType)], thing.clientID);
    // The ids a and b become "a,b", and an empty list becomes an empty text.
    const auto join = [](const Ids& ids) { return boost::algorithm::join(ids, ","); };
    GameplayEvents::OnClassroomUpgradeShopClosed.Raise(
        m_anyShopChangesMade, join(worn), join(m_coinPurchasedItems), join(m_rvWatchedItems),
        join(m_viewedClassroomCosmeticCategories), WriteRecord(unlocked));
}

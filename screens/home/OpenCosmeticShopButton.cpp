#include "screens/home/OpenCosmeticShopButton.h"

#include "engine/core/Random.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "game/records/GameBuckets.h"
#include "game/stage/PopUpTransition.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "progress/GameCoreEvents.h"
#include "screens/home/HomeScreen.h"
#include "screens/shop/CosmeticSelectScreen.h"
#include "settings/SettingsDocument.h"
#include "toolkit/widgets/Presence.h"

void OpenCosmeticShopButton::OnCreated()
{
    const auto shop = SettingsDocument<ShopSettings>();
    const bool isThere = m_category != CosmeticCategory::CLASSROOM || shop->isClassroomShopEnabled;
    if (!isThere || GameLevelManager::Instance()->GetLevelNumber() < shop->shopUnlockedOnDayX) {
        Owner()->SetActive(false);
        return;
    }
    GameplayEvents::FinishedForcedMiniGameUnlockFlow += {this, &OpenCosmeticShopButton::TryShowForcedFTUEOnHomeScreen};
    GameCoreEvents::MoneyValueChanged += {this, &OpenCosmeticShopButton::TakeMoney};
    ItemInventory::ItemEquipped += {this, &OpenCosmeticShopButton::TakeOutfit};
}

void OpenCosmeticShopButton::Config()
{
    UpdateVisuals();
    TryShowForcedFTUEOnHomeScreen();
}

void OpenCosmeticShopButton::TakeMoney(std::int64_t, const std::string&, std::int64_t)
{
    m_notificationIcon->SetActive(LectovaCosmeticManager::Instance()->CanAffordAnyCosmeticForCategory(m_category));
}

// The teacher can change at home, too.
void OpenCosmeticShopButton::TakeOutfit(const std::string&, const std::string&)
{
    UpdateVisuals();
}

void OpenCosmeticShopButton::UpdateVisuals()
{
    const LectovaCosmeticManager& cosmetics = *LectovaCosmeticManager::Instance();
    m_notificationIcon->SetActive(cosmetics.CanAffordAnyCosmeticForCategory(m_category));
    const LectovaCosmeticData* worn = cosmetics.FindWorn(m_category);
    if (!worn)
        worn = cosmetics.Find(m_category, LectovaCosmeticManager::DEFAULT_SKIN); // as seen on whoever wears it
    if (!worn)
        return; // the picture of the classroom stays
    m_cosmeticIcon->SetPicture(cosmetics.PictureOf(*worn));
    m_cosmeticBackground->SetTint(worn->shopButtonBackgroundColor);
    m_cosmeticBackgroundGradient->SetTint(worn->shopButtonBackgroundColorGradient);
}

// On its day, and on no later one.
bool OpenCosmeticShopButton::IsHandDue() const
{
    const std::string category = NameOf(m_category);
    const auto shop = SettingsDocument<ShopSettings>();
    const int day = m_category == CosmeticCategory::TEACHER ? shop->shopTeacherFtueShowOnDayX
        : m_category == CosmeticCategory::STUDENT           ? shop->shopStudentFtueShowOnDayX
                                                            : shop->shopClassroomFtueShowOnDayX;
    const int today = GameLevelManager::Instance()->GetLevelNumber();
    if (today > day)
        BucketGameplay::SetShopIntroFtueComplete(category, true);
    return today == day && !BucketGameplay::GetShopIntroFtueComplete(category, false);
}

// One leads the player at a time: the wheel, which calls once it fades, or the hand of one shop.
void OpenCosmeticShopButton::TryShowForcedFTUEOnHomeScreen()
{
    auto* const home = Owner()->GetInParents<HomeScreen>();
    if (!home || !IsHandDue() || home->IsBeingForcedToUnlockMiniGame() || m_bgBlocker->IsActiveSelf())
        return;
    m_bgBlocker->SetActive(true);
    m_bgBlocker->SetSiblingIndex(-1); // over the wheel, too, which comes to the front whenever it can be paid
    BringToFront(*home->Owner());
    StartRoutine(ShowHand());
}

// Together with the shade, once the player has come home.
Routine OpenCosmeticShopButton::ShowHand()
{
    co_await Seconds(1.6f);
    Presence::Of(*m_ftueHand->Owner()).Show();
    m_ftueHand->Play(m_ftueHandOnLeft ? "OpenShopButton-FTUE-HandLeft" : "OpenShopButton-FTUE-HandRight");
}

void OpenCosmeticShopButton::OpenShop()
{
    if (MiniGameManager::Instance()->IsClassWaiting())
        PopUpTransition::Show({this, &OpenCosmeticShopButton::Open}); // what is there of the class makes room
    else
        Open();
}

void OpenCosmeticShopButton::Open()
{
    const bool wasLed = m_bgBlocker && m_bgBlocker->IsActiveSelf(); // he may have been faster than the hand
    const bool isClassWaiting = MiniGameManager::Instance()->IsClassWaiting();
    if (isClassWaiting) {
        MiniGameManager::Instance()->ClearRoom();
        if (Owner()->GetInParents<HomeScreen>()) // in place of the start screen: so it is afterwards
            GameManager::Instance()->StopShowingHomeScreen = false;
    }
    auto* const shop = dynamic_cast<CosmeticSelectScreen*>(GameScreenManager::ReplaceScreen(
        m_category == CosmeticCategory::CLASSROOM ? GameScreenManager::SHOP_SCREEN_CLASSROOM
                                                  : GameScreenManager::SHOP_SCREEN_CHARACTERS));
    if (!shop)
        return;
    shop->OpenShop(m_category, wasLed, isClassWaiting);
    if (wasLed)
        BucketGameplay::SetShopIntroFtueComplete(NameOf(m_category), true);
}

void OpenCosmeticShopButton::OfferMoves(Moves& moves) const
{
    if (m_bgBlocker && m_bgBlocker->IsActiveSelf())
        return; // the hand leads
    if (!moves.WantsNewThing())
        moves.Avoid(Owner()->Name());
    else if (m_notificationIcon->IsActiveSelf() && Random::Chance(0.9f)) // it may be hard to find
        moves.Avoid("Play");
    else if (m_category == CosmeticCategory::CLASSROOM) // it never says whether it has something
        for (int i = 0; i < 5; ++i)
            moves.Tap(*Owner());
}

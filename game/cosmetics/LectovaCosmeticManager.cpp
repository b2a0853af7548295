/*
 * Manages the outfits of the teachers and students and the things of the classroom, on top of the
 * unlock order that the base class keeps for teachers. Ownership is kept in two places, the item
 * inventory and the shop's list in BucketGameplay, and what is worn is recorded there under a key
 * for each teacher, for the students and for each type of classroom thing. Unlocking writes to
 * both, then Wear fills the right key. Inventory events lead back here, to record the teacher's
 * clothes and to rebuild the unlock order. What is sold, and to which teacher it belongs, comes
 * from the ShopSettings document.
 */
#include "game/cosmetics/LectovaCosmeticManager.h"

#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "engine/content/Resources.h"
#include "engine/fields/Records.h"
#include "game/records/GameBuckets.h"
#include "game/records/SelectedCharacter.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "settings/SettingsDocument.h"

#include <algorithm>

namespace {

using Item = ShopSettings::CosmeticOrderData;

constexpr const char* Male = SelectedCharacter::MALE;
constexpr const char* Female = SelectedCharacter::FEMALE;

// The member says what to compare in each element; std::identity() compares the element itself, as
// for a list of plain ids.
bool Has(const auto& list, const auto& sought, auto member)
{
    return std::ranges::find(list, sought, member) != list.end();
}

void UnlockForShop(const std::string& clientID)
{
    std::vector<std::string> unlocked = BucketGameplay::UnlockedShopCosmetics();
    if (Has(unlocked, clientID, std::identity()))
        return;
    unlocked.push_back(clientID);
    BucketGameplay::SetUnlockedShopCosmetics(unlocked);
}

} // namespace

void LectovaCosmeticManager::Init()
{
    // These are pointers into m_teacherCosmeticDatas, so that list must not grow or move
    // afterwards. They are in place before the base class's Init runs.
    for (const LectovaTeacherCosmeticData& outfit : m_teacherCosmeticDatas)
        m_cosmetics.push_back(&outfit);
    if (const auto text = Resources::Read("FirebaseConfigs/ShopSettings"))
        ReadRecord(*text, m_originalShop);
    CosmeticManager::Init();
    // Registered only after the base class's Init, so events raised during it don't arrive here.
    // Each one needs its counterpart in OnDestroyed: the inventory's events are static and outlive
    // this object.
    GameplayEvents::CharacterSelectConfirmed += {this, &LectovaCosmeticManager::OnCharacterSelectConfirmed};
    GameplayEvents::OnDayOver += {this, &LectovaCosmeticManager::UpdateCosmeticsUnlockOrder};
    ItemInventory::ItemEquipped += {this, &LectovaCosmeticManager::OnItemEquipped};
    ItemInventory::ItemUnlocked += {this, &LectovaCosmeticManager::OnItemUnlocked};
    ItemInventory::ItemSkipped += {this, &LectovaCosmeticManager::OnItemSkipped};
}

void LectovaCosmeticManager::OnDestroyed()
{
    CosmeticManager::OnDestroyed();
    GameplayEvents::CharacterSelectConfirmed -= {this, &LectovaCosmeticManager::OnCharacterSelectConfirmed};
    GameplayEvents::OnDayOver -= {this, &LectovaCosmeticManager::UpdateCosmeticsUnlockOrder};
    ItemInventory::ItemEquipped -= {this, &LectovaCosmeticManager::OnItemEquipped};
    ItemInventory::ItemUnlocked -= {this, &LectovaCosmeticManager::OnItemUnlocked};
    ItemInventory::ItemSkipped -= {this, &LectovaCosmeticManager::OnItemSkipped};
}

void LectovaCosmeticManager::LoadCosmetics()
{
    CosmeticManager::LoadCosmetics();
    // Needs the inventory that the base class has just loaded, for it copies from there what is
    // worn and unlocked.
    HandleUpgradeCheck();
}

// Older versions kept one outfit for both teachers, and no shop.
void LectovaCosmeticManager::HandleUpgradeCheck()
{
    const std::vector<std::string>& worn = m_itemInventory.GetEquippedItems();
    // Only an empty key is filled, so a choice made since then stays. If the old outfit is listed
    // for the male teacher alone, he keeps it and the female one gets DEFAULT_SKIN.
    for (const char* const gender : {Male, Female})
        if (BucketGameplay::GetEquippedShopCosmetic(TeacherKey(gender), "").empty())
            BucketGameplay::SetEquippedShopCosmetic(
                TeacherKey(gender),
                !worn.empty() && IsCosmeticValidForGender(worn.front(), gender) ? worn.front() : DEFAULT_SKIN);
    if (BucketGameplay::GetEquippedShopCosmetic(STUDENT_KEY, "").empty())
        BucketGameplay::SetEquippedShopCosmetic(STUDENT_KEY, DEFAULT_SKIN);
    // An empty list means that the shop has not recorded anything yet; it then takes over all that
    // the inventory has unlocked.
    if (BucketGameplay::UnlockedShopCosmetics().empty())
        for (const std::string& clientID : GetAllUnlockedClientIds())
            UnlockForShop(clientID);
}

void LectovaCosmeticManager::GameSettingsReceived()
{
    // The order begins with the chosen teacher's outfits, so it waits until there is one.
    if (SelectedCharacter::HasSelectedChar())
        UpdateCosmeticsUnlockOrder();
}

// However the teacher has changed clothes, they are still on after a restart.
void LectovaCosmeticManager::OnItemEquipped(const std::string& clientID, const std::string&)
{
    const std::string gender = SelectedCharacter::GetSelectedCharString();
    // The event comes from every inventory, and its name is not looked at here. An id that isn't
    // listed for the present teacher is therefore dropped at this point.
    if (IsCosmeticValidForGender(clientID, gender))
        BucketGameplay::SetEquippedShopCosmetic(TeacherKey(gender), clientID);
}

void LectovaCosmeticManager::OnItemUnlocked(const std::string& clientID, const std::string&)
{
    // Unlocking alone leaves an item among the skipped ones, so it is taken out here. This runs
    // within ItemInventory::UnlockItem, when the item already counts as unlocked, and so the new
    // order takes it into account.
    m_itemInventory.RemoveFromSkippedItems(clientID);
    UpdateCosmeticsUnlockOrder();
}

void LectovaCosmeticManager::UpdateCosmeticsUnlockOrder()
{
    const auto shop = SettingsDocument<ShopSettings>();
    const auto& [maleItems, femaleItems] = shop->shopTeacherItemOrder;
    const QXTilba::CosmeticSettings& orders = GameManager::Instance()->GameSetting().cosmeticSettings;
    // Decides only what comes first; both teachers' outfits are in the order. With a and b for the
    // male and c for the female, it is a, b, c if he was first and c, a, b otherwise.
    const bool isMaleFirst = SelectedCharacter::GetInitialSelectedCharString() == Male;
    std::vector<std::string> order = isMaleFirst ? orders.maleCosmeticUnlockOrder : orders.femaleCosmeticUnlockOrder;
    const auto& rest = isMaleFirst ? orders.femaleCosmeticUnlockOrder : orders.maleCosmeticUnlockOrder;
    order.insert(order.end(), rest.begin(), rest.end());
    SetupCosmetics(order);
    // Each teacher's list is a round of its own: an outfit still open in one doesn't hold back the
    // other.
    HandleSkippedRewardVideoItems(isMaleFirst ? maleItems : femaleItems);
    HandleSkippedRewardVideoItems(isMaleFirst ? femaleItems : maleItems);
}

// Once the player has or has turned down all that a video brings, what he turned down is offered again.
void LectovaCosmeticManager::HandleSkippedRewardVideoItems(const Items& items)
{
    // The outfit with CHRISTMAS_TEACHER_CLIENT_ID stands apart: it neither holds up the round nor
    // is offered again by it.
    const auto isOffered = [](const Item& item) {
        return item.isRewardVideo && item.clientId != CHRISTMAS_TEACHER_CLIENT_ID;
    };
    // One open item is enough to stop. With A unlocked, B skipped and C neither, nothing happens;
    // once C is skipped too, B and C are no longer skipped, while A stays unlocked.
    for (const Item& item : items)
        if (isOffered(item) && !HasSkippedCosmetic(item.clientId) && !HasUnlockedCosmetic(item.clientId))
            return;
    for (const Item& item : items)
        if (isOffered(item)) {
            m_itemInventory.RemoveFromSeenItems(item.clientId);
            m_itemInventory.RemoveFromSkippedItems(item.clientId);
        }
}

LectovaCosmeticManager::Shelf LectovaCosmeticManager::GetAllCosmeticShopCosmetics() const
{
    // The pointers lead into this manager's own lists, so they are good only as long as those stay
    // where they are. Callers get students first, then teachers, then the classroom.
    Shelf all;
    const auto add = [&](const auto& cosmetics) {
        for (const LectovaCosmeticData& cosmetic : cosmetics)
            all.push_back(&cosmetic);
    };
    add(m_studentCosmeticDatas);
    add(m_teacherCosmeticDatas);
    add(m_classroomCosmeticDatas);
    return all;
}

const std::vector<Item>& LectovaCosmeticManager::ItemsOf(const ShopSettings& shop, CosmeticCategory category)
{
    // The result is a reference into shop, so whoever calls must keep the document while using it.
    const auto& [male, female] = shop.shopTeacherItemOrder;
    switch (category) {
    case CosmeticCategory::TEACHER: return SelectedCharacter::IsMale() ? male : female;
    case CosmeticCategory::STUDENT: return shop.shopStudentItemOrder;
    case CosmeticCategory::CLASSROOM: break;
    }
    return shop.classroomItemOrder;
}

LectovaCosmeticManager::Shelf LectovaCosmeticManager::ShelfOf(CosmeticCategory category) const
{
    Shelf shelf;
    const auto add = [&](const LectovaCosmeticData* cosmetic) {
        // Skips ids from the settings for which there is no design, and whatever is on the shelf
        // already, since an owned item is often still sold.
        if (cosmetic && !Has(shelf, cosmetic, std::identity()))
            shelf.push_back(cosmetic);
    };
    // A copy, because it gets sorted and the document must stay as it is. The sort is stable: with
    // the indices 2, 1, 1 the second item comes first, then the third, then the first.
    Items sold = ItemsOf(*SettingsDocument<ShopSettings>(), category);
    std::ranges::stable_sort(sold, {}, &Item::orderIndex);
    for (const Item& item : sold)
        add(Find(category, item.clientId));
    const std::string gender = SelectedCharacter::GetSelectedCharString();
    // What the player owns but the shop no longer lists follows at the end. Ownership doesn't tell
    // the teachers apart, so outfits of the other one have to be left out here.
    for (const LectovaCosmeticData* const cosmetic : GetAllCosmeticShopCosmetics())
        if (cosmetic->category == category && IsOwned(cosmetic->clientID)
            && (category != CosmeticCategory::TEACHER || IsCosmeticValidForGender(cosmetic->clientID, gender)))
            add(cosmetic);
    if (category == CosmeticCategory::CLASSROOM) // what was there at the beginning comes back by a button
        std::erase_if(shelf, [](const LectovaCosmeticData* thing) { return thing->isDefault; });
    return shelf;
}

const LectovaCosmeticData* LectovaCosmeticManager::Find(CosmeticCategory category, const std::string& clientID) const
{
    // Looks only in the category's own list, for an id need not be unique across them:
    // DEFAULT_SKIN is worn by teachers and students alike. Null if the list doesn't have it.
    const auto find = [&](const auto& cosmetics) -> const LectovaCosmeticData* {
        const auto found = std::ranges::find(cosmetics, clientID, &CosmeticData::clientID);
        return found == cosmetics.end() ? nullptr : &*found;
    };
    switch (category) {
    case CosmeticCategory::TEACHER: return find(m_teacherCosmeticDatas);
    case CosmeticCategory::STUDENT: return find(m_studentCosmeticDatas);
    case CosmeticCategory::CLASSROOM: break;
    }
    return find(m_classroomCosmeticDatas);
}

const std::string& LectovaCosmeticManager::PictureOf(const InventoryItemData& item) const
{
    if (!SelectedCharacter::IsMale())
        for (const LectovaTeacherCosmeticData& outfit : m_teacherCosmeticDatas)
            if (&outfit == &item && !outfit.femaleDisplayImage.Path().empty())
                return outfit.femaleDisplayImage.Path();
    return CosmeticManager::PictureOf(item);
}

bool LectovaCosmeticManager::IsOwned(const std::string& clientID) const
{
    // Both have to be asked: UnlockDefaultTeacherAndStudentCosmetics, for one, enters its items
    // only in the shop's list.
    return HasUnlockedCosmetic(clientID) || Has(BucketGameplay::UnlockedShopCosmetics(), clientID, std::identity());
}

bool LectovaCosmeticManager::IsWorn(const LectovaCosmeticData& cosmetic) const
{
    if (cosmetic.category != CosmeticCategory::CLASSROOM)
        return FindWorn(cosmetic.category) == &cosmetic;
    // The cast relies on the category: whatever says CLASSROOM must really be a
    // LectovaClassroomCosmeticData. One thing of each type can be in place, so it is compared with
    // its own type only.
    const auto& thing = static_cast<const LectovaClassroomCosmeticData&>(cosmetic);
    return GetEquippedClassroomCosmeticID(thing.classroomCosmeticType) == thing.clientID;
}

const LectovaCosmeticData* LectovaCosmeticManager::FindWorn(CosmeticCategory category) const
{
    // The classroom has no single answer, as each type has its own; IsWorn deals with that.
    if (category == CosmeticCategory::CLASSROOM)
        return nullptr;
    const std::string wearer =
        category == CosmeticCategory::STUDENT ? STUDENT_KEY : TeacherKey(SelectedCharacter::GetSelectedCharString());
    return Find(category, BucketGameplay::GetEquippedShopCosmetic(wearer, DEFAULT_SKIN));
}

void LectovaCosmeticManager::UnlockCosmeticWithClientID(const std::string& clientID, bool equip)
{
    CosmeticManager::UnlockCosmeticWithClientID(clientID, equip);
    // Ids of students and of the classroom stop here, with no more than the base class has done
    // for them.
    if (!Has(m_teacherCosmeticDatas, clientID, &CosmeticData::clientID))
        return;
    UnlockForShop(clientID);
    // Whatever equip says, the outfit is put on each teacher for whom it is listed, not just on
    // the present one.
    for (const char* const gender : {Male, Female})
        if (IsCosmeticValidForGender(clientID, gender))
            BucketGameplay::SetEquippedShopCosmetic(TeacherKey(gender), clientID);
}

void LectovaCosmeticManager::UnlockCosmeticWithClientID(CosmeticCategory category, const std::string& clientID,
                                                        bool equip)
{
    if (!IsClientIDValid(clientID)) {
        Debugger::Error(clientID + "  is not a valid unlock id");
        return;
    }
    // It lives until the end of the method, so it has to stand above all the changes that it is to
    // span.
    const SaveDataManager::Step choice;
    // Does nothing for an item that is already unlocked, but the rest still runs, so this also
    // serves to put on something owned. Wearing comes last because the inventory refuses to equip
    // what it has not unlocked.
    m_itemInventory.UnlockItem(clientID);
    UnlockForShop(clientID);
    if (equip)
        Wear(category, clientID);
    CheckSeenCosmetics();
}

void LectovaCosmeticManager::Wear(CosmeticCategory category, const std::string& clientID)
{
    switch (category) {
    case CosmeticCategory::CLASSROOM:
        for (const LectovaClassroomCosmeticData& cosmetic : m_classroomCosmeticDatas)
            if (cosmetic.clientID == clientID) {
                // The type is the key, so a new thing replaces only the one of its own type. An id
                // without a design changes nothing and raises nothing.
                const ClassroomCosmeticType place = cosmetic.classroomCosmeticType;
                BucketGameplay::SetEquippedShopCosmetic(NameOf(place), clientID);
                GameplayEvents::ClassroomCosmeticUpdated.Raise(place, clientID);
                return;
            }
        break;
    case CosmeticCategory::STUDENT:
        BucketGameplay::SetEquippedShopCosmetic(STUDENT_KEY, clientID);
        // The record is written first, so that listeners who read it find the new outfit.
        GameplayEvents::StudentCosmeticUpdated.Raise(clientID);
        break;
    case CosmeticCategory::TEACHER: {
        const std::string gender = SelectedCharacter::GetSelectedCharString();
        const bool suits = IsCosmeticValidForGender(clientID, gender);
        // An outfit that doesn't suit the present teacher is kept for the other. If the male
        // teacher is selected and the outfit is listed only for the female one, it goes under her
        // key, and he keeps on what he wears.
        BucketGameplay::SetEquippedShopCosmetic(TeacherKey(suits ? gender : gender == Male ? Female : Male), clientID);
        if (suits)
            EquipCosmetic(clientID);
    }
    }
}

void LectovaCosmeticManager::UnlockDefaultTeacherAndStudentCosmetics()
{
    const auto unlockFrom = [](const Items& items, const std::string& wearer) {
        // Every default item is unlocked; if a list has several, the last one is worn. The
        // inventory is not touched, and the classroom gets nothing here.
        for (const Item& item : items)
            if (item.isDefault) {
                UnlockForShop(item.clientId);
                BucketGameplay::SetEquippedShopCosmetic(wearer, item.clientId);
            }
    };
    const auto shop = SettingsDocument<ShopSettings>();
    unlockFrom(shop->shopTeacherItemOrder.maleTeacherItemOrder, TeacherKey(Male));
    unlockFrom(shop->shopTeacherItemOrder.femaleTeacherItemOrder, TeacherKey(Female));
    unlockFrom(shop->shopStudentItemOrder, STUDENT_KEY);
}

bool LectovaCosmeticManager::IsClientIDValid(const std::string& clientID) const
{
    constexpr auto Id = &CosmeticData::clientID;
    // Goes by what has been designed, in all three categories, and not by what the shop sells at
    // the moment.
    return !clientID.empty()
        && (Has(m_studentCosmeticDatas, clientID, Id) || Has(m_teacherCosmeticDatas, clientID, Id)
            || Has(m_classroomCosmeticDatas, clientID, Id));
}

bool LectovaCosmeticManager::IsPurchasableOrNull(const std::string& clientID) const
{
    if (!GetCosmeticFromClientID(clientID)) {
        Debugger::Error(clientID + " Cosmetic does not exist");
        return true;
    }
    // An outfit that a video brings doesn't count as bought, and neither does one that is in no
    // teacher's list. One list is enough, whichever teacher is selected.
    const auto isSold = [&](const Item& item) { return item.clientId == clientID && !item.isRewardVideo; };
    const auto shop = SettingsDocument<ShopSettings>();
    return std::ranges::any_of(shop->shopTeacherItemOrder.maleTeacherItemOrder, isSold)
        || std::ranges::any_of(shop->shopTeacherItemOrder.femaleTeacherItemOrder, isSold);
}

// Also what the publisher has taken out of the shop, for somebody may have it.
bool LectovaCosmeticManager::IsCosmeticValidForGender(const std::string& clientID, const std::string& gender) const
{
    const auto isListed = [&](const ShopSettings& shop) {
        const auto& [male, female] = shop.shopTeacherItemOrder;
        // Any other gender, such as the empty one when nobody is selected, matches nothing. So do
        // ids that are not in a teacher's list.
        return gender == Male ? Has(male, clientID, &Item::clientId)
                              : gender == Female && Has(female, clientID, &Item::clientId);
    };
    return isListed(*SettingsDocument<ShopSettings>()) || isListed(m_originalShop);
}

bool LectovaCosmeticManager::IsCosmeticForOppositeGender(const std::string& clientID, std::string& gender) const
{
    gender.clear();
    const std::string selected = SelectedCharacter::GetSelectedCharString();
    if (IsCosmeticValidForGender(clientID, selected))
        return false;
    // There are three outcomes. For a male teacher, an outfit from his own list gives false, one
    // only from the female list gives true and her gender, and one from neither list gives true
    // with gender left empty. The last also holds if nobody is selected.
    if (const char* const other = selected == Male ? Female : Male;
        !selected.empty() && IsCosmeticValidForGender(clientID, other))
        gender = other;
    return true;
}

bool LectovaCosmeticManager::CanAffordAnyCosmeticForCategory(CosmeticCategory category) const
{
    // Without the core services or a bank nothing can be afforded, so the answer is no rather than
    // an error.
    const BaseBank* const bank = Riredara::GameCore ? Riredara::GameCore->bank : nullptr;
    if (!bank || category == CosmeticCategory::CLASSROOM)
        return false;
    const auto shop = SettingsDocument<ShopSettings>();
    const std::vector<std::string> unlocked = BucketGameplay::UnlockedShopCosmetics();
    // An item counts only if it has a design, isn't in the shop's unlocked list, isn't for a video
    // and isn't locked. The unlocked list is read once beforehand, not for each item.
    return std::ranges::any_of(ItemsOf(*shop, category), [&](const Item& item) {
        return Find(category, item.clientId) && !Has(unlocked, item.clientId, std::identity()) && !item.isRewardVideo
            && !item.isLocked && bank->CanAfford(item.price, bank->GetGameRewardCurrencyID());
    });
}

std::string LectovaCosmeticManager::GetEquippedClassroomCosmeticID(ClassroomCosmeticType type) const
{
    // Empty if nothing of this type has been chosen.
    return BucketGameplay::GetEquippedShopCosmetic(NameOf(type), "");
}

std::vector<std::string> LectovaCosmeticManager::GetCosmeticUnlockOrderForGender()
{
    // Reads the settings document itself instead of asking the GameManager, and gives one
    // teacher's order without the other's behind it. The result is a copy, so it remains good when
    // the document is let go.
    const auto tuning = SettingsDocument<TilbaGameSettings>();
    const QXTilba::CosmeticSettings& orders = tuning->cosmeticSettings;
    return BucketGameplay::SelectedTeacherCharacterGender() == Male ? orders.maleCosmeticUnlockOrder
                                                                    : orders.femaleCosmeticUnlockOrder;
}

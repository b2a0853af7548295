/*
 * These tests run the cosmetic managers against a saved game and settings written as JSON. The
 * settings decide the order and the price of what the managers offer, and the buckets hold what is
 * unlocked and worn. A manager is made from a template by Hats or Outfits, so a test puts its
 * settings and older saved data in place first. Later changes reach the manager through its own
 * methods or through events, and the tests read the result from the manager, the buckets or the
 * pieces a teacher shows.
 */
#include "game/cosmetics/CosmeticManager.h"

#include "boot/CoreServices.h"
#include "engine/content/Template.h"
#include "engine/fields/ComponentTypes.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/people/Teacher.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "kit/AllComponents.h"
#include "tests/savedata/SavedGame.h"
#include "tests/settings/PublisherSettings.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The kit's manager with a designer's list: cap, crown, beret, and the cap for everybody.
class HatStand : public CosmeticManager {
    void Init() override
    {
        // The base class gets pointers into m_hats, so that vector must not grow or shrink
        // afterwards. They are handed over before the base Init so that it finds them when it sets
        // the manager up.
        for (const CosmeticData& hat : m_hats)
            m_cosmetics.push_back(&hat);
        CosmeticManager::Init();
    }
    std::vector<CosmeticData> m_hats{
        {{"cap", {}}, {}, {}, {}}, {{"crown", {}}, {}, {}, {}}, {{"beret", {}}, {}, {}, {}}};

    BOOST_DESCRIBE_CLASS(HatStand, (CosmeticManager), (), (), ())
};

// Keeps the order of the list, which is what most callers want to check.
std::vector<std::string> IdsOf(const CosmeticManager::Cosmetics& cosmetics)
{
    std::vector<std::string> ids;
    for (const CosmeticData* const cosmetic : cosmetics)
        ids.push_back(cosmetic->clientID);
    return ids;
}

class Cosmetics : public SavedGame {
protected:
    Cosmetics()
    {
        ListAllComponents();
        ListComponents<HatStand>();
        // Each order holds something to trip over: "a later one" is an id that no cosmetic has,
        // and the robe stands in the orders of both teachers. Prices belong to the purchasable ids
        // by position, so the helmet costs 70.
        settings.resources.Add("FirebaseConfigs/TilbaGameSettings", R"({ "cosmeticSettings": {
            "unlockOrder": ["beret", "a later one", "cap"],
            "cosmeticPurchasableOrder": ["helmet"], "cosmeticPurchasablePriceOrder": [70],
            "maleCosmeticUnlockOrder": ["robe", "kilt"], "femaleCosmeticUnlockOrder": ["robe", "gown", "veil"] } })");
        // What videos bring is marked isRewardVideo. The robe has neither that mark nor isDefault,
        // so it counts as sold and isn't offered as the next unlock. The tie is a second default
        // for the students.
        settings.resources.Add("FirebaseConfigs/ShopSettings", R"({ "shopTeacherItemOrder": {
                "maleTeacherItemOrder": [ { "clientId": "default", "isDefault": true }, { "clientId": "robe" },
                    { "clientId": "kilt", "isRewardVideo": true }, { "clientId": "a later one" } ],
                "femaleTeacherItemOrder": [ { "clientId": "default", "isDefault": true }, { "clientId": "robe" },
                    { "clientId": "gown", "isRewardVideo": true }, { "clientId": "veil", "isRewardVideo": true } ] },
            "shopStudentItemOrder": [ { "clientId": "default", "isDefault": true }, { "clientId": "tie", "isDefault": true } ] })");
    }
    // The services were initialised with m_core, a member, so they are cleared before it is
    // destroyed.
    ~Cosmetics() override { Riredara::Clear(); }

    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.projectBuckets.push_back(std::make_unique<BucketGameplay>());
        setup.projectBuckets.push_back(std::make_unique<BucketGameplaySubmodule>());
        setup.projectBuckets.push_back(std::make_unique<BucketCosmeticManager>());
        return setup;
    }
    void SetUp() override
    {
        // The base has to run first, because manager is read right after it.
        SavedGame::SetUp();
        m_core.saveData = manager.get();
        Riredara::Core.Initialise(m_core);
    }

    // Each call makes another manager. The cap is the default, and the helmet is the one hat that
    // is sold.
    CosmeticManager& Hats()
    {
        return *Template::FromText(R"({ "components": [ { "type": "HatStand", "m_subKey": "hats",
                "m_defaultCosmetic": "cap", "m_purchasableCosmetics": [ { "clientID": "helmet" } ] } ] })")
                    ->Instantiate()
                    ->Get<CosmeticManager>();
    }
    LectovaCosmeticManager& Outfits(const std::string& gender)
    {
        // The gender is saved before the manager exists, because the order of the outfits depends
        // on who is chosen by then.
        BucketGameplay::SetSelectedTeacherCharacterGender(gender);
        return *Template::FromText(R"({ "components": [ { "type": "LectovaCosmeticManager", "m_subKey": "outfits",
                "m_defaultCosmetic": "default",
                "m_teacherCosmeticDatas": [ { "clientID": "default" }, { "clientID": "robe" }, { "clientID": "kilt" },
                    { "clientID": "gown" }, { "clientID": "veil" } ],
                "m_studentCosmeticDatas": [ { "clientID": "default" }, { "clientID": "tie" } ],
                "m_classroomCosmeticDatas": [ { "clientID": "fish", "classroomCosmeticType": "PET" } ] } ] })")
                    ->Instantiate()
                    ->Get<LectovaCosmeticManager>();
    }
    // Wearers are named "STUDENT", or "TEACHER" with the gender right behind it, as in
    // "TEACHERmale".
    static std::string Worn(const std::string& wearer)
    {
        return BucketGameplay::GetEquippedShopCosmetic(wearer, "none");
    }

    World world;
    PublisherSettings settings{"{}"};

private:
    CoreServices m_core;
};

} // namespace

TEST_F(Cosmetics, ComeInTheTunedOrderWithoutLosingWhatThePlayerHas)
{
    CosmeticManager& hats = Hats();
    // The order is beret, "a later one", cap. The id without a hat drops out, the crown is left
    // out because the order doesn't name it, and the helmet comes last as a purchasable one.
    EXPECT_THAT(IdsOf(hats.GetAllCosmetics()), ElementsAre("beret", "cap", "helmet"));
    // The cast holds because the last entry is the helmet, which comes from the purchasable list.
    EXPECT_EQ(static_cast<const CosmeticDataPurchasable*>(hats.GetAllCosmetics().back())->price, 70);
    // The next one is sought among the hats the player has. He has just the cap, so it follows
    // itself.
    EXPECT_EQ(hats.GetNextCosmeticID(), "cap");
    EXPECT_EQ(hats.GetCosmeticFromClientID("crown")->clientID, "cap"); // not in the order, and not the player's
    hats.UnlockCosmeticWithClientID("crown", true);
    EXPECT_THAT(complaints, ElementsAre("crown  is not a valid unlock id"));

    // This unlock puts the beret on although the second argument is false; compare the robe
    // further down, which is then left in the wardrobe.
    hats.UnlockCosmeticWithClientID("beret", false);
    EXPECT_EQ(hats.GetEquippedCosmetic()->clientID, "beret");
    // Two hats are owned, so the cycle goes from beret to cap and round again. The helmet is in
    // the list but is passed over because it isn't owned.
    for (const char* const next : {"cap", "beret", "cap"}) {
        hats.CycleForwardsThroughCosmetics();
        EXPECT_EQ(hats.GetEquippedCosmetic()->clientID, next);
    }
}

TEST_F(Cosmetics, LeaveTheDefaultToWhoeverHasOnlyThoseOfAnotherVersion)
{
    // Saved before the manager is made, so it starts with an inventory in which no id is known to
    // it.
    BucketGameplaySubmodule::SetUnlockedItems("hats", {"a later one"});
    EXPECT_EQ(Hats().GetNextCosmeticID(), "cap");
}

TEST_F(Cosmetics, OfferTheFirstThatIsNeitherOwnedNorSkippedNorSold)
{
    settings.resources.Add("FirebaseConfigs/TilbaGameSettings",
                           R"({ "cosmeticSettings": { "unlockOrder": ["cap", "crown", "beret"] } })");
    // The fixture's order was replaced above, and this event announces it before the manager is
    // made.
    GameSettingsEvents::GameSettingsUpdated.Raise();
    CosmeticManager& hats = Hats();
    BucketCosmeticManager::SetUnlockIndex(9); // as another version may have left it
    // The cap is owned as the default, so the crown is the first left in cap, crown, beret. The
    // saved index 9 lies beyond the three entries and must not lead anywhere.
    EXPECT_EQ(hats.GetNextUnlock()->clientID, "crown");
    hats.SkipCosmeticWithClientID("crown");
    EXPECT_EQ(hats.GetNextUnlock()->clientID, "beret");

    hats.SkipCosmeticWithClientID("beret"); // all are seen: those that were skipped begin anew
    EXPECT_FALSE(hats.HasSkippedCosmetic("crown"));
    EXPECT_EQ(hats.GetNextUnlock()->clientID, "crown");
    EXPECT_FALSE(hats.HasUnlockedAllItemsInCosmeticOrder());
    for (const char* const hat : {"crown", "beret"})
        hats.UnlockCosmeticWithClientID(hat, true);
    // The helmet still isn't owned, but it is for sale and so doesn't keep the order from being
    // complete.
    EXPECT_EQ(hats.GetNextUnlock(), nullptr);
    EXPECT_TRUE(hats.HasUnlockedAllItemsInCosmeticOrder());
}

TEST_F(Cosmetics, OfTheTeacherChosenFirstAreEarnedFirst)
{
    LectovaCosmeticManager& outfits = Outfits("female");
    // Her robe, gown and veil come first, then what the male order adds. That is the kilt alone,
    // since the robe is already there. The default goes to the end.
    EXPECT_THAT(IdsOf(outfits.GetAllCosmetics()), ElementsAre("robe", "gown", "veil", "kilt", "default"));
    EXPECT_EQ(outfits.GetNextUnlock()->clientID, "gown"); // the robe is sold
    BucketGameplay::SetSelectedTeacherCharacterGender("male");
    outfits.UpdateCosmeticsUnlockOrder();
    // Choosing the other teacher and sorting again doesn't move his kilt to the front: the one
    // chosen first keeps her precedence.
    EXPECT_EQ(outfits.GetNextUnlock()->clientID, "gown");

    outfits.UnlockItemWithClientId("gown", true); // she will wear it when she is back
    EXPECT_EQ(Worn("TEACHERfemale"), "gown");
    EXPECT_EQ(Worn("TEACHERmale"), "default");
    // The manager names the gown as equipped even though the male teacher is selected and wears
    // his default.
    EXPECT_EQ(outfits.GetEquippedCosmetic()->clientID, "gown");
    EXPECT_THAT(BucketGameplay::UnlockedShopCosmetics(), ElementsAre("default", "gown"));

    outfits.SkipItemWithClientId("veil"); // the last that videos bring her: it comes again
    EXPECT_FALSE(outfits.HasSkippedCosmetic("veil"));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Cosmetics, AreWornByThoseForWhomTheyAreBought)
{
    LectovaCosmeticManager& outfits = Outfits("male");
    std::vector<std::string> heard;
    // Both callbacks write to the same list, so it also shows the order between children and
    // classroom. They capture a local by reference and therefore have to be taken off the events
    // before the test ends.
    const Callback<const std::string&> hearChildren = [&](const std::string& id) { heard.push_back(id); };
    const Callback<ClassroomCosmeticType, const std::string&> hearRoom =
        [&](ClassroomCosmeticType, const std::string& id) { heard.push_back(id); };
    GameplayEvents::StudentCosmeticUpdated += hearChildren;
    GameplayEvents::ClassroomCosmeticUpdated += hearRoom;
    using enum CosmeticCategory;
    // The selected teacher is male, yet the veil goes to the female one, as it is in her order
    // alone. With false the robe is unlocked without being put on, so the kilt stays.
    outfits.UnlockCosmeticWithClientID(TEACHER, "kilt", true);
    outfits.UnlockCosmeticWithClientID(TEACHER, "veil", true);
    outfits.UnlockCosmeticWithClientID(TEACHER, "robe", false);
    outfits.UnlockCosmeticWithClientID(STUDENT, "tie", true);
    outfits.UnlockCosmeticWithClientID(CLASSROOM, "fish", true);
    outfits.UnlockCosmeticWithClientID(CLASSROOM, "a later one", true);
    GameplayEvents::StudentCosmeticUpdated -= hearChildren;
    GameplayEvents::ClassroomCosmeticUpdated -= hearRoom;

    EXPECT_EQ(Worn("TEACHERmale"), "kilt");
    EXPECT_EQ(Worn("TEACHERfemale"), "veil");
    EXPECT_EQ(outfits.GetEquippedCosmetic()->clientID, "kilt");
    EXPECT_EQ(Worn("STUDENT"), "tie");
    EXPECT_EQ(outfits.GetEquippedClassroomCosmeticID(ClassroomCosmeticType::PET), "fish");
    // The teachers' outfits raise neither of these two events, and the unknown id ends as a
    // complaint without one.
    EXPECT_THAT(heard, ElementsAre("tie", "fish"));
    EXPECT_THAT(complaints, ElementsAre("a later one  is not a valid unlock id"));

    outfits.UnlockDefaultTeacherAndStudentCosmetics();
    // The teacher goes back to his default, while the tie, itself marked isDefault in the
    // settings, stays on the students.
    EXPECT_EQ(Worn("TEACHERmale"), "default");
    EXPECT_EQ(Worn("STUDENT"), "tie");
}

TEST_F(Cosmetics, OfAnOlderVersionGoToTheTeacherWhoCanWearThem)
{
    // An older game kept everything under the manager's own key, without saying who wears it. The
    // kilt is in the male order, so it goes to him, and the others get their default.
    BucketGameplaySubmodule::SetUnlockedItems("outfits", {"default", "kilt"});
    BucketGameplaySubmodule::SetEquippedItems("outfits", {"kilt"});
    Outfits("male");
    EXPECT_EQ(Worn("TEACHERmale"), "kilt");
    EXPECT_EQ(Worn("TEACHERfemale"), "default");
    EXPECT_EQ(Worn("STUDENT"), "default");
    EXPECT_THAT(BucketGameplay::UnlockedShopCosmetics(), ElementsAre("default", "kilt"));
}

TEST_F(Cosmetics, OfTheCloudTakeThePlaceOfThoseHere)
{
    LectovaCosmeticManager& outfits = Outfits("male");
    outfits.UnlockCosmeticWithClientID("kilt", true);
    BucketGameplaySubmodule::SetUnlockedItems("outfits", {"default", "robe"});
    BucketGameplaySubmodule::SetEquippedItems("outfits", {"robe"});
    // The saved lists changed behind the manager's back, and this event makes it take them up.
    // They replace what it had instead of being merged, so the kilt is gone.
    GameplayEvents::RestartedGame.Raise();
    EXPECT_THAT(outfits.GetAllUnlockedClientIds(), ElementsAre("default", "robe"));
    EXPECT_EQ(outfits.GetEquippedCosmetic()->clientID, "robe");
}

TEST_F(Cosmetics, ShowOnlyThePiecesOfWhatTheTeacherWears)
{
    LectovaCosmeticManager& outfits = Outfits("male");
    Teacher& teacher = *Template::FromText(R"({ "components": [ { "type": "Teacher" } ], "children": [
        { "name": "Tie", "components": [ { "type": "CosmeticItem", "m_clientIds": ["default"] } ] },
        { "name": "Robe", "components": [ { "type": "CosmeticItem", "m_clientIds": ["robe"], "m_cosmeticEnabled": false } ] },
        { "name": "Kilt", "components": [ { "type": "CosmeticItem", "m_clientIds": ["kilt"], "m_cosmeticEnabled": false } ] } ] })")
                            ->Instantiate()
                            ->Get<Teacher>();
    // Joins the names of the pieces that are shown. One name means one visible piece; two at once
    // would give something like "TieRobe".
    const auto seen = [&] {
        std::string names;
        teacher.Owner()->ForEachInChildren<CosmeticItem>(false, [&](CosmeticItem& i) { names += i.Owner()->Name(); });
        return names;
    };
    EXPECT_EQ(seen(), "Tie"); // also before anybody has dressed him
    // This writes to the save alone, and SetupCosmetics then dresses the teacher from it.
    BucketGameplay::SetEquippedShopCosmetic("TEACHERmale", "robe");
    teacher.SetupCosmetics();
    EXPECT_EQ(seen(), "Robe");
    // An id that none of his pieces carries must not undress him.
    ItemInventory::ItemEquipped.Raise("a later one", "");
    EXPECT_EQ(seen(), "Robe");
    // The gown is for the other teacher and the tie for students, so both leave him in the kilt.
    for (const auto& [got, shown] : {std::pair{"kilt", "Kilt"}, {"gown", "Kilt"}, {"tie", "Kilt"}, {"robe", "Robe"}}) {
        outfits.UnlockCosmeticWithClientID(got, true);
        EXPECT_EQ(seen(), shown) << got;
    }

    teacher.SwapToDefaultCosmetic();
    EXPECT_EQ(seen(), "Tie");
    // Twice, because the remembered outfit has to survive being put back on.
    for (int i = 0; i < 2; ++i) {
        teacher.SwapBackToCachedEquippedCosmetic();
        EXPECT_EQ(seen(), "Robe");
    }
    teacher.CleanCosmeticItemCallbacks();
    // He no longer listens, so he keeps the robe though the manager has changed to the kilt.
    outfits.EquipCosmetic("kilt");
    EXPECT_EQ(seen(), "Robe");
}

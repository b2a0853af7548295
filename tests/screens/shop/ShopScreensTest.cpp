/*
 * Opens the character and classroom shops over a small stock written as JSON and checks what their
 * cells, the cosmetic manager and the saved choices say afterwards. Open makes a shop the current
 * screen, Press clicks a cell by its client id, and Earn pays into the bank. Reward ads end in
 * SlowAds, which holds back the result until a test hands it over, so an answer can come after the
 * screen has changed. Every test ends by expecting no complaints.
 */
#include "boot/AdsAccess.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "screens/home/ChristmasCosmeticRewardPopUp.h"
#include "screens/shop/ShopScreenCharacters.h"
#include "screens/shop/ShopScreenClassroom.h"
#include "tests/minigames/DueClass.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using enum ClassroomCosmeticType;

namespace {

// Nothing is answered by itself: the callback waits in tell until a test calls it, and a second
// request would overwrite the first.
struct SlowAds : AdsAccess {
    void ShowRewardAd(const std::string&, Callback<VideoResult> finished) override { tell = finished; }
    Callback<VideoResult> tell;
};

class ShopScreens : public DueClass {
protected:
    // The students stand in another order than their orderIndex, so the first test can tell
    // sorting from mere copying. The teachers' list is empty and no classroom item is a
    // decoration, which other tests need.
    ShopScreens()
        : DueClass(1, R"({ "ShopSettings": {
            "shopTeacherItemOrder": { "femaleTeacherItemOrder": [] },
            "shopStudentItemOrder": [ { "clientId": "bee-student", "price": 90, "orderIndex": 2 },
                { "clientId": "a later one", "price": 10, "orderIndex": 1 },
                { "clientId": "default", "isDefault": true }, { "clientId": "uniform-student", "isRewardVideo": true, "orderIndex": 1 },
                { "clientId": "pirate-student", "isLocked": true, "isRewardVideo": true, "orderIndex": 3 } ],
            "classroomItemOrder": [ { "clientId": "cat-pet", "price": 60 }, { "clientId": "duck-desk", "price": 40 },
                { "clientId": "pet-default", "price": 1 } ] } })")
    {
        // The base constructor has already run, so whatever it registered is dropped before these
        // ads take the place.
        Riredara::Ads.Clear();
        Riredara::Ads.Initialise(ads);
    }
    // This body runs before the member ads is destroyed, so the registration never outlives it.
    ~ShopScreens() override { Riredara::Ads.Clear(); }

    template <class Shop> Shop& Open(CosmeticCategory category)
    {
        // The cast is unchecked: Shop must be ShopScreenClassroom for CLASSROOM and
        // ShopScreenCharacters for the other categories.
        auto* const shop = static_cast<Shop*>(GameScreenManager::ReplaceScreen(
            category == CosmeticCategory::CLASSROOM ? GameScreenManager::SHOP_SCREEN_CLASSROOM
                                                    : GameScreenManager::SHOP_SCREEN_CHARACTERS));
        shop->OpenShop(category, false, false);
        Pass(1);
        return *shop;
    }
    static std::vector<LectovaCosmeticButton*> Cells()
    {
        // The cells are collected anew from the current screen on each call, so no test has to
        // hold pointers while the shop changes its buttons.
        std::vector<LectovaCosmeticButton*> cells;
        ScreenManager::Instance()->GetCurrentScreen()->Owner()->ForEachInChildren<LectovaCosmeticButton>(
            false, [&](LectovaCosmeticButton& cell) { cells.push_back(&cell); });
        return cells;
    }
    void Press(const std::string& thing)
    {
        // An id that no cell carries clicks nothing, and then only the time passes. A missing cell
        // therefore shows up in the checks that follow, not here.
        for (LectovaCosmeticButton* const cell : Cells())
            if (cell->Data().clientID == thing)
                cell->OnButtonClicked();
        Pass(0.1);
    }
    static void Earn(std::int64_t money)
    {
        Riredara::GameCore->bank->AddMoney(money, "test", "coin", Riredara::GameCore->bank->GetGameRewardCurrencyID());
    }

    SlowAds ads;
};

} // namespace

// The number after each id is the cell's State as an integer. With 90 in the bank the bee goes
// from 3 to 2, and when pressed to 5, while the default falls from 5 to 4. The film item stays at
// 1 and the locked one at 0 throughout.
TEST_F(ShopScreens, ShowWhatThereIsInItsOrderAndWhatItTakes)
{
    auto& shop = Open<ShopScreenCharacters>(CosmeticCategory::STUDENT);
    const auto seen = [] {
        std::vector<std::string> cells;
        for (const LectovaCosmeticButton* const cell : Cells())
            cells.push_back(cell->Data().clientID + " " + std::to_string(static_cast<int>(cell->State())));
        return cells;
    };
    EXPECT_THAT(seen(), ElementsAre("default 5", "uniform-student 1", "bee-student 3", "pirate-student 0"));
    Earn(90);
    // Money alone changes no cell; the states are worked out again in ReConfigShopButtons.
    EXPECT_THAT(seen(), ElementsAre("default 5", "uniform-student 1", "bee-student 3", "pirate-student 0"));
    shop.ReConfigShopButtons();
    EXPECT_THAT(seen(), ElementsAre("default 5", "uniform-student 1", "bee-student 2", "pirate-student 0"));
    Press("bee-student");
    EXPECT_THAT(seen(), ElementsAre("default 4", "uniform-student 1", "bee-student 5", "pirate-student 0"));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ShopScreens, KeepWhatThePlayerHasThoughItIsSoldNoLonger)
{
    LectovaCosmeticManager& cosmetics = *LectovaCosmeticManager::Instance();
    // The settings sell no teacher clothes, so this cosmetic is there only because it was
    // unlocked. It must still get a cell, or the second Press would click nothing and it would
    // stay unworn.
    cosmetics.UnlockCosmeticWithClientID(CosmeticCategory::TEACHER, "shark-teacher", true);
    const auto isWorn = [&] { return cosmetics.IsWorn(*cosmetics.Find(CosmeticCategory::TEACHER, "shark-teacher")); };
    Open<ShopScreenCharacters>(CosmeticCategory::TEACHER);
    EXPECT_TRUE(isWorn());
    Press("default");
    EXPECT_FALSE(isWorn());
    Press("shark-teacher");
    EXPECT_TRUE(isWorn());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ShopScreens, HaveEverydayClothesInPlaceOfWhatOnlyANewerVersionHas)
{
    // The choice is written straight to the saved data, with an id that the stock doesn't have.
    // Opening the shop must leave it alone; only the player's own press may replace it.
    BucketGameplay::SetEquippedShopCosmetic("STUDENT", "moon-student");
    Open<ShopScreenCharacters>(CosmeticCategory::STUDENT);
    EXPECT_EQ(BucketGameplay::GetEquippedShopCosmetic("STUDENT", ""), "moon-student");
    Press("default");
    EXPECT_EQ(BucketGameplay::GetEquippedShopCosmetic("STUDENT", ""), "default");
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ShopScreens, ShowClothesOnTheTeacherWhoIsThere)
{
    auto& shop = Open<ShopScreenCharacters>(CosmeticCategory::TEACHER);
    const auto& everyday = *LectovaCosmeticManager::Instance()->Find(CosmeticCategory::TEACHER, "default");
    // The picture belongs to the cosmetic and the teacher together: the same default must give
    // another picture after one swap and the first one again after two.
    const std::string hers = LectovaCosmeticManager::Instance()->PictureOf(everyday);
    shop.OnSwapGender();
    Pass(1);
    EXPECT_NE(LectovaCosmeticManager::Instance()->PictureOf(everyday), hers);
    shop.OnSwapGender();
    // No time passes after the second swap, so the picture has to change within the call itself.
    EXPECT_EQ(LectovaCosmeticManager::Instance()->PictureOf(everyday), hers);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ShopScreens, GiveWhatAFilmWasWatchedForAlsoToWhoHasLeft)
{
    auto& shop = Open<ShopScreenCharacters>(CosmeticCategory::STUDENT);
    Press("uniform-student");
    // The shop is closed while the film is still running, and home has taken its place before the
    // result arrives. The reward must not depend on the closed screen, nor bring the shop back.
    shop.OnClosePressed();
    Pass(2);
    ads.tell(VideoResult::Finished);
    Pass(1);
    EXPECT_TRUE(LectovaCosmeticManager::Instance()->IsOwned("uniform-student"));
    EXPECT_EQ(ScreenManager::Instance()->GetCurrentScreen()->GetScreenName(), "HomeScreen");
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ShopScreens, HaveTheSeasonsPresentAlsoIfNewsOfAnotherDeviceHasClosedItsOffer)
{
    auto& offer = *PopUpBase::ShowPopup<ChristmasCosmeticRewardPopUp>("Prefabs/Popups/PopUpChristmasTeacherReward");
    offer.Config(CosmeticCategory::STUDENT);
    offer.OnClaimRVPressed();
    // This closes the offer while its film is pending. The reference isn't used again after this,
    // and the present must arrive through the stored callback alone.
    GameplayEvents::RestartedGame.Raise();
    Pass(1);
    ads.tell(VideoResult::Finished);
    EXPECT_TRUE(LectovaCosmeticManager::Instance()->IsOwned(LectovaCosmeticManager::CHRISTMAS_STUDENT_CLIENT_ID));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ShopScreens, ShowNothingOfAnotherPlaceOnAnEmptyShelf)
{
    auto& shop = Open<ShopScreenClassroom>(CosmeticCategory::CLASSROOM);
    // The pets are shown first so that there are cells which could be left behind. Closing leads
    // back to the room, and the decorations, of which there are none for sale, must then show no
    // cell at all.
    shop.IndicatorPressed(PET);
    Pass(1);
    shop.OnClosePressed();
    shop.IndicatorPressed(DECORATION);
    Pass(1);
    EXPECT_THAT(Cells(), IsEmpty());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ShopScreens, TellWhatBecameOfAVisitToTheClassroom)
{
    std::vector<std::string> told;
    // The listener is kept in a variable because the same one has to be taken off at the end; it
    // writes to the local told, which is gone after the test.
    const Callback<bool, const std::string&, const std::string&, const std::string&, const std::string&,
                   const std::string&>
        listen = [&](bool changed, const auto& worn, const auto& bought, const auto& films, const auto& seen,
                     const auto& owned) { told = {changed ? "changed" : "same", worn, bought, films, seen, owned}; };
    GameplayEvents::OnClassroomUpgradeShopClosed += listen;
    // The close inside the loop leaves only the shelf; the one after it leaves the shop and so
    // raises the event.
    const auto visit = [&](std::initializer_list<std::pair<ClassroomCosmeticType, const char*>> steps) {
        auto& shop = Open<ShopScreenClassroom>(CosmeticCategory::CLASSROOM);
        for (const auto& [place, thing] : steps) {
            shop.IndicatorPressed(place);
            shop.IndicatorPressed(BLACKBOARD); // one place at a time
            Pass(1);
            Press(thing);
            shop.OnClosePressed(); // a fast finger goes on at once
        }
        shop.OnClosePressed();
        Pass(1);
    };
    // Two looks at the pets count once, and the blackboard isn't among the places seen, since its
    // indicator was pressed while another shelf was already opening.
    visit({{PET, ""}, {PET, ""}, {DESK, ""}});
    EXPECT_THAT(told,
                ElementsAre("same", "blackboard-default,decoration-default,pet-default,desk-default", "", "",
                            "PET,DESK", HasSubstr("DECORATION")));
    // This is exactly 60 for the cat and 40 for the duck, so the second purchase works only if
    // money equal to the price is enough.
    Earn(100);
    visit({{PET, "cat-pet"}, {DESK, "duck-desk"}});
    EXPECT_THAT(told,
                ElementsAre("changed", "blackboard-default,decoration-default,cat-pet,duck-desk", "cat-pet,duck-desk",
                            "", "PET,DESK", HasSubstr("cat-pet")));
    GameplayEvents::OnClassroomUpgradeShopClosed -= listen;
    EXPECT_THAT(complaints, IsEmpty());
}

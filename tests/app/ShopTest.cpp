/*
 * Drives the shops by script and checks prices, saved clothes and the ways in and out. The Shops
 * fixture gives each test a folder with its own price list, and repeated runs in it continue the
 * same player, which is how purchases are shown to survive a kill. The other tests use separate
 * players to follow the hand that leads to the shop, the toolbar's home screen, and the start
 * screen after a restart.
 */
#include "tests/app/Play.h"

#include <gtest/gtest.h>

#include <csignal>
#include <fstream>

// What the player has bought, seen from outside: from the first tap on, through a program that is killed, to the class
// that is taught in it.

namespace {

// The list is deliberately uneven: the orderIndex values are out of sequence and 2 occurs twice,
// one price is negative, and the wizard costs a film instead of coins. The totals expected below
// depend on these prices.
constexpr const char* Shop = R"({ "ShopSettings": {
    "shopTeacherFtueShowOnDayX": 0, "shopStudentFtueShowOnDayX": 0, "shopClassroomFtueShowOnDayX": 0,
    "shopTeacherItemOrder": {
        "maleTeacherItemOrder": [ { "clientId": "default", "isDefault": true }, { "clientId": "cook-teacher", "price": 500 } ],
        "femaleTeacherItemOrder": [ { "clientId": "default", "isDefault": true },
            { "clientId": "christmas-teacher", "price": 5000, "orderIndex": 3 },
            { "clientId": "cook-teacher", "price": 500, "orderIndex": 1 },
            { "clientId": "a later one", "price": 1, "orderIndex": 2 },
            { "clientId": "wizard-teacher", "isRewardVideo": true, "orderIndex": 2 } ] },
    "shopStudentItemOrder": [ { "clientId": "default", "isDefault": true }, { "clientId": "uniform-student", "price": 300 } ],
    "classroomItemOrder": [ { "clientId": "cat-pet", "price": 200 }, { "clientId": "rocket-decoration", "price": -5 } ] } })";

constexpr const char* RichPlayer = R"(give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1
give BUCKET_GAMEPLAY selected_teacher_character_gender female
give BUCKET_GAMEPLAY assigned_first_catagory GENERALKNOWLEDGE
give BUCKET_GAMEPLAY has_forced_minigame_unlock_for_day2 1
give BUCKET_GAME_CORE progress_manager_level_index 2
give BUCKET_MUTATION_HISTORY transhist_transaction_1 {"mutationIndex":1,"amount":1250,"type":"transaction","objectKey":"coin"}
wait HomeScreen(Clone)
pass 2
)";

// A new fixture is built for each test, so tests do not see each other's purchases, while all runs
// within one test share the folder. The member is ready before the constructor's body writes the
// settings into it.
class Shops : public testing::Test {
protected:
    Shops() { std::ofstream(m_player / "remote_config.json") << Shop; }

    Outcome Run(const std::string& script) const { return Play(script, m_player / ""); }

private:
    TempFolder m_player;
};

} // namespace

TEST_F(Shops, KeepWhatWasBoughtAndTakeItsPriceOnce)
{
    // The player starts with 1250 coins, so the christmas clothes at 5000 lack 3750. The cook is
    // tapped twice but paid once: 1250 - 500 = 750. Wearing it as the male teacher costs nothing
    // more, since the uniform at 300 then leaves 450. The wizard is paid with a film. The kill
    // follows directly on the purchase of the cat, so that purchase must be saved at once.
    const Outcome first = Run(std::string(RichPlayer) + R"(tap TeacherShopButton
wait ShopScreenCharacters(Clone)
pass 1
tap christmas-teacher
text "3750 more"
tap cook-teacher
tap cook-teacher
text "$750"
saved BUCKET_GAMEPLAY equipped_shop_cosmeticTEACHERfemale cook-teacher
tap wizard-teacher
wait FakeAdsRewardVideo(Clone)
gone FakeAdsRewardVideo(Clone) 20
pass 1
saved BUCKET_GAMEPLAY equipped_shop_cosmeticTEACHERfemale wizard-teacher
tap Other
pass 1
tap cook-teacher
saved BUCKET_GAMEPLAY equipped_shop_cosmeticTEACHERmale cook-teacher
tap Other
pass 1
saved BUCKET_GAMEPLAY equipped_shop_cosmeticTEACHERfemale wizard-teacher
tap StudentTab
pass 1
tap uniform-student
text "$450"
tap Back
wait HomeScreen(Clone)
pass 1
tap ClassroomShopButton
pass 1.5
tap Decoration/Sign
pass 1
tap rocket-decoration
pass 0.5
tap Reset
saved BUCKET_GAMEPLAY equipped_shop_cosmeticDECORATION decoration-default
tap Back
pass 1
tap Pet/Sign
pass 1
tap cat-pet
kill
)");
    EXPECT_EQ(first.exitCode, 128 + SIGKILL) << first.log;
    // No player is given here, so everything comes from the folder. The cat brought 450 down to
    // 250, and the rocket with its price of -5 changed nothing. Putting on the cook again must
    // leave the 250 untouched.
    const Outcome second = Run(R"(wait HomeScreen(Clone)
text "$250"
saved BUCKET_GAMEPLAY equipped_shop_cosmeticTEACHERfemale wizard-teacher
saved BUCKET_GAMEPLAY equipped_shop_cosmeticSTUDENT uniform-student
saved BUCKET_GAMEPLAY equipped_shop_cosmeticPET cat-pet
wait Pet/Cat(Clone)
wait Wizard
pass 1
tap TeacherShopButton
pass 1
tap cook-teacher
text "$250"
saved BUCKET_GAMEPLAY equipped_shop_cosmeticTEACHERfemale cook-teacher
quit
)");
    EXPECT_EQ(second.exitCode, 0) << second.log;
}

// On which a hand leads to the teacher's clothes.
static const std::string ClothesEvening = R"(give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1
give BUCKET_GAMEPLAY selected_teacher_character_gender female
give BUCKET_GAMEPLAY assigned_first_catagory GENERALKNOWLEDGE
give BUCKET_GAME_CORE progress_manager_level_index 2
)";

TEST(ShopsWithHand, LeadOnceEvenWhoeverIsFasterThanIt)
{
    // The shop button is tapped as soon as the shade is there, without waiting for the hand. Back
    // home, Play must reach the level selection, which shows that the player is not led to the
    // shop a second time.
    const Outcome shopping = Play(ClothesEvening + R"(give BUCKET_GAMEPLAY has_forced_minigame_unlock_for_day2 1
wait HomeScreen(Clone)
wait ShopShade 1
tap TeacherShopButton
wait ShopScreenCharacters(Clone)
pass 1
tap Back
wait HomeScreen(Clone)
pass 2
tap Play
wait LevelSelectScreen(Clone)
quit
)");
    EXPECT_EQ(shopping.exitCode, 0) << shopping.log;
}

// Who can pay for a new class on that evening wins it first; and no second one while the hand leads, though he could.
TEST(ShopsWithHand, LeadOnFromTheWheel)
{
    // The wheel has to be gone before the shade is expected. The later tap goes to a position, so
    // it lands on whatever lies on top there, and no wheel may open from it. After that the shop
    // button must still work.
    const Outcome evening = Play(
        ClothesEvening
        + R"(give BUCKET_MUTATION_HISTORY transhist_transaction_1 {"mutationIndex":1,"amount":1250,"type":"transaction","objectKey":"coin"}
wait HomeScreen(Clone)
pass 3
tap NewClassButton
wait SpinWheel
gone SpinWheel
wait ShopShade 3
pass 2.5
tap 80 70
pass 0.2
gone SpinWheel 0.1
tap TeacherShopButton
wait ShopScreenCharacters(Clone)
quit
)");
    EXPECT_EQ(evening.exitCode, 0) << evening.log;
}

// With a toolbar, home stands in for the first start screen: a class waits behind it.
TEST(ShopsWithToolbar, LeadBackHome)
{
    // This test needs a folder of its own because useToolbar has to be in the settings before the
    // program starts. Play must lead from home straight to GameScreen, where the waiting class is.
    const TempFolder player;
    std::ofstream(player / "remote_config.json")
        << R"({ "TilbaGameSettings": { "GeneralSettings": { "useToolbar": true } } })";
    const Outcome shopping = Play(R"(give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1
give BUCKET_GAMEPLAY selected_teacher_character_gender female
give BUCKET_GAMEPLAY selected_catagory SCIENCE
give BUCKET_GAME_CORE progress_manager_level_index 1
give BUCKET_GAME_CORE progress_manager_stage_index 1
wait HomeScreen(Clone)
pass 2
tap StudentShopButton
wait ShopScreenCharacters(Clone) 10
pass 2
tap Back
wait HomeScreen(Clone) 10
pass 2
tap Play
wait GameScreen(Clone)
pass 1
quit
)",
                                  player / "");
    EXPECT_EQ(shopping.exitCode, 0) << shopping.log;
}

// After a restart the way to the shops begins at the class that is due, which makes room for them and comes back.
TEST(ShopsAfterRestart, LetTheClassThatWaitsComeBack)
{
    // Each kind of class starts with a new player, and its name is printed on failure. The script
    // leaves from the start screen, must return to that same screen from the shop, and only then
    // begins the class.
    for (const char* const kind : {"MARKING_TEXT", "ASK_THE_CLASS", "CHEATING", "HALL_MONITOR", "BREAK_UP_FIGHT"}) {
        const Outcome shopping = Play("class " + std::string(kind) + "\n" + R"(give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1
give BUCKET_GAMEPLAY selected_teacher_character_gender female
give BUCKET_GAMEPLAY previous_session_id_keystart_screen_reboot before
give BUCKET_GAME_CORE progress_manager_level_index 2
wait StartScreen(Clone)
pass 1
tap Shops/Students
wait ShopScreenCharacters(Clone) 10
pass 2
tap Back
wait StartScreen(Clone) 10
pass 1.5
tap Play
wait GameScreen(Clone)
pass 1
quit
)");
        EXPECT_EQ(shopping.exitCode, 0) << kind << shopping.log;
    }
}

TEST(ShopsAfterRestart, TakeThePlaceOfTheWayThroughTheDay)
{
    // The pencil is held five times, each after a pause of 3 seconds. After the last one the shops
    // must be on offer and LevelPips gone, as the one takes the place of the other.
    const std::string pencil = "pass 3\nhold GameScreen(Clone) 1.15\n";
    const Outcome morning = Play(R"(class PENCIL_SHARPENING
give BUCKET_GAMEPLAY previous_session_id_keystart_screen_reboot before
text "Hold your finger down"
)" + pencil + pencil + pencil + pencil
                                 + pencil + R"(wait Shops/Students
gone LevelPips(Clone) 1
quit
)");
    EXPECT_EQ(morning.exitCode, 0) << morning.log;
}

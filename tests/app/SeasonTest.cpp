/*
 * Checks when the present of the season opens at home, which one it is, and that a stray tap does
 * not start its film. ComeHome publishes the season and sets up a player who arrives at the home
 * screen; the tests append what should be seen there. Only the test for the turns keeps a data
 * folder across two runs, since the turn depends on what was saved before.
 */
#include "tests/app/Play.h"

#include <gtest/gtest.h>

// At home, on 21 September 2026, when the publisher has a present for the season.

namespace {

std::string ComeHome(const std::string& season, int everyXBoots = 1)
{
    // The season is the inside of a JSON object without its braces, and must not be empty, because
    // a comma follows it. With everyXBoots at 2 the object ends in "showPopUpEveryXBoots":2}.
    return "publish PostTilbaGameSettings christmasCosmeticPopUpSettings {" + season
        + ",\"showPopUpEveryXBoots\":" + std::to_string(everyXBoots)
        + "}\ngive BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\n"
          "give BUCKET_GAMEPLAY selected_teacher_character_gender male\n"
          "give BUCKET_GAMEPLAY assigned_first_catagory GENERALKNOWLEDGE\n"
          "give BUCKET_GAME_CORE progress_manager_level_index 1\nwait HomeScreen(Clone) 15\n";
}

constexpr const char* NoPresent = "pass 1\ngone PopUpChristmasTeacherReward(Clone) 1\n";

} // namespace

TEST(Season, HasNoPresentBeforeOrAfterItOrWhenNobodyCanTell)
{
    // Today is the 21st, so the first season starts a day too late and the second is over, as the
    // end date itself no longer belongs to it. An unreadable date and a zero interval also mean no
    // present.
    const struct {
        const char* season;
        int everyXBoots = 1;
    } cases[] = {
        {R"("startDateISO":"2026-09-22","endDateISO":"2026-10-01")"},
        {R"("startDateISO":"2026-09-01","endDateISO":"2026-09-21")"}, // midnight has passed
        {R"("startDateISO":"soon","endDateISO":"2026-10-01")"},
        {R"("startDateISO":"2026-09-01","endDateISO":"2026-10-01")", 0},
        {R"("startDateISO":"2026-09-01","endDateISO":"2026-10-01")", 2}, // this is the first
    };
    for (const auto& [season, everyXBoots] : cases) {
        const Outcome home = Play(ComeHome(season, everyXBoots) + NoPresent);
        EXPECT_EQ(home.exitCode, 0) << season << home.log;
    }
}

TEST(Season, OffersItsPresentsInTurnAndOnceARun)
{
    // The shortest season that contains today: the start date counts, the end date does not.
    // Coming back from the shop in the same run must not open a second present.
    const std::string season = R"("startDateISO":"2026-09-21","endDateISO":"2026-09-22")";
    const std::string leaveAndComeBack = "wait Card/Close 20\npass 1\ntap Card/Close\ntap 270 130\n"
                                         "gone PopUpChristmasTeacherReward(Clone)\npass 1\ntap TeacherShopButton\n"
                                         "wait ShopScreenCharacters(Clone)\npass 1\ntap Back\nwait HomeScreen(Clone)\n";
    const TempFolder player;
    const auto saysLast = [](const char* who) {
        return "saved BUCKET_GAMEPLAY last_shown_christmas_cosmetic_popup " + std::string(who) + "\nquit\n";
    };
    const Outcome first = Play(ComeHome(season) + leaveAndComeBack + NoPresent + saysLast("STUDENT"), player / "data");
    EXPECT_EQ(first.exitCode, 0) << first.log;
    // Nothing is published or given again, so this run lives on what the first left in the folder.
    // STUDENT was shown last, so TEACHER follows.
    const Outcome second =
        Play("wait HomeScreen(Clone) 15\nwait Card/Close 20\npass 1\nback\ngone Card/Close 1\n" + saysLast("TEACHER"),
             player / "data");
    EXPECT_EQ(second.exitCode, 0) << second.log;
}

// In the evening it opens behind the curtain, where the button was that let that fall.
TEST(Season, BeginsNoFilmForASecondTapOnTheButtonBefore)
{
    // The tap at 270 75 comes half a second after Continue. No film may be running a second later,
    // and Claim must still be on offer.
    const Outcome evening =
        Play("publish PostTilbaGameSettings christmasCosmeticPopUpSettings "
             R"({"startDateISO":"2026-09-01","endDateISO":"2026-10-01","showPopUpEveryXBoots":1})"
             "\n"
             + (KnownPlayer + ToLastWage())
             + "wait Collect\npass 1\ntap Collect\nwait LeaderboardScreen(Clone) 30\npass 8\ntap Continue\npass 0.5\n"
               "tap 270 75\npass 1\ngone FakeAdsRewardVideo(Clone) 0.1\nwait Card/Claim 1\nquit\n");
    EXPECT_EQ(evening.exitCode, 0) << evening.log;
}

/*
 * Buys an item in one game, kills that game once the item is on the model, and checks in a second
 * game on the same folder that the item and the remaining coins are there.
 */
#include "tests/app/Play.h"

#include <gtest/gtest.h>

#include <csignal>

// What was paid for is there, and worn, whenever the player's phone goes off.
TEST(CatalogueShop, LosesNothingThatWasPaidFor)
{
    const TempFolder player;
    const Outcome first = Play(R"(give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1
give BUCKET_GAMEPLAY selected_teacher_character_gender male
give BUCKET_MUTATION_HISTORY transhist_transaction_1 {"mutationIndex":1,"amount":150,"type":"transaction","objectKey":"coin"}
wait GameScreen(Clone)
pass 1
open Prefabs/Kit/Shop
wait Buy
tap Buy
wait Model/Crown
kill
)",
                               player / "");
    // This is the exit code for an end by SIGKILL, so the script came as far as its kill.
    EXPECT_EQ(first.exitCode, 128 + SIGKILL) << first.log;
    // Of 150 coins 50 are left, so the price was taken, and taken once.
    const Outcome second =
        Play("wait GameScreen(Clone)\npass 1\nopen Prefabs/Kit/Shop\nwait Model/Crown\ntext 50\n", player / "");
    EXPECT_EQ(second.exitCode, 0) << second.log;
}

/*
 * Starts a morning whose save names science as the last lesson, and looks ten times at the
 * categories of the active classrooms, with a reset after each look.
 */
#include "engine/script/ScriptCommands.h"
#include "game/records/GameBuckets.h"
#include "game/stage/Classroom.h"
#include "game/vocabulary/EnumNames.h"
#include "savedata/SdkBuckets.h"
#include "tests/WholeGame.h"

#include <gtest/gtest.h>

#include <set>

namespace {

void GiveMorningAfterScience(SaveDataManager&)
{
    BucketCore::SetTermsOfUseAccepted(true);
    BucketGameplay::SetSelectedTeacherCharacterGender("female");
    BucketGameplay::SetAssignedFirstCatagory(NameOf(QuestionCategory::SCIENCE));
    BucketGameplay::SetLastSelectedCatagory(NameOf(QuestionCategory::SCIENCE));
    BucketGameCore::SetProgressManagerLevelIndex(9);
}

} // namespace

TEST(LessonChoice, OffersThreeOthersThanTheDayBefore)
{
    const TempFolder data;
    WholeGame game(data, &GiveMorningAfterScience);
    for (int i = 0; i < 10; ++i) {
        // A set drops doubles, so three rooms of which two teach the same would count as 2 and
        // fail.
        std::set<QuestionCategory> offer;
        ForEachActive<Classroom>([&](const Classroom& room) { offer.insert(room.GetCatagory()); });
        EXPECT_EQ(offer.size(), 3u);
        // The first look is at the offer from the save itself, the other nine are at offers made
        // after a reset.
        EXPECT_FALSE(offer.contains(QuestionCategory::SCIENCE));
        MiniGameManager::Instance()->Reset();
        game.Pass(0.1);
    }
}

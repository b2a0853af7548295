/*
 * Fills the save so that a new game opens its day with the class given as Kind. MARKING_TEXT and
 * then ASK_THE_CLASS always follow it, so a test can tell which class comes next.
 */
#pragma once

#include "game/records/GameBuckets.h"
#include "game/vocabulary/EnumNames.h"
#include "savedata/SdkBuckets.h"

// For a WholeGame: a player whose day begins with that class.
template <MiniGameTypes Kind> void GiveDayWith(SaveDataManager&)
{
    BucketCore::SetTermsOfUseAccepted(true);
    BucketGameplay::SetSelectedTeacherCharacterGender("female");
    BucketGameplay::SetAssignedFirstCatagory(NameOf(QuestionCategory::GENERALKNOWLEDGE));
    BucketGameplay::SetSelectedCatagory(NameOf(QuestionCategory::GENERALKNOWLEDGE));
    BucketGameplay::SetMiniGameOrder(std::vector{Kind, MiniGameTypes::MARKING_TEXT, MiniGameTypes::ASK_THE_CLASS});
    BucketGameCore::SetProgressManagerLevelIndex(9);
}

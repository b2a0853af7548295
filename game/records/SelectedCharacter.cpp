/*
 * Reads the chosen teacher from the saved data and keeps the first choice apart from later ones.
 */
#include "game/records/SelectedCharacter.h"

#include "game/records/GameBuckets.h"

std::string SelectedCharacter::GetSelectedCharString()
{
    return BucketGameplay::SelectedTeacherCharacterGender();
}

std::string SelectedCharacter::GetInitialSelectedCharString()
{
    // The first call with a choice made fixes it. Before that an empty text is stored, so a later
    // call tries again.
    if (BucketGameplay::InitialSelectedCharacter().empty())
        BucketGameplay::SetInitialSelectedCharacter(GetSelectedCharString());
    return BucketGameplay::InitialSelectedCharacter();
}

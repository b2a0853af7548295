/*
 * Adds script commands that start the game in a chosen class or with all classes unlocked. They
 * run before the save data exists and only leave handlers behind: GiveClass writes the records
 * when the data is loaded, and CheckClass looks at the outcome when the level has been generated.
 * The chosen kind waits in s_due between these steps.
 */
#include "minigames/ClassCommand.h"

#include "engine/script/ScriptPlayer.h"
#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "savedata/SdkBuckets.h"

#include <stdexcept>
#include <utility>

using enum MiniGameTypes;
using Words = ScriptPlayer::Words;

namespace {

constexpr int Level = 9; // the first days are given, and a day that was drawn can be any

// COUNT means that no class is waiting to be checked.
MiniGameTypes s_due = COUNT;

void GiveClass(SaveDataManager&)
{
    BucketCore::SetTermsOfUseAccepted(true);
    // A choice that is already in the save data stays.
    if (BucketGameplay::SelectedTeacherCharacterGender().empty())
        BucketGameplay::SetSelectedTeacherCharacterGender("female");
    BucketGameplay::SetAssignedFirstCatagory(NameOf(QuestionCategory::GENERALKNOWLEDGE));
    BucketGameplay::SetSelectedCatagory(NameOf(QuestionCategory::GENERALKNOWLEDGE));
    // A punishment is no lesson that can stand in the order, so pencil sharpening takes its place
    // until CheckClass sets the punishment up.
    const MiniGameTypes first = s_due == PUNISHING ? PENCIL_SHARPENING : s_due;
    BucketGameplay::SetMiniGameOrder(std::vector{first, MARKING_TEXT, ASK_THE_CLASS});
    BucketGameCore::SetProgressManagerLevelIndex(Level);
    // Stage 0 is the first entry of the order above, which is the class asked for.
    BucketGameCore::SetProgressManagerStageIndex(0);
}

void UnlockClasses(SaveDataManager&)
{
    for (int kind = 0; kind < static_cast<int>(COUNT); ++kind)
        BucketGameplay::SetMiniGameUnlocked(NameOf(static_cast<MiniGameTypes>(kind)), true);
}

void ShowResults()
{
    // A punishment started this way has no marked papers behind it, so the screen gets one correct
    // paper of one student.
    GameLevelManager::Instance()->TryShowLevelCompleteScreen(
        {.papersCorrectlyMarked = 1, .totalStudents = 1, .screenType = ScreenType::MARKING});
}

void CheckClass()
{
    // Taking the kind also clears it, so a level generated later passes without a second check or
    // punishment.
    const MiniGameTypes kind = std::exchange(s_due, COUNT);
    if (kind == COUNT)
        return; // the scene was loaded anew
    MiniGameManager& day = *MiniGameManager::Instance();
    if (kind == PUNISHING) {
        day.SetUpForPunishment(&ShowResults); // of the class that it would have interrupted
        GameLevelManager::Instance()->TryRemovePips(); // which no lesson would have left behind
    } else if (day.GetCurrentMiniGame() != kind)
        Debugger::Error("There is no class " + NameOf(kind) + ": the MiniGameManager has no wrapper for it.");
}

std::string AllKinds()
{
    std::string names;
    for (int kind = 0; kind < static_cast<int>(COUNT); ++kind)
        names += " " + NameOf(static_cast<MiniGameTypes>(kind));
    return names;
}

void CheckIsHead()
{
    // Both commands rely on OnLoaded, and a handler added after the loading would come too late
    // for it.
    if (SaveDataManager::IsThere())
        throw std::runtime_error("the game has begun: what its player finds there stands before that");
}

} // namespace

void AddClassCommand()
{
    ScriptPlayer::AddCommand("class KIND", [](ScriptPlayer&, const Words& words) {
        CheckIsHead();
        const auto kind = FromName<MiniGameTypes>(words[1]);
        // COUNT belongs to the enum but is no class, and here it would also mean that nothing is
        // due.
        if (!kind || *kind == COUNT)
            throw std::runtime_error("there is no such class; the kinds are" + AllKinds());
        s_due = *kind;
        SaveDataManager::OnLoaded += &GiveClass;
        GameplayEvents::LevelGeneratedEvent += &CheckClass;
        return true;
    });
    ScriptPlayer::AddCommand("unlock classes", [](ScriptPlayer&, const Words&) {
        CheckIsHead();
        SaveDataManager::OnLoaded += &UnlockClasses;
        return true;
    });
}

/*
 * Looks at two parts of the stage in a running game: which cameras are on after a change of shot,
 * and which room stands after a visit to the corridor. CameraManager and ClassRoomSpawner are
 * reached through their instances, so the fixture has to have the game up before a test begins.
 */
#include "game/questions/DifficultyManager.h"
#include "game/stage/CameraManager.h"
#include "game/stage/ClassRoomSpawner.h"
#include "tests/minigames/DueClass.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using Shot = CameraManager::GameplayCameras;

namespace {

// The rooms and shots of the game as it is played.
class Stage : public DueClass {
protected:
    Stage()
        : DueClass(1)
    {
    }

    // Those that are on, with their priorities.
    static std::vector<std::pair<Shot, int>> ShotsOn()
    {
        std::vector<std::pair<Shot, int>> on;
        // Goes through the shots in the order of the enum, so the lists expected below are in that
        // order and not in the order of activation.
        for (int i = 0; i <= static_cast<int>(Shot::Hostage); ++i) {
            const VirtualCamera* const shot = CameraManager::Instance()->GetCamera(static_cast<Shot>(i));
            if (shot && shot->IsEnabled())
                on.emplace_back(static_cast<Shot>(i), shot->Priority());
        }
        return on;
    }
    static std::size_t RoomsThere()
    {
        // Counts what hangs under the room's parent, the room itself included. It needs a current
        // room.
        return ClassRoomSpawner::Instance()->CurrentRoom()->Owner()->Parent()->Children().size();
    }
    static std::string RoomName() { return ClassRoomSpawner::Instance()->CurrentRoom()->Owner()->Name(); }
};

} // namespace

TEST_F(Stage, HasAtMostTheLiveShotAndTheOneBefore)
{
    CameraManager& cameras = *CameraManager::Instance();
    cameras.ActivateCamera(Shot::Home);
    cameras.ActivateCamera(Shot::Paper);
    cameras.ActivateCamera(Shot::Home);
    // The live shot has priority 11, and the one before it stays on at 0. Home was live twice but
    // is there once.
    EXPECT_THAT(ShotsOn(), ElementsAre(Pair(Shot::Home, 11), Pair(Shot::Paper, 0)));
    cameras.ActivateCamera(Shot::Hostage);
    EXPECT_THAT(ShotsOn(), ElementsAre(Pair(Shot::Home, 0), Pair(Shot::Hostage, 11)));
    // Activating the live shot again turns off the one before and keeps the live one at 11.
    cameras.ActivateCamera(Shot::Hostage);
    EXPECT_THAT(ShotsOn(), ElementsAre(Pair(Shot::Hostage, 11)));
    EXPECT_THAT(complaints, IsEmpty()); // every shot is there
}

TEST_F(Stage, KeepsOneRoomAndComesBackToThatOfTheLesson)
{
    ClassRoomSpawner& rooms = *ClassRoomSpawner::Instance();
    const std::string lesson = RoomName();
    rooms.SetupForHallMonitor();
    Pass(0.1);
    EXPECT_EQ(RoomName(), "Corridor(Clone)");
    GameplayEvents::ClassroomSelected.Raise(QuestionCategory::FOOD); // for the classes after this one
    Pass(0.1);
    EXPECT_EQ(RoomName(), "Corridor(Clone)");
    EXPECT_EQ(RoomsThere(), 1u);

    // Leaving the corridor takes both calls: the reset, and then a spawn for the category of the
    // current lesson, not for FOOD, which was selected meanwhile.
    rooms.ResetRoomToCategory();
    rooms.SpawnRoom(DifficultyManager::Instance()->CurrentCatagory());
    Pass(0.1);
    EXPECT_EQ(RoomName(), lesson);
    EXPECT_EQ(RoomsThere(), 1u);
    EXPECT_EQ(BucketGameplay::UnlockedRooms().size(), 1u);
    rooms.RemoveRoom();
    // Once the room is removed, a reset alone doesn't bring one back.
    rooms.ResetRoomToCategory();
    EXPECT_FALSE(rooms.CurrentRoom());
}

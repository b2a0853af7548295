/*
 * Checks that the things chosen for the classroom stand in it through new rooms, resets, hiding
 * and ids without an item. The tests act through LectovaCosmeticManager, the gameplay events or
 * the saved bucket, let time pass where something has to grow or spawn, and compare the names from
 * Seen() with the choice kept in BucketGameplay.
 */
#include "game/cosmetics/ClassroomCosmeticItem.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/stage/ClassRoomSpawner.h"
#include "tests/minigames/DueClass.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum ClassroomCosmeticType;

namespace {

// The room in which the papers of the first day are marked.
class ClassroomCosmetics : public DueClass {
protected:
    ClassroomCosmetics()
        : DueClass(1)
    {
    }

    // What stands at the places of the room, in their order.
    static std::vector<std::string> Seen()
    {
        std::vector<std::string> seen;
        ClassRoomSpawner::Instance()->CurrentRoom()->Owner()->ForEachInChildren<ClassroomCosmeticItem>(
            false, [&](const ClassroomCosmeticItem& item) { seen.push_back(item.Owner()->Name()); });
        return seen;
    }
};

} // namespace

TEST_F(ClassroomCosmetics, StandWhereThePlayerPutThemInWhateverRoomComes)
{
    EXPECT_THAT(Seen(), ElementsAre("Default", "Default", "Default", "Default"));
    EXPECT_EQ(BucketGameplay::GetEquippedShopCosmetic("PET", ""), "pet-default");

    LectovaCosmeticManager& things = *LectovaCosmeticManager::Instance();
    things.UnlockCosmeticWithClientID(CosmeticCategory::CLASSROOM, "cat-pet", true);
    things.UnlockCosmeticWithClientID(CosmeticCategory::CLASSROOM, "rocket-decoration", true);
    Pass(0.2);
    // The second unlock comes 0.2 seconds into the growth. It must neither leave two cats nor stop
    // the first halfway, which is why the scale is expected to be exactly 1 after another second.
    things.UnlockCosmeticWithClientID(CosmeticCategory::CLASSROOM, "cat-pet", true); // again while it still grows
    Pass(1);
    const auto furnished = ElementsAre("Default", "Cat(Clone)", "Default", "Rocket(Clone)");
    EXPECT_THAT(Seen(), furnished);
    EXPECT_EQ(ClassRoomSpawner::Instance()->CurrentRoom()->Owner()->Find("Pet/Cat(Clone)")->Scale(), glm::vec3(1));
    ClassRoomSpawner::Instance()->SpawnRoom(QuestionCategory::FOOD);
    Pass(0.1);
    EXPECT_THAT(Seen(), furnished);

    GameplayEvents::ClassroomCosmeticResetToDefault.Raise(PET);
    EXPECT_THAT(Seen(), ElementsAre("Default", "Default", "Default", "Rocket(Clone)"));
    EXPECT_EQ(BucketGameplay::GetEquippedShopCosmetic("PET", ""), "pet-default");
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ClassroomCosmetics, MakeRoomForAClassAlsoInTheNextRoom)
{
    // Hiding the pet takes the four places to three, and the room spawned next has to respect it.
    // Showing with an empty list brings all four back.
    GameplayEvents::ToggleClassroomCosmetics.Raise(false, {PET});
    EXPECT_EQ(Seen().size(), 3u);
    ClassRoomSpawner::Instance()->SpawnRoom(QuestionCategory::FOOD);
    Pass(0.1);
    EXPECT_EQ(Seen().size(), 3u);
    GameplayEvents::ToggleClassroomCosmetics.Raise(true, {});
    EXPECT_EQ(Seen().size(), 4u);
}

TEST_F(ClassroomCosmetics, ThatThisVersionLacksStayChosenWhileTheRoomShowsItsOwn)
{
    // No item exists for these ids, so the room falls back to Default. The bucket must keep them
    // all the same, or a restart would lose the player's choice.
    BucketGameplay::SetEquippedShopCosmetic("PET", "yeti-pet");
    BucketGameplay::SetEquippedShopCosmetic("STUDENT", "moon-student");
    GameplayEvents::RestartedGame.Raise();
    EXPECT_THAT(Seen(), ElementsAre("Default", "Default", "Default", "Default"));
    EXPECT_EQ(BucketGameplay::GetEquippedShopCosmetic("PET", ""), "yeti-pet");
    EXPECT_EQ(BucketGameplay::GetEquippedShopCosmetic("STUDENT", ""), "moon-student");
}

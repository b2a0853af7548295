/*
 * These tests take new outfits through the pop-up that presents them and through the button on the
 * home screen. The pop-up is opened for a teacher's outfit and then either left alone or clicked,
 * and both ways must end with the outfit unlocked or worn. The home screen is then checked for a
 * button that appears with the second outfit and changes between them.
 */
#include "game/cosmetics/PopUpCosmeticUnlock.h"

#include "engine/ui/Button.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "screens/home/HomeScreen.h"
#include "tests/minigames/DueClass.h"

namespace {

struct NewClothes : DueClass {
    NewClothes()
        : DueClass(1)
    {
    }
};

} // namespace

TEST_F(NewClothes, AreThePlayersHoweverTheirPopUpCloses)
{
    LectovaCosmeticManager& outfits = *LectovaCosmeticManager::Instance();
    EXPECT_EQ(outfits.PictureOf(*outfits.GetEquippedCosmetic()), "Icons/TeacherFemale");
    int closedByItself = 0;
    // Opens the pop-up and lets a second pass, after which the outfit must still be locked. The id
    // has to be one of the teacher outfits, as the result of the search is used without a check.
    const auto open = [&](const char* outfit) {
        auto* const popUp = PopUpBase::ShowPopup<PopUpCosmeticUnlock>(PopUpCosmeticUnlock::TemplatePath, {}, false);
        const auto& all = outfits.GetTeacherCosmeticDatas();
        popUp->Config(
            *std::ranges::find(all, outfit, &CosmeticData::clientID), [&] { ++closedByItself; }, true, true);
        Pass(1);
        EXPECT_FALSE(outfits.HasUnlockedCosmetic(outfit));
        return popUp;
    };

    open("cook-teacher");
    Pass(1.5);
    EXPECT_TRUE(outfits.HasUnlockedCosmetic("cook-teacher"));
    // The callback runs when the pop-up closes unaided. After the click below the count stays at
    // 1.
    EXPECT_EQ(closedByItself, 1);

    open("wizard-teacher")->Owner()->GetInChildren<Button>()->OnClicked.Raise();
    Pass(1.5);
    EXPECT_EQ(outfits.GetEquippedCosmetic()->clientID, "wizard-teacher");
    EXPECT_EQ(closedByItself, 1);
    EXPECT_FALSE(PopUpBase::IsTherePopupActive());
    // The message is put together when the check fails, so front() isn't called on an empty list.
    EXPECT_TRUE(complaints.empty()) << complaints.front();
}

TEST_F(NewClothes, CanBeChangedAtHomeOnceThereIsAChoice)
{
    BucketGameCore::SetProgressManagerLevelIndex(1); // for the way to the shop
    auto* const home = Template::Load("Prefabs/Screens/HomeScreen")->Instantiate()->Get<HomeScreen>();
    const SceneObject& button = *home->Owner()->Find("Page/Outfit");
    Pass(0.1);
    home->UpdateCosmeticButton();
    // With the default alone there is nothing to change to.
    EXPECT_FALSE(button.IsActive());
    LectovaCosmeticManager::Instance()->UnlockCosmeticWithClientID("cook-teacher", true);
    home->UpdateCosmeticButton();
    EXPECT_TRUE(button.IsActive());
    // Two of eight: the default and the one just unlocked.
    EXPECT_EQ(button.Find("Label")->Get<Label>()->Text(), "2/8");
    const auto* const worn = home->Owner()->Find("Page/Menu/TeacherShop/TeacherShopButton/Icon/Picture")->Get<Image>();
    EXPECT_NE(worn->Picture(), "Icons/TeacherFemale");
    button.Get<Button>()->OnClicked.Raise();
    // Two outfits are owned, so one click leads from the new one back to the default.
    EXPECT_EQ(worn->Picture(), "Icons/TeacherFemale");
}

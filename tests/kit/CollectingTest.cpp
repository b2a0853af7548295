/*
 * Checks the arithmetic and the order kept by the kit's progress parts: upgrades, resources,
 * experience, ranking and palettes. They are filled from JSON, as plain records or as templates in
 * a World made for the test. ListAllComponents comes before the templates, which name their
 * components by type. Amounts stop at INT64_MAX instead of wrapping round, and misuse shows as a
 * complaint.
 */
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "engine/content/Template.h"
#include "engine/fields/Records.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"
#include "kit/AllComponents.h"
#include "kit/progress/Experience.h"
#include "kit/progress/RankingManager.h"
#include "kit/progress/RankingWidget.h"
#include "kit/progress/ResourcesManager.h"
#include "kit/progress/SimplePaletteManager.h"
#include "kit/progress/UpgradeData.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "tests/TempFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

TEST(Upgrades, CostWhatTheirTablesSay)
{
    // A linear increase is rounded first, halves to the even neighbour: 3.5 is 4, and 10 + 3 * 4 =
    // 22. The quadratic 10 + 1.5 * 9 = 23.5 gives 23, and the exponential 10 * 1.5 * 1.5 = 22.5
    // gives 22. A level past the manual entries takes the last, 7.9, cut to 7.
    const struct {
        const char* cost;
        int level;
        std::int64_t expected;
    } cases[] = {
        {R"({ "initialValue": 10, "increaseValue": 2.5 })", 3, 16}, // 2.5 is 2
        {R"({ "initialValue": 10, "increaseValue": 3.5 })", 3, 22},
        {R"({ "initialValue": 10, "increaseValue": 1.5, "quadratic": true })", 3, 23},
        {R"({ "initialValue": 10, "increaseValue": 1.5, "exponential": true })", 2, 22},
        {R"({ "initialValue": 10, "increaseValue": 10, "exponential": true })", 60, INT64_MAX},
        {R"({ "initialValue": 9223372036854775807, "increaseValue": 2 })", 5, INT64_MAX},
        {R"({ "initialValue": 10, "manualEntry": [5, 7.9] })", 30, 7},
    };
    for (const auto& [cost, level, expected] : cases) {
        UpgradeData upgrade;
        ReadRecordOrThrow(R"({ "m_cost": )" + std::string(cost) + "}", upgrade);
        EXPECT_EQ(upgrade.GetCost(level), expected) << cost;
    }

    UpgradeData upgrade;
    ReadRecordOrThrow(R"({ "m_value": { "manualEntry": [10, 20], "decay": 1 },
                           "m_levelCap": { "isCapped": true, "cappedInternal": true, "maxLevel": 0 } })",
                      upgrade);
    // Level 9 is past the two entries, and the last, 20, less the decay of 1 is 19. With true the
    // cap at level 0 holds, which gives the first entry, 10.
    EXPECT_EQ(upgrade.GetValue(9, false), 19);
    EXPECT_EQ(upgrade.GetValue(9, true), 10);
    EXPECT_FALSE(upgrade.IsAtLevelCap(9)) << "only its value is capped";
}

TEST(Collecting, CountsWithoutWrappingAround)
{
    ListAllComponents();
    const World world;
    const TempFolder folder;
    Files::UseFolder(folder / "");
    StoredSettings::Get().Load();
    Complaints complaints;

    ResourcesManager& resources = *ResourcesManager::Instance();
    // Gold isn't registered yet, so this is not counted and gives the one complaint expected
    // below.
    resources.Add("Gold", 5);
    resources.RegisterResource("Gold");
    resources.Add("Gold", INT64_MAX);
    // The count is full already and has to stay at INT64_MAX.
    resources.Add("Gold", 5);
    EXPECT_EQ(resources.GetResource("Gold"), INT64_MAX);
    EXPECT_TRUE(resources.Purchase("Gold", INT64_MAX));
    // The purchase before took the whole amount, so not even 1 is left. Being refused is no
    // complaint.
    EXPECT_FALSE(resources.Purchase("Gold", 1));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("no resource \"Gold\"")));

    auto* const experience = Template::FromText(R"({ "name": "e", "components": [ { "type": "Experience",
        "m_xpData": { "levelData": [ { "nextLevelXP": 10 }, { "nextLevelXP": 30 } ] } } ] })")
                                 ->Instantiate()
                                 ->Get<Experience>();
    // The levels need totals, and XP aren't used up: 35 is past both 10 and 30, but one call
    // raises one level, so GiveXP(0) still gains the second. After the last level nothing is
    // added, and 35 stays.
    EXPECT_TRUE(experience->GiveXP(35)) << "one level at a time";
    EXPECT_EQ(experience->Level(), 1);
    EXPECT_TRUE(experience->GiveXP(0));
    EXPECT_FALSE(experience->GiveXP(1000)) << "there is no more";
    EXPECT_EQ(experience->CurrentXP(), 35);

    for (const auto& [name, points, isPlayer] : {std::tuple("Ada", 5, false), std::tuple("Ben", 5, false),
                                                 std::tuple("You", 5, true), std::tuple("Emi", 9, false)}) {
        auto* const player = SceneObject::Create(name)->Add<RankedPlayer>();
        player->Init(name, isPlayer);
        player->AddPoints(points);
    }
    Pass(1 / 60.0);
    std::string ranking;
    for (const auto& player : RankingManager::Instance()->SortedPlayers())
        ranking += player->Name() + " ";
    // Emi leads with 9 points. Of the three with 5, the player goes before the others.
    EXPECT_EQ(ranking, "Emi You Ben Ada ");

    // How the round ended is shown in the frame that ended it.
    RankingManager::Instance()->SortedPlayers().back()->AddPoints(5);
    TextManager texts{"en"};
    Riredara::Localisation.Initialise(texts);
    SceneObject* const list = Template::FromText(R"({ "name": "List", "template": "Prefabs/Kit/RankingList",
        "children": [ { "name": "Players", "active": false } ] })")
                                  ->Instantiate();
    Pass(1 / 60.0);
    // The texts are a local of this test, so Localisation lets go of them before they are gone.
    Riredara::Localisation.Clear();
    ranking.clear();
    list->ForEachInChildren<Label>(true, [&](const Label& label) {
        if (label.Owner()->Name() == "Name")
            ranking += label.Text() + " ";
    });
    EXPECT_EQ(ranking, "Ada Emi You Ben ");
}

TEST(LevelPalettes, TakeTurns)
{
    ListAllComponents();
    const World world;
    Complaints complaints;
    SceneObject* const levels = Template::FromText(R"({ "name": "Levels",
        "components": [ { "type": "SimplePaletteManager", "m_palettes": ["Day", "Night"] } ],
        "children": [ { "name": "Day", "components": [ { "type": "Palette" } ] },
                      { "name": "Night", "components": [ { "type": "Palette" } ] } ] })")
                                    ->Instantiate();
    const SimplePaletteManager& palettes = *SimplePaletteManager::Instance();
    // Two palettes repeat by level: level 2 comes to 2 % 2 = 0, which is Day again.
    for (const auto& [level, name] : {std::pair(0, "Day"), std::pair(1, "Night"), std::pair(2, "Day")})
        EXPECT_EQ(palettes.GetPaletteForLevel(level), levels->Find(name)->Get<Palette>()) << level;
    // A level below zero isn't wrapped round to Night; it gets no palette and a complaint.
    EXPECT_EQ(palettes.GetPaletteForLevel(-1), nullptr);
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("no palette for level -1")));
}

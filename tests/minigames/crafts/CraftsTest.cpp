/*
 * Plays twelve marking lessons in a row and compares the grade each student's craft deserves with
 * what the name of the craft says. The models met so far are kept in a set that outlives the
 * lessons, so the first four must differ and the later eight must be known already.
 */
#include "game/people/Craft.h"
#include "game/people/Student.h"
#include "game/people/StudentManager.h"
#include "minigames/crafts/ArtsAndCraftController.h"
#include "tests/minigames/DayWith.h"
#include "tests/WholeGame.h"

#include <gtest/gtest.h>

#include <regex>
#include <set>

TEST(Crafts, DeserveWhatOneSeesOfThem)
{
    const TempFolder data;
    WholeGame game(data, &GiveDayWith<MiniGameTypes::MARKING_ARTSANDCRAFT>);
    constexpr int Sets = 4;
    std::set<std::string> models; // as they should be
    for (int lesson = 0; lesson < 3 * Sets; ++lesson) {
        const bool isTutorial = lesson < Sets; // which has no button for a C
        BucketFTUE::SetSeenArtsAndCraftsFtue(!isTutorial);
        if (lesson > 0) // the day has begun with the first one
            MiniGameManager::Instance()->Reset();
        game.Pass(0.1);
        const auto* const controller = World::Get().FindFirst<ArtsAndCraftController>();
        const std::string model = controller->Owner()->GetInChildren<Craft>(true)->Owner()->Name();
        EXPECT_EQ(models.insert(model).second, lesson < Sets) << "none comes again before all have come";
        for (const auto& student : StudentManager::Instance()->CurrentManager()->SpawnedStudentsList()) {
            const std::string craft = student->Owner()->GetInChildren<Craft>(true)->Owner()->Name();
            // The name decides the grade in this order: the model's own name means an A, another
            // name with Tape or Glue in it a C, and anything else an F.
            const bool isMended = std::regex_search(craft, std::regex("Tape|Glue"));
            const bool isPerfect = craft == model;
            EXPECT_EQ(student->PassGrade(),
                      isPerfect      ? CraftGrade::GRADE_A
                          : isMended ? CraftGrade::GRADE_C
                                     : CraftGrade::GRADE_F)
                << craft;
            EXPECT_FALSE(isTutorial && isMended) << craft;
        }
    }
}

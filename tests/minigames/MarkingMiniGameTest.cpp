#include "boot/ActionsDispatcher.h"
#include "engine/content/Scenes.h"
#include "engine/Engine.h"
#include "engine/window/Focus.h"
#include "game/CameraManager.h"
#include "game/CharacterSelectionManager.h"
#include "game/GameBuckets.h"
#include "game/GameplayEvents.h"
#include "game/MiniGameManager.h"
#include "game/StudentManager.h"
#include "game/TovaloInitialiser.h"
#include "game/TovaloSDK.h"
#include "savedata/SdkBuckets.h"
#include "screens/AllComponents.h"
#include "tests/Complaints.h"
#include "tests/TempFolder.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

// The whole game, in which a class of marking is due.
class MarkingClass : public testing::Test {
protected:
    MarkingClass()
    {
        ListAllComponents();
        TovaloSDK::Clear();
        m_engine.emplace(Engine::Options{.title = "", .mode = Engine::Mode::Simulated, .dataFolder = m_data / ""});
        SaveDataManager::OnLoaded += {this, &MarkingClass::Give};
        GameplayEvents::MiniGameFinished += {this, &MarkingClass::HearFinished};
        ActionsDispatcher::Initialize();
        TovaloInitialiser::RegisterBackEnds();
        Scenes::Load("Boot");
        for (int frame = 0; frame < 1000 && !MiniGameManager::Exist(); ++frame)
            m_engine->Turn();
        Pass(1);
        complaints.clear();
    }
    ~MarkingClass() override
    {
        SaveDataManager::OnLoaded -= {this, &MarkingClass::Give};
        GameplayEvents::MiniGameFinished -= {this, &MarkingClass::HearFinished};
        Focus::Quit();
        while (m_engine->Turn()) { }
        m_engine.reset();
        TovaloSDK::Clear();
    }

    void Pass(double seconds)
    {
        for (int frames = static_cast<int>(seconds * 60); frames > 0; --frames)
            m_engine->Turn();
    }

    int timesFinished = 0;
    Complaints complaints;

private:
    void Give(SaveDataManager&)
    {
        BucketCore::SetTermsOfUseAccepted(true);
        BucketGameplay::SetSelectedTeacherCharacterGender("female");
        BucketGameCore::SetProgressManagerStageIndex(1);
    }
    void HearFinished(MiniGameTypes) { ++timesFinished; }

    TempFolder m_data;
    std::optional<Engine> m_engine;
};

} // namespace

TEST_F(MarkingClass, EndsOnceAndLeavesNothingWheneverItIsToldTo)
{
    MiniGameManager& classes = *MiniGameManager::Instance();
    const auto camera = [] {
        return CameraManager::Instance()->GetCamera(CameraManager::GameplayCameras::Paper)->Owner()->EulerAngles();
    };
    for (const bool isForced : {true, false})
        for (const double moment : {0.0, 0.2, 0.6, 1.1, 1.6, 3.0}) {
            GameplayEvents::GameStarted.Raise();
            Pass(moment);
            if (isForced) {
                timesFinished = 0;
                classes.ForceCompleteCurrentMiniGame();
                classes.ForceCompleteCurrentMiniGame();
                Pass(12);
                EXPECT_EQ(timesFinished, 1) << moment;
            }
            classes.Reset();
            Pass(0.1);
            EXPECT_FALSE(CharacterSelectionManager::Instance()->GetTeacher()->Owner()->GetInChildren<PaperBase>(true));
            EXPECT_EQ(StudentManager::Instance()->AmountOfStudents(), 3);
            EXPECT_EQ(camera().x, 0); // at the children who wait
        }
    EXPECT_THAT(complaints, IsEmpty());
}

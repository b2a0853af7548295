/*
 * Names the game's component classes in one place, handing them as template arguments to
 * ListComponents, one or several to a call. The function reads no settings and has no branches, so
 * it lists the same classes in each build and each run. A new class needs its header above and its
 * name in one of the calls.
 */
#include "game/ComponentTypes.h"

#include "economy/BankDataMigrator.h"
#include "engine/fields/ComponentTypes.h"
#include "game/analytics/AnalyticsPacketManager.h"
#include "game/analytics/ConnectionLostAnalyticEvent.h"
#include "game/analytics/SendButtonAnalytics.h"
#include "game/cosmetics/ClassroomCosmeticsHandler.h"
#include "game/cosmetics/ClothingFix.h"
#include "game/cosmetics/CosmeticButton.h"
#include "game/cosmetics/CosmeticImageAssigner.h"
#include "game/cosmetics/CosmeticItem.h"
#include "game/cosmetics/FittingRoom.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/cosmetics/PopUpCosmeticUnlock.h"
#include "game/cosmetics/StudentCosmeticHandler.h"
#include "game/day/GameLevelManager.h"
#include "game/day/LectovaAchievementManager.h"
#include "game/day/LevelPips.h"
#include "game/day/MiniGameManager.h"
#include "game/day/ProgressBar.h"
#include "game/day/ReloadMainSceneOnCloudDataLoaded.h"
#include "game/day/WageManager.h"
#include "game/demo/CPIDemo.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/Company.h"
#include "game/people/Craft.h"
#include "game/people/PopUpNextStudentInQueue.h"
#include "game/people/Student.h"
#include "game/people/StudentManager.h"
#include "game/people/Teacher.h"
#include "game/quality/FrameRateTracker.h"
#include "game/quality/GraphicsInfo.h"
#include "game/quality/QualityDataDownloader.h"
#include "game/quality/QualitySettingsManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/reports/ProjectAnalyticsManager.h"
#include "game/stage/CameraManager.h"
#include "game/stage/Classroom.h"
#include "game/stage/ClassRoomSpawner.h"
#include "game/stage/PopUpTransition.h"
#include "game/startup/ExecutionOrderManager.h"
#include "game/startup/FakeSplashScreen.h"
#include "game/startup/GameManager.h"
#include "game/startup/SendSplashMilestone.h"
#include "game/startup/TovaloInitialiser.h"
#include "game/widgets/AchievementButton.h"
#include "game/widgets/AchievementList.h"
#include "game/widgets/AudioScript.h"
#include "game/widgets/MAXBannerBackgroundCtrl.h"
#include "game/widgets/PublishButton.h"
#include "game/widgets/PublishingBanner.h"
#include "game/widgets/RotateObject.h"

void ListGameComponents()
{
    // This class describes itself to Boost.Describe with empty member lists, so its m_packets is
    // not among the fields that can be found that way. The same holds for
    // ConnectionLostAnalyticEvent, which has no fields at all.
    ListComponents<AnalyticsPacketManager>();
    ListComponents<ConnectionLostAnalyticEvent>();
    ListComponents<ProjectAnalyticsManager>();
    ListComponents<SendButtonAnalytics>();
    ListComponents<SendSplashMilestone>();
    ListComponents<BankDataMigrator>();
    ListComponents<FakeSplashScreen>();
    ListComponents<AudioScript, RotateObject>();
    // None of these five has a header of its own name; they reach this list through one of the
    // includes above. An include whose name appears nowhere in the function may therefore still be
    // needed.
    ListComponents<CPIAnimationPlayer, CPICanvas, CPICompletedEvent, CPIFTUE, CPILevelCompleteScreen>();
    ListComponents<MAXBannerBackgroundCtrl>();
    ListComponents<CameraManager>();
    ListComponents<CharacterSelectionManager>();
    ListComponents<Classroom>();
    // Of these three only the handler has a header of its own name, so the item and the setup
    // depend on another include.
    ListComponents<ClassroomCosmeticItem, ClassroomCosmeticsHandler, ClassroomCosmeticSetup>();
    // The capital R belongs to this name, while Classroom is written without it; the two are
    // different classes.
    ListComponents<ClassRoomSpawner>();
    ListComponents<Company>();
    ListComponents<CosmeticButton, PopUpCosmeticUnlock>();
    ListComponents<ClothingFix, CosmeticImageAssigner, CosmeticItem, LectovaCosmeticManager, StudentCosmeticHandler>();
    ListComponents<Craft>();
    // This one, too, is declared in a header that bears another name, as are
    // MarkingStudentManager, MinigamePip, PunishmentStudentManager and ScanStudentManager further
    // down.
    ListComponents<DeskCameraPosition>();
    ListComponents<DifficultyManager>();
    ListComponents<ExecutionOrderManager>();
    ListComponents<FittingRoom>();
    ListComponents<GameLevelManager>();
    ListComponents<GameManager>();
    ListComponents<LectovaAchievementManager>();
    ListComponents<LevelPips>();
    ListComponents<MarkingStudentManager>();
    // Written with a small g, unlike MiniGameManager.
    ListComponents<MinigamePip>();
    ListComponents<MiniGameManager>();
    ListComponents<PopUpNextStudentInQueue>();
    ListComponents<PopUpTransition>();
    ListComponents<PunishmentStudentManager>();
    ListComponents<ScanStudentManager>();
    ListComponents<ReloadMainSceneOnCloudDataLoaded>();
    ListComponents<Student>();
    ListComponents<StudentManager>();
    ListComponents<Teacher>();
    ListComponents<WageManager>();
    // The only class here that has to be named with its namespace.
    ListComponents<Gameplay::ProgressBar>();
    ListComponents<PublishingBanner>();
    ListComponents<TovaloInitialiser>();
    ListComponents<FrameRateTracker, GraphicsInfo, QualityDataDownloader, QualitySettingsManager>();
    ListComponents<AchievementButton, AchievementList>();
    ListComponents<PublishButton>();
}

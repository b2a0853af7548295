#include "game/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "game/AchievementButton.h"
#include "game/analytics/AnalyticsPacketManager.h"
#include "game/analytics/ConnectionLostAnalyticEvent.h"
#include "game/analytics/ProjectAnalyticsManager.h"
#include "game/analytics/SendSplashMilestone.h"
#include "game/AudioScript.h"
#include "game/CameraManager.h"
#include "game/CharacterSelectionManager.h"
#include "game/CharacterSelectMiniGame.h"
#include "game/Classroom.h"
#include "game/ClassRoomSpawner.h"
#include "game/Company.h"
#include "game/cosmetics/CosmeticButton.h"
#include "game/cosmetics/CosmeticImageAssigner.h"
#include "game/cosmetics/CosmeticItem.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/cosmetics/PopUpCosmeticUnlock.h"
#include "game/cosmetics/StudentCosmeticHandler.h"
#include "game/CPIDemo.h"
#include "game/Craft.h"
#include "game/DifficultyManager.h"
#include "game/ExecutionOrderManager.h"
#include "game/FakeSplashScreen.h"
#include "game/GameLevelManager.h"
#include "game/GameManager.h"
#include "game/LevelPips.h"
#include "game/MAXBannerBackgroundCtrl.h"
#include "game/MiniGameManager.h"
#include "game/PopUpNextStudentInQueue.h"
#include "game/PopUpTransition.h"
#include "game/ProgressBar.h"
#include "game/PublishButton.h"
#include "game/PublishingBanner.h"
#include "game/quality/FrameRateTracker.h"
#include "game/quality/GraphicsInfo.h"
#include "game/quality/QualityDataDownloader.h"
#include "game/quality/QualitySettingsManager.h"
#include "game/ReloadMainSceneOnCloudDataLoaded.h"
#include "game/RotateObject.h"
#include "game/Student.h"
#include "game/StudentManager.h"
#include "game/Teacher.h"
#include "game/TovaloInitialiser.h"
#include "game/WageManager.h"
#include "settings/BankDataMigrator.h"

void ListGameComponents()
{
    ListComponents<AnalyticsPacketManager>();
    ListComponents<ConnectionLostAnalyticEvent>();
    ListComponents<ProjectAnalyticsManager>();
    ListComponents<SendSplashMilestone>();
    ListComponents<BankDataMigrator>();
    ListComponents<FakeSplashScreen>();
    ListComponents<AudioScript, RotateObject>();
    ListComponents<CPIAnimationPlayer, CPICanvas, CPICompletedEvent, CPIFTUE, CPILevelCompleteScreen>();
    ListComponents<MAXBannerBackgroundCtrl>();
    ListComponents<CameraManager>();
    ListComponents<CharacterSelectionManager>();
    ListComponents<CharacterSelectMiniGame>();
    ListComponents<CharacterSelectTeacher>();
    ListComponents<Classroom>();
    ListComponents<ClassRoomSpawner>();
    ListComponents<Company>();
    ListComponents<CosmeticButton, PopUpCosmeticUnlock>();
    ListComponents<CosmeticImageAssigner, CosmeticItem, LectovaCosmeticManager, StudentCosmeticHandler>();
    ListComponents<Craft>();
    ListComponents<DeskCameraPosition>();
    ListComponents<DifficultyManager>();
    ListComponents<ExecutionOrderManager>();
    ListComponents<GameLevelManager>();
    ListComponents<GameManager>();
    ListComponents<LevelPips>();
    ListComponents<MarkingStudentManager>();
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
    ListComponents<Gameplay::ProgressBar>();
    ListComponents<PublishingBanner>();
    ListComponents<TovaloInitialiser>();
    ListComponents<FrameRateTracker, GraphicsInfo, QualityDataDownloader, QualitySettingsManager>();
    ListComponents<AchievementButton>();
    ListComponents<PublishButton>();
}

#include "minigames/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "minigames/asktheclass/AskTheClassMiniGame.h"
#include "minigames/asktheclass/AskTheClassMiniGameController.h"
#include "minigames/blackboard/CleanBlackboardMiniGame.h"
#include "minigames/blackboard/CleanBlackboardMiniGameController.h"
#include "minigames/cheating/CheatingMiniGame.h"
#include "minigames/cheating/CheatingMiniGameController.h"
#include "minigames/common/FireExtinguisher.h"
#include "minigames/crafts/ArtsAndCraftController.h"
#include "minigames/crafts/ArtsAndCraftMiniGame.h"
#include "minigames/fight/BreakUpFightController.h"
#include "minigames/fight/BreakUpFightMiniGame.h"
#include "minigames/hall/HallMonitorMiniGame.h"
#include "minigames/hall/HallMonitorMiniGameController.h"
#include "minigames/lessonchoice/ClassSelectionMiniGame.h"
#include "minigames/marking/CheckMarkRecognizer.h"
#include "minigames/marking/MarkingController.h"
#include "minigames/marking/MarkingMiniGame.h"
#include "minigames/marking/MarkingPencil.h"
#include "minigames/marking/Paper.h"
#include "minigames/pencil/PencilMiniGameController.h"
#include "minigames/pencil/SharpeningPencilMiniGame.h"
#include "minigames/punishment/HangStudentsController.h"
#include "minigames/punishment/PiesController.h"
#include "minigames/punishment/PunishmentMinigame.h"
#include "minigames/punishment/SlimeBucketController.h"
#include "minigames/punishment/TrapdoorController.h"
#include "minigames/questions/AnswerBox.h"
#include "minigames/questions/DrawingQuestion.h"
#include "minigames/questions/ImageTextQuestion.h"
#include "minigames/questions/MissingLetterQuestion.h"
#include "minigames/questions/QuestionPicture.h"
#include "minigames/questions/TextQuestion.h"
#include "minigames/scan/ScanStudentsMiniGame.h"
#include "minigames/scan/ScanStudentsMiniGameController.h"
#include "minigames/teacherchoice/CharacterSelectMiniGame.h"

void ListMinigameComponents()
{
    ListComponents<AnswerBox>();
    ListComponents<ArtsAndCraftController>();
    ListComponents<ArtsAndCraftMiniGame>();
    ListComponents<AskTheClassMiniGame>();
    ListComponents<AskTheClassMiniGameController>();
    ListComponents<CharacterSelectMiniGame, CharacterSelectTeacher>();
    ListComponents<BreakUpFightController>();
    ListComponents<BreakUpFightMiniGame>();
    ListComponents<CheatingMiniGame>();
    ListComponents<CheatingMiniGameController>();
    ListComponents<CheckMarkRecognizer>();
    ListComponents<ClassSelectionMiniGame>();
    ListComponents<CleanBlackboardMiniGame>();
    ListComponents<CleanBlackboardMiniGameController>();
    ListComponents<DrawingQuestion>();
    ListComponents<FireExtinguisher, Foam>();
    ListComponents<HallMonitorMiniGame>();
    ListComponents<HallMonitorMiniGameController>();
    ListComponents<StunGun>();
    ListComponents<ImageTextQuestion>();
    ListComponents<MarkingController>();
    ListComponents<MarkingMiniGame>();
    ListComponents<MarkingPencil>();
    ListComponents<MissingLetterQuestion>();
    ListComponents<Paper>();
    ListComponents<Pencil>();
    ListComponents<PencilMiniGameController>();
    ListComponents<PunishmentMinigame>();
    ListComponents<PunishmentMiniGameController>();
    ListComponents<HangStudentsController, HangStudentWallPeg>();
    ListComponents<PiesController, Pie>();
    ListComponents<SlimeBucketController>();
    ListComponents<TrapdoorController, Trapdoor>();
    ListComponents<QuestionPicture>();
    ListComponents<ScanStudentsMiniGame>();
    ListComponents<ScanStudentsMiniGameController>();
    ListComponents<BodyCheckItem, BodyCheckItemController, HandDetector, HostageCameraController, OutlineFlash>();
    ListComponents<SharpeningPencilMiniGame>();
    ListComponents<TextQuestion>();
}

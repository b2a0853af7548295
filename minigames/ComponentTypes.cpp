/*
 * Hands the component classes of the minigames to ListComponents as template arguments, in one
 * call for each minigame folder included above. Nothing here searches for types: what counts is
 * the list written by hand. A new component therefore needs its header among the includes and its
 * name in the call of its folder. The compiler notices a name that is renamed or removed, but not
 * one that was never added. Calls follow the order of the folders, and the names inside a call
 * follow the alphabet, regardless of case.
 */
#include "minigames/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "minigames/asktheclass/AskTheClassMiniGameController.h"
#include "minigames/asktheclass/AskTheClassUI.h"
#include "minigames/blackboard/CleanBlackboardMiniGameController.h"
#include "minigames/blackboard/CleanBlackboardUIGroup.h"
#include "minigames/cheating/CheatingMiniGameController.h"
#include "minigames/cheating/CheatingUIGroup.h"
#include "minigames/common/ClassMiniGame.h"
#include "minigames/common/FireExtinguisher.h"
#include "minigames/common/HeldInView.h"
#include "minigames/crafts/ArtsAndCraftController.h"
#include "minigames/crafts/ArtsAndCraftUI.h"
#include "minigames/fight/BreakUpFightController.h"
#include "minigames/fight/BreakUpFightUIGroup.h"
#include "minigames/hall/HallMonitorMiniGameController.h"
#include "minigames/hall/HallMonitorUIGroup.h"
#include "minigames/hall/StudentInfoPanel.h"
#include "minigames/hud/DecisionFeedback.h"
#include "minigames/hud/DescriptiveTextWidget.h"
#include "minigames/hud/GameScreen.h"
#include "minigames/hud/HudHint.h"
#include "minigames/hud/InfoButton.h"
#include "minigames/hud/InfoContentWidget.h"
#include "minigames/hud/MicroGameUI.h"
#include "minigames/hud/PopupElement.h"
#include "minigames/hud/PopUpGameInfo.h"
#include "minigames/lessonchoice/ClassSelectionMiniGame.h"
#include "minigames/lessonchoice/LevelSelectScreen.h"
#include "minigames/marking/CheckMarkRecognizer.h"
#include "minigames/marking/MarkingController.h"
#include "minigames/marking/MarkingPencil.h"
#include "minigames/marking/Paper.h"
#include "minigames/pencil/PencilMiniGameController.h"
#include "minigames/pencil/PencilSharpeningUI.h"
#include "minigames/pencil/SharpeningPencilMiniGame.h"
#include "minigames/punishment/HangStudentsController.h"
#include "minigames/punishment/PiesController.h"
#include "minigames/punishment/PunishmentMinigame.h"
#include "minigames/punishment/PunishmentUIGroup.h"
#include "minigames/punishment/SlimeBucketController.h"
#include "minigames/punishment/TrapdoorController.h"
#include "minigames/questions/AnswerBox.h"
#include "minigames/questions/DrawingQuestion.h"
#include "minigames/questions/ImageTextQuestion.h"
#include "minigames/questions/MissingLetterQuestion.h"
#include "minigames/questions/QuestionPicture.h"
#include "minigames/questions/TextQuestion.h"
#include "minigames/scan/ScannerElements.h"
#include "minigames/scan/ScannerUIGroup.h"
#include "minigames/scan/ScanStudentsMiniGame.h"
#include "minigames/scan/ScanStudentsMiniGameController.h"
#include "minigames/teacherchoice/CharacterSelectMiniGame.h"
#include "minigames/teacherchoice/CharacterSelectScreen.h"

// Has no effect until somebody calls it, for including the header registers nothing. The arguments
// are types and not objects, so no component has to exist at that time.
void ListMinigameComponents()
{
    ListComponents<AskTheClassMiniGameController, AskTheClassUI>();
    // Three of these have no include of their own name: BlackboardCleaningArea,
    // CompareImagesComputeShader and GPUDrawer reach this place through other headers. An include
    // that seems to serve one class may thus carry several, which matters before one is taken out.
    ListComponents<BlackboardCleaningArea, CleanBlackboardMiniGameController, CleanBlackboardUIGroup,
                   CompareImagesComputeShader, GPUDrawer>();
    ListComponents<CheatingMiniGameController, CheatingUIGroup>();
    ListComponents<ClassMiniGame, FireExtinguisher, Foam, HeldInView>();
    ListComponents<ArtsAndCraftController, ArtsAndCraftUI, CraftModelFeedbackText>();
    ListComponents<BreakUpFightController, BreakUpFightUIGroup>();
    ListComponents<HallMonitorMiniGameController, HallMonitorUIGroup, StudentInfoPanel, StunGun>();
    // Mind the spelling: PopupElement and PopUpGameInfo differ in the case of one letter, and C++
    // takes Popup and PopUp for different names.
    ListComponents<DecisionFeedback, DescriptiveTextWidget, GameScreen, HudHint, InfoButton, InfoContentWidget,
                   MicroGameUI, PopupElement, PopUpGameInfo>();
    ListComponents<ClassSelectionMiniGame, LevelSelectScreen>();
    ListComponents<CheckMarkRecognizer, MarkingController, MarkingPencil, Paper>();
    ListComponents<Pencil, PencilMiniGameController, PencilSharpeningFeedback, PencilSharpeningFTUE,
                   SharpeningPencilMiniGame>();
    // The longest group, since the several punishments share one call, together with the buttons,
    // groups and progress displays around them. PunishmentMinigame and
    // PunishmentMiniGameController are two classes and again differ in the case of a letter.
    ListComponents<HangStudentsController, HangStudentWallPeg, Pie, PieProgressIcon, PiesController,
                   PunishmentDecisionButtons, PunishmentHangStudentGroup, PunishmentMinigame,
                   PunishmentMiniGameController, PunishmentPieThrowGroup, PunishmentProgressBar, PunishmentSlimeGroup,
                   PunishmentTrapdoorButtons, PunishmentTrapdoorGroup, PunishmentUIGroup, SlimeBucketController,
                   Trapdoor, TrapdoorButton, TrapdoorController>();
    ListComponents<AnswerBox, DrawingQuestion, ImageTextQuestion, MissingLetterQuestion, QuestionPicture,
                   TextQuestion>();
    // Elements of popups stand here beside the controllers, because the grouping goes by folder
    // and not by base class or purpose.
    ListComponents<BodyCheckItem, BodyCheckItemController, DecisionPopupElement, FoundObjectPopupElement, HandDetector,
                   HostageCameraController, HostageCountdownPopupElement, ItemFoundPopupElement, OutlineFlash,
                   ProgressPopupElement, ScannerButtonsPopupElement, ScannerUIGroup, ScanStudentsMiniGame,
                   ScanStudentsMiniGameController, XRayPopupElement>();
    ListComponents<CharacterSelectMiniGame, CharacterSelectScreen, CharacterSelectTeacher>();
}

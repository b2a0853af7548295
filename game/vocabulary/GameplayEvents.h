#pragma once

#include "engine/core/Event.h"
#include "game/vocabulary/GameTypes.h"

#include <string>
#include <vector>

class BodyCheckItem;
class Classroom;
class IProgressRewardable;
class Student;
struct BodyCheckItemData;
struct PunishmentData;
struct StudentInformation;

// What a drawing may be, in the eyes of a recogniser.
struct DrawingGuess {
    std::string name;
    float prob = 0;
};

// What the parts of the game tell each other: classes their heads-up displays, buttons their classes, and all of them
// the actors, the achievements and the publisher. Who raises one doesn't know who hears it.
//
//     GameplayEvents::PaperMarked += {this, &GameScreen::ShowFeedback};
//     GameplayEvents::PaperMarked.Raise(true);
struct GameplayEvents {
    // A day and its classes
    static inline Event<> LevelGeneratedEvent; // the game's scene is ready, and with it the first class
    static inline Event<> GameStarted; // the player begins the class
    static inline Event<> RestartedGame; // back home, with what the cloud remembers
    static inline Event<MiniGameTypes> MiniGameStarted;
    static inline Event<MiniGameTypes> MiniGameFinished;
    static inline Event<> MinigameProgressMade; // one section of the progress bar
    static inline Event<> MinigameProgressReset;
    static inline Event<MiniGameTypes, ChoiceContext, int> MinigameInteraction; // class, choice, wrong answers
    static inline Event<> OnDayOver; // its last class is done
    static inline Event<> QuestionsReplaced; // by those of another language
    static inline Event<> LevelCompleteScreenShowing;
    static inline Event<float> TeacherReact; // 0 to 1, how much of the class went right
    static inline Event<> CameraPanningFinished;
    static inline Event<> ShowMicroGameCompleteUI;

    // The choice of a teacher and of a lesson
    static inline Event<TeacherType, bool> TeacherSelected; // who, and whether chosen or put back
    static inline Event<TeacherType, bool> CharacterSelectConfirmed;
    static inline Event<> CharacterSelectionFinished; // the teacher stands in the room
    static inline Event<> ClassroomSelectionStarted;
    static inline Event<Classroom*> ClassroomMoved; // to the front
    static inline Event<> LevelSelectLeftPressed;
    static inline Event<> LevelSelectRightPressed;
    static inline Event<bool, int> LevelSelectClassroomMoving; // begins or ends; the classroom's place
    static inline Event<QuestionCategory> ClassroomSelected;

    // Cosmetics, shop and home
    static inline Event<bool, const std::vector<ClassroomCosmeticType>&> ToggleClassroomCosmetics; // empty: all places
    static inline Event<const std::string&> StudentCosmeticUpdated;
    static inline Event<ClassroomCosmeticType, const std::string&> ClassroomCosmeticUpdated;
    static inline Event<ClassroomCosmeticType> ClassroomCosmeticResetToDefault;
    static inline Event<CosmeticCategory, bool> OnShopOpened; // whose, and whether a hint led there
    static inline Event<CosmeticCategory> OnShopClosed;
    static inline Event<const std::string&> RVCosmeticUnlocked;
    static inline Event<const std::string&> CosmeticPurchasedWithCoins;
    static inline Event<> CosmeticChanged;
    // Whether anything changed; then as JSON lists what was put up, bought, earned by video, looked at and unlocked.
    static inline Event<bool, const std::string&, const std::string&, const std::string&, const std::string&,
                        const std::string&>
        OnClassroomUpgradeShopClosed;
    static inline Event<> OnHomeScreenActive;
    static inline Event<> FinishedForcedMiniGameUnlockFlow;
    static inline Event<IProgressRewardable*> NewProgressRewardable;
    static inline Event<const std::string&, const std::string&, bool> OnChristmasPopupClosed; // reward, how, claimed

    // Several classes
    static inline Event<Student*> StudentFoamed; // once for each hit
    static inline Event<bool> DecisionReaction; // whether the player decided rightly
    static inline Event<bool> ShowInfoButton;

    // Marking papers
    static inline Event<> PaperMarkStart;
    static inline Event<> PaperMarkEnded;
    static inline Event<bool> PaperMarked; // whether all of it was marked rightly
    static inline Event<int, int, int> CheckPaper; // answers that were right, that were marked rightly, and all
    static inline Event<> UpdateGameScreenUI;
    static inline Event<> ClearPressed;
    static inline Event<> DrawingMarked;

    // Arts and crafts
    static inline Event<> CraftRecieved;
    static inline Event<const std::string&, CraftGrade> ArtsAndCraftStarted; // its picture, and the grade it deserves
    static inline Event<CraftGrade, bool> CraftGraded; // and whether it deserved that

    // Ask the class
    static inline Event<const std::string&> QuestionAsked;
    static inline Event<Student*> StudentSelected;
    static inline Event<> AwaitAnswerReponse; // the child has answered: right or wrong?
    static inline Event<bool> AnswerAnswered; // so says the player
    static inline Event<bool> PlayerCorrect; // and the child was right, or wrong
    static inline Event<> PlayerIncorrect;
    static inline Event<bool> ShowFeedbackGlow;

    // Sharpening pencils
    static inline Event<> PencilMiniGameStarted;
    static inline Event<> ShowPencilFTUE;
    static inline Event<PencilTipState, bool> PencilSharpened; // and whether nothing is left of it

    // Catching cheaters
    static inline Event<bool> ShowCheatingUI; // with its hint
    static inline Event<float> UpdateCheatingFocus;
    static inline Event<> CheaterFound;
    static inline Event<> HideCheatingFTUE;
    static inline Event<> HideCheatingUI;

    // Cleaning the blackboard
    static inline Event<bool> ShowCleanBlackboardUI;
    static inline Event<> HideCleanBlackboardFTUE;
    static inline Event<> CleanBlackboardComplete;

    // Breaking up a fight; bars are 0 to 1
    static inline Event<> ShowBreakUpUI;
    static inline Event<float> UpdateBreakUpBar;
    static inline Event<> BreakItUpPressed;
    static inline Event<> FightBrokenUp;
    static inline Event<> BreakUpFireExtinguisherPressed;
    static inline Event<> ShowBreakUpFightFireExtinguisherFTUE;
    static inline Event<> HideBreakUpFightFireExtinguisherFTUE;
    static inline Event<float> UpdateFightLeftProgressBar;
    static inline Event<float> UpdateFightRightProgressBar;

    // Monitoring the hall
    static inline Event<const std::vector<const StudentInformation*>&> ShowStudentInfo;
    static inline Event<> ShowBullyPanel;
    static inline Event<> ShowBullyTag;
    static inline Event<> LetGoPressed;
    static inline Event<> SendToPrinciplePressed;
    static inline Event<> SprayPressed;
    static inline Event<> StunPressed;
    static inline Event<> SprayRVUsedHallMonitor;
    static inline Event<bool> ShowHallMonitorSprayPanel;
    static inline Event<float> UpdateHallMonitorProgressbar;
    static inline Event<> HideHallMonitorSprayFTUE;
    static inline Event<> HideHallMonitorSprayPanel;
    static inline Event<> ShowStunGunUI;
    static inline Event<> ShowStunFTUE;
    static inline Event<> HideStunFTUE;
    static inline Event<Student*> StudentTasered;
    static inline Event<> StudentSentToPrincipal;
    static inline Event<> BullyStopped;

    // Scanning for what is forbidden
    static inline Event<> StudentEnteredBodyScanner;
    static inline Event<> LastStudentScanned;
    static inline Event<bool> BodyScannerAnimationFinished; // whether a hostage is taken instead
    static inline Event<bool> BodyScannerActionPressed; // let go, or pat down
    static inline Event<bool> TogglePatDownGroup;
    static inline Event<> ShowNoObjectsFound;
    static inline Event<BodyCheckItem*> BodyScanItemFound;
    static inline Event<float> UpdatePatDownProgress;
    static inline Event<> FinishedPattingDown;
    static inline Event<const BodyCheckItemData*> OnTimeToDecide;
    static inline Event<ItemQuality> ItemQualityDecisionMade;
    static inline Event<bool> ShowScanStudentSprayPanel;
    static inline Event<float> UpdateScanFireExtinguisherProgressbar;
    static inline Event<> FlashBadItemsEvent;
    static inline Event<> BannedItemConfiscated;
    static inline Event<> BodyScannerHostageFinishedGrabbingVictim;
    static inline Event<> HostageRewardWatched;
    static inline Event<> HostageWalkedAway;
    static inline Event<float> UpdateHostageStunGunProgressBar;
    static inline Event<> HostageStunGunReadyToFire;

    // The punishment at the end of a day
    static inline Event<const PunishmentData*> StartDecidePunishment;
    static inline Event<> NoPunishmentSelected;
    static inline Event<> BeginPunishment;
    static inline Event<int> TrapdoorButtonPressed;
    static inline Event<> PieThrown;
    static inline Event<> StudentHung;
    static inline Event<float> SlimePouredProgress;
    static inline Event<> EndPunishment;

    // Draw and guess
    static inline Event<const std::vector<DrawingGuess>&> DrawGuess;
    static inline Event<> RobotHasCorrectGuessEvent;
    static inline Event<const std::string&> RobotSays;
    static inline Event<> CorrectGuess;
    static inline Event<> IncorrectGuess;
    static inline Event<> StartedStroke;
    static inline Event<> FinishedStroke;
    static inline Event<> LoadFinished;
    static inline Event<> GameOver;

    // Raises DrawGuess with a recogniser's answer, a JSON list of names and probabilities; some names the game calls
    // otherwise. Throws if it can't be read. Without listeners nobody looks at it.
    static void SendDrawGuessEvent(const std::string& drawGuesses);
};

#pragma once

#include "engine/core/Event.h"
#include "game/vocabulary/GameTypes.h"

#include <string>
#include <vector>

class IProgressRewardable;
class Student;

// What the parts of the game tell each other: classes their heads-up displays, buttons their classes, and all of them
// the actors, the achievements and the publisher. Who raises one doesn't know who hears it. What only one class raises
// and hears stands in its own folder, in the same namespace.
//
//     GameplayEvents::PaperMarked += {this, &GameScreen::ShowFeedback};
//     GameplayEvents::PaperMarked.Raise(true);
namespace GameplayEvents {

// A day and its classes
inline Event<> LevelGeneratedEvent; // the game's scene is ready, and with it the first class
inline Event<> GameStarted; // the player begins the class
inline Event<> RestartedGame; // back home, with what the cloud remembers
inline Event<MiniGameTypes> MiniGameStarted;
inline Event<MiniGameTypes> MiniGameFinished;
inline Event<> MinigameProgressMade; // one section of the progress bar
inline Event<> MinigameProgressReset;
inline Event<MiniGameTypes, ChoiceContext, int> MinigameInteraction; // class, choice, wrong answers
inline Event<> OnDayOver; // its last class is done
inline Event<> QuestionsReplaced; // by those of another language
inline Event<> LevelCompleteScreenShowing;
inline Event<float> TeacherReact; // 0 to 1, how much of the class went right
inline Event<> Celebrated; // with confetti, wherever company is
inline Event<> CameraPanningFinished;
inline Event<> ShowMicroGameCompleteUI;

// The choice of a teacher and of a lesson
inline Event<TeacherType, bool> TeacherSelected; // who, and whether chosen or put back
inline Event<TeacherType, bool> CharacterSelectConfirmed;
inline Event<> CharacterSelectionFinished; // the teacher stands in the room
inline Event<> ClassroomSelectionStarted;
inline Event<QuestionCategory> ClassroomSelected;

// Cosmetics, shop and home
inline Event<bool, const std::vector<ClassroomCosmeticType>&> ToggleClassroomCosmetics; // empty: all places
inline Event<const std::string&> StudentCosmeticUpdated;
inline Event<ClassroomCosmeticType, const std::string&> ClassroomCosmeticUpdated;
inline Event<ClassroomCosmeticType> ClassroomCosmeticResetToDefault;
inline Event<CosmeticCategory, bool> OnShopOpened; // whose, and whether a hint led there
inline Event<CosmeticCategory> OnShopClosed;
inline Event<const std::string&> RVCosmeticUnlocked;
inline Event<const std::string&> CosmeticPurchasedWithCoins;
inline Event<> CosmeticChanged;
// Whether anything changed; then as JSON lists what was put up, bought, earned by video, looked at and unlocked.
inline Event<bool, const std::string&, const std::string&, const std::string&, const std::string&, const std::string&>
    OnClassroomUpgradeShopClosed;
inline Event<> OnHomeScreenActive;
inline Event<> FinishedForcedMiniGameUnlockFlow;
inline Event<IProgressRewardable*> NewProgressRewardable;
inline Event<const std::string&, const std::string&, bool> OnChristmasPopupClosed; // reward, how, claimed

// Several classes
inline Event<Student*> StudentFoamed; // once for each hit
inline Event<bool> DecisionReaction; // whether the player decided rightly
inline Event<bool> ShowInfoButton;

// Marking papers
inline Event<> PaperMarkStart;
inline Event<> PaperMarkEnded;
inline Event<bool> PaperMarked; // whether all of it was marked rightly
inline Event<int, int, int> CheckPaper; // answers that were right, that were marked rightly, and all
inline Event<> ClearPressed;
inline Event<> DrawingMarked;

// Arts and crafts
inline Event<> CraftRecieved;
inline Event<CraftGrade, bool> CraftGraded; // and whether it deserved that

// Monitoring the hall
inline Event<> StudentSentToPrincipal;
inline Event<> BullyStopped;

// Scanning for what is forbidden
inline Event<> StudentEnteredBodyScanner;
inline Event<> LastStudentScanned;
inline Event<> BannedItemConfiscated;

} // namespace GameplayEvents

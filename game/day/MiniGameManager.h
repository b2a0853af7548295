#pragma once

#include "boot/MonoSingleton.h"
#include "game/day/MiniGame.h"
#include "game/records/GameAssets.h"
#include "game/records/TilbaGameSettings.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Deals the classes of each day and leads the current one through its life. The first days are given; each later one
// has a micro game, a first and a second class, drawn among the kinds that the player has unlocked: those that weren't
// dealt yet, then those dealt longest ago. Before the first day a teacher is chosen, before each later one a lesson;
// both choices are classes too.
class MiniGameManager : public MonoSingleton<MiniGameManager> {
public:
    static constexpr int STAGES_PER_LEVEL = 3; // of a day that is drawn

    // Today's classes
    MiniGameTypes GetCurrentMiniGame() const { return GetMiniGameAtIndex(CurrentStage()); }
    MiniGameTypes GetMiniGameAtIndex(int index) const; // COUNT if there is none
    int ClassPerDay() const { return static_cast<int>(m_miniGameOrder.size()); }
    const std::vector<MiniGameTypes>& GetMiniGamesForDay() const { return m_miniGameOrder; }

    MiniGame* CurrentMiniGame() const { return m_currentMiniGame.Get(); }
    MiniGame* ScanStudentsMiniGame() const { return m_scanStudentsMiniGame.Get(); }
    int GetSectionsPerMiniGame() const;
    MiniGame* GetMiniGameFromType(MiniGameTypes type) const;
    static std::string GetMiniGameName(MiniGameTypes type);

    // Kinds that the player doesn't have yet
    bool IsMiniGameLocked(MiniGameTypes type) const;
    bool CanBeWon(MiniGameTypes type) const; // at home, and then dealt; arts and crafts come by themselves
    struct NextUnlock {
        MiniGameTypes type = MiniGameTypes::COUNT; // nothing left to unlock
        int index = -1; // in the order in which kinds are unlocked
    };
    NextUnlock GetNextUnlock() const;
    // It comes in the next day that is drawn. What it costs is taken and saved together with it. False, and nothing
    // happens, if there isn't enough money.
    bool UnlockMiniGame(MiniGameTypes type, std::int64_t cost = 0);

    // The life of a class
    void SetUp(); // whatever is due: a teacher, a lesson, or the class of the current stage
    void FinishMiniGame();
    void ForceCompleteCurrentMiniGame();
    void MiniGameComplete(bool increaseStage); // its results have been seen: on to the next
    void CountClass(); // it is done, and with the last one the day
    void Reset(); // clears the current class away and prepares what is due
    bool IsClassWaiting() const; // behind its start screen, or in play; a choice isn't a class
    void ClearRoom() { CleanCurrent(); } // for something else, until the next Reset
    void SetUpForPunishment(Callback<> showResults);
    void CompletePunishment();

    void SetMiniGameOrder();
    void ReconfigureMiniGameOrder(); // a lesson was chosen: deals its day
    // The cloud brought another: the player is at home, and the class that is due comes when he wants to go on.
    void ReloadFromCurrentProgress();
    bool GoOnFromHome(); // false if none waits
    bool IsProgressNew() const { return m_isProgressNew; } // no class has begun in it yet

    void OnStarted() override;

private:
    using Kinds = std::vector<MiniGameTypes>;
    struct Pool;

    void Init() override;
    void FindMiniGames();
    static int CurrentStage();
    void BeginClass();
    void OnCharacterSelectionFinished();
    void StartCurrent();
    void SetUpCurrentStage();
    void SetUpChoice(const Ref<MiniGame>& choice);
    void CleanCurrent();
    void SetUpWith(MiniGame* miniGame);
    Routine UnloadUnusedAssets();
    void RequestUnusedAssetUnload();

    void SetupOrders();
    void SetupLevelOrderFromTilba();
    Kinds KindsOf(const std::vector<std::string>& names) const;
    Pool PoolOf(const std::vector<QXTilba::MiniGameOrder::MiniGame>& tuned) const;
    Kinds DealDay();
    MiniGameTypes Deal(const Pool& pool);
    MiniGameTypes GetGameNotPlayed(const Pool& pool);
    void AddToPlayOrder(MiniGameTypes kind);
    bool IsKnown(MiniGameTypes kind) const;
    bool CanBeDealt(MiniGameTypes kind) const;

    std::map<MiniGameTypes, Ref<MiniGame>> m_miniGames; // all wrappers below this object, by the kinds that they play
    // The same, for those that are known by name
    Ref<MiniGame> m_sharpeningPencilMiniGame, m_askTheClassMiniGame, m_markingMiniGame, m_characterSelectMiniGame,
        m_classSelectionMiniGame, m_cheatingMiniGame, m_cleanBlackboardMiniGame, m_breakUpFightMiniGame,
        m_hallMonitorMiniGame, m_scanStudentsMiniGame, m_artsAndCraftMiniGame;
    Ref<MiniGameBeforeResults> m_punishmentMiniGame;

    std::vector<Kinds> m_firstXLevels;
    Kinds m_unlockOrder; // still locked
    Kinds m_miniGameOrder; // today's
    Kinds m_playOrder; // all kinds ever dealt, longest ago first
    std::optional<MiniGameTypes> m_lastUnlocked; // must come in the next day that is drawn
    Ref<MiniGame> m_currentMiniGame;
    Ref<MiniGame> m_miniGameBeforePunishment;
    bool m_blackboardSupported = true;
    bool m_waitsAtHome = false;
    bool m_isProgressNew = false;
    RoutineHandle m_unloadUnusedAssetsCoroutine;

    BOOST_DESCRIBE_CLASS(MiniGameManager, (MonoSingleton<MiniGameManager>), (), (),
                         (m_characterSelectMiniGame, m_classSelectionMiniGame))
};

/*
 * Decides which classes a day holds and leads the current one through its life. SetMiniGameOrder
 * reads the tuning, then takes a fixed day, the saved one or a newly drawn one. SetUp puts the
 * choice of a character first, then that of a lesson, then the class of the current stage;
 * GameStarted begins it, and MiniGameComplete counts it and resets to the next. The order, the
 * kinds played lately and the unlocks are kept in BucketGameplay and so outlast a restart.
 */
#include "game/day/MiniGameManager.h"

#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "engine/core/Random.h"
#include "engine/scene/Guard.h"
#include "game/day/GameLevelManager.h"
#include "game/day/WageManager.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/StudentManager.h"
#include "game/quality/GraphicsInfo.h"
#include "game/questions/DifficultyManager.h"
#include "game/records/GameBuckets.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "progress/ProgressManager.h"
#include "toolkit/Tovalo.h"

#include <algorithm>
#include <utility>

using enum MiniGameTypes;

// The kinds from which one class of a day is drawn, with their weights.
struct MiniGameManager::Pool {
    // The two lists run side by side, weights[i] belonging to kinds[i]; Add keeps them at the same
    // length.
    Kinds kinds;
    std::vector<float> weights;

    void Add(MiniGameTypes kind, float weight)
    {
        kinds.push_back(kind);
        // A negative weight in the tuning counts as 0.
        weights.push_back(std::max(weight, 0.0f));
    }
    bool Contains(MiniGameTypes kind) const { return std::ranges::find(kinds, kind) != kinds.end(); }
    Pool Without(auto&& isLeftOut) const
    {
        Pool rest;
        for (std::size_t i = 0; i < kinds.size(); ++i)
            if (!isLeftOut(kinds[i]))
                rest.Add(kinds[i], weights[i]);
        return rest;
    }
};

namespace {

bool IsMarking(MiniGameTypes kind)
{
    // Relies on the order of the enum: the kinds of marking must stand together, from MARKING_TEXT
    // to MARKING_DRAWING.
    return kind >= MARKING_TEXT && kind <= MARKING_DRAWING;
}

const QXTilba::MiniGameOrder& Tuning()
{
    return GameManager::Instance()->GameSetting().MiniGameOrder;
}

// Whether a day that is drawn can have this class. If not, it comes on a given day or never, won or not.
bool IsInAnyPool(MiniGameTypes type)
{
    for (const auto* const tuned : {&Tuning().microGames, &Tuning().firstMiniGames, &Tuning().secondMiniGames})
        for (const auto& each : *tuned)
            if (FromName<MiniGameTypes>(each.miniGame) == type)
                return true;
    return false;
}

std::optional<MiniGameTypes> ClassFromSettings(const std::string& name)
{
    const auto kind = FromSettings<MiniGameTypes>(name);
    if (kind != PUNISHING)
        return kind;
    WarnOnce("The settings name PUNISHING among the classes, and it only comes between the last one and its results.");
    return {};
}

} // namespace

void MiniGameManager::Init()
{
    // Has to come before an order is set, since IsKnown goes by the wrappers found here and the
    // lists of kinds go by IsKnown.
    FindMiniGames();
    const GraphicsInfo& graphics = *GraphicsInfo::Instance(); // which draws the board
    // Only OpenGL sets a limit: there the board needs version 3.1 or later.
    m_blackboardSupported = graphics.DeviceType != GraphicsInfo::OPENGL || graphics.Version >= 3.1f;
    GameplayEvents::GameStarted += {this, &MiniGameManager::BeginClass};
    GameplayEvents::CharacterSelectionFinished += {this, &MiniGameManager::OnCharacterSelectionFinished};
    GameplayEvents::QuestionsReplaced += {this, &MiniGameManager::Reset};
}

void MiniGameManager::OnStarted()
{
    SetMiniGameOrder();
    SetUp();
    GameplayEvents::LevelGeneratedEvent.Raise();
}

void MiniGameManager::FindMiniGames()
{
    Owner()->ForEachInChildren<MiniGame>(true, [this](MiniGame& wrapper) {
        if (wrapper.Kinds().empty() && m_characterSelectMiniGame != &wrapper && m_classSelectionMiniGame != &wrapper)
            Debugger::Error(wrapper.Owner()->Path() + " names no m_kinds, so no day has it");
        // If two wrappers claim a kind, the first one found keeps it: emplace leaves the entry as
        // it is, and the second is only reported.
        for (const MiniGameTypes kind : wrapper.Kinds())
            if (!m_miniGames.emplace(kind, &wrapper).second)
                Debugger::Error(wrapper.Owner()->Path() + " plays " + NameOf(kind) + ", and another class does, too");
    });
    // Asks IsKnown first, because operator[] would add an empty entry for a missing kind, which
    // would then count as known.
    const auto find = [this](MiniGameTypes kind) { return IsKnown(kind) ? m_miniGames[kind] : nullptr; };
    m_sharpeningPencilMiniGame = find(PENCIL_SHARPENING);
    m_askTheClassMiniGame = find(ASK_THE_CLASS);
    m_markingMiniGame = find(MARKING_TEXT);
    m_cheatingMiniGame = find(CHEATING);
    m_cleanBlackboardMiniGame = find(CLEAN_BLACKBOARD);
    m_breakUpFightMiniGame = find(BREAK_UP_FIGHT);
    m_hallMonitorMiniGame = find(HALL_MONITOR);
    m_scanStudentsMiniGame = find(BODY_SCAN);
    m_artsAndCraftMiniGame = find(MARKING_ARTSANDCRAFT);
    m_punishmentMiniGame = dynamic_cast<MiniGameBeforeResults*>(find(PUNISHING).Get());
}

int MiniGameManager::CurrentStage()
{
    return Riredara::GameCore->progress->CurrentStage();
}

MiniGameTypes MiniGameManager::GetMiniGameAtIndex(int index) const
{
    // COUNT stands for no class, when the index lies before the first or after the last.
    return index >= 0 && index < ClassPerDay() ? m_miniGameOrder[static_cast<std::size_t>(index)] : COUNT;
}

int MiniGameManager::GetSectionsPerMiniGame() const
{
    return m_currentMiniGame ? m_currentMiniGame->SectionsPerGame() : 0;
}

MiniGame* MiniGameManager::GetMiniGameFromType(MiniGameTypes type) const
{
    // A kind without a wrapper is replaced by pencil sharpening. Even that may be null, which
    // SetUpWith reports.
    const auto found = m_miniGames.find(type);
    return (found == m_miniGames.end() ? m_sharpeningPencilMiniGame : found->second).Get();
}

std::string MiniGameManager::GetMiniGameName(MiniGameTypes type)
{
    const std::string& name = MiniGameData::Instance().Of(type).nameKey;
    return name.empty() ? "Lesson" : Tovalo::GetLocalisedText(name);
}

bool MiniGameManager::IsMiniGameLocked(MiniGameTypes type) const
{
    // This kind opens with SeenMarkingFtue and not through the unlock order; the others are locked
    // for as long as they stand in m_unlockOrder.
    if (type == MARKING_ARTSANDCRAFT)
        return !BucketFTUE::SeenMarkingFtue();
    return std::ranges::find(m_unlockOrder, type) != m_unlockOrder.end();
}

bool MiniGameManager::CanBeWon(MiniGameTypes type) const
{
    return type != MARKING_ARTSANDCRAFT && IsMiniGameLocked(type) && IsInAnyPool(type);
}

MiniGameManager::NextUnlock MiniGameManager::GetNextUnlock() const
{
    const std::vector<std::string>& names = Tuning().unlockOrder;
    // The index is the place in the whole tuned list, skipped names included: if the first two
    // can't be won any more, the third comes back with 2.
    for (std::size_t i = 0; i < names.size(); ++i)
        if (const auto kind = FromName<MiniGameTypes>(names[i]); kind && CanBeWon(*kind))
            return {*kind, static_cast<int>(i)};
    return {};
}

bool MiniGameManager::UnlockMiniGame(MiniGameTypes type, std::int64_t cost)
{
    const SaveDataManager::Step purchase;
    BaseBank* const bank = Riredara::GameCore->bank;
    // Comes before any change, so a player who can't pay keeps his money and the class stays
    // locked.
    if (cost > 0 && !bank->CanAfford(cost, bank->GetGameRewardCurrencyID()))
        return false;
    // Remembered for the next day that is drawn, where GetGameNotPlayed prefers this kind.
    BucketGameplay::SetLastGameUnlocked(NameOf(type));
    BucketGameplay::SetMiniGameUnlocked(NameOf(type), true);
    BucketGameplay::SetFreeMinigameUnlockDayCounter(0);
    // Opens the class to IsMiniGameLocked right away; SetupOrders would only find the saved flag
    // the next time it runs.
    std::erase(m_unlockOrder, type);
    if (cost > 0)
        bank->Purchase(cost, {}, bank->GetGameRewardCurrencyID());
    return true;
}

void MiniGameManager::SetUp()
{
    if (!CharacterSelectionManager::Instance()->HasSelectedChar())
        SetUpChoice(m_characterSelectMiniGame);
    else if (!DifficultyManager::Instance()->HasSelectedCatagory())
        SetUpChoice(m_classSelectionMiniGame);
    else
        SetUpCurrentStage();
}

// A choice begins without a press on play.
void MiniGameManager::SetUpChoice(const Ref<MiniGame>& choice)
{
    SetUpWith(choice.Get());
    StartCurrent();
}

void MiniGameManager::SetUpCurrentStage()
{
    // The saved stage may lie beyond the end of the day: stage 4 of a day with 3 classes becomes
    // 2, the last one.
    if (ClassPerDay() > 0 && CurrentStage() >= ClassPerDay())
        Riredara::GameCore->progress->OverrideStage(ClassPerDay() - 1);
    const MiniGameTypes kind = GetCurrentMiniGame();
    StudentManager::Instance()->Config(kind);
    SetUpWith(GetMiniGameFromType(kind));
}

void MiniGameManager::SetUpWith(MiniGame* miniGame)
{
    m_currentMiniGame = miniGame;
    if (!m_currentMiniGame)
        return Debugger::Error("There is no wrapper for the class that is due.");
    Guard(*m_currentMiniGame, [this] { m_currentMiniGame->SetUp(); });
}

void MiniGameManager::BeginClass()
{
    m_isProgressNew = false;
    StartCurrent();
}

void MiniGameManager::StartCurrent()
{
    if (m_currentMiniGame)
        m_currentMiniGame->Started();
}

void MiniGameManager::FinishMiniGame()
{
    if (m_currentMiniGame)
        m_currentMiniGame->Finished();
}

void MiniGameManager::ForceCompleteCurrentMiniGame()
{
    if (m_currentMiniGame)
        m_currentMiniGame->ForceComplete();
}

void MiniGameManager::CleanCurrent()
{
    if (m_currentMiniGame)
        m_currentMiniGame->Clean();
}

void MiniGameManager::MiniGameComplete(bool increaseStage)
{
    if (increaseStage && m_isProgressNew)
        return; // an ad has ended late, after a class that the player was taken away from
    if (increaseStage)
        CountClass();
    Reset();
}

void MiniGameManager::CountClass()
{
    // Also called at a start, for a class that was finished before the player left. So it only
    // counts, and leaves cleaning and setting up to Reset.
    const SaveDataManager::Step end;
    const bool isDayOver = GameLevelManager::Instance()->IncreaseCurrentClass();
    BucketGameplay::IncrementAndSetMiniGamesPlayed(1);
    if (isDayOver) {
        BucketGameplay::IncrementAndSetFreeMinigameUnlockDayCounter(1);
        WageManager::Instance()->ClearWages();
        DifficultyManager::Instance()->OnFinalStageComplete();
        // Raised last, so whoever listens finds the day counted and the wages cleared.
        GameplayEvents::OnDayOver.Raise();
    }
}

bool MiniGameManager::IsClassWaiting() const
{
    return m_currentMiniGame && m_currentMiniGame != m_characterSelectMiniGame
        && m_currentMiniGame != m_classSelectionMiniGame;
}

void MiniGameManager::Reset()
{
    CleanCurrent();
    RequestUnusedAssetUnload();
    SetUp();
}

void MiniGameManager::OnCharacterSelectionFinished()
{
    FinishMiniGame();
    CleanCurrent();
    // A character is chosen now, so this goes on to the choice of a lesson or, if there is one
    // already, to the class.
    SetUp();
}

void MiniGameManager::SetUpForPunishment(Callback<> showResults)
{
    if (m_isProgressNew)
        return; // the player was taken away from the class before it
    if (!m_punishmentMiniGame) { // the tuning may know more than this version of the game
        showResults();
        return;
    }
    CleanCurrent();
    // The class is cleaned but its wrapper remembered, for CompletePunishment to put back.
    m_miniGameBeforePunishment = m_currentMiniGame;
    StudentManager::Instance()->Config(PUNISHING);
    m_punishmentMiniGame->ShowResultsAfterwards(std::move(showResults));
    SetUpWith(m_punishmentMiniGame.Get());
}

void MiniGameManager::CompletePunishment()
{
    CleanCurrent();
    // The class is current again without being set up. Reset will clean it a second time, which
    // its Clean has to bear.
    m_currentMiniGame = m_miniGameBeforePunishment;
}

void MiniGameManager::SetMiniGameOrder()
{
    // Comes first because drawing a day asks CanBeDealt, which needs the new list of locked kinds.
    SetupOrders();
    SetupLevelOrderFromTilba();
}

void MiniGameManager::ReconfigureMiniGameOrder()
{
    // Without a saved order a drawn day is dealt anew; a fixed day still follows the tuning.
    BucketGameplay::SetMiniGameOrder({});
    SetMiniGameOrder();
}

void MiniGameManager::ReloadFromCurrentProgress()
{
    CleanCurrent();
    GameLevelManager::Instance()->TryRemovePips(); // the way through the old day
    m_currentMiniGame = nullptr;
    // From here until BeginClass, what arrives late from the class left behind is ignored: its
    // results, its punishment and its counting.
    m_isProgressNew = true;
    RequestUnusedAssetUnload();
    SetMiniGameOrder();
    // A choice begins there anyway, and with a toolbar home stands in for the start screen of a class. Only pencils
    // have none: they would begin at once.
    m_waitsAtHome = CharacterSelectionManager::Instance()->HasSelectedChar()
        && DifficultyManager::Instance()->HasSelectedCatagory()
        && (!GameManager::Instance()->GameSetting().GeneralSettings.useToolbar
            || GetCurrentMiniGame() == PENCIL_SHARPENING);
    if (!m_waitsAtHome)
        SetUp();
}

bool MiniGameManager::GoOnFromHome()
{
    // Reading the mark also clears it, so a second call sets up nothing and returns false.
    if (!std::exchange(m_waitsAtHome, false))
        return false;
    SetUp();
    return true;
}

// What the class before the last one has loaded is freed between two classes: much of the last one's is needed again.
void MiniGameManager::RequestUnusedAssetUnload()
{
    // A request still waiting is replaced by the new one, so two in the same frame free the
    // content once.
    m_unloadUnusedAssetsCoroutine.Stop();
    m_unloadUnusedAssetsCoroutine = StartRoutine(UnloadUnusedAssets());
}

Routine MiniGameManager::UnloadUnusedAssets()
{
    co_await NextFrame();
    LoadedContent::ForgetStale();
}

// What the tuning names, as far as this version of the game has classes for it.
MiniGameManager::Kinds MiniGameManager::KindsOf(const std::vector<std::string>& names) const
{
    Kinds kinds;
    for (const std::string& name : names)
        if (const auto kind = ClassFromSettings(name); kind && IsKnown(*kind))
            kinds.push_back(*kind);
    return kinds;
}

// Saved games hold numbers, which may be another version's.
bool MiniGameManager::IsKnown(MiniGameTypes kind) const
{
    return m_miniGames.contains(kind);
}

bool MiniGameManager::CanBeDealt(MiniGameTypes kind) const
{
    return IsKnown(kind) && (kind != CLEAN_BLACKBOARD || m_blackboardSupported) && !IsMiniGameLocked(kind);
}

void MiniGameManager::SetupOrders()
{
    m_firstXLevels.clear();
    // A day of which no kind is known still gets its entry, an empty one, so that the days after
    // it keep their index.
    for (const auto& day : Tuning().levelOrder)
        m_firstXLevels.push_back(KindsOf(day.miniGameOrder));
    // Holds only what is still to be unlocked, without a blackboard that the device can't show.
    m_unlockOrder.clear();
    for (const MiniGameTypes kind : KindsOf(Tuning().unlockOrder))
        if ((kind != CLEAN_BLACKBOARD || m_blackboardSupported)
            && !BucketGameplay::GetMiniGameUnlocked(NameOf(kind), false))
            m_unlockOrder.push_back(kind);
}

void MiniGameManager::SetupLevelOrderFromTilba()
{
    // A negative level counts as day 0; the cast alone would make a huge index of it.
    const auto day = static_cast<std::size_t>(std::max(0, Riredara::GameCore->progress->CurrentLevel()));
    m_playOrder = BucketGameplay::PlayedMiniGameOrder();
    // A day on which nothing is known to this version of the game is drawn like the later ones.
    if (day < m_firstXLevels.size() && !m_firstXLevels[day].empty()) {
        m_miniGameOrder = m_firstXLevels[day];
        for (MiniGameTypes& kind : m_miniGameOrder) {
            if (kind == CLEAN_BLACKBOARD && !m_blackboardSupported)
                kind = Random::Of(PoolOf(Tuning().microGames).kinds);
            // Fixed days count as played, too, so the first drawn day prefers kinds that they
            // didn't have.
            AddToPlayOrder(kind);
        }
    } else {
        m_miniGameOrder = BucketGameplay::MiniGameOrder();
        const auto isClass = [this](MiniGameTypes kind) { return IsKnown(kind) && kind != PUNISHING; };
        // A saved day is taken whole or not at all: one unknown number or a PUNISHING in it, and
        // all of it is dealt again.
        if (m_miniGameOrder.empty() || !std::ranges::all_of(m_miniGameOrder, isClass)) {
            m_miniGameOrder = DealDay();
            if (!DifficultyManager::Instance()->HasSelectedCatagory())
                return; // it is dealt anew with its lesson, and until then nothing of it counts
            // The kind unlocked last stays preferred until a drawn day really has it, and is
            // forgotten only then.
            if (m_lastUnlocked && std::ranges::find(m_miniGameOrder, *m_lastUnlocked) != m_miniGameOrder.end())
                BucketGameplay::SetLastGameUnlocked("");
        }
        BucketGameplay::SetMiniGameOrder(m_miniGameOrder);
    }
    BucketGameplay::SetPlayedMiniGameOrder(m_playOrder);
    Tovalo::Save();
}

MiniGameManager::Pool MiniGameManager::PoolOf(const std::vector<QXTilba::MiniGameOrder::MiniGame>& tuned) const
{
    Pool pool;
    for (const auto& each : tuned)
        if (const auto kind = ClassFromSettings(each.miniGame); kind && CanBeDealt(*kind))
            pool.Add(*kind, each.weight);
    return pool;
}

MiniGameManager::Kinds MiniGameManager::DealDay()
{
    m_lastUnlocked = FromName<MiniGameTypes>(BucketGameplay::LastGameUnlocked());
    // The draws depend on their order: each adds its kind to m_playOrder, which the next one looks
    // at.
    const MiniGameTypes micro = Deal(PoolOf(Tuning().microGames));
    const MiniGameTypes first = Deal(PoolOf(Tuning().firstMiniGames));
    const Pool seconds = PoolOf(Tuning().secondMiniGames);
    // After one kind of marking no other is left for the second class, nor arts and crafts after
    // itself. If that empties the pool, the rule gives way and the full pool is used.
    const Pool others = seconds.Without([first](MiniGameTypes kind) {
        return (IsMarking(first) && IsMarking(kind)) || (first == MARKING_ARTSANDCRAFT && kind == first);
    });
    const MiniGameTypes second = Deal(others.kinds.empty() ? seconds : others);
    return {micro, first, second};
}

// If the tuning leaves nothing to choose from, any kind will do that the player has.
MiniGameTypes MiniGameManager::Deal(const Pool& pool)
{
    MiniGameTypes kind = PENCIL_SHARPENING;
    if (!pool.kinds.empty()) {
        kind = GetGameNotPlayed(pool);
    } else {
        // The first of these pools that has anything is used; if all are empty, it stays with
        // pencil sharpening.
        for (const auto* const tuned : {&Tuning().secondMiniGames, &Tuning().firstMiniGames, &Tuning().microGames})
            if (const Pool any = PoolOf(*tuned); !any.kinds.empty()) {
                kind = GetGameNotPlayed(any);
                break;
            }
    }
    AddToPlayOrder(kind);
    return kind;
}

MiniGameTypes MiniGameManager::GetGameNotPlayed(const Pool& pool)
{
    // The kind unlocked last goes before the draw, provided that this pool has it.
    const MiniGameTypes candidate =
        m_lastUnlocked && pool.Contains(*m_lastUnlocked) ? *m_lastUnlocked : Random::Weighted(pool.kinds, pool.weights);
    // Arts and crafts may return at once, and with recycleGamesImmediately so may every other
    // kind.
    if (candidate == MARKING_ARTSANDCRAFT || Tuning().recycleGamesImmediately)
        return candidate;
    const auto wasPlayed = [this](MiniGameTypes kind) {
        return std::ranges::find(m_playOrder, kind) != m_playOrder.end();
    };
    if (!wasPlayed(candidate))
        return candidate;
    // The candidate was played lately, so the draw is repeated among those of the pool that
    // weren't, with their own weights.
    const Pool fresh = pool.Without(wasPlayed);
    if (!fresh.kinds.empty())
        return Random::Weighted(fresh.kinds, fresh.weights);
    // All of the pool has been played. m_playOrder runs from the longest ago to the latest, so the
    // first match has rested longest: with A, B, C played and a pool of C and B, it is B. There is
    // always a match, as the candidate is in both.
    return *std::ranges::find_if(m_playOrder, [&pool](MiniGameTypes kind) { return pool.Contains(kind); });
}

void MiniGameManager::AddToPlayOrder(MiniGameTypes kind)
{
    // A kind moves to the end instead of standing there twice: after A, B, C, playing A gives B,
    // C, A.
    std::erase(m_playOrder, kind);
    m_playOrder.push_back(kind);
}

/*
 * Keeps the player's difficulty within tuned bounds and remembers which lesson is selected.
 * Mistakes move the number up or down, and the ranges that contain it tell which grades of
 * question may be asked. Number and lessons are stored through BucketGameplay; bounds and ranges
 * come from the game settings and are read again when these change.
 */
#include "game/questions/DifficultyManager.h"

#include "game/records/GameBuckets.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "settings/GameSettingsEvents.h"
#include "settings/PlayableSettings.h"
#include "toolkit/Tovalo.h"

#include <algorithm>

namespace {

QuestionCategory CategoryOf(const std::string& name)
{
    const auto category = FromName<QuestionCategory>(name);
    // An empty name is no error, as nothing need have been selected yet. Any other unknown name is
    // reported, and both fall back to general knowledge.
    if (!category && !name.empty())
        Debugger::Error("'" + name + "' was saved as a lesson, but is none");
    return category.value_or(QuestionCategory::GENERALKNOWLEDGE);
}

// No mistake raises the difficulty by one, a single one leaves it, two lower it by one and three
// by two.
int ChangeAfter(int mistakes)
{
    switch (mistakes) {
    case 0: return 1;
    case 2: return -1;
    case 3: return -2;
    default: return 0;
    }
}

} // namespace

void DifficultyManager::Init()
{
    GameplayEvents::RestartedGame += {this, &DifficultyManager::LoadDifficulty};
    GameSettingsEvents::GameSettingsUpdated += {this, &DifficultyManager::UpdateSettings};
    // The bounds must be there before LoadDifficulty, which clamps the saved number to them.
    UpdateSettings();
    LoadDifficulty();
}

void DifficultyManager::LoadDifficulty()
{
    SetDifficulty(BucketGameplay::CurrentDifficulty()); // the bounds may have been others
}

void DifficultyManager::UpdateSettings()
{
    const QXTilba::DifficultyManagerSettings& settings =
        GameManager::Instance()->GameSetting().DifficultyManagerSettings;
    if (settings.minDifficulty == 0 && settings.maxDifficulty == 0 && settings.range.empty())
        return; // not tuned
    m_maxDifficulty = settings.maxDifficulty;
    // Uses the maximum set just above as its upper limit, so the order matters. A negative maximum
    // still leaves the valid span from 0 to 0.
    m_minDifficulty = NearestPlayable("minDifficulty", settings.minDifficulty, 0, std::max(0, m_maxDifficulty));
    // Only ranges that are already in the list are replaced, matched by their difficulty; a
    // clientId that names none is passed over.
    for (const auto& tuned : settings.range)
        if (const auto difficulty = FromSettings<Difficulties>(tuned.clientId))
            for (DifficultyRange& range : m_difficultyRanges)
                if (range.difficulty == difficulty)
                    range = {*difficulty, tuned.minValue, tuned.maxValue};
}

void DifficultyManager::UpdateDifficulty(int mistakes, bool save)
{
    // From 10, three mistakes lead to 8, if the bounds allow it. Without save the change stays in
    // this object.
    SetDifficulty(m_currentDifficulty + ChangeAfter(mistakes));
    if (save)
        SaveDifficulty();
}

void DifficultyManager::SetDifficulty(int difficulty)
{
    // The minimum is applied last and wins if the bounds should ever cross, a case in which
    // std::clamp would be undefined.
    m_currentDifficulty = std::max(m_minDifficulty, std::min(difficulty, m_maxDifficulty));
}

void DifficultyManager::SaveDifficulty() const
{
    BucketGameplay::SetCurrentDifficulty(m_currentDifficulty);
}

int DifficultyManager::GetDifficulty() const
{
    return BucketGameplay::GetCurrentDifficulty(m_currentDifficulty);
}

std::vector<int> DifficultyManager::GetDifficulties() const
{
    std::vector<int> asked;
    for (int i = 0; i < std::min<int>(AMOUNT_OF_DIFFICULTIES, static_cast<int>(m_difficultyRanges.size())); ++i) {
        const DifficultyRange range = GetDifficultyRange(i);
        // Both ends belong to the range, and ranges may overlap: at 12, ranges of 5 to 12 and 12
        // to 20 are both asked. The result holds indices, not Difficulties, and is empty if no
        // range fits.
        if (range.minValue <= m_currentDifficulty && m_currentDifficulty <= range.maxValue)
            asked.push_back(i);
    }
    return asked;
}

DifficultyRange DifficultyManager::GetDifficultyRange(int index) const
{
    if (index >= 0 && index < static_cast<int>(m_difficultyRanges.size()))
        return m_difficultyRanges[static_cast<std::size_t>(index)];
    // Callers still get a usable range after the report, so a wrong index doesn't stop the game.
    Debugger::Error("GetDifficultyRange with index " + std::to_string(index)
                    + " not available. m_difficultyRanges.Length = " + std::to_string(m_difficultyRanges.size()));
    return {Difficulties::MEDIUM, 9, 17};
}

void DifficultyManager::OnCatagorySelected(QuestionCategory category) const
{
    BucketGameplay::SetSelectedCatagory(NameOf(category));
    // Kept apart from the selection, because OnFinalStageComplete changes that one and leaves this
    // as it is.
    BucketGameplay::SetLastSelectedCatagory(NameOf(category));
}

void DifficultyManager::TrySetFirstCatagory(QuestionCategory category) const
{
    // The first lesson is assigned once; later calls leave the current selection alone too.
    if (HasBeenAssignedFirstCatagory())
        return;
    BucketGameplay::SetSelectedCatagory(NameOf(category));
    BucketGameplay::SetAssignedFirstCatagory(NameOf(category));
}

bool DifficultyManager::HasBeenAssignedFirstCatagory() const
{
    return !BucketGameplay::AssignedFirstCatagory().empty();
}

bool DifficultyManager::HasSelectedCatagory() const
{
    return !BucketGameplay::SelectedCatagory().empty();
}

QuestionCategory DifficultyManager::CurrentCatagory() const
{
    return CategoryOf(BucketGameplay::SelectedCatagory());
}

QuestionCategory DifficultyManager::GetLastSelectedCatagory() const
{
    return CategoryOf(BucketGameplay::LastSelectedCatagory());
}

void DifficultyManager::OnFinalStageComplete() const
{
    BucketGameplay::SetSelectedCatagory("");
    Tovalo::Save();
}

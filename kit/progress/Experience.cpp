/*
 * Counts experience towards the target of the current level and moves on to the next when it is
 * reached. ExperienceManager forwards gains to the Experience beside it and raises events with the
 * outcome. If it is to save, it also restores level and experience from the bucket in Init and
 * writes them back after each gain.
 */
#include "kit/progress/Experience.h"

#include "game/records/GameBuckets.h"
#include "toolkit/Tovalo.h"

#include <algorithm>
#include <limits>

int Experience::TargetOf(int level) const
{
    // Levels past the table use its last entry: with three entries, level 7 takes the target at
    // index 2.
    return level < 0 || MaxLevel() == 0
        ? 0
        : m_xpData.levelData[static_cast<std::size_t>(std::min(level, MaxLevel() - 1))].nextLevelXP;
}

void Experience::OnCreated()
{
    // Values that Init was given before creation must not be reset here.
    if (!m_initialized)
        Init(0, 0);
}

void Experience::Init(int level, int currentXP)
{
    if (MaxLevel() == 0)
        Debugger::Error(Owner()->Path() + ": experience needs at least one level");
    m_initialized = true;
    m_level = std::max(level, 0);
    m_currentXP = currentXP;
    m_currentXPTarget = TargetOf(m_level);
    m_lastXPTarget = TargetOf(std::min(m_level, MaxLevel() - 1) - 1);
}

bool Experience::GiveXP(int xp)
{
    if (MaxLevel() == 0 || (m_level >= MaxLevel() && !m_loopLastLevel))
        return false;
    // Added in 64 bits, so that a large gain stops at the greatest int instead of overflowing.
    m_currentXP =
        static_cast<int>(std::clamp<std::int64_t>(std::int64_t{m_currentXP} + xp, 0, std::numeric_limits<int>::max()));
    if (m_currentXP < m_currentXPTarget)
        return false;
    // Here 130 of 100 leaves 30 for the next level.
    if (!m_accumulativeXP)
        m_currentXP -= m_currentXPTarget;
    if (m_resetXPOnLevelUp)
        m_currentXP = 0;
    m_lastXPTarget = m_currentXPTarget;
    m_currentXPTarget = TargetOf(++m_level);
    return true;
}

float Experience::CurrentXPNormalized() const
{
    // With targets of 100 and 250, a total of 175 is (175 - 100) / 150, or half of the level.
    const int from = m_accumulativeXP ? m_lastXPTarget : 0;
    const int whole = m_currentXPTarget - from;
    return whole > 0 ? static_cast<float>(m_currentXP - from) / static_cast<float>(whole) : 1;
}

void ExperienceManager::Init()
{
    using Saved = BucketGameplaySubmodule;
    m_xp = Get<Experience>();
    if (m_xp && m_saveBetweenBoots)
        m_xp->Init(Saved::GetBucket().GetInt(Saved::EXP_MANAGER_CURRENT_LEVEL),
                   Saved::GetBucket().GetInt(Saved::EXP_MANAGER_CURRENT_XP));
}

void ExperienceManager::GiveXP(int xp)
{
    using Saved = BucketGameplaySubmodule;
    if (!m_xp)
        return Debugger::Error("there is no Experience beside the ExperienceManager");
    const bool isLevelUp = m_xp->GiveXP(xp);
    if (isLevelUp) {
        // This comes before XPChanged, because ExperienceWidget must know of the level when its
        // bar begins to fill.
        LevelUp.Raise(Level());
        if (m_saveBetweenBoots)
            Saved::GetBucket().SetInt(Saved::EXP_MANAGER_CURRENT_LEVEL, Level());
    }
    XPChanged.Raise(isLevelUp ? 1 : CurrentXPNormalized());
    if (m_saveBetweenBoots) {
        Saved::GetBucket().SetInt(Saved::EXP_MANAGER_CURRENT_XP, CurrentXP());
        Tovalo::Save();
    }
}

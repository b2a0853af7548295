#pragma once

#include "boot/MonoSingleton.h"
#include "engine/core/Event.h"

#include <vector>

// How much experience completes each level: in all, or for that level alone.
struct ExpData {
    struct LevelData {
        int nextLevelXP = 0;
        BOOST_DESCRIBE_CLASS(LevelData, (), (nextLevelXP), (), ())
    };
    std::vector<LevelData> levelData;
    BOOST_DESCRIBE_CLASS(ExpData, (), (levelData), (), ())
};

// Levels, counted from 0, and the experience that leads from one to the next.
class Experience : public Component {
public:
    void Init(int level, int currentXP);
    bool GiveXP(int xp); // whether it was enough for a level; never for more than one

    int Level() const { return m_level; }
    int CurrentXP() const { return m_currentXP; }
    int MaxLevel() const { return static_cast<int>(m_xpData.levelData.size()); }
    float CurrentXPNormalized() const; // how much of this level is done

    void OnCreated() override;

private:
    int TargetOf(int level) const; // 0 before the first

    ExpData m_xpData;
    bool m_accumulativeXP = true; // it is never taken away
    bool m_resetXPOnLevelUp = false; // what is over is lost
    bool m_loopLastLevel = false; // it can be done again and again

    bool m_initialized = false;
    int m_level = 0;
    int m_currentXP = 0;
    int m_currentXPTarget = 0, m_lastXPTarget = 0;

    BOOST_DESCRIBE_CLASS(Experience, (Component), (), (),
                         (m_xpData, m_accumulativeXP, m_resetXPOnLevelUp, m_loopLastLevel))
};

// The player's experience. It stands beside an Experience, and can keep it from run to run.
class ExperienceManager : public MonoSingleton<ExperienceManager> {
public:
    static inline Event<float> XPChanged; // how much of the level is done; 1 when it has just ended
    static inline Event<int> LevelUp; // the new one

    void GiveXP(int xp);

    int Level() const { return m_xp ? m_xp->Level() : 0; }
    int CurrentXP() const { return m_xp ? m_xp->CurrentXP() : 0; }
    int MaxLevel() const { return m_xp ? m_xp->MaxLevel() : 0; }
    float CurrentXPNormalized() const { return m_xp ? m_xp->CurrentXPNormalized() : 0; }

protected:
    void Init() override;

private:
    bool m_saveBetweenBoots = false;

    Ref<Experience> m_xp;

    BOOST_DESCRIBE_CLASS(ExperienceManager, (MonoSingleton), (GiveXP), (), (m_saveBetweenBoots))
};

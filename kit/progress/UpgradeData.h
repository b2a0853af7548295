#pragma once

#include "settings/UpgradeSettings.h"

#include <string>
#include <vector>

struct UpgradeCost : UpgradeSettings::Cost {
    std::vector<float> manualEntry; // level by level, in place of the formula; the last one stays
    BOOST_DESCRIBE_CLASS(UpgradeCost, (UpgradeSettings::Cost), (manualEntry), (), ())
};

struct UpgradeValue : UpgradeSettings::Value {
    std::vector<float> manualEntry;
    BOOST_DESCRIBE_CLASS(UpgradeValue, (UpgradeSettings::Value), (manualEntry), (), ())
};

using UpgradeLevelCap = UpgradeSettings::LevelCapSettings;
using UpgradeDecayData = UpgradeSettings::DecaySettings;

// One thing that players make better for coins, level by level: what a level costs and what it is worth. Levels count
// from 0; the texts are keys.
class UpgradeData {
public:
    // Whatever the publisher's document says goes before what the game brought.
    void Take(const UpgradeSettings& settings);

    std::string GetName() const;
    std::int64_t GetCost(int level) const; // of the next level, at this one
    std::string GetFormattedCost(int level) const;
    float GetValue(int level, bool capped) const;
    std::string GetFormattedValue(int level) const;
    bool IsAtLevelCap(int level) const;

    const UpgradeCost& Cost() const { return m_cost; }
    const UpgradeLevelCap& GetLevelCap() const { return m_levelCap; }
    const std::optional<UpgradeDecayData>& Decay() const { return m_decayData; }
    bool CanDecay() const { return m_decayData && m_decayData->enabled; }
    bool GetFreeUpgradeAfterUpgrading() const { return m_freeUpgradeAfterUpgrading; }
    int GetOrder() const { return m_order; }

    // What an upgrade is that nobody knows: there is no more of it.
    static UpgradeData Nothing();

private:
    std::string m_costFormat = "Upgrades.Cost";
    std::string m_costNumberFormat = "Generic.NumberFormat";
    std::string m_valueFormat = "Upgrades.Seconds";
    std::string m_valueNumberFormat = "Generic.NumberFormat";
    std::string m_name;
    UpgradeCost m_cost;
    UpgradeValue m_value;
    UpgradeLevelCap m_levelCap;
    std::optional<UpgradeDecayData> m_decayData;
    bool m_freeUpgradeAfterUpgrading = false; // perhaps, for a video
    int m_order = -1; // of its button among the others; below 0 it stays where it is

    BOOST_DESCRIBE_CLASS(UpgradeData, (), (), (),
                         (m_costFormat, m_costNumberFormat, m_valueFormat, m_valueNumberFormat, m_name, m_cost, m_value,
                          m_levelCap, m_decayData, m_freeUpgradeAfterUpgrading, m_order))
};

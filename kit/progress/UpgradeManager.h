#pragma once

#include "boot/MonoSingleton.h"
#include "engine/core/Event.h"
#include "game/records/TilbaGameSettings.h"
#include "kit/progress/UpgradeData.h"

#include <map>
#include <optional>

// What the player can make better, and how far he has come with each. The levels are kept from run to run. Whoever buys
// one pays first. One of the upgrades may be what the player earns while he is away: its value is coins a minute.
//
//     UpgradeManager::Instance()->Register("Speed", speed, 0);
//     UpgradeManager::Instance()->Configure(); // when all are there
class UpgradeManager : public MonoSingleton<UpgradeManager> {
public:
    static inline Event<const std::string&> UpgradeUpgraded;
    static inline Event<> Configured;

    static constexpr int MIN_TIME_AWAY = 60, MAX_TIME_AWAY = 7200; // seconds that earn something
    static constexpr int MAX_CHANCE_FREE_UPGRADE = 100;
    static constexpr const char* UPGRADES_EVENT = "upgrades";

    void Register(const std::string& name, UpgradeData upgradeData, int defaultLevel);
    void Register(const std::string& name, UpgradeData upgradeData, const UpgradeSettings& upgradeSettings,
                  int defaultLevel);
    // Without buttons for it, the player can only take what he has earned.
    void RegisterOfflineEarnings(const std::string& name, UpgradeData upgradeData, int defaultLevel,
                                 const std::optional<QXTilba::RVButtonSettings>& videoRewardButtonSettings = {});
    void RegisterOfflineEarnings(const std::string& name, UpgradeData upgradeData,
                                 const UpgradeSettings& upgradeSettings,
                                 const QXTilba::RVButtonSettings& videoRewardButtonSettings, int defaultLevel);
    void UpdateUpgrade(const std::string& name, const UpgradeSettings& upgradeSettings); // the levels stay
    void Configure();
    bool IsRegistered(const std::string& name) const { return m_upgrades.contains(name); }

    // Of a name that nobody has registered they tell an error, and that there is no more of it.
    const UpgradeData& GetUpgradeData(const std::string& name) const { return Find(name).data; }
    int GetLevel(const std::string& name) const { return Find(name).level; }
    bool IsAtLevelCap(const std::string& name) const { return Find(name).IsAtCap(); }
    // At the current level, unless another is named.
    std::int64_t GetCost(const std::string& name, int level = -1) const;
    std::string GetCostFormatted(const std::string& name, int level = -1) const;
    float GetValue(const std::string& name, int level = -1) const; // without what has worn off
    std::string GetValueFormatted(const std::string& name, int level = -1) const;

    void Upgrade(const std::string& name, bool videoReward, const std::string& currencyId);
    void TryDecay(const std::string& name); // it wears off by a step
    void ResetAll();

    void SetUpgradeHintActive(const std::string& name, bool active);
    bool AreAllHintsActive() const;
    const std::string& GetLastUpgradeType() const { return m_lastUpgrade; }
    void LastUpgradePurchasedForVideo(const std::string& type);

    void ResetOfflineTime();
    void EnableOfflineEarnings(bool enabled) { m_hasOfflineEarnings = enabled; }

    void OnFocus(bool focused) override;

private:
    struct Registered {
        UpgradeData data;
        int level = 0;
        bool isHintActive = false;

        bool IsAtCap() const { return data.IsAtLevelCap(level); }
        int LevelOr(int other) const { return other < 0 ? level : other; }
    };
    const Registered& Find(const std::string& name) const;
    Registered* FindToChange(const std::string& name);
    void CheckOfflineEarnings() const;

    std::map<std::string, Registered> m_upgrades;
    std::string m_offlineEarningsKey;
    bool m_hasOfflineEarnings = false, m_initialised = false;
    int m_minTimeAway = MIN_TIME_AWAY, m_maxTimeAway = MAX_TIME_AWAY;
    std::optional<QXTilba::RVButtonSettings> m_offlineEarningsButtonSettings;
    std::string m_lastUpgrade;

    BOOST_DESCRIBE_CLASS(UpgradeManager, (MonoSingleton), (), (), ())
};

// Registers what a template brings along, unless it is known already.
class UpgradeList : public Component {
public:
    void OnCreated() override;

private:
    std::map<std::string, UpgradeData> m_upgrades;
    std::string m_offlineEarnings; // the one that pays while the player is away
    std::optional<QXTilba::RVButtonSettings> m_buttons; // how it is paid out

    BOOST_DESCRIBE_CLASS(UpgradeList, (Component), (), (), (m_upgrades, m_offlineEarnings, m_buttons))
};

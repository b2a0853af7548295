/*
 * Holds the registered upgrades by name with their current levels, and keeps levels, wear and the
 * time of leaving in the saved bucket. UpgradeList registers its upgrades when it is created and
 * then calls Configure, which comes last because it checks for offline earnings and announces that
 * setup is done. Upgrade raises a level and saves; taking the payment is the caller's task. Losing
 * focus stamps the time, and regaining it compares that stamp with the session to decide whether
 * the offline pop-up appears.
 */
#include "kit/progress/UpgradeManager.h"

#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "boot/TimeUtils.h"
#include "economy/BaseBank.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameEventCatalogue.h"
#include "kit/progress/OfflineEarningsPopUp.h"
#include "progress/UseStatsManager.h"
#include "toolkit/Tovalo.h"

#include <algorithm>

namespace {

using Saved = BucketGameplaySubmodule;

int Now() // seconds since 1970, as they are saved
{
    return static_cast<int>(TimeUtils::GetEpochTimeSeconds());
}

int Short(std::int64_t money)
{
    // Money beyond the range of int is held at its limit: 3000000000 becomes 2147483647.
    return static_cast<int>(std::clamp<std::int64_t>(money, INT32_MIN, INT32_MAX));
}

} // namespace

const UpgradeManager::Registered& UpgradeManager::Find(const std::string& name) const
{
    // One shared object answers for every unknown name, so the returned reference stays valid.
    static const Registered Nothing{UpgradeData::Nothing()};
    const auto found = m_upgrades.find(name);
    if (found != m_upgrades.end())
        return found->second;
    Debugger::Error("there is no upgrade \"" + name + "\"");
    return Nothing;
}

// Gives null for an unknown name, so that the shared Nothing of Find cannot be changed through it.
UpgradeManager::Registered* UpgradeManager::FindToChange(const std::string& name)
{
    Find(name); // which complains
    const auto found = m_upgrades.find(name);
    return found == m_upgrades.end() ? nullptr : &found->second;
}

void UpgradeManager::Register(const std::string& name, UpgradeData upgradeData, int defaultLevel)
{
    if (IsRegistered(name))
        return Debugger::Error("there is an upgrade \"" + name + "\" already");
    // A saved level goes before defaultLevel, and a negative one becomes 0.
    const int level = Saved::GetBucket().GetInt(Saved::UPGRADE_MANAGER_UPGRADE, defaultLevel, name);
    m_upgrades[name] = {std::move(upgradeData), std::max(level, 0)};
}

void UpgradeManager::Register(const std::string& name, UpgradeData upgradeData, const UpgradeSettings& upgradeSettings,
                              int defaultLevel)
{
    upgradeData.Take(upgradeSettings);
    Register(name, std::move(upgradeData), defaultLevel);
}

void UpgradeManager::RegisterOfflineEarnings(const std::string& name, UpgradeData upgradeData, int defaultLevel,
                                             const std::optional<QXTilba::RVButtonSettings>& videoRewardButtonSettings)
{
    if (videoRewardButtonSettings)
        m_offlineEarningsButtonSettings = videoRewardButtonSettings;
    // There is one key, so a second registration takes the place of the first as the source of
    // offline earnings.
    m_offlineEarningsKey = name;
    m_hasOfflineEarnings = true;
    m_minTimeAway = MIN_TIME_AWAY;
    m_maxTimeAway = MAX_TIME_AWAY;
    Register(name, std::move(upgradeData), defaultLevel);
}

void UpgradeManager::RegisterOfflineEarnings(const std::string& name, UpgradeData upgradeData,
                                             const UpgradeSettings& upgradeSettings,
                                             const QXTilba::RVButtonSettings& videoRewardButtonSettings,
                                             int defaultLevel)
{
    upgradeData.Take(upgradeSettings);
    RegisterOfflineEarnings(name, std::move(upgradeData), defaultLevel, videoRewardButtonSettings);
    // Must follow the call above, which sets the default limits. Milliseconds become whole
    // seconds: 7200000 gives 7200.
    m_minTimeAway = Short(upgradeSettings.minTimeAway / 1000);
    m_maxTimeAway = Short(upgradeSettings.maxTimeAway / 1000);
}

void UpgradeManager::UpdateUpgrade(const std::string& name, const UpgradeSettings& upgradeSettings)
{
    // The level stays; only the data change.
    if (Registered* const upgrade = FindToChange(name))
        upgrade->data.Take(upgradeSettings);
}

void UpgradeManager::Configure()
{
    m_initialised = true;
    CheckOfflineEarnings();
    Configured.Raise();
}

std::int64_t UpgradeManager::GetCost(const std::string& name, int level) const
{
    const Registered& upgrade = Find(name);
    return upgrade.data.GetCost(upgrade.LevelOr(level));
}

std::string UpgradeManager::GetCostFormatted(const std::string& name, int level) const
{
    const Registered& upgrade = Find(name);
    return upgrade.data.GetFormattedCost(upgrade.LevelOr(level));
}

float UpgradeManager::GetValue(const std::string& name, int level) const
{
    const Registered& upgrade = Find(name);
    const float value = upgrade.data.GetValue(upgrade.LevelOr(level), true);
    if (!upgrade.data.CanDecay())
        return value;
    const UpgradeDecayData& decay = *upgrade.data.Decay();
    // Wear is taken off before the limits apply, and minValue is applied last, so it wins if the
    // two conflict.
    return std::max(decay.minValue,
                    std::min(value - Saved::GetBucket().GetFloat(Saved::UPGRADE_DECAY, 0, name), decay.maxValue));
}

std::string UpgradeManager::GetValueFormatted(const std::string& name, int level) const
{
    const Registered& upgrade = Find(name);
    return upgrade.data.GetFormattedValue(upgrade.LevelOr(level));
}

void UpgradeManager::Upgrade(const std::string& name, bool videoReward, const std::string& currencyId)
{
    Registered* const upgrade = FindToChange(name);
    if (!upgrade || upgrade->IsAtCap())
        return;
    // Read before the level goes up, as it is the cost of the step from the old level.
    const std::int64_t cost = upgrade->data.GetCost(upgrade->level);
    // Stored before the event is raised, so listeners find the new level in the manager and in the
    // bucket.
    Saved::GetBucket().SetInt(Saved::UPGRADE_MANAGER_UPGRADE, ++upgrade->level, name);
    UpgradeUpgraded.Raise(name);

    const std::int64_t balance = Riredara::GameCore->bank->FetchCurrentMoney(currencyId) - cost;
    SendGameEvent(UpgradeEvent{name, name + "_" + std::to_string(upgrade->level), videoReward, upgrade->level,
                               Short(cost), Short(balance)},
                  {}, UPGRADES_EVENT);
    m_lastUpgrade = name;
    Tovalo::Save(); // it was paid for, with coins or with a film
}

void UpgradeManager::TryDecay(const std::string& name)
{
    const Registered& upgrade = Find(name);
    if (!upgrade.data.CanDecay())
        return;
    const UpgradeDecayData& decay = *upgrade.data.Decay();
    const float worn = Saved::GetBucket().GetFloat(Saved::UPGRADE_DECAY, 0, name);
    // Wear stops growing once the minimum is reached, though it may pass it: value 10, decay 2 and
    // minimum 7 lead to wear 2, then 4, and there it stays, while GetValue answers 7.
    if (upgrade.data.GetValue(upgrade.level, true) - worn <= decay.minValue)
        return;
    Saved::GetBucket().SetFloat(Saved::UPGRADE_DECAY, worn + decay.decay, name);
    Tovalo::Save();
}

void UpgradeManager::ResetAll()
{
    // Levels go to 0 here and in the bucket, without raising UpgradeUpgraded and without a call to
    // Tovalo::Save.
    for (auto& [name, upgrade] : m_upgrades) {
        upgrade.level = 0;
        Saved::GetBucket().SetInt(Saved::UPGRADE_MANAGER_UPGRADE, 0, name);
    }
}

void UpgradeManager::SetUpgradeHintActive(const std::string& name, bool active)
{
    if (Registered* const upgrade = FindToChange(name))
        upgrade->isHintActive = active;
}

bool UpgradeManager::AreAllHintsActive() const
{
    // Also true when no upgrade is registered.
    return std::ranges::all_of(m_upgrades, [](const auto& each) { return each.second.isHintActive; });
}

void UpgradeManager::LastUpgradePurchasedForVideo(const std::string& type)
{
    // If another upgrade has been bought since, that one is left in place.
    if (m_lastUpgrade == type)
        m_lastUpgrade.clear();
}

void UpgradeManager::ResetOfflineTime()
{
    Saved::GetBucket().SetInt(Saved::WHILE_AWAY_TIME_STAMP, Now());
}

void UpgradeManager::OnFocus(bool focused)
{
    // Before Configure the upgrades may not be registered yet, and the check needs the value of
    // one of them.
    if (!m_hasOfflineEarnings || !m_initialised)
        return;
    if (focused)
        return CheckOfflineEarnings();
    if (OfflineEarningsPopUp::IsShowing())
        return; // or what it offers would be lost if he doesn't come back
    ResetOfflineTime();
    Tovalo::Save(); // the rest of the game is saved already
}

void UpgradeManager::CheckOfflineEarnings() const
{
    const auto played = static_cast<int>(Riredara::Core->useStats->GetTimeSinceSessionStartTime() / 1000);
    const int cameBack = Now() - played; // perhaps long ago, if the game opens its upgrades only now, or again
    // Left at 1000, back at 5000 and now 5600 after 600 seconds of play: away is 4000. Without a
    // stamp the default makes it 0.
    const int away = cameBack - Saved::GetBucket().GetInt(Saved::WHILE_AWAY_TIME_STAMP, cameBack);
    // A time away equal to the minimum is not enough.
    if (!m_hasOfflineEarnings || away <= m_minTimeAway || OfflineEarningsPopUp::IsShowing())
        return;
    // An absence longer than m_maxTimeAway is passed on as m_maxTimeAway.
    if (auto* const popUp = PopUpBase::ShowPopup<OfflineEarningsPopUp>("Prefabs/Popups/OfflineEarningsPopUp"))
        popUp->Configure(std::min(away, m_maxTimeAway), GetValue(m_offlineEarningsKey),
                         m_offlineEarningsButtonSettings);
}

void UpgradeList::OnCreated()
{
    UpgradeManager& manager = *UpgradeManager::Instance();
    if (!m_offlineEarnings.empty() && !m_upgrades.contains(m_offlineEarnings))
        Debugger::Error(Owner()->Path() + " has no upgrade \"" + m_offlineEarnings + "\", so time away earns nothing");
    for (const auto& [name, data] : m_upgrades) {
        const UpgradeCost& cost = data.Cost();
        if (cost.videoRewardAdLocation.empty()
            && (cost.numberOfUpgradesUnaffordableBeforeFreeOffer >= 0 || data.GetFreeUpgradeAfterUpgrading()))
            Debugger::Warning("the upgrade \"" + name
                              + "\" is never offered for a film: it has no videoRewardAdLocation");
        // The manager may already hold the upgrade from an earlier list; skipping it keeps its
        // level and data and avoids the error in Register.
        if (manager.IsRegistered(name))
            continue;
        else if (name == m_offlineEarnings)
            manager.RegisterOfflineEarnings(name, data, 0, m_buttons);
        else
            manager.Register(name, data, 0);
    }
    // Runs even if every upgrade was known already, so a list that is created again also checks
    // for offline earnings.
    manager.Configure();
}

/*
 * Decides which of two cool-down systems judges whether an interstitial may show. Both exist until
 * the remote settings are there; then the one not chosen is freed and the choice stands. Until
 * that moment each question is answered according to the settings of the time.
 */
#include "ads/pacing/AdsCoolDownManager.h"

#include "ads/AdsSettings.h"
#include "ads/pacing/FixedAdsCoolDownSystem.h"
#include "ads/pacing/MetricAdaptiveAdsCoolDownSystem.h"
#include "boot/Riredara.h"
#include "settings/GameSettingsEvents.h"

namespace {

bool IsAdaptive()
{
    const auto settings = CurrentAdsSettings();
    return settings && settings->enableMetricAdaptiveAdSystem;
}

} // namespace

AdsCoolDownManager::AdsCoolDownManager()
    : m_fixedAdsCoolDownSystem(std::make_unique<FixedAdsCoolDownSystem>())
    , m_metricAdaptiveAdsCoolDownSystem(std::make_unique<MetricAdaptiveAdsCoolDownSystem>())
{
    // If the remote settings have been reached already, there is no update to wait for.
    if (Riredara::Firebase && Riredara::Firebase->RemoteConfig().HasConnectedToRemote())
        ChooseForGood();
    else
        GameSettingsEvents::GameSettingsUpdated += {this, &AdsCoolDownManager::ChooseForGood};
}

AdsCoolDownManager::~AdsCoolDownManager()
{
    GameSettingsEvents::GameSettingsUpdated -= {this, &AdsCoolDownManager::ChooseForGood};
}

void AdsCoolDownManager::ChooseForGood()
{
    // Only the first update counts, so later settings cannot switch systems. Missing settings
    // choose the fixed one.
    GameSettingsEvents::GameSettingsUpdated -= {this, &AdsCoolDownManager::ChooseForGood};
    (IsAdaptive() ? m_fixedAdsCoolDownSystem : m_metricAdaptiveAdsCoolDownSystem).reset();
}

InterstitialVerdict AdsCoolDownManager::CanShowInterstitialAtLocation(const InterstitialOpportunity& opportunity) const
{
    // A freed system settles the answer by itself. Only while both exist do the current settings
    // decide, so the pointer used below is never null.
    const bool isAdaptive = !m_fixedAdsCoolDownSystem || (m_metricAdaptiveAdsCoolDownSystem && IsAdaptive());
    return (isAdaptive ? m_metricAdaptiveAdsCoolDownSystem : m_fixedAdsCoolDownSystem)
        ->CheckIntLocationAndCoolDown(opportunity);
}

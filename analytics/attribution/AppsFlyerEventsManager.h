#pragma once

#include "ads/vocabulary/ImpressionData.h"
#include "engine/core/Event.h"
#include "engine/scene/Routine.h"
#include "platform/AttributionService.h"
#include "savedata/JsonSerializer.h"
#include "settings/GameSettings.h"

#include <map>
#include <optional>
#include <set>
#include <string>

// Tells the attribution service what the publisher's settings want it to know of a player: ads watched and clicked,
// levels, minutes of play, and money earned.
class AppsFlyerEventsManager {
public:
    using Parameters = AttributionService::Parameters;

    // For tools inside the game: each event that was sent.
    static inline Event<const std::string&, const Parameters&> AppsFlyerRegisteredEvent;

    explicit AppsFlyerEventsManager(AttributionService& service);
    ~AppsFlyerEventsManager();
    AppsFlyerEventsManager(const AppsFlyerEventsManager&) = delete;
    AppsFlyerEventsManager& operator=(const AppsFlyerEventsManager&) = delete;

    // Under which the publisher knows the player.
    static JsonTable GetPlayerIds();

    // An event with a "{0}" in its name is sent once a run for each value that the settings name.
    void SendAppsFlyerEvent(const std::string& name, const Parameters& parameters = {}, int value = 0);
    void SendLevelAchievedEvent(int level, std::optional<float> score);
    void DoOnApplicationPause(bool paused);

private:
    void ForEachEvent(auto&& change);

    void CheckShouldLogAdRevenue();
    void HandleLevelAchievedEvent();
    void SendInterstitialViewedEvent();
    void SendInterstitialClickedEvent(const std::string&);
    void SendRewardedAdViewedEvent(const CoreAdImpressionData&);
    void SendRewardedAdClickedEvent(const std::string&);
    void SendInterstitialWatchedEvent(const std::string&);
    void SendRewardWatchedEvent(const std::string&);

    void OnMediatorRevenuePaidEvent(const CoreMediatorImpressionData& impression);
    void HandleOnAdRevenuePaid(double revenue);
    void LogAppsFlyerAdRevenue(const CoreMediatorImpressionData& impression) const;
    std::string GetMediationNetwork(const std::string& mediatorName) const;
    void VerifyAndSendCombinedRevenueEvent(float total);
    void ProcessRevenueEvent(const char* eventName, double cents, int lastTold, void (*remember)(const int&));

    Routine CountGameplayTime();
    Routine ResetWhenIdle();
    Routine CountAdExclusiveTime();

    AttributionService& m_service;
    std::set<std::string> m_completedEvents; // of this run
    bool m_shouldLogAdRevenue = false; // as the settings were last
    double m_totalRevenue = 0; // US dollars from full-screen ads of this run
    std::map<int, int> m_monetaryEventsFired; // by the cents of their step
    int m_gameplayTime = 0; // seconds in which the player was active
    RoutineHandle m_gameplayCounter, m_idleWatch, m_adExclusiveCounter;
};

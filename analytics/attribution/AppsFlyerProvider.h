#pragma once

#include "analytics/attribution/AppsFlyerEventsManager.h"
#include "boot/AttributionAccess.h"
#include "engine/scene/Routine.h"
#include "toolkit/loading/EventsQueue.h"

// What the service tells, for whoever cares; most with a text.
struct AppsFlyerEventsListener {
    static inline Event<> OnAppsFlyerStartedEvent;
    static inline Event<const std::string&> OnDeepLinkReceivedEvent;
    static inline Event<const std::string&> OnConversionDataSuccessEvent;
    static inline Event<const std::string&> OnConversionDataFailEvent;
    static inline Event<const std::string&> OnAppOpenAttributionSuccessEvent;
    static inline Event<const std::string&> OnAppOpenAttributionFailEvent;
    static inline Event<const std::string&> OnOpenStoreLinkGenerated;
};

// Starts the attribution service as a step of the start-up, and tells it who the player is whenever that changes. What
// the player does it hears only once it has answered.
class AppsFlyerProvider : public AttributionAccess {
public:
    AppsFlyerProvider(AttributionService& service, EventsQueue& eventsQueue);
    ~AppsFlyerProvider() override;
    AppsFlyerProvider(const AppsFlyerProvider&) = delete;
    AppsFlyerProvider& operator=(const AppsFlyerProvider&) = delete;

    std::string GetDeviceID() const override; // none until the player has accepted the terms
    void SendLevelAchievedEvent(int level, std::optional<float> score) override;
    void SendEvent(const std::string& eventName, const AttributionService::Parameters& parameters, int value) override;
    void AttributeCrossPromoImpression(const AttributionService::Promotion& promotion) override;
    void AttributeCrossPromoClick(const AttributionService::Promotion& promotion, ClickAnswer clicked) override;
    void DoOnApplicationPause(bool paused) override;

private:
    void StartAppsFlyer();
    Routine AwaitStart();
    void SetCustomerUserID();
    void OnPushTokenReceived(const std::string& token);
    static void OnMessage(AttributionService::Message message, const std::string& text);

    AttributionService& m_service;
    EventsQueue& m_eventsQueue;
    bool m_appsFlyerStarted = false;
    std::optional<AppsFlyerEventsManager> m_appsFlyerEventsManager;
};

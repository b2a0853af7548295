#pragma once

#include "boot/AttributionAccess.h"
#include "engine/scene/Routine.h"
#include "toolkit/EventsQueue.h"

// Starts the attribution service as a step of the start-up, and tells it who the player is whenever that changes.
class AppsFlyerProvider : public AttributionAccess {
public:
    AppsFlyerProvider(AttributionService& service, EventsQueue& eventsQueue);
    ~AppsFlyerProvider() override;
    AppsFlyerProvider(const AppsFlyerProvider&) = delete;
    AppsFlyerProvider& operator=(const AppsFlyerProvider&) = delete;

    std::string GetDeviceID() const override { return m_service.GetDeviceId(); }
    void AttributeCrossPromoImpression(const AttributionService::Promotion& promotion) override;
    void AttributeCrossPromoClick(const AttributionService::Promotion& promotion, Callback<bool> clicked) override;

private:
    void StartAppsFlyer();
    Routine AwaitStart();
    void SetCustomerUserID();
    void OnPushTokenReceived(const std::string& token);

    AttributionService& m_service;
    EventsQueue& m_eventsQueue;
    bool m_appsFlyerStarted = false;
};

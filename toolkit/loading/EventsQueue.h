#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Routine.h"
#include "toolkit/loading/SDKInitAnalyticsUtils.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The steps that there are, by class and method, as the configuration puts them into their order.
struct BootSteps {
    static constexpr const char* Splash = "SplashScreenUI.ShowSplash";
    static constexpr const char* TermsOfUse = "QXTermsOfUsePopupManager.TryShowTermsOfUsePopup";
    static constexpr const char* Consent = "GDPRManager.TryShowGDPRPopUp";
    static constexpr const char* Attribution = "AppsFlyerProvider.StartAppsFlyer";
    static constexpr const char* Notifications = "LocalPushNotificationsBase.RegisterForPermission";
    static constexpr std::string_view All[] = {Splash, TermsOfUse, Consent, Attribution, Notifications};
};

// The steps of a start-up that may need the player: the splash, consent, terms of use, permissions. They run one at a
// time, in the order that the configuration gives, and the loading screen stays until the last one has ended:
//
//     queue.Subscribe({this, &GDPRManager::TryShowGDPRPopUp}, BootSteps::Consent);
//
// A step ends when it unsubscribes the same callback, at once or long after; until then no other one begins, so every
// way through a step must lead there.
class EventsQueue {
public:
    using Event = Callback<>;

    // The ids of the steps. Those that it doesn't name come last, in the order of their subscriptions.
    explicit EventsQueue(std::vector<std::string> eventsOrder);
    ~EventsQueue();
    EventsQueue(const EventsQueue&) = delete;
    EventsQueue& operator=(const EventsQueue&) = delete;

    // Steps begin when loading does.
    void Initialise();

    // The id is class and method. A second step of a listed id is dropped while the first one waits.
    void Subscribe(Event event, const std::string& eventId);
    void Unsubscribe(const Event& event);
    // Does the work of a step over many frames, and ends the step whatever comes of it.
    void UnsubscribeAfter(Routine work, Event event);

private:
    static constexpr const char* LoadingKey = "EventsQueue";

    struct Step {
        Event event;
        std::string id;
    };

    Routine DoThenUnsubscribe(Routine work, Event event);
    void Begin();
    void Trigger();

    std::map<int, Step> m_priorityQueue;
    std::optional<Step> m_activeEvent;
    std::vector<std::string> m_eventsOrder;
    int m_unOrderedQueueIndex;
    bool m_isQueueActive = false;
    bool m_isEventSent = false;
    std::optional<SDKInitAnalyticsUtils> m_sdkInitAnalyticsUtils;
};

/*
 * Keeps the waiting steps in a map sorted by their place in the order, and the running one apart
 * in m_activeEvent. Initialise holds the loading screen, and Begin opens the queue when loading
 * starts. Subscribe and Unsubscribe both lead to Trigger, the one place where a step begins and
 * where an empty queue lets the loading go.
 */
#include "toolkit/loading/EventsQueue.h"

#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "toolkit/loading/LoadingManager.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace {

void LogStep(const char* what, const std::string& id)
{
    // Leaves the method of the id: "GDPRManager.TryShowGDPRPopUp" is logged as "TryShowGDPRPopUp".
    // An id without a dot stays whole, because npos + 1 is 0.
    Debugger::Log(what + id.substr(id.rfind('.') + 1), SharedSystems::CORE);
}

} // namespace

EventsQueue::EventsQueue(std::vector<std::string> eventsOrder)
    : m_eventsOrder(std::move(eventsOrder))
    , m_unOrderedQueueIndex(static_cast<int>(m_eventsOrder.size()))
{
}

EventsQueue::~EventsQueue()
{
    LoadingManager::OnLoadingStarted -= {this, &EventsQueue::Begin};
}

void EventsQueue::Initialise()
{
    Riredara::Loading->Register(LoadingKey, {.showLoadingUntilUnregistered = true});
    LoadingManager::OnLoadingStarted += {this, &EventsQueue::Begin};
}

void EventsQueue::Begin()
{
    LoadingManager::OnLoadingStarted -= {this, &EventsQueue::Begin};
    m_sdkInitAnalyticsUtils.emplace();
    m_isQueueActive = true;
    Trigger();
}

void EventsQueue::Subscribe(Event event, const std::string& eventId)
{
    LogStep("Event Queue - Subscribed ", eventId);
    const auto listed = std::ranges::find(m_eventsOrder, eventId);
    // Listed ids get the keys from 1 on, the others those after them: with five in the order, the
    // second has 2 and the first unlisted one 6.
    const int key =
        listed == m_eventsOrder.end() ? ++m_unOrderedQueueIndex : static_cast<int>(listed - m_eventsOrder.begin()) + 1;
    if (m_priorityQueue.try_emplace(key, Step{std::move(event), eventId}).second)
        Trigger();
}

void EventsQueue::Unsubscribe(const Event& event)
{
    if (m_activeEvent && m_activeEvent->event == event) {
        LogStep("Event Queue - Unsubscribed ", m_activeEvent->id);
        m_activeEvent.reset();
        Trigger();
        return;
    }
    const auto queued =
        std::ranges::find_if(m_priorityQueue, [&](const auto& entry) { return entry.second.event == event; });
    if (queued == m_priorityQueue.end())
        return;
    LogStep("Event Queue - Unsubscribed ", queued->second.id);
    // A step that only waited held nobody up, so nothing has to begin now.
    m_priorityQueue.erase(queued);
}

void EventsQueue::UnsubscribeAfter(Routine work, Event event)
{
    CoroutineHelper::Run(DoThenUnsubscribe(std::move(work), std::move(event)));
}

Routine EventsQueue::DoThenUnsubscribe(Routine work, Event event)
{
    try {
        co_await std::move(work);
    } catch (const std::exception& error) {
        Debugger::Exception(error);
    }
    Unsubscribe(event);
}

void EventsQueue::Trigger()
{
    // A step that unsubscribes inside its own call starts the next one from a nested Trigger; one
    // that goes on leaves m_activeEvent set, which ends the loop.
    while (m_isQueueActive && !m_activeEvent && !m_priorityQueue.empty()) {
        m_activeEvent = std::move(m_priorityQueue.extract(m_priorityQueue.begin()).mapped());
        const Step step = *m_activeEvent; // it may end, and the next one begin, inside the call
        m_sdkInitAnalyticsUtils->AddInitialisedSystem(step.id);
        try {
            step.event();
            m_sdkInitAnalyticsUtils->SendSystemInitializedEvent(step.id);
        } catch (const std::exception& error) {
            Debugger::Exception(
                std::runtime_error(std::string("Events Queue Trigger failed with exception: ") + error.what()));
            m_sdkInitAnalyticsUtils->SendSDKInitEvent(false, "events_queue");
            // The step may have ended before it threw, and then the active one is another, which
            // must stay.
            if (m_activeEvent && m_activeEvent->event == step.event)
                m_activeEvent.reset();
        }
    }
    if (!m_isQueueActive || m_activeEvent || m_isEventSent)
        return;
    // Set before the calls, since nested Triggers each come past here on their way out. Steps
    // subscribed later still run, but loading no longer waits for them.
    m_isEventSent = true;
    Riredara::Loading->Unregister(LoadingKey);
    m_sdkInitAnalyticsUtils->SendSDKInitEvent(true, "events_queue");
}

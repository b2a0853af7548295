/*
 * Fills analytics events that stay open in Riredara::Analytics until they are closed. An object
 * holds just the event's name and key; each parameter goes through Change, which looks the event
 * up anew, so no pointer to it is kept between calls.
 */
#include "game/analytics/AnalyticsObjectBase.h"

#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "game/vocabulary/GameEventCatalogue.h"
#include "progress/ProgressManager.h"

AnalyticsObjectBase::AnalyticsObjectBase(std::string eventName)
    : m_eventName(std::move(eventName))
{
    auto event = std::make_unique<GenericEvent>();
    event->SetEventName(m_eventName);
    m_key = Riredara::Analytics->AddEventWithKey(std::move(event));
}

// A template whose body is here, so only code in this file can use it; a derived class that calls
// it needs its constructor here as well. If no event is found for the key, the change is dropped.
void AnalyticsObjectBase::Change(auto&& change)
{
    if (auto* const event = Riredara::Analytics->GetOrJoinEventWithKey<GenericEvent>(m_key)) {
        event->SetEventName(m_eventName); // it may be a new one, if the player was away
        change(*event);
    }
}

void AnalyticsObjectBase::AddBoolParam(int index, bool value)
{
    Change([&](GenericEvent& event) { event.SetBoolParam(index, value); });
}

void AnalyticsObjectBase::AddIntParam(int index, int value)
{
    Change([&](GenericEvent& event) { event.SetIntParam(index, value); });
}

void AnalyticsObjectBase::AddStringParam(int index, const std::string& value)
{
    Change([&](GenericEvent& event) { event.SetStringParam(index, value); });
}

void AnalyticsObjectBase::Close()
{
    Riredara::Analytics->CloseEventWithKey<GenericEvent>(m_key);
}

// Writes level and stage as they are at this moment. The event stays open afterwards, so the owner
// still has to call Close.
ShopCosmeticAnalytics::ShopCosmeticAnalytics(const ShopCosmetic& cosmetic)
    : AnalyticsObjectBase(ShopCosmeticEvent::NAME)
{
    const ProgressManager& progress = *Riredara::GameCore->progress;
    Change([&](GenericEvent& event) {
        WriteGameEvent(event,
                       ShopCosmeticEvent{cosmetic.type, cosmetic.id, cosmetic.isRewardedVideo, cosmetic.isRandomUnlock,
                                         cosmetic.cost, cosmetic.remainingBalance, progress.CurrentLevel(),
                                         progress.CurrentStage()});
    });
}

#include "game/analytics/AnalyticsObjectBase.h"

#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/GenericEvent.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "settings/ProgressManager.h"

AnalyticsObjectBase::AnalyticsObjectBase(std::string eventName)
    : m_eventName(std::move(eventName))
{
    auto event = std::make_unique<GenericEvent>();
    event->SetEventName(m_eventName);
    m_key = Riredara::Analytics->AddEventWithKey(std::move(event));
}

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

ShopCosmeticAnalytics::ShopCosmeticAnalytics(const ShopCosmetic& cosmetic)
    : AnalyticsObjectBase("shop_cosmetic")
{
    AddStringParam(0, cosmetic.type);
    AddStringParam(1, cosmetic.id);
    AddBoolParam(0, cosmetic.isRewardedVideo);
    AddBoolParam(1, cosmetic.isRandomUnlock);
    AddIntParam(0, cosmetic.cost);
    AddIntParam(1, cosmetic.remainingBalance);
    const ProgressManager& progress = *Riredara::GameCore->progress;
    AddIntParam(2, progress.CurrentLevel());
    AddIntParam(3, progress.CurrentStage());
}

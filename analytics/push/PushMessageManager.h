#pragma once

#include "analytics/push/PushNotificationProvider.h"
#include "engine/scene/Routine.h"

#include <vector>

// The newer way of calling players back: the game triggers messages whenever it has a reason, and they wait until the
// player leaves. Then rules choose among them. One that would come while the player is here is cancelled.
class PushMessageManager : public PushNotificationProvider {
public:
    PushMessageManager(LocalPushNotifications& platform, const QXGameSettings::PMManagerSettings& settings);
    ~PushMessageManager() override { m_foregroundMonitoring.Stop(); }

    const char* GetSystemName() const override { return "PMM"; }
    void DoOnApplicationPause(bool paused) override;
    void TriggerLocalPushNotification(const PushTriggerData& data) override;
    PushStorage::ScheduledPushes GetScheduledPushes() override { return Storage().LoadScheduledPushes(); }
    int GetTodaysDeliveredPushCount() const override { return Storage().GetTodaysDeliveredPushCount(); }

private:
    PushStorage& Storage() const { return m_platformProvider.Storage(); }
    void ProcessPushQueue();
    void SchedulePush(const Push& push);
    void CheckDeliveredPushes();
    Routine MonitorForeground();
    void ApplyForegroundCancellation();

    QXGameSettings::PMManagerSettings m_settings;
    PushRuleEngine m_ruleEngine;
    std::vector<Push> m_pendingQueue;
    RoutineHandle m_foregroundMonitoring;
};

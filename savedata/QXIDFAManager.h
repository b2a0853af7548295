#pragma once

#include "boot/CoreEvents.h"
#include "platform/DeviceServices.h"
#include "savedata/SdkBuckets.h"

// Whether the player lets advertisers track the device. Some systems make apps ask for that; on all others there is
// nothing to ask, and the start-up goes on at once.
class QXIDFAManager {
public:
    explicit QXIDFAManager(const DeviceServices& device)
        : m_device(device)
    {
    }

    void Initialise() { CoreEvents::OnIDFACompleted.Raise(); }

    bool IsIDFAAnswered() const { return m_device.AsksBeforeTracking() && BucketCore::IdfaHardAnswered(); }
    bool IsIDFARejected() const { return IsIDFAAnswered() && !BucketCore::GetIdfaHardAccepted(true); }

private:
    const DeviceServices& m_device;
};

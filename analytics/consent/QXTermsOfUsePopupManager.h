#pragma once

#include "savedata/SdkBuckets.h"
#include "toolkit/loading/EventsQueue.h"

// Shows a new player the terms of use, as a step of the start-up, until they are accepted.
class QXTermsOfUsePopupManager {
public:
    explicit QXTermsOfUsePopupManager(EventsQueue& eventsQueue);
    QXTermsOfUsePopupManager(const QXTermsOfUsePopupManager&) = delete;
    QXTermsOfUsePopupManager& operator=(const QXTermsOfUsePopupManager&) = delete;

    bool AreTermsOfUseAccepted() const { return BucketCore::GetTermsOfUseAccepted(false); }

private:
    void TryShowTermsOfUsePopup();
    void FinishStep();
    void AnnounceAnswer();

    EventsQueue& m_eventsQueue;
};

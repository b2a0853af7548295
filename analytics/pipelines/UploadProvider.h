#pragma once

#include "analytics/pipelines/AnalyticsLocalStorage.h"
#include "analytics/pipelines/BaseProvider.h"
#include "analytics/pipelines/EventJournal.h"
#include "boot/CoreRequest.h"

#include <string>
#include <vector>

// Uploads the events of a pipeline to the publisher. They gather in memory until there are enough of them; without a
// network they wait in the save data, and leave with the next upload.
//
// An event is on the disk from its first moment on: in the journal, until it stands with the requests that wait for
// their answer.
class UploadProvider : public BaseProvider {
public:
    ~UploadProvider() override;

    void Initialise() override; // finds what earlier runs could not send
    void FlushSession() override { FlushCache(); }

protected:
    UploadProvider(BucketBase& bucket, const char* journal);

    void CacheEvent(JsonTable event, bool canLeave);
    void TryFlushCacheOnNewEvents();
    void FlushCache();
    void SendAtOnce(JsonTable event); // alone

    virtual std::string GetAPIEndPoint() = 0; // empty if nobody wants to know
    virtual CoreRequest MakeUpload(std::vector<JsonTable> events) = 0; // body, headers and who hears of a failure

    // A header that names a single event by this of its values, or says that there are several.
    static void AddNumberOfEvents(CoreRequest& upload, const std::vector<JsonTable>& events, const char* header,
                                  std::string_view key);

    AnalyticsLocalStorage m_localStorage;

private:
    void SendEvents(std::vector<JsonTable> events, std::string_view mark); // that the journal gets
    void ForgetHandedOver();
    void KeepOnlyWaiting();

    EventJournal m_journal;
    bool m_hasHandedOver = false; // events that the journal still holds
    std::vector<JsonTable> m_eventCache;
};

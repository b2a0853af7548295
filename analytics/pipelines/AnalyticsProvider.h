#pragma once

#include "analytics/pipelines/UploadProvider.h"

// Uploads the events that are sent as they are, as one JSON array.
class AnalyticsProvider : public UploadProvider {
public:
    AnalyticsProvider();

    void Initialise() override;
    void LogEventInternal(const AnalyticEvent& event) override;
    void LogEventImmediate(const AnalyticEvent& event) override;
    using UploadProvider::LogEventInternal;

protected:
    CoreRequest MakeUpload(std::vector<JsonTable> events) override;

private:
    // Without a network, or a host, the event goes to those that wait for one.
    bool KeepIfOffline(JsonTable& event);

    std::string GetAPIEndPoint() override;
};

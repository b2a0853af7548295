#pragma once

#include "analytics/pipelines/UploadProvider.h"

// Uploads schemas, as JSON objects one after another.
class RedshiftAnalyticsProvider : public UploadProvider {
public:
    RedshiftAnalyticsProvider();
    ~RedshiftAnalyticsProvider() override;

    void AddProviderParameters(BaseSchema& schema) override;
    void LogEventInternal(BaseSchema& schema) override;
    void AppSuspendHasBegun(bool begun) override { m_suspendHasBegun = begun; }
    using UploadProvider::LogEventInternal;

protected:
    CoreRequest MakeUpload(std::vector<JsonTable> events) override;

private:
    static constexpr const char* API_END_POINT_KEY = "API_END_POINT";

    // The publisher's settings can move the collector. The next run goes there.
    void UpdateLiveAPIEndPoint();
    std::string GetAPIEndPoint() override;

    bool m_suspendHasBegun = false;
    std::string m_liveEndPoint; // chosen with the first upload
};

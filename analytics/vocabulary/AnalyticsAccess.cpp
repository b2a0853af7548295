#include "analytics/vocabulary/AnalyticsAccess.h"

#include "analytics/vocabulary/BaseSchema.h"

int AnalyticsAccess::AddEventWithKey(std::unique_ptr<OpenSchema>)
{
    return -1;
}

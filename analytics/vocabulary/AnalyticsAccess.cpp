/*
 * The pipeline that tells nobody destroys the events it is given, which needs the complete
 * OpenSchema from BaseSchema.h.
 */
#include "analytics/vocabulary/AnalyticsAccess.h"

#include "analytics/vocabulary/BaseSchema.h"

void AnalyticsAccess::AddOpenEvent(std::unique_ptr<OpenSchema>) { }

void AnalyticsAccess::AddDebugEvent(std::unique_ptr<OpenSchema>) { }

int AnalyticsAccess::AddEventWithKey(std::unique_ptr<OpenSchema>)
{
    return -1;
}

int AnalyticsAccess::AddDebugEventWithKey(std::unique_ptr<OpenSchema>)
{
    return -1;
}

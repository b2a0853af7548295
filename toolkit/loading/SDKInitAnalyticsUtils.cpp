/*
 * Collects the names of systems in two separate lists and reports them to analytics. Names sent
 * before analytics exists wait in one list and go out with the first later call that finds it; the
 * other list serves the report on a stage or a failure.
 */
#include "toolkit/loading/SDKInitAnalyticsUtils.h"

#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/Riredara.h"

#include <boost/algorithm/string/join.hpp>

void SDKInitAnalyticsUtils::SendSystemInitializedEvent(const std::string& name)
{
    // Joins the list first, so that the loop below tells this name after the waiting ones.
    m_tempSystemLogger.push_back(name);
    if (!Riredara::Analytics)
        return;
    for (const std::string& system : m_tempSystemLogger)
        Riredara::Analytics->LogEvent(SDKInitEvent(true, system));
    m_tempSystemLogger.clear();
}

void SDKInitAnalyticsUtils::SendSDKInitEvent(bool isInitialised, const std::string& context)
{
    if (!Riredara::Analytics)
        return;
    Riredara::Analytics->AddEvent(SDKInitSchema(isInitialised, context, isInitialised ? "" : GetInitialisedSystems(),
                                                Time::SteadyMilliseconds() - m_initStartTime));
    if (!isInitialised)
        Riredara::Analytics->LogEventImmediate(
            SDKInitEvent(false, m_initialisedSystems.empty() ? "" : m_initialisedSystems.back()));
}

std::string SDKInitAnalyticsUtils::GetInitialisedSystems() const
{
    // After A, B and C it names A and B as initialised and C as failed; only a copy is cut.
    std::vector<std::string> started = m_initialisedSystems;
    std::string failed;
    if (!started.empty()) {
        failed = started.back();
        started.pop_back();
    }
    return "sdks_initialised : [" + boost::join(started, ", ") + " ],sdk_failed : [" + failed + "]";
}

/*
 * Answers the dependency check from the OutsideWorld settings and writes app analytics into a
 * file.
 */
#include "platform/BackEndServices.h"

#include "platform/AnswerLater.h"
#include "platform/OutsideWorld.h"

#include <boost/json.hpp>

void DesktopBackEndServices::CheckDependencies(Callback<const std::string&> answer)
{
    // A copy, so the delay and the problem told after it belong to the same moment.
    const OutsideWorld::BackEnd backEnd = OutsideWorld::Now().backEnd;
    AnswerLater([answer, backEnd] { answer(backEnd.problem); }, backEnd.seconds);
}

void DesktopBackEndServices::LogEvent(const std::string& name, const boost::json::object& parameters)
{
    // Events and user properties share one file; the first key tells them apart.
    OutsideWorld::WriteDown("app_analytics.jsonl", {{"event", name}, {"parameters", parameters}});
}

void DesktopBackEndServices::SetUserProperty(const std::string& name, const std::string& value)
{
    OutsideWorld::WriteDown("app_analytics.jsonl", {{"userProperty", name}, {"value", value}});
}

#include "platform/BackEndServices.h"

#include "engine/core/Log.h"
#include "platform/AnswerLater.h"

void DesktopBackEndServices::CheckDependencies(Callback<const std::string&> answer)
{
    AnswerLater([answer] { answer(""); });
}

void DesktopBackEndServices::SetUserProperty(const std::string& name, const std::string& value)
{
    Log::Message("app analytics: " + name + " is " + value);
}

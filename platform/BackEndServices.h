#pragma once

#include "engine/core/Callback.h"
#include "platform/CrashReports.h"

#include <boost/json/fwd.hpp>

#include <string>

// The mobile back end behind remote configuration, crash reports and app analytics.
class BackEndServices {
public:
    virtual ~BackEndServices() = default;

    // Whether this device has all that the services need. Hears what is wrong, or an empty text.
    virtual void CheckDependencies(Callback<const std::string&> answer) = 0;

    // For crash reports: who and what they are about, and what led to them. They begin with the first of these calls.
    // The last two may come from any thread.
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetCustomKey(const std::string& key, const std::string& value) = 0;
    virtual void LogLine(const std::string& line) = 0;
    virtual void RecordException(const std::string& what) = 0;

    // For app analytics: something that has happened, and something that holds for all that happens from here on.
    virtual void LogEvent(const std::string& name, const boost::json::object& parameters) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
};

// On a desktop nothing is missing. What the services hear stays in the player's data folder: see CrashReports, and
// "app_analytics.jsonl".
class DesktopBackEndServices : public BackEndServices {
public:
    void CheckDependencies(Callback<const std::string&> answer) override;
    void SetUserId(const std::string& id) override { m_crashReports.SetKey("user", id); }
    void SetCustomKey(const std::string& key, const std::string& value) override { m_crashReports.SetKey(key, value); }
    void LogLine(const std::string& line) override { m_crashReports.Write(line); }
    void RecordException(const std::string& what) override { m_crashReports.Record(what); }
    void LogEvent(const std::string& name, const boost::json::object& parameters) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;

private:
    CrashReports m_crashReports;
};

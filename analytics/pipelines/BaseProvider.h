#pragma once

class AnalyticEvent;
class BaseSchema;

// Takes what a pipeline tells to somebody who wants to know it.
class BaseProvider {
public:
    BaseProvider() = default;
    virtual ~BaseProvider() = default;
    BaseProvider(const BaseProvider&) = delete;
    BaseProvider& operator=(const BaseProvider&) = delete;

    virtual void Initialise() { }

    virtual void LogEventInternal(const AnalyticEvent&) { }
    virtual void LogEventImmediate(const AnalyticEvent&) { }

    virtual void AddProviderParameters(BaseSchema&) { } // to every schema, before anybody gets it
    virtual void LogEventInternal(BaseSchema&) { }

    virtual void AppSuspendHasBegun(bool /*begun*/) { } // more comes soon, and then a flush
    virtual void FlushSession() { }
};

#pragma once

#include <memory>
#include <string>
#include <typeindex>

class AnalyticEvent;
class ClosedSchema;
class OpenSchema;

// Tells the publisher how the game is played, along two pipelines: events that are sent as they are, and schemas, which
// may stay open while the game goes on.
//
// This class is what a program without analytics has: it listens to everything and tells nobody. The pipelines derive
// from it.
class AnalyticsAccess {
public:
    virtual ~AnalyticsAccess() = default;

    virtual void LogEvent(const AnalyticEvent&) { }
    virtual void LogEventImmediate(const AnalyticEvent&) { }
    virtual std::string GetInstanceID() { return {}; }
    virtual std::string GetCurrentSessionID() { return {}; }

    virtual std::string GetSchemaSessionID() { return {}; } // lasts through short absences, unlike the other
    virtual std::string GetEngineSessionID() { return {}; }
    virtual void AddEvent(const ClosedSchema&) { }
    // The key tells open events of one kind apart; -1 if nobody listens.
    virtual int AddEventWithKey(std::unique_ptr<OpenSchema> event);
    template <class T> T* GetOrJoinEventWithKey(int key) { return static_cast<T*>(GetOrJoin(typeid(T), key)); }
    template <class T> void CloseEventWithKey(int key) { CloseEvent(typeid(T), key); }
    virtual void FlushSession() { }

    virtual void AppSuspendHasBegun(bool /*begun*/) { } // what comes now belongs to the end of a session
    virtual void DoOnApplicationPause(bool /*paused*/) { }
    virtual void DoOnApplicationQuit() { }

protected:
    virtual OpenSchema* GetOrJoin(std::type_index, int /*key*/) { return nullptr; }
    virtual void CloseEvent(std::type_index, int /*key*/) { }
};

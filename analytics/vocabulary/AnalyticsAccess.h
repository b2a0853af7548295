#pragma once

#include <memory>
#include <optional>
#include <string>
#include <typeindex>
#include <vector>

class AnalyticEvent;
class ClosedSchema;
class EventValidator;
class IServerSystem;
class OpenSchema;

// Tells the publisher how the game is played, along two pipelines: events that are sent as they are, and schemas, which
// may stay open while the game goes on.
//
// This class is what a program without analytics has: it listens to everything and tells nobody. The pipelines derive
// from it.
class AnalyticsAccess {
public:
    virtual ~AnalyticsAccess() = default;

    using Servers = std::vector<std::unique_ptr<IServerSystem>>;
    // Once everybody can find it. The servers may come later.
    virtual void Start(const Servers&) { }

    virtual void LogEvent(const AnalyticEvent&) { }
    virtual void LogEventImmediate(const AnalyticEvent&) { }
    virtual std::string GetInstanceID() { return {}; }
    virtual std::string GetCurrentSessionID() { return {}; }

    virtual std::string GetSchemaSessionID() { return {}; } // lasts through short absences, unlike the other
    virtual std::string GetEngineSessionID() { return {}; }
    virtual EventValidator* GetEventValidator() { return nullptr; }
    virtual void AddEvent(const ClosedSchema&) { }

    // An open event is found by its type, and there is one of each; or by a key, which is -1 if nobody listens. Debug
    // events are opened only while the publisher's settings want them.
    virtual void AddOpenEvent(std::unique_ptr<OpenSchema> event);
    virtual void AddDebugEvent(std::unique_ptr<OpenSchema> event);
    virtual int AddEventWithKey(std::unique_ptr<OpenSchema> event);
    virtual int AddDebugEventWithKey(std::unique_ptr<OpenSchema> event);
    // Makes the event if it isn't open.
    template <class T> T* GetOrJoinEvent() { return Join<T>({}); }
    template <class T> T* GetOrJoinEventWithKey(int key) { return Join<T>(key); }
    // Sends it.
    template <class T> void CloseEvent() { CloseEvent(typeid(T), {}); }
    template <class T> void CloseEventWithKey(int key) { CloseEvent(typeid(T), key); }
    virtual void FlushSession() { }

    virtual void AppSuspendHasBegun(bool /*begun*/) { } // what comes now belongs to the end of a session
    virtual void DoOnApplicationPause(bool /*paused*/) { }
    virtual void DoOnApplicationQuit() { }

protected:
    using Key = std::optional<int>;
    using Maker = std::unique_ptr<OpenSchema> (*)();

    virtual OpenSchema* GetOrJoin(std::type_index, Key, Maker) { return nullptr; }
    virtual void CloseEvent(std::type_index, Key) { }

private:
    template <class T> T* Join(Key key)
    {
        return static_cast<T*>(
            GetOrJoin(typeid(T), key, []() -> std::unique_ptr<OpenSchema> { return std::make_unique<T>(); }));
    }
};

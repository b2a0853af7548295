#pragma once

#include "engine/core/Event.h"
#include "savedata/JsonSerializer.h"

class AnalyticEvent;

// What analytics has to say about itself, for tools inside the game.
struct AnalyticsEvents {
    static inline Event<const AnalyticEvent&> OnAnalyticsEventLogged; // all providers have it
    static inline Event<const JsonTable&> OnStoredAnalyticsLogged; // an earlier run could not send this event
    static inline Event<const JsonTable&> DebugAnalyticSent; // a schema leaves
};

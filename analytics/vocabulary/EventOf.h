#pragma once

#include "analytics/vocabulary/AnalyticEvent.h"
#include "analytics/vocabulary/AnalyticsExporter.h"

#include <optional>

// What an event can carry: its name on the wire, and what it tells.
template <class T> struct AnalyticsParameter {
    using Value = T;
    const char* name;
    const char* description;

    void SetIn(AnalyticEvent& event, const T& value) const { event.SetValue(name, value); }
    void DescribeIn(EventData& event) const { event.parameters.push_back({name, TypeName(T()), description}); }

private:
    static const char* TypeName(const std::optional<std::string>&) { return "text"; }
    static const char* TypeName(std::int32_t) { return "int"; }
    static const char* TypeName(std::int64_t) { return "long"; }
    static const char* TypeName(float) { return "float"; }
    static const char* TypeName(bool) { return "bool"; }
};

// Makes a function that makes events of one kind, from a value for each parameter.
template <class... Parameters> auto EventOf(const char* eventType, const char* description, Parameters... parameters)
{
    AnalyticsExporter::Add([=] {
        EventData event{eventType, description, {}};
        (parameters.DescribeIn(event), ...);
        return event;
    });
    return [=](const typename Parameters::Value&... values) {
        AnalyticEvent event(eventType);
        (parameters.SetIn(event, values), ...);
        return event;
    };
}

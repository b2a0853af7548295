#pragma once

#include <boost/describe/class.hpp>

#include <functional>
#include <string>
#include <vector>

struct ParameterData {
    std::string name;
    std::string type;
    std::string description;
    BOOST_DESCRIBE_CLASS(ParameterData, (), (name, type, description), (), ())
};

struct EventData {
    std::string name;
    std::string description;
    std::vector<ParameterData> parameters;
    BOOST_DESCRIBE_CLASS(EventData, (), (name, description, parameters), (), ())
};

struct AnalyticsData {
    std::vector<EventData> events;
    BOOST_DESCRIBE_CLASS(AnalyticsData, (), (events), (), ())
};

// Explains the events of the batched pipeline to those who evaluate them.
class AnalyticsExporter {
public:
    static std::string ExportToJson();

    // Each kind of event adds itself when the program starts.
    static void Add(std::function<EventData()> describe) { Kinds().push_back(std::move(describe)); }

private:
    static std::vector<std::function<EventData()>>& Kinds();
};

#pragma once

#include <boost/describe/class.hpp>

// The service that collects how the game is used and how it runs, and on what devices, as far as it may.
class Statistics {
public:
    struct Permissions {
        bool enabled = false;
        bool deviceStatsEnabled = false;
        bool limitUserTracking = true;
        bool performanceReporting = false;
        bool operator==(const Permissions&) const = default;
        BOOST_DESCRIBE_CLASS(Permissions, (), (enabled, deviceStatsEnabled, limitUserTracking, performanceReporting),
                             (), ())
    };
    virtual ~Statistics() = default;

    virtual void Set(const Permissions& permissions) = 0;
    virtual Permissions Get() const = 0;
};

// On a desktop nobody collects anything; what may be collected stands in "statistics.jsonl" in the player's data
// folder.
class DesktopStatistics : public Statistics {
public:
    void Set(const Permissions& permissions) override;
    Permissions Get() const override { return m_permissions; }

private:
    Permissions m_permissions;
};

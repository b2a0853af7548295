#pragma once

#include "engine/core/Callback.h"

#include <string>

// The mobile back end behind remote configuration, crash reports and app analytics.
class BackEndServices {
public:
    virtual ~BackEndServices() = default;

    // Whether this device has all that the services need. Hears what is wrong, or an empty text.
    virtual void CheckDependencies(Callback<const std::string&> answer) = 0;

    // For app analytics: something that holds for all that happens from here on.
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
};

// On a desktop nothing is missing, and nobody counts.
class DesktopBackEndServices : public BackEndServices {
public:
    void CheckDependencies(Callback<const std::string&> answer) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
};

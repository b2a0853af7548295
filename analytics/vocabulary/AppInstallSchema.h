#pragma once

#include "analytics/vocabulary/BaseSchema.h"

// Sent once in the life of an installation. It waits for what only comes with loading.
class AppInstallSchema : public OpenSchema {
public:
    AppInstallSchema();

    void UpdateCountryCode();
    void UpdateAppsFlyerID();

    std::string GetUniqueKeyForJoin() const override { return "AppInstallSchema"; }
};

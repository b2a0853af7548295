#pragma once

#include "engine/scene/Component.h"

// Brings the player's money over from a version that kept it with the publisher's server: once, and where there was
// more of it than now.
class BankDataMigrator : public Component {
public:
    static constexpr const char* MIGRATION_KEY = "tilba_bank_migration"; // a stored setting, 1 when it is done

    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(BankDataMigrator, (Component), (), (), ())
};

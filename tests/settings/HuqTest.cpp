/*
 * Checks that the location recorder is started with the account's key only if the settings enable
 * it and list the region. Each case gets its own settings, and the phone notes the keys it was
 * given.
 */
#include "engine/scene/World.h"
#include "platform/Accounts.h"
#include "platform/DeviceServices.h"
#include "settings/HuqManager.h"
#include "tests/settings/PublisherSettings.h"

#include <gtest/gtest.h>

TEST(Huq, RecordsOnlyWhereThePublisherWantsIt)
{
    const World world;
    struct Phone : DesktopDeviceServices {
        void StartLocationRecorder(const std::string& key) override { keys += key; }
        std::string keys;
    } phone;
    Accounts::Get().locationDataKey = "k";
    struct Case {
        const char *settings, *region, *keys;
    };
    for (const Case& one : {Case{R"({"huq": {"enabled": true, "huqCountries": ["GB", "US"]}})", "GB", "k"},
                            {R"({"huq": {"enabled": true, "huqCountries": ["GB", "US"]}})", "", ""},
                            {R"({"huq": {"enabled": true}})", "GB", ""},
                            {R"({"huq": {"enabled": false, "huqCountries": ["GB"]}})", "GB", ""}}) {
        const PublisherSettings settings(one.settings);
        // The phone serves all cases and appends keys, so the first case's key would otherwise
        // still be there in the second.
        phone.keys.clear();
        HuqManager::InitializeHuqSystem(phone, one.region);
        EXPECT_EQ(phone.keys, one.keys) << one.settings;
    }
    Accounts::Get().locationDataKey = "";
}

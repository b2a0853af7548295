/*
 * Presses one upgrade button four times while the ways to the store change underneath it. The
 * in-app update callback and the log listener, which keeps only lines that start with "Opens ",
 * write into the same list, so its order shows which way won at each press.
 */
#include "boot/CoreServices.h"
#include "engine/core/Log.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "tests/settings/PublisherSettings.h"
#include "toolkit/popups/PopupForceUpgrade.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(PopupForceUpgrade, LeadsToTheNewVersionTheShortestWay)
{
    Time::Reset(true);
    World world;
    std::vector<std::string> ways;
    const int listener = Log::AddListener([&](LogKind, std::string_view text) {
        if (text.starts_with("Opens "))
            ways.emplace_back(text);
    });
    CoreServices core{.startInAppUpdate = [&] { ways.push_back("the store does it"); }};
    Riredara::Core.Initialise(core);
    PopupForceUpgrade* const popUp = SceneObject::Create("ForceUpgradePopup")->Add<PopupForceUpgrade>();
    {
        // The publisher's link counts only within this block. The presses after it have to find
        // their way through the configuration.
        const PublisherSettings settings(R"({"links": {"appstoreAndroidURL": "https://store.example/lectova"}})");
        popUp->OnUpgradePressed();
        // From here on the same press opens the link instead of starting the in-app update.
        popUp->Initialized(true);
        popUp->OnUpgradePressed();
    }
    QXConfig config;
    config.m_build.m_packageNameAndroid = "com.example.lectova";
    QXConfig::Use(&config);
    popUp->OnUpgradePressed();
    // The package name is still set, so this press shows that the share link goes before it.
    config.m_core.m_nativeShareLink = "https://lectova.example";
    popUp->OnUpgradePressed();
    QXConfig::Use(nullptr);
    EXPECT_THAT(ways,
                ElementsAre("the store does it", "Opens https://store.example/lectova",
                            "Opens market://details?id=com.example.lectova", "Opens https://lectova.example"));
    // The core and the listener both refer to locals of this test, so they are withdrawn before
    // those end.
    Riredara::Core.Clear();
    Log::RemoveListener(listener);
}

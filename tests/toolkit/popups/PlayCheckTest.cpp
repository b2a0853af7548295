/*
 * Checks when a player without a connection is kept from playing. The fixture sets up a saved
 * game, publisher settings, a canvas and the core services, and switches the simulated network
 * off. CanPlay writes the three use counters and then asks NetworkSettingsManager, which answers
 * at once and reports the end of its pop-up later through the callback.
 */
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "savedata/SdkBuckets.h"
#include "tests/Pass.h"
#include "tests/savedata/SavedGame.h"
#include "tests/settings/PublisherSettings.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/popups/NetworkSettingsManager.h"
#include "toolkit/popups/PopUpForceConnection.h"

namespace {

class PlayCheck : public SavedGame {
protected:
    PlayCheck()
    {
        ListAllComponents();
        settings.resources.Add("Prefabs/Core/ForceConnectionPopup",
                               R"({"components": [{"type": "PopUpForceConnection"}]})");
        Time::Reset(true);
        Riredara::Core.Initialise(core);
        ui.SetGameplayCanvas(SceneObject::Create("Canvas")->Add<Canvas>());
        Network::SetSimulated(false);
    }
    ~PlayCheck() override
    {
        // The network switch is static and outlives the fixture, so it goes back on for whatever
        // runs next.
        Network::SetSimulated(true);
        Riredara::Core.Clear();
    }

    bool CanPlay(int plays, int boots, int sessions)
    {
        BucketUseStats::SetTotalNumberOfPlays(plays);
        BucketUseStats::SetBootCount(boots);
        BucketUseStats::SetSessionCount(sessions);
        return network.CheckCanPlay([this] { ++closed; });
    }
    World world;
    PublisherSettings settings{R"({"connectivity": {"forceConnectionPopup": {
        "enabled": true, "showAfterXGames": 3, "showAfterXBoots": 2, "showAfterXSessions": 0}}})"};
    CoreUI ui;
    CoreServices core{.ui = &ui};
    NetworkSettingsManager network;
    int closed = 0;
};

} // namespace

TEST_F(PlayCheck, StopsOnlyThoseWhoPlayALotOffline)
{
    // The limits are 3 games and 2 boots, and both must be reached: 2 games with 2 boots may play,
    // so may 3 games with 1 boot, but 3 with 2 may not.
    EXPECT_TRUE(CanPlay(2, 2, 5));
    EXPECT_TRUE(CanPlay(3, 1, 5));
    EXPECT_FALSE(PopUpBase::IsTherePopupActive());
    EXPECT_FALSE(CanPlay(3, 2, 5));
    EXPECT_TRUE(PopUpBase::IsTherePopupActive());

    // The back key must not get the player past this pop-up.
    CoreEvents::SystemBackPressed.Raise();
    Pass(3);
    EXPECT_EQ(closed, 0);
    Network::SetSimulated(true);
    EXPECT_TRUE(CanPlay(3, 2, 5));
    // The pop-up notices the connection by itself and is gone within 1.1 seconds, without a press.
    Pass(1.1f);
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(PopUpBase::IsTherePopupActive());
}

TEST_F(PlayCheck, LetsThePlayerGoOnIfItCantTellWhy)
{
    // With no canvas to show the pop-up on, a refusal would leave the player stuck without a
    // reason, so the answer is yes and no callback follows.
    ui.GetGameplayCanvas()->Owner()->DestroyNow();
    EXPECT_TRUE(CanPlay(3, 2, 5));
    EXPECT_EQ(closed, 0);
}

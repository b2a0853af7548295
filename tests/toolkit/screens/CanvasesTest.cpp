/*
 * Checks how canvases keep clear of the unsafe edges and of banners, and how CoreUI learns of the
 * gameplay canvas. Make builds an object with a Rect, a Canvas and the component under test below
 * a common Screen object, lets it start and returns its Rect. The tests then read the anchors,
 * which are fractions of the screen. Banner plays the ads service, with a fixed height and a
 * switch that the tests turn.
 */
#include "ads/vocabulary/AdEvents.h"
#include "boot/AdsAccess.h"
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/content/Template.h"
#include "engine/scene/World.h"
#include "engine/window/Display.h"
#include "kit/AllComponents.h"
#include "tests/Complaints.h"
#include "toolkit/popups/CoreUI.h"

#include <gtest/gtest.h>

namespace {

struct Banner : AdsAccess {
    bool GetBannerAdsEnabled() const override { return isThere; }
    float GetBannersHeight() const override { return 100; }
    bool isThere = true;
};

// A phone of 1000 x 2000 pixels: 80 are lost above, 40 below and 10 on the left.
class Canvases : public testing::Test {
protected:
    Canvases()
    {
        ListAllComponents();
        QXConfig::Use(&config);
        config.m_ads.m_enabled = true;
        Riredara::Ads.Initialise(banner);
        Display::Get().Resize({1000, 2000});
        // Counted from the lower left corner, the safe part reaches from 10 to 1000 across and
        // from 40 to 1920 upwards. As anchors that is 0.01 to 1 and 40 / 2000 = 0.02 to 1920 /
        // 2000 = 0.96.
        Display::Get().safePosition = {10, 40};
        Display::Get().safeSize = {990, 1880};
    }
    ~Canvases() override
    {
        Riredara::Clear();
        QXConfig::Use(nullptr);
    }

    // The argument is a run of JSON fields for the third component. The Rect belongs to the world,
    // so the reference holds as long as its object does.
    Rect& Make(const std::string& component)
    {
        const Keep<const Template> made = Template::FromText(
            R"({"components": [{"type": "Rect"}, {"type": "Canvas"}, {"m_canvas": ".", )" + component + "}]}");
        SceneObject* const object = made->Instantiate(screen);
        // The anchors are set when the component starts, so without this step the caller would
        // read untouched ones.
        world.RunStarted();
        return *Rect::Of(object);
    }

    Complaints complaints;
    World world;
    QXConfig config;
    Banner banner;
    SceneObject* screen = Rect::Need(*SceneObject::Create("Screen")).Owner();
};

} // namespace

TEST_F(Canvases, KeepToWhatTheScreenLeavesThem)
{
    // A banner takes 100 / 2000 = 0.05. Above the safe area it makes 0.02 + 0.05 = 0.07. With the
    // lower safe area switched off, the scaler still leaves the banner's 0.05, while the canvas
    // leaves nothing.
    const struct {
        const char* settings;
        glm::vec2 min, max;
    } cases[] = {
        {R"("type": "TovaloCanvas")", {0.01f, 0.02f}, {1, 0.96f}},
        {R"("type": "TovaloCanvas", "m_useTopSafeArea": false, "m_useLeftSafeArea": false)", {0, 0.02f}, {1, 1}},
        {R"("type": "TovaloCanvas", "m_adjustBottomToBanners": true)", {0.01f, 0.07f}, {1, 0.96f}},
        // Only a canvas thinks that a banner belongs to the lower safe area.
        {R"("type": "TovaloCanvas", "m_adjustBottomToBanners": true, "m_useBottomSafeArea": false)",
         {0.01f, 0},
         {1, 0.96f}},
        {R"("type": "ScreenSafeAreaScaler", "m_adjustBottomToBanners": true, "m_useBottomSafeArea": false)",
         {0.01f, 0.05f},
         {1, 0.96f}},
    };
    for (const auto& [settings, min, max] : cases) {
        SCOPED_TRACE(settings);
        const Rect& rect = Make(settings);
        // The anchors come from float divisions, so they are compared with a tolerance. 1e-5 of
        // 2000 pixels is 0.02 of a pixel.
        EXPECT_LT(glm::distance(rect.AnchorMin(), min), 1e-5f);
        EXPECT_LT(glm::distance(rect.AnchorMax(), max), 1e-5f);
    }
}

TEST_F(Canvases, FollowBannersThatComeAndGo)
{
    const Rect& rect =
        Make(R"("type": "TovaloCanvas", "m_adjustBottomToBanners": true, "m_adjustToBannersDynamically": true)");
    EXPECT_FLOAT_EQ(rect.AnchorMin().y, 0.07f);
    banner.isThere = false;
    // The event makes the canvas ask for the banner again. 0.07 loses the banner's 0.05, and the
    // safe area's 0.02 remains.
    AdEvents::OnBannersStatusChangedEvent.Raise();
    EXPECT_FLOAT_EQ(rect.AnchorMin().y, 0.02f);
}

TEST_F(Canvases, OfTheGameAreKnownAsSoonAsTheServicesAre)
{
    const char* const gameplay = R"("type": "TovaloCanvas", "m_isGameplayCanvas": true)";
    CoreUI ui;
    // There is no CoreUI to report to yet. The canvas has to wait for OnSdkInitialised;
    // initialising the core alone doesn't make it known.
    const Rect& early = Make(gameplay);
    CoreServices core{.ui = &ui};
    Riredara::Core.Initialise(core);
    EXPECT_FALSE(ui.GetGameplayCanvas());
    CoreEvents::OnSdkInitialised.Raise();
    EXPECT_EQ(ui.GetGameplayCanvas(), early.Get<Canvas>());
    // Now that the services are there, a new canvas reports itself as it starts and takes the
    // place of the earlier one.
    const Rect& late = Make(gameplay);
    EXPECT_EQ(ui.GetGameplayCanvas(), late.Get<Canvas>());
}

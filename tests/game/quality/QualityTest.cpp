/*
 * Tests how a quality level is picked from what the device tells of itself, and how frame rate and
 * heat are sent on as ratings. The device, its power state and the configuration are shared by the
 * whole process, so tests write to them directly and the fixture puts them back. Begin builds the
 * manager and the tracker together on one object, since the ratings need both.
 */
#include "analytics/vocabulary/BaseSchema.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/content/Template.h"
#include "engine/window/Device.h"
#include "game/ComponentTypes.h"
#include "game/quality/FrameRateTracker.h"
#include "game/quality/GraphicsInfo.h"
#include "game/quality/QualitySettingsManager.h"
#include "platform/DevicePower.h"
#include "tests/analytics/RunningGame.h"
#include "tests/analytics/SentSchemas.h"
#include "tests/Pass.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Frames of one length, in seconds.
void Draw(int frames, double seconds)
{
    for (; frames > 0; --frames)
        Engine::RunFrame(seconds);
}

class Quality : public RunningGame {
protected:
    Quality()
    {
        ListGameComponents();
        config.m_analytics.m_enabled = true;
        QXConfig::Use(&config);
        Riredara::Analytics.Initialise(ratings);
    }
    // The configuration is a member that the shared pointer refers to, so the pointer is cleared
    // before the member goes. Device values are reset so that the next test doesn't inherit them.
    ~Quality() override
    {
        Riredara::Clear();
        QXConfig::Use(nullptr);
        Device::Get() = {};
        DevicePower::Get() = {};
    }

    QualitySettingsManager* Begin()
    {
        SceneObject* const object = Template::FromText(R"({ "components": [ { "type": "QualitySettingsManager",
            "m_qualitySettings": [ { "model": "Known", "quality": 1 }, { "model": "From the future", "quality": 9 } ],
            "m_androidScores": [ { "gpu": 1000 }, { "gpu": 2400, "qualityLevel": 1 }, { "gpu": 4000, "qualityLevel": 2 } ],
            "m_pipelineSettingsList": [ { "tallest": 0 }, { "tallest": 1 }, { "tallest": 2 } ] },
            { "type": "FrameRateTracker" } ] })",
                                                       "quality")
                                        ->Instantiate();
        Draw(1, 0.01);
        return object->Get<QualitySettingsManager>();
    }
    // In the settings built by Begin, the tallest of each entry equals its place in the list, so
    // it tells which entry was chosen.
    static int Level() { return static_cast<int>(RenderQuality::Chosen()->tallest); }

    World world;
    QXConfig config;
    SentSchemas ratings;
};

} // namespace

TEST_F(Quality, FitsTheDevice)
{
    QualitySettingsManager* const manager = Begin();
    // A listed model goes before the figures: Known stays at 1 despite high ones, and the listed
    // quality of 9 is held to the highest level, 2. The others are judged by their figures, and a
    // device that tells nothing gets 0.
    const struct {
        const char* model;
        int processorMegahertz, memoryMegabytes, graphicsMegabytes;
        int level;
    } devices[] = {
        {"Known", 9000, 9000, 9000, 1}, {"From the future", 0, 0, 0, 2}, {"Nothing told", 0, 0, 0, 0},
        {"Slow", 1000, 1000, 0, 0},     {"Usual", 2000, 4000, 1000, 1},  {"Fast", 3000, 16000, 4000, 2},
    };
    for (const auto& device : devices) {
        Device::Get().model = device.model;
        Device::Get().processorMegahertz = device.processorMegahertz;
        Device::Get().memoryMegabytes = device.memoryMegabytes;
        Device::Get().graphicsMegabytes = device.graphicsMegabytes;
        manager->SetQualitySettings();
        EXPECT_EQ(Level(), device.level) << device.model;
    }
    // The figures of the fast device still stand, but this graphics name belongs to a renderer
    // that draws on the processor, so the level must drop from 2 to 0.
    Device::Get().graphics = "llvmpipe (LLVM 15)";
    manager->SetQualitySettings();
    EXPECT_EQ(Level(), 0);
}

TEST_F(Quality, IsRatedAfterEachClassAndWhenTheDeviceGetsHot)
{
    QualitySettingsManager* const manager = Begin();
    // One rating is already out when Begin returns, so the later counts start from 1.
    EXPECT_EQ(ratings.sent.size(), 1u);
    manager->StartTrackingFrameRate();
    // One long frame, then 6 s at 50 frames a second and 12 s at 25: 601 frames in 19.5 s, about
    // 30.8 on average. The third figure must be the 25 of the slower stretch, not the 0.67 of the
    // single long frame.
    Draw(1, 1.5);
    Draw(300, 1 / 50.0);
    Draw(300, 1 / 25.0);
    manager->SendPhoneRating();
    EXPECT_FALSE(FrameRateTracker::IsTracking());
    ASSERT_EQ(ratings.sent.size(), 2u);
    const auto number = [&](const char* key) { return *ratings.sent.back().at(key).As<float>(); };
    EXPECT_NEAR(number(Wire.GenericFloat[0].name), 601 / 19.5, 0.1);
    EXPECT_NEAR(number(Wire.GenericFloat[2].name), 25, 0.1);
    EXPECT_THAT(*ratings.sent.back().at("very_long_string").As<std::string>(),
                HasSubstr(R"("device_name":"phone","device_model":"Reference phone")"));

    DevicePower::Get().thermalState = ThermalState::Serious;
    // Setting the state tells nobody, so the change is announced by hand. The rating that follows
    // carries the heat and no frame rate.
    DevicePower::Get().OnChanged.Raise();
    ASSERT_EQ(ratings.sent.size(), 3u);
    EXPECT_EQ(*ratings.sent.back().at(Wire.GenericString[0].name).As<std::string>(), "Serious");
    EXPECT_FALSE(ratings.sent.back().contains(Wire.GenericFloat[0].name));
}

TEST_F(Quality, KnowsTheGraphicsInterface)
{
    EXPECT_EQ(GraphicsInfo::Instance()->DeviceType, GraphicsInfo::OPENGL);
    EXPECT_FLOAT_EQ(GraphicsInfo::Instance()->Version, 3.1f);
    Device::Get().graphicsVersion = "unknown";
    // A version text without a number in it reads as 0.
    EXPECT_EQ(GraphicsInfo::FindVersion(), 0);
}

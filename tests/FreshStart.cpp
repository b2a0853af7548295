#include "engine/animation/Tween.h"
#include "engine/content/Content.h"
#include "engine/drawing/RenderQuality.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/window/Device.h"
#include "engine/window/Display.h"
#include "engine/window/Focus.h"

#include <gtest/gtest.h>

namespace {

// Lets each test find the engine as it is when the program starts, whatever the ones before have done.
class FreshStart : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override
    {
        LoadedContent::ForgetUnused();
        Time::Reset(false);
        Focus::Reset();
        Device::Get() = {};
        Display::Get() = {};
        RenderQuality::Chosen().reset();
        Tween::Clear();
        Input::Reset();
        Input::NextFrame();
        Input::NextFrame();
    }
};

const bool s_isListening = (testing::UnitTest::GetInstance()->listeners().Append(new FreshStart), true);

} // namespace

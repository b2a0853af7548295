#include "engine/animation/Tween.h"
#include "engine/content/Content.h"
#include "engine/drawing/RenderQuality.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "engine/window/Device.h"
#include "engine/window/Display.h"
#include "engine/window/Focus.h"
#include "platform/AnswerLater.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <optional>

namespace {

// Lets each test find the engine as it is when the program starts, whatever the ones before have done, and an empty
// data folder.
class FreshStart : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override
    {
        m_dataFolder.emplace();
        Files::UseFolder(*m_dataFolder / "");
        ForgetAnswers();
        LoadedContent::ForgetUnused();
        Time::Reset(false);
        Focus::Reset();
        Device::Get() = {};
        Display::Get() = {};
        RenderQuality::Chosen().reset();
        Tween::Clear();
        Input::Reset();
        Input::SetMultiTouch(true);
        Input::NextFrame();
        Input::NextFrame();
    }

    std::optional<TempFolder> m_dataFolder;
};

const bool s_isListening = (testing::UnitTest::GetInstance()->listeners().Append(new FreshStart), true);

} // namespace

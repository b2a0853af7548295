/*
 * Feeds focus changes, SDL events and addresses into the engine and checks what comes out:
 * notices, touches, keys and calls of the system's opener. The push helpers only queue events; the
 * window has to take them and Input has to go on by a frame before the touches show. Focus, the
 * clock, the log and the environment are shared by the whole process, so the order of the steps
 * within a test matters.
 */
#include "engine/window/Window.h"

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "engine/window/Device.h"
#include "engine/window/Display.h"
#include "engine/window/Focus.h"
#include "engine/window/OpenUrl.h"

#include <GLES3/gl31.h>
#include <gtest/gtest.h>
#include <SDL.h>

#include <cstdlib>
#include <filesystem>
#include <sstream>
#include <thread>

namespace fs = std::filesystem;

TEST(Window, FocusChangesStrictlyAlternateAndEndWithOneLoss)
{
    std::string told;
    const Callback<bool> tell([&](bool here) { told += here ? "+" : "-"; });
    Focus::OnChanged += tell;
    Input::Report({0, TouchPhase::Began, {1, 1}});
    Input::NextFrame();
    Focus::Set(true);
    Focus::Set(false);
    Focus::Set(false);
    Input::NextFrame();
    EXPECT_EQ(Input::Find(0)->phase, TouchPhase::Cancelled);
    Focus::Set(true);
    Focus::Quit();
    Focus::Quit();
    Focus::Set(true);
    // The first Set(true) changes nothing, as the focus is already here. A repeated loss is told
    // once, and after Quit nothing brings the focus back.
    EXPECT_EQ(told, "-+-");
    EXPECT_TRUE(Focus::IsQuitting());
    // The event outlives this test, and the callback writes into a local string.
    Focus::OnChanged -= tell;
}

namespace {

void Push(SDL_Event event, std::uint32_t type)
{
    // Set here and not by the callers, as type shares its place with the first member of each
    // event struct and PushMouse overwrites it with 0.
    event.type = type;
    SDL_PushEvent(&event);
}

void PushMouse(std::uint32_t type, std::uint8_t button, int x, int y)
{
    SDL_Event event{};
    if (type == SDL_MOUSEMOTION)
        event.motion.x = x, event.motion.y = y;
    else
        event.button = {0, 0, 0, 0, button, static_cast<std::uint8_t>(type == SDL_MOUSEBUTTONDOWN), 1, 0, x, y};
    Push(event, type);
}

void PushFinger(std::uint32_t type, SDL_FingerID finger, float x, float y)
{
    SDL_Event event{};
    event.tfinger.fingerId = finger;
    event.tfinger.x = x;
    event.tfinger.y = y;
    Push(event, type);
}

void PushWindow(SDL_WindowEventID what)
{
    SDL_Event event{};
    event.window.event = static_cast<std::uint8_t>(what);
    Push(event, SDL_WINDOWEVENT);
}

} // namespace

TEST(Window, OffScreenItDrawsAndTurnsMouseFingersAndKeysIntoInput)
{
    Window window("test", true);
    EXPECT_EQ(Display::Get().size, Display::ReferenceSize);
    glClearColor(1, 0, 1, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    std::uint8_t pixel[4]{};
    glReadPixels(100, 100, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
    EXPECT_EQ(pixel[0], 255);
    EXPECT_EQ(pixel[1], 0);

    const auto next = [&] {
        window.TakeEvents();
        Input::NextFrame();
        return Input::Touches();
    };
    next();
    PushMouse(SDL_MOUSEMOTION, 0, 5, 5);
    PushMouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT, 5, 5);
    EXPECT_TRUE(next().empty());
    PushMouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 539, 0);
    PushFinger(SDL_FINGERDOWN, 77, 0.5f, 0.75f);
    Push({.key = {.keysym = {.sym = SDLK_ESCAPE}}}, SDL_KEYDOWN);
    const auto touches = next();
    ASSERT_EQ(touches.size(), 2u);
    EXPECT_EQ(touches[0].finger, 0);
    // Window pixels count down from the top and the display counts up from the bottom: of 960, row
    // 0 has its middle at 959.5, and a finger at 0.75 of the height is at 0.25 * 960 = 240.
    EXPECT_EQ(touches[0].position, glm::vec2(539.5f, 959.5f)); // the top right pixel
    // Fingers get the lowest free number: the mouse took 0, so SDL's 77 becomes 1.
    EXPECT_EQ(touches[1].finger, 1);
    EXPECT_EQ(touches[1].position, glm::vec2(270, 240));
    EXPECT_TRUE(Input::IsPressed(Key::Back));

    // The mouse lifts: its number is free for the next finger.
    PushMouse(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 539, 0);
    next();
    PushFinger(SDL_FINGERDOWN, 78, 0, 0);
    next();
    ASSERT_TRUE(Input::Find(0));
    EXPECT_EQ(Input::Find(0)->phase, TouchPhase::Began);

    // What lifts while the focus is elsewhere may never be told, and must not keep its number.
    PushWindow(SDL_WINDOWEVENT_FOCUS_LOST);
    window.TakeEvents();
    EXPECT_FALSE(Focus::IsHere());
    PushWindow(SDL_WINDOWEVENT_FOCUS_GAINED);
    next();
    EXPECT_TRUE(Focus::IsHere());
    PushFinger(SDL_FINGERUP, 77, 0, 0);
    PushMouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 9, 9);
    // The loss of focus gave up all numbers, so the late lift of 77 does nothing and the mouse
    // gets 0 again.
    ASSERT_EQ(next().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].finger, 0);

    Push({}, SDL_QUIT);
    next();
    EXPECT_TRUE(Focus::IsQuitting());
}

TEST(Window, OnlyPagesStoresAndMailsAreOpenedAndNeverByAShell)
{
    std::string name = fs::temp_directory_path() / "lectova-XXXXXX";
    const fs::path folder = mkdtemp(name.data());
    const fs::path opened = folder / "opened";
    // Takes the place of the system's opener and writes down the number of its arguments and the
    // first one. An address split or expanded by a shell would show as another count or text.
    ASSERT_TRUE(Files::Replace(folder / "xdg-open", "#!/bin/sh\necho \"$#:$1\" >> " + opened.string() + "\n"));
    fs::permissions(folder / "xdg-open", fs::perms::owner_all);
    const std::string path = std::getenv("PATH");
    setenv("PATH", (folder.string() + ":" + path).c_str(), 1);
    Log::SetConsole(false);
    Time::Reset(false);

    for (const char* const refused : {"", "file:///etc/passwd", "/bin/sh", "-v", "javascript:alert(1)", " https://a"})
        OpenUrl(refused);
    // While time is simulated nothing is to be opened. The comparison at the end would show this
    // address, and the refused ones too.
    Time::Reset(true);
    OpenUrl("https://simulated");
    Time::Reset(false);
    std::string expected;
    for (const std::string followed :
         {"https://a.b/?q=$(touch x)&b='c d'", "HTTP://a", "market://details?id=a", "mailto:a@b"}) {
        OpenUrl(followed);
        expected += "1:" + followed + "\n";
        // The opener runs in a process of its own, so its line is waited for, up to about ten
        // seconds, before the next address adds another.
        for (int i = 0; i < 1000 && Files::Read(opened) != expected; ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    EXPECT_EQ(Files::Read(opened), expected);

    Log::SetConsole(true);
    setenv("PATH", path.c_str(), 1);
    fs::remove_all(folder);
}

TEST(Window, TheSystemTextHasAtLeastThreeWords)
{
    const Device& device = Device::Get();
    std::istringstream words(device.system);
    // Counts words parted by white space; the empty braces stand for the end of the stream.
    EXPECT_GE(std::distance(std::istream_iterator<std::string>(words), {}), 3);
}

#include "engine/window/Window.h"

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/window/Device.h"
#include "engine/window/Display.h"
#include "engine/window/Focus.h"

#include <GLES3/gl31.h>
#include <SDL.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <stdexcept>
#include <string_view>
#include <thread>
#include <utility>

namespace {

constexpr std::int64_t Nobody = -1;
constexpr std::int64_t Mouse = -2;

constexpr std::pair<SDL_Keycode, Key> Keys[] = {
    {SDLK_ESCAPE, Key::Back},
    {SDLK_AC_BACK, Key::Back},
    {SDLK_PRINTSCREEN, Key::Screenshot},
    {SDLK_F12, Key::Screenshot}, // most desktops keep the other one to themselves
};

constexpr const char* NoDriver = "no graphics driver draws with OpenGL ES 3.1, as the game does; one is in Debian's "
                                 "packages libegl-mesa0 and libgl1-mesa-dri";

[[noreturn]] void Fail(const std::string& step)
{
    throw std::runtime_error(step + ": " + SDL_GetError());
}

// The terminal that the game was started from may be closed, and whoever read its log be gone. SDL takes an order to
// end as if the player had closed the window, so this becomes one.
void EndWithTheTerminal()
{
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
        std::signal(SIGHUP, SIG_IGN); // the game is to outlive it
    std::signal(SIGPIPE, SIG_IGN);
}

// Three quarters of the desktop's height, but no less than the reference size where there is room for it.
glm::ivec2 SizeToOpen()
{
    constexpr int Frame = 60; // the title bar and some air
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0)
        return Display::ReferenceSize;
    const int height = std::min(room.h - Frame, std::max(room.h * 3 / 4, Display::ReferenceSize.y));
    return Display::ReferenceSize * height / Display::ReferenceSize.y;
}

} // namespace

bool Window::HasDisplay()
{
    const char* const driver = std::getenv("SDL_VIDEODRIVER");
    return driver ? std::string_view(driver) != "offscreen" : std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
}

void Window::ShowCursor(bool shows)
{
    SDL_ShowCursor(shows ? SDL_ENABLE : SDL_DISABLE);
}

void Window::Closer::operator()(SDL_Window* window) const
{
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Window::Window(const std::string& title, bool offScreen)
{
    if (!offScreen && !HasDisplay()) {
        Log::Warning("there is no display to open a window on; the game is drawn off screen");
        offScreen = true;
    }
    if (offScreen)
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    else
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland"); // or SDL would go off screen where both refuse
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // a finger is no mouse as well
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that brings the player back counts
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1"); // without a driver, GLX would end the program before it can say so
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        Fail("the game can't open a window on this desktop; start it from a terminal there, not through ssh or su");
    EndWithTheTerminal();

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 1);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0); // depth and smooth edges belong to the render targets
    const glm::ivec2 size = offScreen ? Display::Get().size : SizeToOpen();
    m_window.reset(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                                    SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
    if (!m_window)
        Fail(NoDriver);
    SDL_SetWindowMinimumSize(m_window.get(), Display::ReferenceSize.x / 3, Display::ReferenceSize.y / 3);
    m_context = SDL_GL_CreateContext(m_window.get());
    if (!m_context)
        Fail(NoDriver);
    Measure();
    if (!Time::IsSimulated()) {
        Device::Get().graphics = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
        Device::Get().graphicsVersion = reinterpret_cast<const char*>(glGetString(GL_VERSION));
    }
}

Window::~Window()
{
    SDL_GL_DeleteContext(m_context);
}

void Window::SetIcon(Picture icon)
{
    SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.pixels.data(), icon.size.x, icon.size.y, 32,
                                                                    icon.size.x * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(m_window.get(), surface);
    SDL_FreeSurface(surface);
}

void Window::Measure()
{
    glm::ivec2 pixels;
    SDL_GL_GetDrawableSize(m_window.get(), &pixels.x, &pixels.y);
    Display::Get().Resize(pixels);
    SDL_DisplayMode mode;
    if (SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(m_window.get()), &mode) == 0 && mode.refresh_rate > 0)
        Display::Get().refreshRate = mode.refresh_rate;
}

void Window::KeepPace()
{
    // The pace is a little faster than the display's own clock, not to beat with it.
    const int rate = Display::Get().refreshRate + 1, refreshes = std::max(rate / Display::Get().targetFrameRate, 1);
    if (std::exchange(m_refreshesAPicture, refreshes) != refreshes)
        SDL_GL_SetSwapInterval(refreshes);
    m_pace = std::chrono::nanoseconds(1'000'000'000LL * refreshes / rate);
}

void Window::Present()
{
    KeepPace();
    SDL_GL_SwapWindow(m_window.get());
    m_needsPicture = false;
    if (Time::IsSimulated())
        return;
    // A display that keeps time has held the game back by now. Others would let it draw as fast as the processor can.
    m_next = std::max(m_next + m_pace, std::chrono::steady_clock::now());
    std::this_thread::sleep_until(m_next);
}

void Window::TakeEvents()
{
    glm::ivec2 size; // the mouse is told in these units, which are not always pixels
    SDL_GetWindowSize(m_window.get(), &size.x, &size.y);
    const auto mouse = [&](TouchPhase phase, int x, int y) {
        const glm::vec2 middleOfPixel = glm::vec2(x, y) + 0.5f;
        TakePointer(Mouse, phase, middleOfPixel / glm::vec2(size));
    };
    for (SDL_Event event; SDL_PollEvent(&event);) {
        const SDL_MouseButtonEvent& button = event.button;
        const SDL_TouchFingerEvent& finger = event.tfinger;
        switch (event.type) {
        case SDL_MOUSEMOTION: mouse(TouchPhase::Moved, event.motion.x, event.motion.y); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (button.button == SDL_BUTTON_LEFT)
                mouse(button.state == SDL_PRESSED ? TouchPhase::Began : TouchPhase::Ended, button.x, button.y);
            break;
        case SDL_FINGERDOWN: TakePointer(finger.fingerId, TouchPhase::Began, {finger.x, finger.y}); break;
        case SDL_FINGERMOTION: TakePointer(finger.fingerId, TouchPhase::Moved, {finger.x, finger.y}); break;
        case SDL_FINGERUP: TakePointer(finger.fingerId, TouchPhase::Ended, {finger.x, finger.y}); break;
        case SDL_KEYDOWN:
            if (event.key.repeat == 0)
                for (const auto& [symbol, key] : Keys)
                    if (event.key.keysym.sym == symbol)
                        Input::Report(key);
            break;
        case SDL_WINDOWEVENT:
            switch (event.window.event) {
            case SDL_WINDOWEVENT_FOCUS_GAINED: Focus::Set(true); break;
            case SDL_WINDOWEVENT_FOCUS_LOST:
                m_pointers.clear(); // their end may never be told
                Focus::Set(false);
                break;
            case SDL_WINDOWEVENT_SIZE_CHANGED:
            case SDL_WINDOWEVENT_DISPLAY_CHANGED: Measure(); [[fallthrough]];
            case SDL_WINDOWEVENT_EXPOSED: m_needsPicture = true; break;
            }
            break;
        case SDL_QUIT: Focus::Quit(); break;
        }
    }
}

// The position is a share of the window, from its top left.
void Window::TakePointer(std::int64_t pointer, TouchPhase phase, glm::vec2 position)
{
    auto place = std::ranges::find(m_pointers, pointer);
    if (place == m_pointers.end() && phase == TouchPhase::Began) {
        place = std::ranges::find(m_pointers, Nobody);
        if (place == m_pointers.end())
            place = m_pointers.insert(place, Nobody);
    }
    if (place == m_pointers.end())
        return; // a mouse that only passes by, or a finger from before the focus was lost
    *place = phase == TouchPhase::Ended ? Nobody : pointer;
    Input::Report({static_cast<int>(place - m_pointers.begin()), phase,
                   glm::vec2(position.x, 1 - position.y) * glm::vec2(Display::Get().size)});
}

#pragma once

#include "engine/drawing/Picture.h"
#include "engine/input/Input.h"

#include <glm/vec2.hpp>

#include <chrono>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct SDL_Window;

// The game's window and the OpenGL ES 3.1 context that draws into it. The window reports to Input, Focus and Display,
// which is where the game looks. A run that only plays the game's logic has none.
class Window {
public:
    // Off screen, pictures can be drawn and saved without a display and without a graphics card; on a machine that has
    // no display this happens by itself. Throws std::runtime_error if nothing can be drawn at all.
    explicit Window(const std::string& title, bool offScreen = false);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    // Whether there is somebody who would see it.
    static bool HasDisplay();

    static void ShowCursor(bool shows);

    void SetIcon(Picture icon);

    // Hands on what happened since the last call.
    void TakeEvents();

    // Shows what was drawn, and waits until it is time for the next picture: about 60 a second, in step with the
    // display where that can be. In simulated time nobody waits.
    void Present();

    // Whether the window has changed its size or was uncovered since then, and shows too little.
    bool NeedsPicture() const { return m_needsPicture; }

private:
    void Measure();
    void KeepPace();
    void TakePointer(std::int64_t pointer, TouchPhase phase, glm::vec2 position);

    struct Closer {
        void operator()(SDL_Window* window) const;
    };
    std::unique_ptr<SDL_Window, Closer> m_window;
    void* m_context = nullptr;
    bool m_needsPicture = true;
    int m_refreshesAPicture = 0;
    std::chrono::nanoseconds m_pace{0}; // the least that a picture takes
    std::chrono::steady_clock::time_point m_next; // picture
    std::vector<std::int64_t> m_pointers; // what is down, by the number of its finger
};

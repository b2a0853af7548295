#pragma once

#include "engine/audio/AudioDevice.h"
#include "engine/core/Event.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/RoomRenderer.h"
#include "engine/scene/World.h"
#include "engine/window/Window.h"

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>

// The running program: it opens what a game needs, and turns frames until the player leaves.
//
// One frame: input, interface events, started hooks, fixed steps, frames, routines, tweens, animators, late frames,
// drawing, end-of-frame waits, destructions. While the player is away no frame runs; only the window and the answers of
// the network go on.
class Engine {
public:
    enum class Mode {
        Played, // in a window, by the clock
        Simulated, // off screen, with a clock that is counted: every run is the same and takes no longer than it must
        Logic, // simulated, and nothing can be drawn
    };

    struct Options {
        std::string title;
        Mode mode = Mode::Played;
        std::filesystem::path dataFolder; // empty: that of the player's account
        std::uint64_t seed = 1; // of a simulated run
    };

    explicit Engine(const Options& options);
    ~Engine();

    // At the start of every turn, also while the player is away: the moment for answers of outside services.
    static inline Event<> OnTurn;

    // One turn of the loop; false when the player has left.
    bool Turn();

    // Writes the next frame that is drawn to a PNG file.
    void TakePicture(std::filesystem::path file) { m_picture = std::move(file); }

private:
    void RunFrame();
    void Draw();

    Mode m_mode;
    std::optional<Window> m_window;
    std::optional<RoomRenderer> m_room;
    std::optional<FlatPainter> m_painter;
    std::optional<AudioDevice> m_audio;
    std::filesystem::path m_picture;
    World m_world;
    double m_lastTurn = 0;
};

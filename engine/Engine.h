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
        // With a clock that is counted, so that every run is the same and takes no longer than it must. Only what
        // TakePicture asks for is drawn, off screen.
        Simulated,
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
    // What it takes to draw.
    struct Stage {
        Stage(const std::string& title, Mode mode);

        Window window;
        RoomRenderer room;
        FlatPainter painter;
    };

    void RunFrame();
    void Draw();
    void OnFocus(bool here);

    std::string m_title;
    Mode m_mode;
    std::optional<Stage> m_stage;
    std::optional<AudioDevice> m_audio;
    std::filesystem::path m_picture;
    World m_world;
    double m_lastTurn = 0;
};

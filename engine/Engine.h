#pragma once

#include "engine/audio/AudioDevice.h"
#include "engine/core/Event.h"
#include "engine/scene/World.h"
#include "engine/storage/DiskWriter.h"

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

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
        std::string title; // in small letters also the name of the program's folders
        std::string icon = {}; // an artwork, for the lists of windows
        Mode mode = Mode::Played;
        std::filesystem::path dataFolder; // empty: that of the player's account
        std::uint64_t seed = 1; // of a simulated run
    };

    // Throws Files::InUse or StoredSettings::OutOfReach rather than begin anew beside what the player has.
    explicit Engine(const Options& options);
    ~Engine();

    // At the start of every turn, also while the player is away: the moment for answers of outside services.
    static inline Event<> OnTurn;

    // One turn of the loop; false when the player has left.
    bool Turn();

    // One frame of the world, so long after the one before. Tests and benchmarks call it without a window.
    static void RunFrame(double seconds, const Callback<>& draw = {});

    // Writes the next frame that is drawn to a PNG file: it is there when a wait for the end of that frame is over.
    static void TakePicture(std::filesystem::path file) { s_pictures.push_back(std::move(file)); }

private:
    struct Stage; // what it takes to draw

    void Draw();
    void OnFocus(bool here);

    std::string m_title, m_icon;
    Mode m_mode;
    std::shared_ptr<void> m_dataFolder;
    std::optional<DiskWriter> m_diskWriter;
    std::unique_ptr<Stage> m_stage;
    std::optional<AudioDevice> m_audio;
    static inline std::vector<std::filesystem::path> s_pictures; // to write
    World m_world;
    double m_lastTurn = 0;
    bool m_hasPicture = false;
};

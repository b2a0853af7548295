#pragma once

#include <glm/vec2.hpp>

#include <cstdint>
#include <span>
#include <vector>

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

// A finger on the screen during one frame. The mouse with its button down is a finger too.
struct Touch {
    int finger = 0; // the lowest number that was free when it came down; the first is 0
    TouchPhase phase = TouchPhase::Began;
    glm::vec2 position{0}; // pixels from the bottom left
    // Everywhere it came since the frame before, up to `position`: a quick stroke bends between two frames. Empty while
    // the finger rests.
    std::vector<glm::vec2> path = {};

    bool IsDown() const { return phase < TouchPhase::Ended; }
};

enum class Key : std::uint8_t {
    Back, // of the phone; Escape here
    Screenshot, // tells that the player took a picture of the screen
};

// What the player does with fingers and keys, frame by frame.
//
// A finger changes its phase once a frame: one that comes down and lifts between two frames is still seen to begin in
// the first and to end in the next. A touch that ends, or is cancelled, stands in the list of that frame for the last
// time.
class Input {
public:
    static std::span<const Touch> Touches() { return s_touches; }
    static const Touch* Find(int finger);
    static bool IsPressed(Key key) { return s_keys & Bit(key); } // in this frame
    // The key meant whoever calls this, and nobody who asks later.
    static void Use(Key key) { s_keys &= static_cast<std::uint8_t>(~Bit(key)); }

    // Where finger 0 was last seen.
    static glm::vec2 PointerPosition() { return s_pointer; }

    // Forgets what goes on: every touch is cancelled, and its finger counts again only after it has lifted.
    static void Reset();

    // Resets, and until it listens again whatever the player does counts for nothing.
    static void SetDeaf(bool deaf);

    // Off, a finger that comes down beside another one counts for nothing. On, unless somebody switches it off.
    static void SetMultiTouch(bool isOn) { s_isMultiTouch = isOn; }

    // The window tells what happens, and so does a script or a test; the next frame shows it.
    static void Report(const Touch& change)
    {
        if (!s_isDeaf)
            s_waiting.push_back(change);
    }
    static void Report(Key key) { s_waitingKeys |= s_isDeaf ? 0 : Bit(key); }

    static void NextFrame();

private:
    static bool Take(const Touch& change);
    static std::uint8_t Bit(Key key) { return static_cast<std::uint8_t>(1 << static_cast<int>(key)); }

    static inline std::vector<Touch> s_touches;
    static inline std::vector<Touch> s_waiting; // changes, in the order in which they came
    static inline std::uint8_t s_keys = 0, s_waitingKeys = 0;
    static inline glm::vec2 s_pointer{0};
    static inline bool s_isDeaf = false;
    static inline bool s_isMultiTouch = true;
};

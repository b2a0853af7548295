#pragma once

#include <cstdint>

// The clocks of the frame. All seconds; a frame sees one moment, however long it takes.
//
// Scaled time is the game's: it stands still at scale 0 and never takes a longer step than a thirtieth of a second, so
// that nothing tunnels or jumps after a hitch. Unscaled time is the player's. In a simulated run both are counted, not
// measured, and the epoch clock starts at the same moment each time; only where a run goes on from an earlier one, its
// time does, too.
class Time {
public:
    static float Delta() { return s_now.delta; }
    static float UnscaledDelta() { return s_now.unscaledDelta; }
    // For what the player sees moving while the game's clock stands still: unscaled, but no hitch makes it jump either.
    static float MotionDelta();
    static float SmoothDelta() { return s_now.smoothDelta; }
    static constexpr float FixedDelta = 1.0f / 60.0f;

    // Sums of frame times miss a round second by less; whoever waits for a moment takes it so much earlier.
    static constexpr double Hair = 0.0005;

    static double SinceStart() { return s_now.sinceStart; }
    static double RealSinceStart() { return s_now.realSinceStart; }
    static std::int64_t Frame() { return s_now.frame; }

    static float Scale() { return s_now.scale; }
    static void SetScale(float scale);

    // Milliseconds since 1970, UTC, by the device's clock. The player can turn it, and a network sets it right.
    static std::int64_t EpochMilliseconds();
    // The same at the start of the program, but nothing turns it from then on: for whatever is measured.
    static std::int64_t SteadyMilliseconds();

    // A simulated clock moves only with Advance.
    static void Reset(bool simulated);
    static bool IsSimulated() { return s_now.simulated; }

    // Starts the next frame, this many seconds after the one before.
    static void Advance(double unscaledSeconds);
    // Nothing in the game sees time in which the player is away; only a simulated epoch clock must be told to go on.
    static void PassAway(double seconds) { s_now.away += seconds; }
    // Turns a simulated device's clock, back if negative.
    static void TurnClock(double seconds) { s_now.turned += seconds; }

private:
    struct Now {
        float delta = 0, unscaledDelta = 0, smoothDelta = 0, scale = 1;
        double sinceStart = 0, realSinceStart = 0, away = 0, turned = 0;
        std::int64_t frame = 0;
        bool simulated = false;
    };
    static Now s_now;
};

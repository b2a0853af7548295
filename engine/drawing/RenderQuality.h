#pragma once

#include <boost/describe/class.hpp>

#include <optional>
#include <string_view>

// How much work goes into the picture of a room; the interface over it is always sharp.
struct RenderQuality {
    float scale = 1; // of the screen's size
    int samples = 4; // a pixel; with one, edges are smoothed afterwards
    float tallest = 1e6f; // pixels; on a larger screen the room is enlarged
    float roundness = 1; // pixels that a round edge may be off
    int shadows = 1024; // pixels of their map a side
    int softness = 2; // lookups a side that make the edge of a shadow: it gets wider and smoother

    bool operator==(const RenderQuality&) const = default;
    BOOST_DESCRIBE_CLASS(RenderQuality, (), (scale, samples, tallest, roundness, shadows, softness), (), ())

    // What a graphics card does with ease, or what a processor can do 30 times a second.
    static RenderQuality ForPlay();
    // For pictures that are looked at longer than a frame.
    static RenderQuality ForPictures() { return {2, 4}; }

    // The game may know better: from the next frame on, all rooms are drawn like this.
    static std::optional<RenderQuality>& Chosen();

    // Whether OpenGL's name for a renderer is that of a program: without a graphics card the processor draws.
    static bool IsProgram(std::string_view renderer)
    {
        for (const std::string_view program : {"llvmpipe", "softpipe", "SwiftShader"})
            if (renderer.find(program) != renderer.npos)
                return true;
        return false;
    }
};

inline std::optional<RenderQuality>& RenderQuality::Chosen()
{
    static std::optional<RenderQuality> chosen;
    return chosen;
}

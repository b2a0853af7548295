#pragma once

#include "engine/core/Callback.h"

#include <string>

// Tells what a drawing may be.
class DrawingRecogniser {
public:
    virtual ~DrawingRecogniser() = default;

    // The drawing is a list of strokes, each a list of x and one of y, on a square of 255 units; y counts from the top.
    // The answer comes in a later turn, or never: [{"name": "house", "prob": 0.8}, ...], the likeliest first.
    virtual void Guess(const std::string& drawing, Callback<const std::string&> answer) = 0;
};

// A desktop has none; it says what OutsideWorld names.
class DesktopDrawingRecogniser : public DrawingRecogniser {
public:
    void Guess(const std::string& drawing, Callback<const std::string&> answer) override;
};

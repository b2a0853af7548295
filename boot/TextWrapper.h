#pragma once

#include "engine/ui/Label.h"

#include <algorithm>

// A label shows plain texts and texts with tags, so there is one kind of text for all of these.
using TextWrapper = Label;
using UITextWrapper = Label;
using RichTextWrapper = Label;

struct TextExtensions {
    static void SetTextAlpha(Label& text, float alpha)
    {
        Colour colour = text.Tint();
        colour.a = std::clamp(alpha, 0.0f, 1.0f);
        text.SetTint(colour);
    }
};

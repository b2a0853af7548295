#pragma once

#include "engine/core/Colour.h"

#include <boost/describe/class.hpp>
#include <glm/vec2.hpp>

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class Font;

// How a text looks. Lengths are units of whatever the text is drawn in.
struct TextStyle {
    std::string font = "Round"; // a name of resources/Fonts.json
    float size = 28;
    Colour colour = Ink;
    float weight = 0.018f; // how much thicker than the font has them the letters are, as a share of the size
    glm::vec2 align{0.5f}; // which point of the text is put in place: (0, 0) its bottom left, (1, 1) its top right
    float lineHeight = 1.26f; // as a share of the size
    float outline = 0;
    Colour outlineColour{0x8E6BE8};
    float drop = 0; // a darker copy of the outline hangs down by so much
    bool rich = true; // tags are obeyed, not shown

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};
BOOST_DESCRIBE_STRUCT(TextStyle, (),
                      (font, size, colour, weight, align, lineHeight, outline, outlineColour, drop, rich))

// A text broken into lines, with the place of every character. Nothing here needs a window.
//
//     TextLayout text;
//     text.Set("Do penguins live at the <b>North Pole</b>?", {.size = 31}, 360);
//     painter.Text(text, {270, 710});
//
// Positions are relative to the point at which the text is drawn; y goes up. A line is as high as its capitals look:
// text aligned to the middle has its capitals there.
//
// Tags: <b> <i> <u> <color=#RRGGBB> <size=40> <size=150%> <font="Hand">, each with its end such as </b>. Anything else
// in angle brackets is shown as it is written.
class TextLayout {
public:
    struct Character {
        glm::vec2 position; // the left end of its base line
        float width;
        int line;
        int written; // its number in the text as written, tags included
    };

    // Text is UTF-8. Lines are broken to be no longer than width, if that is more than 0; those of centred text become
    // about equally long. Costs next to nothing if nothing has changed.
    void Set(std::string_view text, const TextStyle& style, float width = 0) { SetToFit(text, style, {width, 0}); }
    // The same in smaller letters, if it takes that to fit into the room. A side of 0 has no end.
    void SetToFit(std::string_view text, const TextStyle& style, glm::vec2 room);

    const std::string& Text() const { return m_text; }
    const TextStyle& Style() const { return m_style; } // in the size that fits

    glm::vec2 Size() const { return m_size; } // of all lines together
    int LineCount() const { return m_lineCount; }

    // As a reader counts them: tags are none, a line break is one.
    const std::vector<Character>& Characters() const { return m_characters; }
    // The same with all that is written, tags included.
    int WrittenCount() const { return m_writtenCount; }
    // The left end of what is written there; a tag stands where the next character begins.
    glm::vec2 PlaceOfWritten(int index) const;

    // What a painter needs: shapes of fonts, each in one of the looks, and the lines under them.
    struct Look {
        const Font* font;
        float size, weight;
        Colour colour;
        bool isSlanted, isUnderlined;

        friend bool operator==(const Look&, const Look&) = default;
    };
    struct Letter {
        glm::vec2 position;
        std::uint32_t shape;
        std::uint32_t look;
    };
    struct Underline {
        glm::vec2 position; // the left end of the base line
        float length;
        std::uint32_t look;
    };
    const std::vector<Look>& Looks() const { return m_looks; }
    const std::vector<Letter>& Letters() const { return m_letters; }
    const std::vector<Underline>& Underlines() const { return m_underlines; }

private:
    void LayOut();
    void ReadTags();
    void SetLetters();
    void BreakLines(float longest);
    void EvenOutLines();
    void PlaceLines();

    std::string m_text;
    TextStyle m_style, m_wanted;
    glm::vec2 m_room{0};

    glm::vec2 m_size{0};
    int m_lineCount = 0, m_writtenCount = 0;
    bool m_cutsWords = false;
    std::vector<Character> m_characters;
    std::vector<Look> m_looks;
    std::vector<Letter> m_letters;
    std::vector<Underline> m_underlines;
};

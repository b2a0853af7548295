#pragma once

#include "engine/drawing/Picture.h"

#include <glm/vec2.hpp>

#include <memory>
#include <span>
#include <string_view>

struct FT_FaceRec_;
struct hb_blob_t;
struct hb_buffer_t;
struct hb_font_t;

// The letters of a font file: how text is set in them, and their shapes. Lengths are shares of the text's size.
class Font {
public:
    // By its name in resources/Fonts.json. A name that is not there is an error in the log and gives the first font.
    static const Font& Get(std::string_view name);

    // This one if it has the character, or else the first font of the file that has it.
    const Font& For(char32_t character) const;

    struct Letter {
        std::uint32_t shape;
        std::uint32_t from; // the byte of the text that it begins with
        float advance;
        glm::vec2 offset;
    };
    // Sets a part of a UTF-8 text; what is around it matters in some scripts. The letters go from left to right and
    // are good until the next call.
    std::span<const Letter> Set(std::string_view text, std::size_t from, std::size_t length) const;

    // How far a point is inside a letter's edge, from a grid of points: smooth letters of any size, thicker ones and
    // outlines all come from it.
    struct Field {
        static constexpr float LetterSize = 64; // in points of the grid
        static constexpr int Reach = 14; // the farthest distance that counts, either way

        glm::ivec2 size{0};
        glm::vec2 corner{0}; // the top left, from the base line, in points
        std::vector<float> points; // top row first; less than 0 is outside
    };
    Field Trace(std::uint32_t shape) const;

    // Letters that are coloured pictures have no field.
    bool IsColoured() const { return m_isColoured; }
    struct ColouredLetter {
        Picture picture;
        glm::vec2 corner, size;
    };
    ColouredLetter Paint(std::uint32_t shape) const;

    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

private:
    friend class Fonts;

    explicit Font(const char* file);
    void PlaceMark(const Letter& letter, Letter& mark) const;

    hb_blob_t* m_file;
    hb_font_t* m_font;
    hb_buffer_t* m_buffer;
    FT_FaceRec_* m_face = nullptr;
    bool m_isColoured = false;
    float m_unit = 0; // of the font's own measures
};

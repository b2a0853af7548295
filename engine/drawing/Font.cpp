/*
 * Turns text into placed letters, and letters into something that can be drawn. Fonts reads the
 * list of fonts and opens them on demand; Font::Get finds one by name, and Font::For finds one
 * that can write a character. Set then lets HarfBuzz choose and place the shapes of a text, and
 * the shape numbers it returns go to Trace for a distance field or to Paint for a coloured
 * picture. Set reuses one buffer per font and one list for all fonts, so its result holds only
 * until the next call.
 */
#include "engine/drawing/Font.h"

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/fields/Json.h"

#include <boost/json.hpp>
#include <ft2build.h>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <hb-ot.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <string>

namespace {

// FreeType counts in 64ths of a pixel: 96 becomes 1.5.
constexpr glm::vec2 ToGrid(const FT_Vector& point)
{
    return glm::vec2(point.x, point.y) / 64.0f;
}

// Notes for each point of a grid how near an outline comes to it.
class Tracer {
public:
    // Each point starts at the greatest distance that counts, Reach, kept as a square. Points that
    // no line comes near simply stay there.
    Tracer(glm::ivec2 size, glm::vec2 corner)
        : m_size(size)
        , m_corner(corner)
        , m_squares(static_cast<std::size_t>(size.x * size.y), float(Font::Field::Reach * Font::Field::Reach))
    {
    }

    // FreeType calls these steps for each piece of the outline and hands `this` back as `self`.
    // Returning 0 means go on; anything else would end the walk.
    void Follow(const FT_Outline& outline)
    {
        FT_Outline_Funcs steps{};
        steps.move_to = [](const FT_Vector* to, void* self) {
            static_cast<Tracer*>(self)->m_pen = ToGrid(*to);
            return 0;
        };
        steps.line_to = [](const FT_Vector* to, void* self) {
            static_cast<Tracer*>(self)->LineTo(ToGrid(*to));
            return 0;
        };
        // A curve with one control point becomes the same curve with two, each two thirds of the
        // way towards the old one. From (0, 0) over (3, 3) to (6, 0), they are (2, 2) and (4, 2).
        steps.conic_to = [](const FT_Vector* over, const FT_Vector* to, void* self) {
            const glm::vec2 from = static_cast<Tracer*>(self)->m_pen, control = ToGrid(*over), end = ToGrid(*to);
            static_cast<Tracer*>(self)->CurveTo(from + (control - from) * (2.0f / 3),
                                                end + (control - end) * (2.0f / 3), end);
            return 0;
        };
        steps.cubic_to = [](const FT_Vector* over, const FT_Vector* then, const FT_Vector* to, void* self) {
            static_cast<Tracer*>(self)->CurveTo(ToGrid(*over), ToGrid(*then), ToGrid(*to));
            return 0;
        };
        FT_Outline_Decompose(const_cast<FT_Outline*>(&outline), &steps, this);
    }

    // Only squares are compared while tracing; the root is taken once per point, here.
    float Distance(int x, int y) const { return std::sqrt(m_squares[static_cast<std::size_t>(y * m_size.x + x)]); }

private:
    void LineTo(glm::vec2 to)
    {
        // The start is worked out before m_pen moves on. It is counted from the field's top left
        // corner, with y turned round to go down.
        const glm::vec2 line = to - m_pen, start = glm::vec2(m_pen.x - m_corner.x, m_corner.y - m_pen.y);
        const glm::vec2 way(line.x, -line.y); // rows go down
        m_pen = to;
        const float square = glm::dot(way, way);
        // A line without length would lead to a division by zero below.
        if (square == 0)
            return;
        constexpr float Reach = Font::Field::Reach;
        // Only points within Reach of the line's bounding box are visited, cut to the grid, since
        // farther ones could not get a smaller value than they began with.
        const glm::ivec2 first = glm::max(glm::ivec2(glm::min(start, start + way) - Reach), 0);
        const glm::ivec2 last = glm::min(glm::ivec2(glm::max(start, start + way) + Reach + 1.0f), m_size);
        for (int y = first.y; y < last.y; ++y)
            for (int x = first.x; x < last.x; ++x) {
                const glm::vec2 point = glm::vec2(x, y) + 0.5f - start;
                // The nearest place is kept between the two ends. For a way of (4, 0) and a point
                // at (6, 3), 24 / 16 is cut to 1, which leaves (2, 3) and a square of 13.
                const float along = glm::clamp(glm::dot(point, way) / square, 0.0f, 1.0f);
                const glm::vec2 off = point - way * along;
                float& known = m_squares[static_cast<std::size_t>(y * m_size.x + x)];
                known = std::min(known, glm::dot(off, off));
            }
    }

    // Replaces a curve by straight lines, more of them the more it bends. The curve (0, 0), (2,
    // 2), (4, 2), (6, 0) has a bend of 2 + 2, and the root of 60 is 7.7, so it gets 8 lines; a
    // straight one with even spacing gets 1.
    void CurveTo(glm::vec2 over, glm::vec2 then, glm::vec2 to)
    {
        // A copy, because LineTo moves m_pen with each piece.
        const glm::vec2 from = m_pen;
        const float bend = glm::length(from - 2.0f * over + then) + glm::length(over - 2.0f * then + to);
        const int count = 1 + static_cast<int>(std::sqrt(bend * 15)); // a fiftieth of a point off at most
        for (int i = 1; i <= count; ++i) {
            const float t = static_cast<float>(i) / static_cast<float>(count), s = 1 - t;
            LineTo(s * s * s * from + 3 * s * s * t * over + 3 * s * t * t * then + t * t * t * to);
        }
    }

    glm::ivec2 m_size;
    glm::vec2 m_corner, m_pen{0};
    std::vector<float> m_squares;
};

// A hand that writes s and a cedilla can write ş, even if its file has no such letter. HarfBuzz takes the letter apart,
// and these signs, which stand alone in the file, serve as the marks.
struct Mark {
    hb_codepoint_t mark, sign;
    float gap; // above the letter; the cedilla hangs from it
};
// The gap is a share of the font's size. With 0, PlaceMark leaves the height of the sign as it is.
constexpr Mark Marks[] = {{0x327, 0xB8, 0}, {0x306, 0x2C7, 0.06f}, {0x307, '.', 0.08f}}; // ş, ğ, İ

// HarfBuzz asks this for the shape of a character. A false answer for ş makes it try s and the
// mark 0x327, for which the sign 0xB8 is then given.
hb_bool_t ShapeOf(hb_font_t* font, void*, hb_codepoint_t character, hb_codepoint_t* shape, void*)
{
    // The parent has the file's own lookup; asking `font` itself would end up here again.
    hb_font_t* const file = hb_font_get_parent(font);
    if (hb_font_get_nominal_glyph(file, character, shape))
        return true;
    const Mark* const mark = std::ranges::find(Marks, character, &Mark::mark);
    return mark != std::end(Marks) && hb_font_get_nominal_glyph(file, mark->sign, shape);
}

FT_Library Library()
{
    // Made at the first call and released when the program ends.
    static const struct Owner {
        FT_Library library = nullptr;
        Owner() { FT_Init_FreeType(&library); }
        ~Owner() { FT_Done_FreeType(library); }
    } owner;
    return owner.library;
}

} // namespace

// The fonts of the list, in its order. Each is opened when it is first asked for.
class Fonts {
public:
    static Fonts& Get()
    {
        static Fonts fonts;
        return fonts;
    }

    // Null if the list has no such name or its file could not be opened.
    const Font* ByName(std::string_view name)
    {
        const auto entry = std::ranges::find(m_entries, name, &Entry::name);
        return entry == m_entries.end() ? nullptr : Open(*entry);
    }

    // Opens fonts one after another until one fits, so a search without success opens the whole
    // list.
    const Font* First(const auto& wanted)
    {
        for (Entry& entry : m_entries)
            if (const Font* const font = Open(entry); font && wanted(*font))
                return font;
        return nullptr;
    }

private:
    struct Entry {
        std::string name, file;
        std::unique_ptr<Font> font;
    };

    Fonts()
    {
        // Statics are destroyed in the reverse order of their completion, and ~Font still needs
        // the library to give back its face.
        Library(); // outlives the fonts
        // Without the resource the list is empty, and Font::Get throws.
        const boost::json::value list = ParseJson(Resources::Read("Fonts").value_or("{}"));
        for (const auto& [name, file] : list.as_object())
            m_entries.push_back({name, std::string(file.as_string()), nullptr});
    }

    static const Font* Open(Entry& entry)
    {
        // An empty file name marks a font that has failed before: it is neither tried nor reported
        // again.
        if (entry.font || entry.file.empty())
            return entry.font.get();
        try {
            entry.font.reset(new Font(entry.file.c_str()));
        } catch (const std::runtime_error& error) {
            Log::Error("the font " + entry.name + " is missing: " + error.what());
            entry.file.clear();
        }
        return entry.font.get();
    }

    std::vector<Entry> m_entries;
};

// An unknown or unreadable font is replaced by the first that opens, and each such name is logged
// once. The font stays valid until the program ends.
const Font& Font::Get(std::string_view name)
{
    Fonts& fonts = Fonts::Get();
    if (const Font* const font = fonts.ByName(name))
        return *font;
    const Font* const first = fonts.First([](const Font&) { return true; });
    if (!first)
        throw std::runtime_error("there is no font at all; resources/Fonts.json says where they are");
    static std::vector<std::string> s_told;
    if (std::ranges::find(s_told, name) == s_told.end()) {
        s_told.emplace_back(name);
        Log::Error("there is no font " + s_told.back());
    }
    return *first;
}

const Font& Font::For(char32_t character) const
{
    const auto has = [&](const Font& font) {
        hb_codepoint_t shape, letter, mark;
        // A character also counts if the font can write its parts. The lookup goes through
        // ShapeOf, so a stand-alone sign is good enough as the mark.
        return hb_font_get_nominal_glyph(font.m_font, character, &shape)
            || (hb_unicode_decompose(hb_unicode_funcs_get_default(), character, &letter, &mark)
                && hb_font_get_nominal_glyph(font.m_font, letter, &shape)
                && hb_font_get_nominal_glyph(font.m_font, mark, &shape));
    };
    if (has(*this))
        return *this;
    const Font* const other = Fonts::Get().First(has);
    // If no font has the character, this one is used all the same.
    return other ? *other : *this;
}

Font::Font(const char* file)
    : m_file(hb_blob_create_from_file_or_fail(file))
{
    if (!m_file)
        throw std::runtime_error(std::string("there is no file ") + file);
    // Face, font and sub-font each hold a reference to what they are made from, so the local
    // references can be given up here and m_font keeps the rest alive.
    hb_face_t* const face = hb_face_create(m_file, 0);
    hb_font_t* const letters = hb_font_create(face);
    m_font = hb_font_create_sub_font(letters);
    hb_font_destroy(letters);
    static hb_font_funcs_t* const s_shapes = [] {
        hb_font_funcs_t* const funcs = hb_font_funcs_create();
        hb_font_funcs_set_nominal_glyph_func(funcs, &ShapeOf, nullptr, nullptr);
        return funcs;
    }();
    // Only the lookup of characters is replaced; advances and extents still come from the parent.
    hb_font_set_funcs(m_font, s_shapes, nullptr, nullptr);
    // Measures times m_unit are shares of the font's size: with 1000 units, an advance of 500 is
    // 0.5.
    m_unit = 1.0f / static_cast<float>(hb_face_get_upem(face));
    m_isColoured = hb_ot_color_has_png(face);
    hb_face_destroy(face);
    m_buffer = hb_buffer_create();
    unsigned size = 0;
    const char* const bytes = hb_blob_get_data(m_file, &size);
    // FreeType does not copy the bytes, so m_file must live longer than m_face. Coloured fonts are
    // not opened here, as their letters come from Paint; if opening fails, Trace returns empty
    // fields.
    if (!m_isColoured
        && FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(bytes), static_cast<FT_Long>(size), 0,
                              &m_face))
        m_face = nullptr;
    if (m_face)
        FT_Set_Pixel_Sizes(m_face, 0, static_cast<FT_UInt>(Field::LetterSize));
}

Font::~Font()
{
    // The face goes before the blob whose bytes it reads.
    FT_Done_Face(m_face);
    hb_buffer_destroy(m_buffer);
    hb_font_destroy(m_font);
    hb_blob_destroy(m_file);
}

std::span<const Font::Letter> Font::Set(std::string_view text, std::size_t from, std::size_t length) const
{
    static std::vector<Letter> s_letters;
    // This also forgets the direction, script and language of the last text, which are guessed
    // anew below.
    hb_buffer_clear_contents(m_buffer);
    // HarfBuzz gets the whole text but shapes only the given part, so it knows the neighbours, and
    // clusters are byte positions in the whole text.
    hb_buffer_add_utf8(m_buffer, text.data(), static_cast<int>(text.size()), static_cast<unsigned>(from),
                       static_cast<int>(length));
    hb_buffer_guess_segment_properties(m_buffer);
    // Letters are set a little apart, and counted: they must not melt into one.
    static const hb_feature_t s_apart{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
    hb_shape(m_font, m_buffer, &s_apart, 1);
    unsigned count = 0;
    const hb_glyph_info_t* const shapes = hb_buffer_get_glyph_infos(m_buffer, &count);
    const hb_glyph_position_t* const places = hb_buffer_get_glyph_positions(m_buffer, &count);
    s_letters.clear();
    for (unsigned i = 0; i < count; ++i) {
        // After shaping, `codepoint` holds the number of a shape in the font, no longer a
        // character.
        s_letters.push_back({shapes[i].codepoint, shapes[i].cluster, static_cast<float>(places[i].x_advance) * m_unit,
                             glm::vec2(places[i].x_offset, places[i].y_offset) * m_unit});
        // The same cluster as the one before means that both come from one piece of text, as s and
        // its cedilla do.
        if (i > 0 && shapes[i].cluster == shapes[i - 1].cluster)
            PlaceMark(s_letters[i - 1], s_letters[i]);
    }
    return s_letters;
}

// One that stands alone in the file moves over or under the middle of its letter.
void Font::PlaceMark(const Letter& letter, Letter& mark) const
{
    for (const Mark& known : Marks) {
        hb_codepoint_t shape;
        hb_glyph_extents_t below, above;
        // Only shape numbers are left by now, so the sign is known by its number. Marks that the
        // font has itself do not match and stay where HarfBuzz put them.
        if (!hb_font_get_nominal_glyph(m_font, known.sign, &shape) || shape != mark.shape
            || !hb_font_get_glyph_extents(m_font, letter.shape, &below)
            || !hb_font_get_glyph_extents(m_font, mark.shape, &above))
            continue;
        const float middle = static_cast<float>(2 * below.x_bearing + below.width) / 2;
        const float ownMiddle = static_cast<float>(2 * above.x_bearing + above.width) / 2;
        // The pen has already passed the letter, so its advance is taken back. With middles at 250
        // and 200, 1000 units and an advance of 0.5, the offset is 0.05 - 0.5 = -0.45.
        mark.offset.x = (middle - ownMiddle) * m_unit - letter.advance;
        // Heights are negative in HarfBuzz, so bearing plus height is the sign's lower edge. For a
        // letter 700 high and a dot from 0 to 100, the dot rises by 0.7 + 0.08.
        if (known.gap > 0)
            mark.offset.y = static_cast<float>(below.y_bearing - above.y_bearing - above.height) * m_unit + known.gap;
        // The next letter follows as if there were no mark.
        mark.advance = 0;
    }
}

// FreeType makes such fields too, but takes 14 ms for a letter where this takes 0.2.
Font::Field Font::Trace(std::uint32_t shape) const
{
    if (!m_face || FT_Load_Glyph(m_face, shape, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
        return {};
    FT_GlyphSlot slot = m_face->glyph;
    FT_BBox box;
    FT_Outline_Get_CBox(&slot->outline, &box);
    // Rounds outwards to whole pixels, also below zero: -70 becomes -2 and 65 becomes 2.
    const glm::ivec2 low(box.xMin >> 6, box.yMin >> 6), high((box.xMax + 63) >> 6, (box.yMax + 63) >> 6);
    // Nothing to draw, as for a space.
    if (low.x == high.x || low.y == high.y)
        return {};
    // Reach is added on all sides to leave room for the distances outside the letter. The corner
    // is the top left one, with y up.
    Field field{high - low + 2 * Field::Reach, glm::vec2(low.x - Field::Reach, high.y + Field::Reach), {}};
    Tracer tracer(field.size, field.corner);
    // This comes before FT_Render_Glyph, which turns the slot from an outline into a bitmap.
    tracer.Follow(slot->outline);

    FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL); // tells inside from outside
    const FT_Bitmap& filled = slot->bitmap;
    // Where the bitmap's top left point lies in the larger field.
    const int left = slot->bitmap_left - static_cast<int>(field.corner.x);
    const int top = static_cast<int>(field.corner.y) - slot->bitmap_top;
    for (int y = 0; y < field.size.y; ++y)
        for (int x = 0; x < field.size.x; ++x) {
            const int column = x - left, row = y - top;
            // Points beyond the bitmap are outside; within it, a point is inside if at least half
            // covered. Distances are positive inside and negative outside, row by row from the
            // top.
            const bool isInside = column >= 0 && column < static_cast<int>(filled.width) && row >= 0
                && row < static_cast<int>(filled.rows) && filled.buffer[row * filled.pitch + column] > 127;
            field.points.push_back(isInside ? tracer.Distance(x, y) : -tracer.Distance(x, y));
        }
    return field;
}

Font::ColouredLetter Font::Paint(std::uint32_t shape) const
{
    ColouredLetter letter;
    hb_glyph_extents_t box;
    if (!hb_font_get_glyph_extents(m_font, shape, &box))
        return letter;
    // The blob owns the bytes, so it is released only after decoding.
    hb_blob_t* const png = hb_ot_color_glyph_reference_png(m_font, shape);
    unsigned size = 0;
    const char* const bytes = hb_blob_get_data(png, &size);
    letter.picture = Picture::Decode({bytes, size});
    hb_blob_destroy(png);
    letter.corner = glm::vec2(box.x_bearing, box.y_bearing) * m_unit;
    // The height is negative in HarfBuzz and is turned round: a box of 1000 by -1000 at 1000 units
    // gives (1, 1).
    letter.size = glm::vec2(box.width, -box.height) * m_unit;
    return letter;
}

/*
 * Turns text with tags into placed letters, and shrinks it until it fits its room. LayOut runs
 * ReadTags, SetLetters, BreakLines and PlaceLines in this order, each building on what the last
 * left in the members and in the working lists below. Signs share their indices with m_characters,
 * and advances with m_letters. All layouts use the same working lists, which hold good only within
 * one LayOut, so two can't run at the same time; PlaceOfWritten needs the members alone.
 */
#include "engine/drawing/TextLayout.h"

#include "engine/core/ParseNumber.h"
#include "engine/drawing/Font.h"

#include <boost/locale/utf.hpp>

#include <algorithm>
#include <optional>

namespace {

constexpr float HalfCapital = 0.35f; // of the size: capitals stand this far to both sides of a line's middle
constexpr float BoldWeight = 0.03f;

// What is known of the text while it is laid out, kept from call to call so that a changing text allocates nothing.
struct Sign {
    char32_t character;
    std::uint32_t from, to; // bytes
    std::uint32_t look;
    bool hasLetter = false; // line breaks and parts of a letter have none
};
struct Advance {
    std::size_t sign;
    float length;
};
struct Line {
    float width = 0, size = 0;
    glm::vec2 pen{0};
};
std::vector<Sign> s_signs;
std::vector<Advance> s_advances; // of the letters
std::vector<Line> s_lines;

enum class Tag { Bold, Italic, Underlined, Colour, Size, Font };

struct OpenTag {
    Tag tag;
    // Points into m_text, which has to stay unchanged while a layout runs.
    std::string_view value;
};
std::vector<OpenTag> s_open;

constexpr struct {
    std::string_view name;
    Tag tag;
    bool hasValue;
} TagNames[] = {{"b", Tag::Bold, false},      {"i", Tag::Italic, false}, {"u", Tag::Underlined, false},
                {"color", Tag::Colour, true}, {"size", Tag::Size, true}, {"font", Tag::Font, true}};

std::optional<float> ReadSize(std::string_view value, float normal)
{
    const bool isShare = value.ends_with('%');
    const auto number = ParseNumber<float>(value.substr(0, value.size() - isShare));
    // Turned round so that NaN is refused along with zero and negative sizes. With a normal size
    // of 20, "150%" gives 30 and "18" gives 18.
    if (!number || !(*number > 0))
        return std::nullopt;
    return isShare ? *number * normal / 100 : *number;
}

// Opens or closes what a tag at the start of the text says, and returns the tag's length; 0 if there is none.
std::size_t Obey(std::string_view text, float normalSize)
{
    const std::size_t end = text.find('>');
    if (end == text.npos)
        return 0;
    std::string_view inside = text.substr(1, end - 1);
    const bool isEnd = inside.starts_with('/');
    inside.remove_prefix(isEnd);
    const std::size_t equals = std::min(inside.find('='), inside.size());
    const auto known = std::ranges::find(TagNames, inside.substr(0, equals), [](const auto& tag) { return tag.name; });
    if (known == std::end(TagNames))
        return 0;
    if (isEnd) {
        // Searches from the innermost outwards for the same kind, so crossed tags work: closing
        // bold leaves an italic opened inside it. An end without a start is swallowed too.
        const auto open =
            std::find_if(s_open.rbegin(), s_open.rend(), [&](const OpenTag& o) { return o.tag == known->tag; });
        if (open != s_open.rend())
            s_open.erase(std::next(open).base());
        return equals == inside.size() ? end + 1 : 0;
    }
    // Bold with a value, or a size without one, is no tag and stays in the text as written.
    if (known->hasValue != (equals < inside.size()))
        return 0;
    std::string_view value = inside.substr(std::min(equals + 1, inside.size()));
    if (value.size() > 1 && value.starts_with('"') && value.ends_with('"'))
        value = value.substr(1, value.size() - 2);
    // Checked here so that ReadTags can use the parsed value without asking.
    if ((known->tag == Tag::Colour && !Colour::Parse(value))
        || (known->tag == Tag::Size && !ReadSize(value, normalSize)))
        return 0;
    s_open.push_back({known->tag, value});
    return end + 1;
}

// Thick letters stand further apart.
float Spacing(const TextLayout::Look& look)
{
    return look.weight * 1.3f * look.size;
}

bool IsSpace(char32_t c)
{
    return c == ' ' || c == '\t' || c == '\n' || c == 0x3000;
}

// Chinese and Japanese have no spaces: a line may end after any character, though not before a full stop.
bool MayBreakBetween(char32_t a, char32_t b)
{
    const auto isIdeograph = [](char32_t c) { return c > 0x3040 && c < 0xA000; };
    const bool staysWithLast = (b > 0x3000 && b < 0x3012) || b == 0xFF01 || b == 0xFF0C || b == 0xFF1F;
    // A line may end after a hyphen unless a digit follows, so -5 stays whole.
    return IsSpace(a) || (a == '-' && b > '9') || ((isIdeograph(a) || isIdeograph(b)) && !staysWithLast);
}

} // namespace

void TextLayout::SetToFit(std::string_view text, const TextStyle& style, glm::vec2 room)
{
    // Even empty text makes one line, so m_lineCount is above 0 once a layout has run. The style
    // is compared with m_wanted because the size in m_style may have been shrunk.
    if (m_lineCount && text == m_text && room == m_room && style == m_wanted)
        return;
    m_text = text;
    m_style = m_wanted = style;
    m_room = room;
    LayOut();
    const auto fits = [&] { return m_size.y <= m_room.y && !m_cutsWords; };
    // A room without height sets no limit, so the size stays as wanted.
    if (m_room.y <= 0 || fits())
        return;
    float good = 1;
    // Halves the range between a size that fits and one that doesn't until half a unit is left:
    // from 17 it tries 9 and, if that fits, 13. Size 1 is the floor and is taken without a trial.
    for (float bad = style.size; bad - good > 0.5f;) {
        m_style.size = (good + bad) / 2;
        LayOut();
        (fits() ? good : bad) = m_style.size;
    }
    m_style.size = good;
    // The last size tried may have been a bad one.
    LayOut();
}

void TextLayout::LayOut()
{
    m_characters.clear();
    m_looks.clear();
    m_letters.clear();
    m_underlines.clear();
    ReadTags();
    SetLetters();
    BreakLines(m_room.x);
    if (m_style.align.x == 0.5f && s_lines.size() > 1 && m_room.x > 0 && !m_cutsWords)
        EvenOutLines();
    PlaceLines();
}

void TextLayout::ReadTags()
{
    s_signs.clear();
    s_open.clear();
    const Look plain{&Font::Get(m_style.font), m_style.size, m_style.weight, m_style.colour, false, false};
    Look look = plain;
    // Counts places in the text as written: one for each byte of a tag and one for each character.
    // After an opening bold tag of three bytes, the first letter is number 3.
    m_writtenCount = 0;
    const char* const start = m_text.data();
    const char* const end = start + m_text.size();
    for (const char* at = start; at < end;) {
        if (*at == '<' && m_style.rich)
            if (const std::size_t length = Obey({at, end}, m_style.size)) {
                m_writtenCount += static_cast<int>(length);
                at += length;
                // Built anew from all open tags in order, so closing one brings back what an outer
                // one set.
                look = plain;
                for (const auto& [tag, value] : s_open)
                    switch (tag) {
                    case Tag::Bold: look.weight = m_style.weight + BoldWeight; break;
                    case Tag::Italic: look.isSlanted = true; break;
                    case Tag::Underlined: look.isUnderlined = true; break;
                    case Tag::Colour: look.colour = *Colour::Parse(value); break;
                    case Tag::Size: look.size = *ReadSize(value, m_style.size); break;
                    case Tag::Font: look.font = &Font::Get(value); break;
                    }
                continue;
            }
        const auto from = static_cast<std::uint32_t>(at - start);
        // Moves on by at least one byte even where the bytes are broken, so the loop comes to its
        // end; what is broken becomes U+FFFD.
        auto character = boost::locale::utf::utf_traits<char>::decode(at, end);
        if (!boost::locale::utf::is_valid_codepoint(character))
            character = 0xFFFD;
        Look own = look;
        own.font = IsSpace(character) ? look.font : &look.font->For(character);
        if (m_looks.empty() || m_looks.back() != own)
            m_looks.push_back(own);
        s_signs.push_back(
            {character, from, static_cast<std::uint32_t>(at - start), static_cast<std::uint32_t>(m_looks.size() - 1)});
        m_characters.push_back({{}, 0, 0, m_writtenCount++});
    }
}

void TextLayout::SetLetters()
{
    s_advances.clear();
    for (std::size_t i = 0, next = 0; i < s_signs.size(); i = next) {
        const Sign& first = s_signs[i];
        next = i + 1;
        if (first.character == '\n')
            continue;
        // A jump in the written count means that a tag stood between. The run has to end there, or
        // the bytes of the tag would be set as letters.
        while (next < s_signs.size() && s_signs[next].look == first.look && s_signs[next].character != '\n'
               && m_characters[next].written == m_characters[next - 1].written + 1)
            ++next;
        const Look& look = m_looks[first.look];
        for (const Font::Letter& letter : look.font->Set(m_text, first.from, s_signs[next - 1].to - first.from)) {
            // Finds the last sign that starts at or before the letter's byte: with signs at bytes
            // 0, 1 and 3, a letter from byte 1 belongs to the second.
            const auto after = std::ranges::upper_bound(s_signs, letter.from, {}, &Sign::from);
            const auto sign = static_cast<std::size_t>(after - s_signs.begin() - 1);
            const bool isMark = letter.advance == 0; // on the letter before it
            const float advance = isMark ? 0 : letter.advance * look.size + Spacing(look);
            m_letters.push_back({letter.offset * look.size, letter.shape, first.look});
            s_advances.push_back({sign, advance});
            m_characters[sign].width += advance;
        }
    }
}

// Text in the middle looks best with lines of about one length: as narrow as so many lines can be.
void TextLayout::EvenOutLines()
{
    const std::size_t count = s_lines.size();
    float good = m_room.x;
    // Seeks, to within 2 units, the least width that keeps the number of lines and cuts no word.
    // The width of the room is known to do both, so good starts there.
    for (float bad = 0; good - bad > 2;) {
        const float width = (good + bad) / 2;
        BreakLines(width);
        (s_lines.size() == count && !m_cutsWords ? good : bad) = width;
    }
    BreakLines(good);
}

void TextLayout::BreakLines(float longest)
{
    s_lines.assign(1, {});
    m_cutsWords = false;
    // mayBreakAt is the sign that could start the next line; while it isn't beyond lineStart, this
    // line has no such place yet.
    std::size_t lineStart = 0, mayBreakAt = 0;
    float width = 0;
    for (std::size_t i = 0; i < s_signs.size(); ++i) {
        const char32_t character = s_signs[i].character;
        if (i > lineStart && MayBreakBetween(s_signs[i - 1].character, character))
            mayBreakAt = i;
        width += m_characters[i].width;
        // The spacing after the last letter doesn't count, and spaces may hang over the end.
        const bool isTooLong =
            longest > 0 && width - Spacing(m_looks[s_signs[i].look]) > longest && !IsSpace(character);
        const bool isNewLine = i > 0 && s_signs[i - 1].character == '\n';
        // A line keeps at least one sign, even one wider than the room, or empty lines would come
        // before it.
        if (isNewLine || (isTooLong && i > lineStart)) {
            m_cutsWords |= !isNewLine && mayBreakAt <= lineStart; // longer than a line
            if (isNewLine || mayBreakAt <= lineStart)
                mayBreakAt = i;
            // Signs since the break move down too: if "to the end" grows too long at its d, i is
            // 9, signs 7 to 9 go to the new line, and its width is summed afresh.
            lineStart = mayBreakAt;
            s_lines.emplace_back();
            width = 0;
            for (std::size_t j = lineStart; j <= i; ++j) {
                width += m_characters[j].width;
                m_characters[j].line = static_cast<int>(s_lines.size()) - 1;
            }
        }
        m_characters[i].line = static_cast<int>(s_lines.size()) - 1;
    }
    // A line break belongs to the line it ends, and with no sign after it the loop has opened no
    // new one.
    if (!s_signs.empty() && s_signs.back().character == '\n')
        s_lines.emplace_back();
}

void TextLayout::PlaceLines()
{
    float x = 0; // from the start of the line
    for (std::size_t i = 0; i < s_signs.size(); ++i) {
        Line& line = s_lines[static_cast<std::size_t>(m_characters[i].line)];
        const Look& look = m_looks[s_signs[i].look];
        x = (i > 0 && m_characters[i].line == m_characters[i - 1].line ? x : 0) + m_characters[i].width;
        if (!IsSpace(s_signs[i].character)) // those at the end don't count
            line.width = x - Spacing(look);
        line.size = std::max(line.size, look.size);
    }
    m_size = glm::vec2(0);
    for (Line& line : s_lines) {
        // So it is for a line without signs: empty text, or what follows a last line break.
        if (line.size == 0)
            line.size = m_style.size;
        m_size = {std::max(m_size.x, line.width), m_size.y + line.size * m_style.lineHeight};
    }
    m_lineCount = static_cast<int>(s_lines.size());

    float top = m_size.y * (1 - m_style.align.y);
    for (Line& line : s_lines) {
        const float height = line.size * m_style.lineHeight;
        // y grows upwards and the pen stands on the baseline. One line of size 20 with line height
        // 1.2 and align.y 0.5 has its top at 12 and a height of 24, so the pen is at 12 - 12 - 7 =
        // -7 and capitals reach from -7 to 7.
        line.pen = {-line.width * m_style.align.x, top - height / 2 - HalfCapital * line.size};
        top -= height;
    }
    // Read before the letters move the pens, so that a sign without letters at the start of a line
    // has a place.
    for (Character& character : m_characters)
        character.position = s_lines[static_cast<std::size_t>(character.line)].pen;
    for (std::size_t i = 0; i < m_letters.size(); ++i) {
        const auto [sign, length] = s_advances[i];
        Character& character = m_characters[sign];
        glm::vec2& pen = s_lines[static_cast<std::size_t>(character.line)].pen;
        if (i == 0 || s_advances[i - 1].sign != sign)
            character.position = pen;
        s_signs[sign].hasLetter = true;
        m_letters[i].position += pen;
        pen.x += length;
    }
    for (std::size_t i = 0; i < m_characters.size(); ++i) {
        Character& character = m_characters[i];
        const Sign& sign = s_signs[i];
        const bool isInRow = i > 0 && m_characters[i - 1].line == character.line;
        if (isInRow && !sign.hasLetter)
            character.position.x = m_characters[i - 1].position.x + m_characters[i - 1].width;
        const Look& look = m_looks[sign.look];
        if (!look.isUnderlined || IsSpace(sign.character))
            continue;
        if (!isInRow || m_underlines.empty() || m_underlines.back().look != sign.look)
            m_underlines.push_back({character.position, 0, sign.look});
        Underline& underline = m_underlines.back();
        // Set again at each character, so a space is underlined once a later word follows it, and
        // spaces at the end aren't.
        underline.length = character.position.x + character.width - Spacing(look) - underline.position.x;
    }
}

glm::vec2 TextLayout::PlaceOfWritten(int index) const
{
    // Characters are in the order of written, so an index inside a tag finds the character after
    // it. Past the last one it gives that one's right edge.
    const auto found = std::ranges::lower_bound(m_characters, index, {}, &Character::written);
    if (found != m_characters.end())
        return found->position;
    return m_characters.empty() ? glm::vec2(0) : m_characters.back().position + glm::vec2(m_characters.back().width, 0);
}

/*
 * Lays out short texts and compares where lines end, how large the text comes out and where each
 * character stands. Room and expected widths are mostly measured with the same layout code, so few
 * font measures are written here. Seen turns a layout back into text through each character's
 * index into the source, which shows line ends and swallowed tags in one string.
 */
#include "engine/drawing/Font.h"
#include "engine/drawing/TextLayout.h"
#include "tests/Complaints.h"

#include <gtest/gtest.h>

#include <string>

namespace {

TextLayout LaidOut(std::string_view text, const TextStyle& style = {}, float width = 0)
{
    TextLayout layout;
    layout.Set(text, style, width);
    return layout;
}

float Width(std::string_view text, const TextStyle& style = {})
{
    return LaidOut(text, style).Size().x;
}

// The text as it is seen: without tags, and with a stroke where a line ends by itself.
std::string Seen(std::string_view text, const TextLayout& layout)
{
    std::string seen;
    int line = 0;
    for (const TextLayout::Character& character : layout.Characters()) {
        if (character.line != line && seen.back() != '\n')
            seen += '|';
        line = character.line;
        // Takes one byte for each character, which is enough for ASCII only; the Chinese text is
        // checked by line numbers instead.
        seen += text[static_cast<std::size_t>(character.written)];
    }
    return seen;
}

} // namespace

TEST(Text, BreaksLinesWhereAReaderWould)
{
    const struct {
        const char *text, *roomFor, *seen;
    } cases[] = {
        {"Do penguins live at the North Pole?", "Do penguins live", "Do penguins live |at the North |Pole?"},
        {"Do penguins   live", "Do penguins", "Do penguins   |live"}, // spaces hang over
        {"one\ntwo three", "two three", "one\ntwo three"},
        {"a\n\nb\n", "a", "a\n\nb\n"},
        {"nnnnnnnnn", "nnnn", "nnnn|nnnn|n"}, // no word is cut off
        {"a nnnnnn", "nnnn", "a |nnnn|nn"},
        {"nn-nn", "nn-", "nn-|nn"},
        {"9 - 4 = -5", "9 - 4 = ", "9 - 4 = |-5"},
        {"Do <b>penguins</b> live", "Do <b>penguins</b>", "Do penguins |live"},
    };
    for (const auto& [text, roomFor, seen] : cases) {
        // Aligned to the left, each line takes as much as fits. The half unit keeps rounding from
        // pushing out a text that is exactly as wide as its room.
        const TextLayout layout = LaidOut(text, {.align = {0, 0.5f}}, Width(roomFor) + 0.5f);
        EXPECT_EQ(Seen(text, layout), seen);
        EXPECT_LE(layout.Size().x, Width(roomFor) + 0.5f) << text;
    }
    const std::string_view even = "Do penguins live at the North Pole?"; // in the middle
    // Centred text, the default, is broken into lines of similar length: still three, but "live"
    // moves down although the first line has room for it.
    EXPECT_EQ(Seen(even, LaidOut(even, {}, Width("Do penguins live"))), "Do penguins |live at the |North Pole?");
    EXPECT_EQ(LaidOut("a\n\nb\n").LineCount(), 4);
    EXPECT_EQ(LaidOut("").LineCount(), 1);

    const std::string_view chinese = "明天会下雨吗。";
    EXPECT_EQ(LaidOut(chinese, {}, Width("明天会") + 1).LineCount(), 3);
    // Six characters would fit, but the full stop would then begin the second line, so the sixth
    // character goes down with it.
    EXPECT_EQ(LaidOut(chinese, {}, Width("明天会下雨吗") + 1).Characters()[5].line, 1)
        << "no line begins with a full stop";
}

TEST(Text, ShrinksToFit)
{
    const TextStyle style{.size = 40};
    const struct {
        const char* text;
        glm::vec2 room;
        int lines;
    } cases[] = {
        {"Do penguins live at the North Pole?", {300, 100}, 2},
        {"Options", {60, 100}, 1}, // no word is cut for it
        {"Options", {0, 20}, 1},
    };
    for (const auto& [text, room, lines] : cases) {
        TextLayout layout;
        layout.SetToFit(text, style, room);
        EXPECT_LT(layout.Style().size, style.size) << text;
        EXPECT_LE(layout.Size().y, room.y);
        EXPECT_TRUE(room.x == 0 || layout.Size().x <= room.x);
        EXPECT_EQ(layout.LineCount(), lines) << text;
        // The same layout is used again and must start from the style's 40, not from the size it
        // had shrunk to.
        layout.SetToFit(text, style, {1000, 100});
        EXPECT_EQ(layout.Style().size, style.size) << text;
    }
}

TEST(Text, ObeysTagsAndCountsOnlyWhatIsSeen)
{
    const TextStyle plain;
    // A look is a stretch of characters with the same appearance. Tags may overlap, so the second
    // text has three: italic, italic and bold, then bold alone. Unknown tags and impossible values
    // stay visible as text, while a closing tag without its opening one is swallowed.
    const struct {
        const char *text, *seen;
        std::size_t looks;
    } cases[] = {
        {"7 + 5 = <b><color=#3C6FD0>12</color></b>!", "7 + 5 = 12!", 3},
        {"<i>a<b>b</i>c</b>", "abc", 3},
        {"<size=40>a</size><size=150%>b</size><font=\"Hand\">c</font>", "abc", 3},
        {"1 < 2 > 0 <x> </y> <color=red> <size=0> <b=1>", "1 < 2 > 0 <x> </y> <color=red> <size=0> <b=1>", 1},
        {"a</b>b<u>", "ab", 1},
    };
    for (const auto& [text, seen, looks] : cases) {
        const TextLayout layout = LaidOut(text);
        EXPECT_EQ(Seen(text, layout), seen);
        EXPECT_EQ(layout.Looks().size(), looks) << text;
        EXPECT_EQ(layout.WrittenCount(), static_cast<int>(std::string_view(text).size()));
        EXPECT_EQ(Seen(text, LaidOut(text, {.rich = false})), text);
    }
    const TextLayout::Look answer = LaidOut(cases[0].text).Looks()[1];
    EXPECT_EQ(answer.colour, Colour(0x3C6FD0));
    EXPECT_GT(answer.weight, plain.weight);
    EXPECT_FLOAT_EQ(LaidOut("<size=150%>b").Looks()[0].size, plain.size * 1.5f);
}

TEST(Text, KnowsWhereEachCharacterIs)
{
    // The opening tag takes bytes 8 to 22, the digits 23 and 24, and the closing tag begins at 25.
    const std::string_view text = "7 + 5 = <color=#3C6FD0>12</color>";
    const TextLayout layout = LaidOut(text, {.align = {0, 0.5f}});
    const auto& characters = layout.Characters();
    ASSERT_EQ(characters.size(), 10u);
    EXPECT_FLOAT_EQ(characters[0].position.x, 0);
    for (std::size_t i = 1; i < characters.size(); ++i)
        EXPECT_NEAR(characters[i].position.x, characters[i - 1].position.x + characters[i - 1].width, 0.01f) << i;
    // From any part of the tag before the answer to any part of the one behind.
    EXPECT_EQ(layout.PlaceOfWritten(22), characters[8].position);
    EXPECT_NEAR(layout.PlaceOfWritten(25).x, characters[9].position.x + characters[9].width, 0.01f);

    for (const float align : {0.0f, 0.5f, 1.0f}) {
        const TextLayout two = LaidOut("wide line\nab", {.align = {align, align}});
        // The newline counts as a character: "wide line" fills 0 to 8, the newline is 9, so 10 is
        // the "a".
        const TextLayout::Character &first = two.Characters().front(), &last = two.Characters()[10];
        EXPECT_NEAR(first.position.x, -two.Size().x * align, 0.01f);
        EXPECT_NEAR(last.position.x, -Width("ab") * align, 0.01f);
        EXPECT_NEAR(first.position.y - last.position.y, two.Size().y / 2, 0.01f);
        // Positions lie on the baseline and y grows upwards, so 0.35 of the size leads to about
        // half the height of a capital. With align 0 the text stands above the origin, with 1
        // below it.
        const float middle = (first.position.y + last.position.y) / 2 + 0.35f * two.Style().size; // of the capitals
        EXPECT_NEAR(middle, two.Size().y * (0.5f - align), 0.01f);
    }
}

TEST(Text, FindsOtherFontsForWhatItsOwnLacks)
{
    const Complaints complaints;
    const TextLayout names = LaidOut("Mia 美咲 さくら 지우 Иван 🍎");
    for (const TextLayout::Letter& letter : names.Letters())
        EXPECT_NE(letter.shape, 0u); // the box of a missing letter
    EXPECT_TRUE(complaints.empty());
    EXPECT_GT(Width("Mia", {.font = "no such font"}), 0);
    EXPECT_EQ(complaints.size(), 1u);
    EXPECT_EQ(LaidOut("a\xFFz").Characters().size(), 3u); // damaged text is still shown
}

// Turkish has letters that the children's hand lacks, but for their marks.
TEST(Text, SetsMarksOntoLettersThatAFontLacks)
{
    const TextStyle hand{.font = "Hand"};
    for (const auto& [letter, plain] : {std::pair{"ş", "s"}, {"ğ", "g"}, {"İ", "I"}, {"Ş", "S"}}) {
        const TextLayout layout = LaidOut(letter, hand);
        EXPECT_EQ(layout.Looks()[0].font, &Font::Get("Hand")) << letter;
        // The letter is set as its plain form and a mark, two shapes in all, and the mark adds
        // nothing to the width.
        EXPECT_FLOAT_EQ(layout.Size().x, Width(plain, hand)) << letter;
        EXPECT_EQ(layout.Letters().size(), 2U) << letter;
    }
}

/*
 * Feeds drawn strokes to DrawnMark and checks whether it sees a tick, a cross or nothing in them.
 * The tables hold ideal corner points, a Hand turns them into strokes of a given size and frame
 * rate, and Read turns the two confidences of the mark into one reading. Judge does this for whole
 * tables and counts the hits in a Score. The later tests put several drawings into one mark, with
 * a Rest between them, to see that a failed try doesn't spoil the next one.
 */
#include "minigames/marking/DrawnMark.h"

#include "tests/minigames/Hand.h"

#include <gtest/gtest.h>

#include <string>

namespace {

struct Drawing {
    std::string name;
    // One entry for each time the finger goes down, in the order of drawing. Order and direction
    // matter, because the mark is read again after every stroke. Values may lie outside 0 to 1
    // where a line overshoots.
    std::vector<Hand::Stroke> strokes; // shares of its size, y up
};

// Each of these dips to one corner and rises again, in one stroke or in two. Those named by
// degrees have roughly that angle between their arms: in the first of them one arm points to 143
// degrees and the other to 44, which leaves 99. The wide V among the scribbles has about 134 and
// must not be a tick, so the limit has to lie between them.
const Drawing Ticks[] = {
    {"as taught", {{{0, 0.45}, {0.3, 0}, {1, 1}}}},
    {"flat start", {{{0, 0.2}, {0.3, 0}, {1, 0.8}}}},
    {"slanted", {{{0, 0.4}, {0.4, 0}, {1.2, 0.8}}}},
    {"upright", {{{0, 0.5}, {0.2, 0}, {0.5, 1.2}}}},
    {"narrow", {{{0, 0.7}, {0.15, 0}, {0.4, 1.1}}}},
    {"wide", {{{0, 0.45}, {0.4, 0}, {1.2, 0.7}}}},
    {"long tail", {{{0, 0.3}, {0.2, 0}, {1.6, 1.3}}}},
    {"short start", {{{0, 0.18}, {0.13, 0}, {0.9, 1}}}},
    {"left-handed", {{{1, 0.45}, {0.7, 0}, {0, 1}}}},
    {"left-handed, leaning", {{{0, 0.6}, {0.5, 0}, {0.8, 1}}}},
    {"from the top", {{{1, 1}, {0.3, 0}, {0, 0.45}}}},
    {"flick at the end", {{{0, 0.45}, {0.3, 0}, {1, 1}, {1.1, 0.9}}}},
    {"slip at the start", {{{0.05, 0.35}, {0, 0.45}, {0.3, 0}, {1, 1}}}},
    {"hanging tail", {{{0, 0.4}, {0.3, 0}, {0.7, 0.3}, {1, 1}}}},
    {"bowed tail", {{{0, 0.4}, {0.3, 0}, {0.5, 0.6}, {1.1, 0.9}}}},
    {"round", {{{0, 0.45}, {0.15, 0.08}, {0.4, 0.05}, {1, 1}}}},
    {"like a V", {{{0, 0.9}, {0.4, 0}, {0.8, 1}}}},
    {"two strokes", {{{0, 0.45}, {0.3, 0}}, {{0.3, 0}, {1, 1}}}},
    {"two strokes, apart", {{{0, 0.45}, {0.28, 0.05}}, {{0.34, -0.03}, {1, 1}}}},
    {"two strokes, downwards", {{{0, 0.45}, {0.3, 0}}, {{1, 1}, {0.32, 0.03}}}},
    {"100 degrees", {{{0, 0.3}, {0.4, 0}, {1.1, 0.68}}}},
    {"105 degrees", {{{0, 0.25}, {0.4, 0}, {1.1, 0.72}}}},
    {"108 degrees", {{{0, 0.35}, {0.5, 0}, {1.2, 0.55}}}},
    {"105 degrees, lying", {{{0, 0.45}, {0.5, 0}, {1.3, 0.5}}}},
    {"there and back", {{{0, 0.45}, {0.3, 0}, {1, 1}, {0.33, 0.03}}}},
    {"tail gone over", {{{0, 0.45}, {0.3, 0}, {1, 1}, {0.3, 0.02}, {1, 0.97}}}},
    {"start gone over", {{{0, 0.45}, {0.3, 0}, {0.02, 0.45}, {0.31, 0}, {1, 1}}}},
};

// Some of these begin with a stroke that is also listed alone among the scribbles: "flick up after
// the first line" starts like "line with a flick", and "there and back" like "line there and
// back". Such a stroke must be read as nothing, or the second line would come too late. Others
// have lines that only touch, or stop just short of each other, and still count as crosses.
const Drawing Crosses[] = {
    {"as taught", {{{0, 1}, {1, 0}}, {{1, 1}, {0, 0}}}},
    {"the other way", {{{1, 1}, {0, 0}}, {{0, 1}, {1, 0}}}},
    {"from below", {{{0, 0}, {1, 1}}, {{0, 1}, {1, 0}}}},
    {"left-handed", {{{1, 1}, {0, 0}}, {{1, 0}, {0, 1}}}},
    {"flat", {{{0, 0.6}, {1.2, 0}}, {{1.2, 0.6}, {0, 0}}}},
    {"tall", {{{0, 1.3}, {0.6, 0}}, {{0.6, 1.3}, {0, 0}}}},
    {"leaning", {{{0.2, 1.1}, {0.8, 0}}, {{1.1, 0.8}, {-0.1, 0.3}}}},
    {"upright", {{{0.5, 1}, {0.5, 0}}, {{0, 0.5}, {1, 0.5}}}},
    {"short second line", {{{0, 1}, {1, 0}}, {{0.75, 0.8}, {0.25, 0.2}}}},
    {"off the middle", {{{0, 1}, {1, 0}}, {{0.55, 1.05}, {-0.05, 0.35}}}},
    {"too high", {{{0, 1}, {1, 0}}, {{0.9, 1}, {0.1, 0.5}}}},
    {"curved", {{{0, 1}, {0.6, 0.5}, {1, 0}}, {{1, 1}, {0.4, 0.6}, {0, 0}}}},
    {"bowed", {{{0, 1}, {0.45, 0.65}, {0.9, 0}}, {{1, 1}, {0.45, 0.4}, {0, 0.1}}}},
    {"flick after the first line", {{{0, 1}, {1, 0}, {1.08, 0.08}}, {{1, 1}, {0, 0}}}},
    {"flick at the end", {{{0, 1}, {1, 0}}, {{1, 1}, {0, 0}, {0.05, -0.08}}}},
    {"slip at the start", {{{0.05, 0.9}, {0, 1}, {1, 0}}, {{1, 1}, {0, 0}}}},
    {"one stroke", {{{0, 1}, {1, 0}, {1, 1}, {0, 0}}}},
    {"one stroke, below", {{{0, 1}, {1, 0}, {0, 0}, {1, 1}}}},
    {"one stroke, from the right", {{{1, 1}, {0, 0}, {0, 1}, {1, 0}}}},
    {"one stroke, like a fish", {{{0, 0.9}, {0.9, 0}, {1.1, 0.5}, {0.9, 1}, {0, 0}}}},
    {"flick up after the first line", {{{0, 1}, {1, 0}, {1.1, 0.12}}, {{1, 1}, {0, 0}}}},
    {"flick up after the first line, from the right", {{{1, 1}, {0, 0}, {-0.05, 0.2}}, {{0, 1}, {1, 0}}}},
    {"schoolbook x",
     {{{0, 1}, {0.35, 0.85}, {0.5, 0.5}, {0.35, 0.15}, {0, 0}},
      {{1, 1}, {0.65, 0.85}, {0.5, 0.5}, {0.65, 0.15}, {1, 0}}}},
    {"schoolbook x that overlaps",
     {{{0, 1}, {0.35, 0.85}, {0.5, 0.5}, {0.35, 0.15}, {0, 0}},
      {{0.9, 1}, {0.55, 0.85}, {0.4, 0.5}, {0.55, 0.15}, {0.9, 0}}}},
    {"schoolbook x, apart",
     {{{0, 1}, {0.35, 0.85}, {0.5, 0.5}, {0.35, 0.15}, {0, 0}},
      {{1.05, 1}, {0.7, 0.85}, {0.55, 0.5}, {0.7, 0.15}, {1.05, 0}}}},
    {"two angles", {{{0, 1}, {0.5, 0.5}, {0, 0}}, {{1, 1}, {0.5, 0.5}, {1, 0}}}},
    {"second line ends at the first", {{{0, 1}, {1, 0}}, {{1, 1}, {0.5, 0.5}}}},
    {"second line ends before the first", {{{0, 1}, {1, 0}}, {{1, 1}, {0.55, 0.54}}}},
    {"second line begins at the first", {{{0, 1}, {1, 0}}, {{0.5, 0.5}, {0, 0}}}},
    {"first line ends at the second", {{{0, 1}, {0.5, 0.5}}, {{1, 1}, {0, 0}}}},
    {"there and back", {{{0, 1}, {1, 0}, {0.04, 1}}, {{1, 1}, {0, 0}, {0.97, 1}}}},
    {"gone over", {{{0, 1}, {1, 0}, {0.04, 1}, {1, 0.03}}, {{1, 1}, {0, 0}, {0.97, 1}, {0, 0.04}}}},
    {"second line there and back", {{{0, 1}, {1, 0}}, {{1, 1}, {0, 0}, {0.97, 1}}}},
};

// Drawings that must give no reading after any of their strokes. Many are near to a mark: the roof
// is a tick upside down, the wide V a tick opened too far, and the star and the 8 cross themselves
// in one stroke as some of the crosses do. Whoever loosens a limit for ticks or crosses will see
// it here first.
const Drawing Scribbles[] = {
    {"line", {{{0, 0}, {1, 1}}}},
    {"flat line", {{{0, 0}, {1, 0}}}},
    {"two lines", {{{0, 1}, {0.1, 0}}, {{0.5, 1}, {0.5, 0}}}},
    {"roof", {{{0, 0}, {0.5, 1}, {1, 0}}}},
    {"arc", {{{0, 0.2}, {0.3, 0.7}, {0.7, 0.7}, {1, 0.2}}}},
    {"there and back", {{{0, 0.5}, {1, 0.5}, {0, 0.5}, {1, 0.55}}}},
    {"zigzag", {{{0, 0}, {0.2, 1}, {0.4, 0}, {0.6, 1}, {0.8, 0}, {1, 1}}}},
    {"zigzag downwards", {{{0, 1}, {1, 0.8}, {0, 0.6}, {1, 0.4}, {0, 0.2}, {1, 0}}}},
    {"hatching", {{{0, 0.2}, {0.3, 1}, {0.1, 0}, {0.6, 1}, {0.3, 0}, {0.9, 1}, {0.6, 0}, {1, 0.8}}}},
    {"circle", {{{0.5, 1}, {0, 0.9}, {0, 0.1}, {0.5, 0}, {1, 0.1}, {1, 0.9}, {0.5, 1}}}},
    {"circle that overlaps",
     {{{0.5, 1}, {0.05, 0.75}, {0, 0.3}, {0.5, 0}, {1, 0.2}, {0.95, 0.8}, {0.4, 1.05}, {0.2, 0.9}}}},
    {"two rounds",
     {{{0.5, 1}, {0, 0.5}, {0.5, 0}, {1, 0.5}, {0.5, 1}, {0.1, 0.5}, {0.5, 0.1}, {0.9, 0.5}, {0.6, 0.95}}}},
    {"spiral",
     {{{0.5, 0.5}, {0.6, 0.6}, {0.7, 0.5}, {0.5, 0.3}, {0.2, 0.5}, {0.5, 0.9}, {1, 0.5}, {0.5, 0}, {0, 0.4}}}},
    {"two circles",
     {{{0.3, 1}, {0, 0.5}, {0.3, 0}, {0.6, 0.5}, {0.3, 1}}, {{0.9, 1}, {0.6, 0.5}, {0.9, 0}, {1.2, 0.5}, {0.9, 1}}}},
    {"waves", {{{0, 0.5}, {0.15, 0.8}, {0.3, 0.5}, {0.45, 0.2}, {0.6, 0.5}, {0.75, 0.8}, {0.9, 0.5}, {1, 0.2}}}},
    {"loops",
     {{{0, 0.3},
       {0.4, 0.6},
       {0.3, 1},
       {0.1, 0.7},
       {0.4, 0.2},
       {0.8, 0.6},
       {0.7, 1},
       {0.5, 0.7},
       {0.8, 0.2},
       {1.1, 0.5}}}},
    {"cloud", {{{0, 0.3}, {0.1, 0.7}, {0.3, 0.6}, {0.4, 1}, {0.7, 0.7}, {0.9, 0.8}, {1, 0.3}, {0.5, 0.1}, {0, 0.3}}}},
    {"square", {{{0, 1}, {0, 0}, {1, 0}, {1, 1}, {0, 1}}}},
    {"triangle", {{{0.5, 1}, {0, 0}, {1, 0}, {0.5, 1}}}},
    {"star", {{{0, 0}, {0.5, 1}, {1, 0}, {0, 0.65}, {1, 0.65}, {0, 0}}}},
    {"heart", {{{0.5, 0.7}, {0.25, 1}, {0, 0.7}, {0.5, 0}, {1, 0.7}, {0.75, 1}, {0.5, 0.7}}}},
    {"M", {{{0, 0}, {0.2, 1}, {0.5, 0.2}, {0.8, 1}, {1, 0}}}},
    {"W", {{{0, 1}, {0.25, 0}, {0.5, 0.8}, {0.75, 0}, {1, 1}}}},
    {"N", {{{0, 0}, {0, 1}, {1, 0}, {1, 1}}}},
    {"S", {{{0.9, 0.9}, {0.5, 1}, {0.1, 0.8}, {0.5, 0.5}, {0.9, 0.2}, {0.5, 0}, {0.1, 0.1}}}},
    {"Z", {{{0, 1}, {1, 1}, {0, 0}, {1, 0}}}},
    {"line with a flick", {{{0, 1}, {1, 0}, {1.1, 0.12}}}},
    {"line there and back", {{{0, 1}, {1, 0}, {0.04, 1}}}},
    {"upright line there and back", {{{0, 1}, {0, 0}, {0.05, 1}}}},
    {"wide V", {{{0, 0.3}, {0.7, 0}, {1.4, 0.3}}}},
    {"equals", {{{0, 0.4}, {1, 0.4}}, {{0, 0}, {1, 0}}}},
    {"brackets", {{{0.2, 1}, {0, 0.5}, {0.2, 0}}, {{0.8, 1}, {1, 0.5}, {0.8, 0}}}},
    {"8", {{{0.5, 0.5}, {0.9, 0.8}, {0.5, 1}, {0.1, 0.8}, {0.5, 0.5}, {0.9, 0.2}, {0.5, 0}, {0.1, 0.2}, {0.5, 0.5}}}},
};

enum class Reading { Nothing, Tick, Cross };

// The cross is asked first and needs far less confidence, so it wins when both are high enough.
// With 0.2 for incorrect and 0.9 for correct this is a Cross, with 0.1 and 0.9 a Tick, and with
// 0.1 and 0.8 Nothing.
Reading Read(const DrawnMark& mark)
{
    return mark.GetIncorrectConfidence() >= 0.15f ? Reading::Cross
        : mark.GetCorrectConfidence() >= 0.85f    ? Reading::Tick
                                                  : Reading::Nothing;
}

// How many of the drawings are read as what they are by everybody from the tiny and fast to the large and careful. A
// mark that is read before its last stroke is read wrongly.
struct Score {
    int right = 0, all = 0;
    // Names and sizes of the drawings that were misread, for the message of a failed check.
    std::string wrong;
};

// Tries each drawing in three sizes with three hands, which makes nine tries, and adds them to the
// score without clearing it. So ticks and crosses can share one Score.
void Judge(std::span<const Drawing> drawings, Reading expected, int framesASecond, Score& score)
{
    for (const Drawing& drawing : drawings)
        for (const float size : {22.0f, 45.0f, 80.0f})
            for (const Hand hand : {Hand{size, 0.1f, 0.3f}, Hand{size, 0.3f, 0.2f}, Hand{size, 0.45f, 0.12f}}) {
                // Each try gets a mark of its own, so that no stroke of the try before has a say.
                DrawnMark mark;
                Reading reading = Reading::Nothing;
                for (const Hand::Stroke& way : drawing.strokes) {
                    // The first reading is final, and later strokes are not drawn any more. If the
                    // first line of a cross is taken for a tick, the try ends there and counts as
                    // wrong. For a scribble, whose expected reading is Nothing, any reading at all
                    // is an error.
                    if (reading != Reading::Nothing)
                        break;
                    mark.AddStroke(hand.Draw(way, framesASecond));
                    reading = Read(mark);
                }
                ++score.all;
                if (reading == expected)
                    ++score.right;
                else
                    score.wrong += drawing.name + " (" + std::to_string(static_cast<int>(size)) + "), ";
            }
}

} // namespace

TEST(DrawnMark, IsReadAsItsHandMeantIt)
{
    for (const int framesASecond : {120, 60, 30}) {
        // Seeding again for each frame rate lets all three start from the same random numbers, so
        // a failure can be repeated.
        Random::Seed(1);
        Score marks, scribbles;
        Judge(Ticks, Reading::Tick, framesASecond, marks);
        Judge(Crosses, Reading::Cross, framesASecond, marks);
        Judge(Scribbles, Reading::Nothing, framesASecond, scribbles);
        // 27 ticks and 33 crosses with nine tries each make 540. 98 percent of that is 529.2, so
        // at least 530 must be right and ten may fail.
        EXPECT_GE(marks.right, 0.98 * marks.all) << framesASecond << " frames a second: " << marks.wrong;
        // No share of errors is allowed here: a scribble that is taken for an answer would mark a
        // question that the player has not answered.
        EXPECT_EQ(scribbles.right, scribbles.all) << framesASecond << " frames a second: " << scribbles.wrong;
    }
}

// Who has scribbled can still mark the answer. A single line is another matter: it may be the first of a cross.
TEST(DrawnMark, CountsOverAScribble)
{
    const Hand hand{60, 0.2f, 0.2f};
    for (const Drawing& scribble : Scribbles) {
        // Drawings whose first stroke has fewer than five points are left out, such as the lines,
        // the roof and the N with its four. The square with its five is in.
        if (scribble.strokes.front().size() < 5)
            continue;
        for (const Reading expected : {Reading::Tick, Reading::Cross}) {
            DrawnMark mark;
            const auto draw = [&](const Drawing& drawing) {
                // Strokes are added only as long as nothing has been read, as in Judge. The check
                // stands inside the loop because a reading can come between two strokes of the
                // same drawing.
                for (const Hand::Stroke& way : drawing.strokes)
                    if (Read(mark) == Reading::Nothing)
                        mark.AddStroke(hand.Draw(way, 60));
            };
            draw(scribble);
            // Scribble and mark go into the same DrawnMark, with only this call to part them. The
            // old strokes must not keep the new ones from being read.
            mark.Rest();
            draw(expected == Reading::Tick ? Ticks[0] : Crosses[0]);
            EXPECT_EQ(Read(mark), expected) << scribble.name;
        }
    }
}

TEST(DrawnMark, IsATickWhenItIsDrawnAgain)
{
    Random::Seed(1);
    // First tries that should not count as a tick, each in a single stroke, so that front() below
    // is the whole drawing. The arms alone are the hard ones: they are straight lines, and the
    // tick that follows must not be taken for the second line of a cross.
    const Drawing misread[] = {{"too wide", {{{0, 0.3}, {0.7, 0}, {1.4, 0.3}}}},
                               {"first arm alone", {{{0, 0.45}, {0.3, 0}}}},
                               {"second arm alone", {{{0.3, 0}, {1, 1}}}},
                               {"roof", {{{0, 0}, {0.5, 1}, {1, 0}}}},
                               {"arc", {{{0, 0.2}, {0.3, 0.7}, {0.7, 0.7}, {1, 0.2}}}}};
    int right = 0, all = 0;
    std::string wrong;
    for (const Drawing& first : misread)
        for (const Drawing& tick : Ticks) {
            // Only the first stroke of the tick is drawn below, which would be half a tick for
            // those made of two strokes.
            if (tick.strokes.size() > 1)
                continue;
            const Hand hand{60, 0.2f, 0.2f};
            DrawnMark mark;
            mark.AddStroke(hand.Draw(first.strokes.front(), 60));
            mark.Rest();
            mark.AddStroke(hand.Draw(tick.strokes.front(), 60));
            ++all;
            if (Read(mark) == Reading::Tick)
                ++right;
            else
                wrong += first.name + ", " + tick.name + "; ";
        }
    // Five first tries with 24 ticks of one stroke each make 120 pairs. 97 percent of that is
    // 116.4, so at least 117 must be right.
    EXPECT_GE(right, 0.97 * all) << wrong;
}

TEST(DrawnMark, IsACrossHoweverSlender)
{
    Random::Seed(1);
    const Hand hand{60, 0.2f, 0.2f};
    DrawnMark mark;
    // Both lines are 1.2 high and lean by only 0.24 to either side, about 11 degrees from upright,
    // so they meet at about 23 degrees. They cross at (0.16, 0.4), well below the middle.
    mark.AddStroke(hand.Draw({{0, 1.2}, {0.24, 0}}, 60));
    mark.AddStroke(hand.Draw({{0.32, 1.2}, {0.08, 0}}, 60));
    EXPECT_EQ(Read(mark), Reading::Cross);
}

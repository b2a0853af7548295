/*
 * Checks how an Accessor steps through a list: to the end, then round all of it, round its last
 * few, or staying on the last. Letters stands in for a list, so that fifteen steps read as one
 * word.
 */
#include "toolkit/extras/Accessor.h"

#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace {

class Letters : public Accessor<Letters, char> {
public:
    void Set(const std::string& letters, bool loop, int loopLastX)
    {
        SetList({letters.begin(), letters.end()});
        m_loop = loop;
        m_loopLastX = loopLastX;
        m_clamp = true;
    }

private:
    std::string SetIndexSaveKey() const override { return "letters_read"; }
};

} // namespace

TEST(Accessor, GoesOnAfterTheLastOneInItsWay)
{
    const World world;
    Letters& letters = *Letters::Instance();
    const struct {
        const char* letters;
        bool loop;
        int loopLastX;
        const char* read; // 15 of them
    } cases[] = {
        {"abcdefghij", true, -1, "abcdefghijabcde"},
        {"abcdefghij", true, 3, "abcdefghijhijhi"},
        {"abc", false, -1, "abccccccccccccc"},
        {"ab", true, 5, "abaaaabaaaabaaa"}, // before the first is the first
    };
    for (const auto& [list, loop, loopLastX, expected] : cases) {
        letters.Set(list, loop, loopLastX);
        // The instance is shared by the rows, so each has to start from the front.
        letters.SetIndex(0);
        std::string read;
        for (int i = 0; i < 15; ++i, letters.IncrementIndex())
            read += letters.GetCurrent();
        EXPECT_EQ(read, expected);
    }
    letters.Set("", true, -1);
    EXPECT_EQ(letters.GetCurrent(), '\0');
    EXPECT_EQ(letters.GetRandom(), '\0');
}

/*
 * Sends pictures through encoding and decoding, then hands the decoder damaged or hostile data. A
 * refused file must give an empty picture, mostly checked together with a reason in words. Small
 * files that announce something huge must not cost memory or time.
 */
#include "engine/drawing/Picture.h"

#include "engine/storage/Files.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <sys/resource.h>

TEST(Picture, ComesBackFromItsFileOrSaysWhyNot)
{
    const TempFolder folder;
    Picture picture({3, 2});
    // Four bytes a pixel make 24 bytes for 3 by 2, so the highest value is 230 and still fits into
    // a byte.
    for (std::size_t i = 0; i < picture.pixels.size(); ++i)
        picture.pixels[i] = static_cast<std::uint8_t>(i * 10);
    ASSERT_TRUE(picture.SavePng(folder / "Small.png"));
    const std::string file = Files::Read(folder / "Small.png").value();
    EXPECT_EQ(Picture::Decode(file).size, picture.size);
    EXPECT_EQ(Picture::Decode(file).pixels, picture.pixels);

    std::string huge = file;
    // A PNG has its width at byte 16, after the signature, length and name of the first chunk. It
    // becomes 16777215 here.
    huge.replace(16, 4, std::string("\x00\xFF\xFF\xFF", 4)); // the width
    for (const std::string& broken : {std::string(), std::string("<html>"), file.substr(0, 60), huge}) {
        std::string problem;
        EXPECT_TRUE(Picture::Decode(broken, &problem).IsEmpty());
        EXPECT_FALSE(problem.empty());
    }
}

TEST(Picture, WithEndlessWordsTakesNoMoreMemory)
{
    const auto peak = [] {
        rusage usage{};
        getrusage(RUSAGE_SELF, &usage);
        // Linux gives the peak in kilobytes. It never falls, so the difference below shows just
        // what decoding added.
        return usage.ru_maxrss / 1024; // megabytes
    };
    const long before = peak();
    // After the size of the picture a text of two gigabytes begins.
    const std::string file(
        "\x89PNG\r\n\x1A\n\0\0\0\rIHDR\0\0\0\x10\0\0\0\x10\x08\x02\0\0\0\x90\x91h6\x7F\xFF\xFF\xF0tEXtk", 42);
    EXPECT_TRUE(Picture::Decode(file).IsEmpty());
    EXPECT_LT(peak() - before, 100);
}

TEST(Picture, IsReadFromAJpegUnlessThatIsCutOffOrHasTooManyScans)
{
    for (const char* const name : {"tests/engine/Dusk.jpg", "tests/engine/DuskInSteps.jpg"}) {
        const std::string file = *Files::Read(name);
        std::string problem;
        const Picture dusk = Picture::Decode(file, &problem);
        ASSERT_EQ(dusk.size, glm::ivec2(48, 48)) << problem;
        EXPECT_GT(dusk.pixels.front(), 150) << "red above";
        EXPECT_GT(dusk.pixels[dusk.pixels.size() - 2], 150) << "blue below";
        EXPECT_EQ(dusk.pixels.back(), 255);

        EXPECT_TRUE(Picture::Decode(file.substr(0, file.size() * 3 / 4), &problem).IsEmpty());
        EXPECT_EQ(problem, "Premature end of JPEG file");
    }
    std::string slow = *Files::Read("tests/engine/DuskInSteps.jpg");
    const std::size_t lastScan = slow.rfind("\xFF\xDA");
    const std::string scan = slow.substr(lastScan, slow.size() - 2 - lastScan);
    // Each copy goes in front of the last scan, so the two bytes that end the file stay last.
    for (int i = 0; i < 100; ++i)
        slow.insert(lastScan, scan);
    std::string problem;
    EXPECT_TRUE(Picture::Decode(slow, &problem).IsEmpty());
    EXPECT_EQ(problem, "too many scans");
}

#include "engine/drawing/Picture.h"

#include "engine/storage/Files.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

TEST(Picture, ComesBackFromItsFileOrSaysWhyNot)
{
    const TempFolder folder;
    Picture picture({3, 2});
    for (std::size_t i = 0; i < picture.pixels.size(); ++i)
        picture.pixels[i] = static_cast<std::uint8_t>(i * 10);
    ASSERT_TRUE(picture.SavePng(folder / "Small.png"));
    const std::string file = Files::Read(folder / "Small.png").value();
    EXPECT_EQ(Picture::Decode(file).size, picture.size);
    EXPECT_EQ(Picture::Decode(file).pixels, picture.pixels);

    std::string huge = file;
    huge.replace(16, 4, std::string("\x00\xFF\xFF\xFF", 4)); // the width
    for (const std::string& broken : {std::string(), std::string("<html>"), file.substr(0, 60), huge}) {
        std::string problem;
        EXPECT_TRUE(Picture::Decode(broken, &problem).IsEmpty());
        EXPECT_FALSE(problem.empty());
    }
}

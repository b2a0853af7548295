#include "boot/WebImage.h"

#include "engine/drawing/Picture.h"
#include "engine/Engine.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "platform/Http.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "tests/TempFolder.h"

#include <gmock/gmock.h>

#include <chrono>
#include <filesystem>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Widgets that want pictures from a server that counts who asks.
class WebImages : public testing::Test {
protected:
    WebImages()
    {
        Time::Reset(true);
        WebImage::ClearCache();
        Files::UseFolder(folder / "");
        Picture(glm::ivec2(2, 3)).SavePng(folder / "picture.png");
        page.body = *Files::Read(folder / "picture.png");
        Http::SetStandIn([this](const HttpRequest&) {
            ++downloads;
            return page;
        });
    }
    ~WebImages() override { Http::SetStandIn(nullptr); }

    WebImage::Callbacks Widget(const std::string& name)
    {
        // The name is captured by value because the callbacks run long after this function has
        // returned.
        return {.success =
                    [this, name](const WebImage::ServerImage& image) {
                        heard.push_back(name + (image.isCached ? " at once" : ""));
                        EXPECT_EQ(image.picture->size, glm::ivec2(2, 3));
                        // Holding the picture here keeps it alive, so tests set shown to null when
                        // they want it to be gone from memory.
                        shown = image.picture;
                    },
                .failed = [this, name](const std::string&) { heard.push_back(name + " failed"); }};
    }

    std::vector<std::string> Hear(int frames = 4)
    {
        Pass(frames / 60.0);
        return std::exchange(heard, {});
    }

    Complaints complaints;
    TempFolder folder;
    World world;
    HttpResponse page{.code = 200};
    int downloads = 0;
    std::vector<std::string> heard;
    std::shared_ptr<const Picture> shown;
};

} // namespace

TEST_F(WebImages, AreFetchedOnceForAllAndKeptForAWhile)
{
    WebImage::Request("https://a/1", Widget("one"), "x");
    WebImage::Request("https://a/1", Widget("two"), "x");
    EXPECT_THAT(heard, IsEmpty());
    // Both are served by one download: the count further down is still 1.
    EXPECT_THAT(Hear(), ElementsAre("one", "two"));
    WebImage::Request("https://a/1", Widget("three"), "x");
    EXPECT_THAT(heard, ElementsAre("three at once"));
    heard.clear();

    // With the picture let go, the next answer takes some frames and is not marked as cached, yet
    // nothing is downloaded: it comes from the file.
    shown = nullptr;
    Time::Advance(4300);
    WebImage::Request("https://a/1", Widget("from disk"), "x");
    EXPECT_THAT(Hear(), ElementsAre("from disk"));
    EXPECT_EQ(downloads, 1);
    shown = nullptr;
    // Now 4320 seconds have passed since the download, and the file is too old. Reading it 20
    // seconds ago has not made it any younger.
    Time::Advance(20);
    WebImage::Request("https://a/1", Widget("anew"), "x");
    EXPECT_THAT(Hear(), ElementsAre("anew"));
    EXPECT_EQ(downloads, 2);
}

TEST_F(WebImages, FromATurnedClockAreFetchedAnew)
{
    const std::string address = "https://a/tomorrow";
    WebImage::Request(address, Widget("one"), "x");
    EXPECT_THAT(Hear(), ElementsAre("one"));
    shown = nullptr;
    const auto file = Files::CacheFolder() / ("CACHE" + std::to_string(WebImage::GetHashCodeInt64(address)));
    // A file dated a day ahead would seem fresh for a day too long, so it counts as out of date
    // and is fetched again.
    std::filesystem::last_write_time(file, std::filesystem::last_write_time(file) + std::chrono::hours(24));
    WebImage::Request(address, Widget("two"), "x");
    EXPECT_THAT(Hear(), ElementsAre("two"));
    EXPECT_EQ(downloads, 2);
}

TEST_F(WebImages, OneWhoCancelsOrFailsKeepsThemFromNobodyElse)
{
    const auto breakDown = [&heard = heard](const WebImage::ServerImage&) {
        heard.push_back("broken");
        throw std::runtime_error("no room");
    };
    // All three wait for the same address. The first throws, the second is cancelled by its tag,
    // and the third must still get its picture.
    WebImage::Request("https://a/2", {.success = breakDown}, "x");
    WebImage::Request("https://a/2", Widget("gone"), "shop");
    WebImage::Request("https://a/2", Widget("here"), "offer");
    WebImage::CancelRequest("shop");
    EXPECT_THAT(Hear(), ElementsAre("broken", "here"));
    EXPECT_THAT(complaints, ElementsAre("FinaliseTexture Error in success callback (x): no room"));
}

TEST_F(WebImages, WhatIsNoPictureIsToldToAllAndNotKept)
{
    const std::string picture = std::exchange(page.body, "<html>");
    WebImage::Request("https://a/3", Widget("one"), "x");
    WebImage::Request("https://a/3", Widget("two"), "y");
    // The code is 200, but the body cannot be read as a picture. Each one waiting is told once,
    // and the same address works as soon as the body is right.
    EXPECT_THAT(Hear(), ElementsAre("one failed", "two failed"));
    page.body = picture;
    WebImage::Request("https://a/3", Widget("three"), "x");
    EXPECT_THAT(Hear(), ElementsAre("three"));
    page.error = "timeout";
    // Asks for the same address from inside its own failure. This has to start a new download and
    // not join the one that is just ending.
    const auto askAgain = [this](const std::string&) {
        page.error.clear();
        WebImage::Request("https://a/4", Widget("four"), "x");
    };
    WebImage::Request("https://a/4", {.failed = askAgain}, "x");
    EXPECT_THAT(Hear(9), ElementsAre("four"));
}

TEST_F(WebImages, FilesAreReadAFewAFrame)
{
    // Extra slashes at the front lead to the same file but make seven different addresses, so the
    // requests are not merged into one.
    for (int i = 0; i < 7; ++i)
        WebImage::LoadImageFromDisk(std::string(i, '/') + (folder / "picture.png").string(), Widget("file"), "x");
    WebImage::LoadImageFromDisk("file://" + (folder / "none.png").string(), Widget("none"), "x");
    // Of eight requests, five are answered in the first frame and three in the second, a missing
    // file among them.
    EXPECT_EQ(Hear(1).size(), 5u);
    EXPECT_THAT(Hear(1), ElementsAre("file", "file", "none failed"));
}

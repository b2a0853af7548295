#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <csignal>
#include <fstream>
#include <sstream>
#include <string>
#include <sys/wait.h>

// The program as its players start it, from outside.

namespace {

std::string Read(const std::filesystem::path& file)
{
    std::ostringstream content;
    content << std::ifstream(file, std::ios::binary).rdbuf();
    return content.str();
}

struct Outcome {
    int exitCode;
    std::string log, picture;
};

Outcome Play(const std::string& script, const std::string& data = "data")
{
    const TempFolder folder;
    std::ofstream(folder / "script.txt") << script;
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "lectova";
    const int status = std::system(
        ("cd " + (folder / "").string() + " && " + program + " --script script.txt --data " + data + " > log.txt 2>&1")
            .c_str());
    return {WEXITSTATUS(status), Read(folder / "log.txt"), Read(folder / "seen.png")};
}

} // namespace

TEST(Program, TheSameScriptIsTheSameRun)
{
    const std::string script = "wait Accept\ntap Accept\nwait HomeScreen\npass 3.7\ntap Play\nwait GameScreen\npass "
                               "2.3\npicture seen.png\nquit\n";
    const Outcome first = Play(script), second = Play(script);
    EXPECT_EQ(first.exitCode, 0) << first.log;
    EXPECT_FALSE(first.picture.empty());
    EXPECT_EQ(first.log, second.log);
    EXPECT_TRUE(first.picture == second.picture);
}

TEST(Program, AScriptThatDoesNotComeTrueFails)
{
    const Outcome impossible = Play("wait HomeScreen\ntap Nobody\n");
    EXPECT_EQ(impossible.exitCode, 1);
    EXPECT_NE(impossible.log.find("line 2: tap Nobody\nthere is no active \"Nobody\"\nOn screen instead:"),
              std::string::npos)
        << impossible.log;
    EXPECT_NE(impossible.log.find("Play"), std::string::npos);

    const Outcome wrong = Play("wait HomeScreen\nquit\nsing loudly\n");
    EXPECT_EQ(wrong.exitCode, 1);
    EXPECT_NE(wrong.log.find("script.txt:3: not understood: sing loudly"), std::string::npos) << wrong.log;
}

TEST(Program, KnowsThePlayerAgainThoughItWasKilled)
{
    const TempFolder player;
    const std::string data = player / "data";
    EXPECT_EQ(Play("wait HomeScreen\nfocus off\nkill\n", data).exitCode, 128 + SIGKILL);
    const Outcome second = Play("wait HomeScreen\nsaved BUCKET_USE_STATS stats_boot_count 2\n", data);
    EXPECT_EQ(second.exitCode, 0) << second.log;
    const Outcome third = Play("wait HomeScreen\nsaved BUCKET_USE_STATS stats_boot_count 2\n", data);
    EXPECT_NE(third.log.find("it is \"3\""), std::string::npos) << third.log;
}

TEST(Program, CoinsOutliveItsEnd)
{
    const TempFolder player;
    std::ofstream(player / "remote_config.json")
        << R"({ "CoreSettings": { "socialFollow": { "showOnBoot": 1, "rewardAmount": 250 } } })";
    const Outcome first = Play("wait Accept\ntap Accept\nwait Follow(Clone)\npass 1\ntap Follow(Clone)\npass 0.5\n"
                               "focus off\npass 2\nfocus on\ngone FollowUs-Popup(Clone)\ntext 250\nkill\n",
                               player / "");
    EXPECT_EQ(first.exitCode, 128 + SIGKILL) << first.log;
    const Outcome second = Play("wait HomeScreen\ntext 250\n", player / "");
    EXPECT_EQ(second.exitCode, 0) << second.log;
}

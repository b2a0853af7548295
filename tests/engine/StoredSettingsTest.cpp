#include "engine/storage/StoredSettings.h"

#include "engine/core/Log.h"
#include "engine/scene/Time.h"
#include "engine/storage/DiskWriter.h"
#include "engine/storage/Files.h"
#include "tests/LittleRoom.h"

#include <gtest/gtest.h>

#include <atomic>
#include <cmath>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <limits>
#include <optional>
#include <random>
#include <sched.h>
#include <sys/mount.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

class Storage : public testing::Test {
protected:
    Storage()
    {
        std::string name = fs::temp_directory_path() / "lectova-XXXXXX";
        folder = mkdtemp(name.data());
        file = folder / "settings.json";
        listener = Log::AddListener([this](LogKind kind, std::string_view) { errors += kind == LogKind::Error; });
        Log::SetConsole(false);
    }
    ~Storage() override
    {
        Log::SetConsole(true);
        Log::RemoveListener(listener);
        fs::remove_all(folder);
    }

    int FileCount() const { return static_cast<int>(std::distance(fs::directory_iterator(folder), {})); }

    // Somewhere in one of ten parts of the file.
    void FlipABit(int part)
    {
        std::string content = Files::Read(file).value();
        const auto at =
            (part + std::uniform_real_distribution(0.0, 1.0)(random)) / 10 * static_cast<double>(content.size());
        content[static_cast<std::size_t>(at)] ^= static_cast<char>(1 << random() % 8);
        ASSERT_TRUE(Files::Replace(file, content));
    }

    void KillWhileItSaves(bool withWriter);

    fs::path folder;
    fs::path file;
    std::atomic<int> errors = 0;
    std::minstd_rand random{1};

private:
    int listener;
};

// Of 64 kB, and only there for the process that asks for it.
bool MountLittleDisk(const fs::path& folder)
{
    const std::string user = std::to_string(getuid()), group = std::to_string(getgid());
    if (unshare(CLONE_NEWUSER | CLONE_NEWNS) != 0)
        return false;
    std::ofstream("/proc/self/setgroups") << "deny";
    std::ofstream("/proc/self/uid_map") << "0 " + user + " 1";
    std::ofstream("/proc/self/gid_map") << "0 " + group + " 1";
    return mount("none", folder.c_str(), "tmpfs", 0, "size=64k") == 0;
}

} // namespace

TEST_F(Storage, ValuesOfAllTypesShareOneNameSpaceAndOutliveTheRun)
{
    const std::string strange("\xff\0\"\n{", 5);
    {
        StoredSettings settings(file);
        settings.SetInt("coins", std::numeric_limits<int>::min());
        settings.SetFloat("volume", 0.1f);
        settings.SetFloat("whole", 2);
        settings.SetFloat("nowhere", std::nanf(""));
        settings.SetString("name", strange);
        settings.SetString(strange, "");
        settings.SetInt("name twice", 1);
        settings.SetString("name twice", "text");
        settings.SetInt("gone", 1);
        settings.DeleteKey("gone");
        EXPECT_TRUE(settings.Flush());
        settings.SetInt("coins", 5);
    }
    StoredSettings settings(file);
    EXPECT_EQ(settings.GetInt("coins"), std::numeric_limits<int>::min());
    EXPECT_EQ(settings.GetFloat("volume"), 0.1f);
    EXPECT_EQ(settings.GetFloat("whole"), 2);
    EXPECT_EQ(settings.GetFloat("nowhere", 3), 3);
    EXPECT_EQ(settings.GetString("name"), strange);
    EXPECT_TRUE(settings.HasKey(strange));
    EXPECT_FALSE(settings.HasKey("gone"));
    EXPECT_EQ(settings.GetInt("name twice", 7), 7);
    EXPECT_EQ(settings.GetInt("whole", 7), 7);
    EXPECT_EQ(settings.GetString("coins", "none"), "none");

    settings.DeleteAll();
    settings.Load();
    EXPECT_TRUE(settings.HasKey("coins"));
    settings.DeleteAll();
    EXPECT_TRUE(settings.Flush());
    settings.Load();
    EXPECT_FALSE(settings.HasKey("coins"));
    EXPECT_EQ(errors, 0);
}

TEST_F(Storage, ADamagedFileCostsNothing)
{
    const std::string text(300, 'a');
    StoredSettings settings(file);
    settings.SetInt("coins", 250);
    settings.SetFloat("volume", 0.1f);
    settings.SetString("a text", text);
    ASSERT_TRUE(settings.Flush());
    for (int damage = 0; damage < 150; ++damage) {
        FlipABit(damage % 10);
        settings.Load();
        ASSERT_EQ(settings.GetInt("coins"), 250);
        ASSERT_EQ(settings.GetFloat("volume"), 0.1f);
        ASSERT_EQ(settings.GetString("a text"), text);
    }
    fs::remove(file);
    EXPECT_EQ(StoredSettings(file).GetInt("coins"), 250);
}

TEST_F(Storage, AFileWithoutAChecksumIsReadAsItStands)
{
    ASSERT_TRUE(Files::Replace(file, R"({"coins":12})"));
    {
        StoredSettings settings(file);
        EXPECT_EQ(settings.GetInt("coins"), 12);
    }
    // An older version has gone on with the file, and kept what it doesn't know.
    std::string content = Files::Read(file).value();
    const auto checksum = content.find("\"#checksum\"");
    content = "{" + content.substr(checksum, content.size() - 1 - checksum) + R"(,"coins":13})";
    ASSERT_TRUE(Files::Replace(file, content));
    EXPECT_EQ(StoredSettings(file).GetInt("coins"), 13);
    EXPECT_EQ(errors, 0);
    EXPECT_EQ(FileCount(), 2);
}

TEST_F(Storage, WhatCantBeUnderstoodIsPutAsideAndNeverWrittenOver)
{
    const fs::path copy = file.string() + ".copy";
    const std::string half = R"({"coins":12,"na)";
    const std::string strange = R"({"coins":12,"flag":true})";
    for (const std::string& content : {std::string(), half, strange}) {
        ASSERT_TRUE(Files::Replace(file, content));
        ASSERT_TRUE(Files::Replace(copy, half));
        StoredSettings settings(file);
        EXPECT_EQ(settings.GetInt("coins"), content == strange ? 12 : 0);
        settings.SetInt("level", 1);
        EXPECT_TRUE(settings.Flush());
    }
    EXPECT_EQ(Files::Read(file.string() + ".unreadable-1"), "");
    EXPECT_EQ(Files::Read(file.string() + ".unreadable-2"), half);
    EXPECT_EQ(Files::Read(file.string() + ".unreadable-3"), strange);
    EXPECT_EQ(Files::Read(copy.string() + ".unreadable-2"), half);
    EXPECT_EQ(errors, 5);
    EXPECT_EQ(StoredSettings(file).GetInt("coins"), 12);
}

TEST_F(Storage, AFileThatCantBeOpenedIsLeftAsItIs)
{
    fs::create_directory(file); // nobody can read it, whatever his rights
    StoredSettings settings(file);
    EXPECT_FALSE(settings.IsInReach());
    settings.SetInt("coins", 1);
    EXPECT_FALSE(settings.Flush());
    EXPECT_TRUE(fs::is_directory(file));
    EXPECT_EQ(FileCount(), 1);
    fs::remove(file);
    settings.Load();
    EXPECT_TRUE(settings.IsInReach());
}

TEST_F(Storage, ACopyThatCantBeOpenedIsKeptWhereItIsNeeded)
{
    const fs::path copy = file.string() + ".copy";
    ASSERT_TRUE(Files::Replace(file, "{ damaged"));
    fs::create_symlink(copy, copy); // nobody can read that, whatever his rights
    StoredSettings settings(file);
    settings.SetInt("coins", 1);
    EXPECT_TRUE(settings.Flush());
    EXPECT_TRUE(fs::is_symlink(copy.string() + ".unreadable-1"));
}

TEST_F(Storage, AFailedFlushStaysDue)
{
    StoredSettings settings(file);
    settings.SetInt("coins", 1);
    EXPECT_TRUE(settings.Flush());
    settings.SetInt("coins", 2);
    int told = 0;
    const Callback<> tell([&] { ++told; });
    StoredSettings::OnNotKept += tell;
    const fs::path inTheWay = file.string() + ".new";
    fs::create_directory(inTheWay);
    EXPECT_FALSE(settings.Flush());
    EXPECT_EQ(errors, 1);
    EXPECT_FALSE(settings.Flush());
    EXPECT_EQ(told, 1);
    StoredSettings::OnNotKept -= tell;
    EXPECT_EQ(StoredSettings(file).GetInt("coins"), 1);
    fs::remove(inTheWay);
    EXPECT_TRUE(settings.Flush());
    EXPECT_EQ(StoredSettings(file).GetInt("coins"), 2);
}

// A process saves as fast as it can and is killed in the middle of it, again and again. What is on disk must be one
// whole state, and as new as the last that was reported as flushed, even if the file is damaged afterwards.
void Storage::KillWhileItSaves(bool withWriter)
{
    constexpr int Kills = 300;
    int lastFlushed = 0, damages = 0;
    for (int kill = 0; kill < Kills; ++kill) {
        int reports[2];
        ASSERT_EQ(pipe(reports), 0);
        const pid_t writer = fork();
        ASSERT_GE(writer, 0);
        if (writer == 0) {
            std::optional<DiskWriter> disk;
            if (withWriter)
                disk.emplace(folder / "");
            StoredSettings settings(file);
            for (int state = settings.GetInt("state") + 1;; ++state) {
                settings.SetInt("state", state);
                settings.SetString("long", std::string(20000 + state % 7 * 9000, static_cast<char>('a' + state % 26)));
                settings.SetInt("state again", state);
                if (!settings.Flush() || write(reports[1], &state, sizeof state) != sizeof state)
                    _exit(1);
                if (withWriter && state % 3 == 0)
                    disk->Await(); // so that it is also killed while files take their places
            }
        }
        close(reports[1]);
        usleep(std::uniform_int_distribution(0, 3000)(random));
        ::kill(writer, SIGKILL);
        int status = 0;
        waitpid(writer, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status));
        for (int state; read(reports[0], &state, sizeof state) == static_cast<ssize_t>(sizeof state);)
            lastFlushed = state;
        close(reports[0]);
        if (withWriter)
            DiskWriter(folder / ""); // the next start

        if (kill % 2 && lastFlushed > 0) {
            FlipABit(kill % 10);
            ++damages;
        }
        const StoredSettings settings(file);
        const int state = settings.GetInt("state");
        if (state == 0 && lastFlushed == 0)
            continue; // killed before it could save
        ASSERT_GE(state, lastFlushed);
        ASSERT_LE(state, lastFlushed + 1);
        lastFlushed = state;
        ASSERT_EQ(settings.GetInt("state again"), state);
        ASSERT_EQ(settings.GetString("long"),
                  std::string(20000 + state % 7 * 9000, static_cast<char>('a' + state % 26)));
    }
    EXPECT_LE(errors, damages);
    EXPECT_LE(FileCount(), 4 + damages);
}

TEST_F(Storage, AProgramKilledWhileItSavesLosesNothing)
{
    KillWhileItSaves(false);
}

TEST_F(Storage, NorDoesOneThatLeavesTheWritingToOthers)
{
    KillWhileItSaves(true);
}

TEST_F(Storage, FilesThatWaitForTheDiskReadAsTheyWillBe)
{
    const auto write = [&](const char* name, const char* content) { return Files::Replace(folder / name, content); };
    {
        DiskWriter writer(folder / "");
        for (const char* const content : {"old", "new"})
            EXPECT_TRUE(write("a", content) && write("deep/b", content));
        EXPECT_EQ(Files::Read(folder / "a"), "new");
        EXPECT_TRUE(Files::IsThere(folder / "deep" / "b"));
        EXPECT_TRUE(Files::Remove(folder / "a"));
        writer.Await();
        EXPECT_FALSE(Files::Read(folder / "a"));

        // What can't be written waits for a better day.
        fs::create_directory(folder / "c.new");
        EXPECT_TRUE(write("c", "patient"));
        writer.Await();
        EXPECT_GE(errors, 1);
        EXPECT_EQ(Files::Read(folder / "c"), "patient");
    }
    EXPECT_FALSE(Files::Read(folder / "c"));
    fs::remove(folder / "c.new");
    DiskWriter(folder / ""); // the next start
    EXPECT_EQ(Files::Read(folder / "c"), "patient");
    EXPECT_EQ(Files::Read(folder / "deep" / "b"), "new");
    EXPECT_EQ(FileCount(), 2);
}

TEST_F(Storage, AFileThatIsRemovedWhileItIsWrittenStaysAway)
{
    DiskWriter writer(folder / "");
    ASSERT_TRUE(Files::Replace(file, std::string(10 << 20, 'x')));
    const std::jthread other([&writer] { writer.Await(); });
    while (!fs::exists(file.string() + ".new") && !fs::exists(file)) // until it is being written
        std::this_thread::yield();
    EXPECT_TRUE(Files::Remove(file));
    writer.Await();
    EXPECT_FALSE(Files::Read(file));
}

TEST_F(Storage, WhatDoesntFitTakesNoRoomFromTheRest)
{
    const LittleRoom little(5000);
    EXPECT_FALSE(Files::Replace(file, std::string(20000, 'x')));
    EXPECT_TRUE(fs::is_empty(folder));
}

TEST_F(Storage, WhatWaitsForTheDiskMakesRoomForWhatComes)
{
    const pid_t game = fork();
    ASSERT_GE(game, 0);
    if (game == 0) {
        if (!MountLittleDisk(folder))
            _exit(2);
        DiskWriter writer(folder / "");
        for (int state = 0; state < 50; ++state)
            if (!Files::Replace(file, std::string(3000, 'x')))
                _exit(1);
        _exit(0);
    }
    int status = 0;
    waitpid(game, &status, 0);
    ASSERT_TRUE(WIFEXITED(status));
    if (WEXITSTATUS(status) == 2)
        GTEST_SKIP() << "the system gives tests no disk of their own";
    EXPECT_EQ(WEXITSTATUS(status), 0);
}

TEST_F(Storage, WhatFindsNoRoomBringsNothingOldBack)
{
    const fs::path big = folder / "big", gone = folder / "gone";
    std::optional<LittleRoom> little;
    {
        DiskWriter writer(folder / "");
        for (const fs::path& path : {file, big, gone})
            ASSERT_TRUE(Files::Replace(path, std::string(20000, 'x')));
        little.emplace(5000);
        writer.Await();
        ASSERT_TRUE(Files::Replace(file, "new"));
        EXPECT_TRUE(Files::Remove(gone));
        EXPECT_FALSE(Files::Read(gone));
    }
    little.reset();
    DiskWriter(folder / ""); // the next start
    EXPECT_EQ(Files::Read(file), "new");
    EXPECT_EQ(Files::Read(big), std::string(20000, 'x'));
    EXPECT_EQ(FileCount(), 2);
}

TEST_F(Storage, FilesBearTheTimeOfTheGamesClock)
{
    Time::Reset(true);
    Time::Advance(5);
    ASSERT_TRUE(Files::Replace(folder / "new" / "cache", "picture"));
    EXPECT_EQ(Files::LastWriteMilliseconds(folder / "new" / "cache"), Time::EpochMilliseconds());
    EXPECT_FALSE(Files::LastWriteMilliseconds(folder / "missing"));
    EXPECT_FALSE(Files::Read(folder / "missing"));
    EXPECT_EQ(errors, 0);
    EXPECT_FALSE(Files::Read(folder));
    EXPECT_EQ(errors, 1);
}

TEST_F(Storage, ANewPlayersFolderIsHisAlone)
{
    const fs::path before = Files::DataFolder();
    Files::UseFolder(folder / "player");
    Files::OccupyDataFolder();
    EXPECT_EQ(fs::status(Files::DataFolder()).permissions(), fs::perms::owner_all);
    Files::UseFolder(before);
}

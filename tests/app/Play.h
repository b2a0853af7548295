#pragma once

#include "tests/TempFolder.h"

#include <cctype>
#include <fstream>
#include <sstream>
#include <string>
#include <sys/wait.h>

// The program as its players start it, from outside.

inline std::string Read(const std::filesystem::path& file)
{
    std::ostringstream content;
    content << std::ifstream(file, std::ios::binary).rdbuf();
    return content.str();
}

// In quotes, for a shell.
inline std::string Game()
{
    return "'" + (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "lectova").string() + "'";
}

struct Outcome {
    int exitCode;
    std::string log, picture;
};

inline Outcome Play(const std::string& script, const std::string& data = "data")
{
    const TempFolder folder;
    std::ofstream(folder / "script.txt") << script;
    const int status = std::system(("cd '" + (folder / "").string() + "' && " + Game() + " --script script.txt --data '"
                                    + data + "' > log.txt 2>&1")
                                       .c_str());
    return {WEXITSTATUS(status), Read(folder / "log.txt"), Read(folder / "seen.png")};
}

// Ways to go for players who know the game.

constexpr const char* KnownPlayer =
    "give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\ngive BUCKET_GAMEPLAY selected_teacher_character_gender female\n"
    "give BUCKET_GAMEPLAY free_first_time 0\ngive BUCKET_FTUE seen_marking_ftue 1\n"
    "give BUCKET_FTUE seen_ask_the_class_ftue 1\n";

// What several plays have in common, wherever the project stands.
inline std::string PlayPart(const std::string& name)
{
    return "play \"" + std::filesystem::absolute("tests/play/parts/" + name).string() + "\"\n";
}

// The class of that place in a day, in which the same part comes several times.
inline std::string Teach(int stage, const char* part, int times)
{
    std::string script = "give BUCKET_GAME_CORE progress_manager_stage_index " + std::to_string(stage)
        + "\nwait StartScreen(Clone) 15\npass 1\ntap Play\n";
    while (times-- > 0)
        script += PlayPart(part);
    return script;
}

inline std::string ToWage()
{
    return Teach(1, "paper.txt", 3);
}

inline std::string ToLastWage() // of the day
{
    return Teach(2, "question.txt", 4);
}

// For one of several cases: what it tries, as the name of a test may be written.
inline std::string NameFrom(std::string_view text)
{
    std::string name;
    for (const char letter : text)
        if (std::isalnum(static_cast<unsigned char>(letter)))
            name += letter;
        else if (!name.empty() && name.back() != '_')
            name += '_';
    return name;
}

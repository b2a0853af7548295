#pragma once

#include "tests/TempFolder.h"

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

struct Outcome {
    int exitCode;
    std::string log, picture;
};

inline Outcome Play(const std::string& script, const std::string& data = "data")
{
    const TempFolder folder;
    std::ofstream(folder / "script.txt") << script;
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "lectova";
    const int status = std::system(("cd '" + (folder / "").string() + "' && '" + program
                                    + "' --script script.txt --data '" + data + "' > log.txt 2>&1")
                                       .c_str());
    return {WEXITSTATUS(status), Read(folder / "log.txt"), Read(folder / "seen.png")};
}

#include "tests/TempFolder.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <fstream>
#include <string>
#include <sys/wait.h>
#include <unistd.h>

// The whole program, from its start to the end of its first frame, as a script sees it.
namespace {

// The kernel's own count; that of wait4 begins with what this program had when it forked.
double PeakMegabytes(pid_t program)
{
    std::ifstream status("/proc/" + std::to_string(program) + "/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmHWM:"))
            return std::stod(line.substr(6)) / 1024;
    return 0;
}

void StartToFirstFrame(benchmark::State& state, const char* script)
{
    const TempFolder folder;
    std::ofstream(folder / "script.txt") << script;
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "lectova";
    const std::string file = folder / "script.txt";
    double memory = 0;
    for (auto _ : state) {
        const pid_t child = fork();
        if (child == 0) {
            if (chdir((folder / "").c_str()) != 0 || !freopen("/dev/null", "w", stdout))
                _exit(1);
            execl(program.c_str(), program.c_str(), "--script", file.c_str(), nullptr);
            _exit(1);
        }
        int status = 0;
        while (waitpid(child, &status, WNOHANG) == 0) {
            memory = std::max(memory, PeakMegabytes(child));
            usleep(200);
        }
        if (status != 0)
            state.SkipWithError("the program failed");
    }
    state.counters["MB"] = memory;
}
BENCHMARK_CAPTURE(StartToFirstFrame, Logic, "quit\n")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(StartToFirstFrame, Drawn, "picture first.png\nquit\n")->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace

#include "tests/TempFolder.h"

#include <benchmark/benchmark.h>

#include <fstream>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

// The whole program, from its start to the end of its first frame, as a script sees it.
namespace {

void StartToFirstFrame(benchmark::State& state, const char* script)
{
    const TempFolder folder;
    std::ofstream(folder / "script.txt") << script;
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "lectova";
    const std::string file = folder / "script.txt";
    long memory = 0;
    for (auto _ : state) {
        const pid_t child = fork();
        if (child == 0) {
            if (chdir((folder / "").c_str()) != 0 || !freopen("/dev/null", "w", stdout))
                _exit(1);
            execl(program.c_str(), program.c_str(), "--script", file.c_str(), nullptr);
            _exit(1);
        }
        int status = 0;
        rusage usage{};
        wait4(child, &status, 0, &usage);
        if (status != 0)
            state.SkipWithError("the program failed");
        memory = usage.ru_maxrss;
    }
    state.counters["MB"] = static_cast<double>(memory) / 1024;
}
BENCHMARK_CAPTURE(StartToFirstFrame, Logic, "quit\n")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(StartToFirstFrame, Drawn, "picture first.png\nquit\n")->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace

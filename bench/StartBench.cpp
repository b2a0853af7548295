#include "tests/TempFolder.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <fstream>
#include <string>
#include <sys/wait.h>
#include <unistd.h>

// The whole program, from its start to the end of its first frame.
namespace {

std::string Program()
{
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "lectova";
}

// The kernel's own count. 0 once the program has ended.
double Megabytes(pid_t program)
{
    std::ifstream status("/proc/" + std::to_string(program) + "/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmRSS:"))
            return std::stod(line.substr(6)) / 1024;
    return 0;
}

// Its logic alone, as a script sees it, each time as the first on its device; and the memory that it held at the end.
void Play(benchmark::State& state, const std::string& script)
{
    const TempFolder folder;
    std::ofstream(folder / "script.txt") << script << "kill\n";
    const std::string program = Program();
    const std::string file = folder / "script.txt";
    double memory = 0;
    int run = 0;
    for (auto _ : state) {
        const std::string data = folder / std::to_string(++run).c_str();
        const pid_t child = fork();
        if (child == 0) {
            if (chdir((folder / "").c_str()) != 0 || !freopen("/dev/null", "w", stdout))
                _exit(1);
            execl(program.c_str(), program.c_str(), "--data", data.c_str(), "--script", file.c_str(), nullptr);
            _exit(1);
        }
        int status = 0;
        while (waitpid(child, &status, WNOHANG) == 0) {
            if (const double now = Megabytes(child); now > 0)
                memory = now; // the first ones are still this program's
            usleep(200);
        }
        if (!WIFSIGNALED(status) || WTERMSIG(status) != SIGKILL)
            state.SkipWithError("the program failed");
    }
    state.counters["MB"] = memory;
}

void StartToFirstFrame(benchmark::State& state)
{
    Play(state, "pass 0.01\n");
}
BENCHMARK(StartToFirstFrame)->Unit(benchmark::kMillisecond)->UseRealTime();

void RestAtHome(benchmark::State& state)
{
    Play(state,
         "give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\n"
         "give BUCKET_GAMEPLAY selected_teacher_character_gender female\n"
         "give BUCKET_GAMEPLAY assigned_first_catagory FOOD\n"
         "wait HomeScreen(Clone)\n"
         "pass 5\n");
}
BENCHMARK(RestAtHome)->Unit(benchmark::kMillisecond)->UseRealTime();

// With what the player sees: it says so when the picture is there.
void StartToFirstPicture(benchmark::State& state)
{
    const std::string program = Program();
    for (auto _ : state) {
        const TempFolder folder;
        const std::string data = folder / "";
        int output[2];
        if (pipe(output) != 0)
            return state.SkipWithError("there is no pipe");
        const auto start = std::chrono::steady_clock::now();
        const pid_t child = fork();
        if (child == 0) {
            setenv("SDL_VIDEODRIVER", "offscreen", 1);
            setenv("SDL_AUDIODRIVER", "dummy", 1);
            dup2(output[1], STDOUT_FILENO);
            if (!freopen("/dev/null", "w", stderr)) // a machine without loudspeakers complains there
                _exit(1);
            execl(program.c_str(), program.c_str(), "--data", data.c_str(), nullptr);
            _exit(1);
        }
        close(output[1]);
        std::string log;
        char block[4096];
        ssize_t count = 1;
        while (count > 0 && log.find("the first picture is there") == log.npos)
            if ((count = read(output[0], block, sizeof block)) > 0)
                log.append(block, static_cast<std::size_t>(count));
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        close(output[0]);
        if (count <= 0)
            state.SkipWithError("the program showed nothing");
    }
}
BENCHMARK(StartToFirstPicture)->Unit(benchmark::kMillisecond)->UseManualTime();

} // namespace

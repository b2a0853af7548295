#include "engine/core/Log.h"

#include <benchmark/benchmark.h>

#include <atomic>
#include <cstdio>

// Of all that the game logs only errors are shown among the figures, and they make the program fail.
int main(int count, char** words)
{
    benchmark::Initialize(&count, words);
    if (benchmark::ReportUnrecognizedArguments(count, words))
        return 2;
    Log::SetConsole(false);
    static std::atomic<bool> s_failed = false;
    Log::AddListener([](LogKind kind, std::string_view text) {
        if (kind < LogKind::Error)
            return;
        s_failed = true;
        std::fprintf(stderr, "ERROR: %.*s\n", static_cast<int>(text.size()), text.data());
    });
    benchmark::RunSpecifiedBenchmarks();
    return s_failed ? 1 : 0;
}

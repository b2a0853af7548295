/*
 * Feeds each target its good samples, then damaged copies of them and plain noise, and passes when
 * it lives through them all. A sample must be read without an exception, while a broken input may
 * be refused with one. All chance comes from one generator handed on by reference, so an added or
 * dropped draw changes every input after it.
 */
#include "boot/QXConfig.h"
#include "engine/storage/Files.h"
#include "tests/Complaints.h"
#include "tests/fuzz/Targets.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <random>

namespace {

using Chance = std::mt19937;

// The result stays below end; an end of 0 gives 0 and spares a division by zero.
std::size_t Below(std::size_t end, Chance& chance)
{
    return end == 0 ? 0 : chance() % end;
}

std::string RandomBytes(std::size_t size, Chance& chance)
{
    std::string bytes(size, '\0');
    for (char& byte : bytes)
        byte = static_cast<char>(chance());
    return bytes;
}

// What happens to good files: bytes turn, parts are missing, doubled, or stand where others were.
void Damage(std::string& input, Chance& chance)
{
    constexpr std::string_view Telling[] = {"{",   "}",   "[",          "]",     "\"",
                                            "\\",  ":",   ",",          "-1",    "null",
                                            "1e9", "1.5", "2147483648", "\\ud8", "\xFF\xFF\xFF\xFF"};
    // The place may be the very end, and size counts what is left from there: of 10 bytes, at 7
    // leaves a size of 0 to 3 and at 10 leaves 0. The flip of a bit below needs its own check for
    // that reason.
    const std::size_t at = Below(input.size() + 1, chance), size = Below(input.size() - at + 1, chance);
    switch (Below(6, chance)) {
    case 0: input.insert(at, Telling[Below(std::size(Telling), chance)]); break;
    case 1: input.erase(at, Below(8, chance)); break;
    case 2: input.resize(at); break;
    case 3: input.insert(Below(input.size() + 1, chance), input.substr(at, size)); break;
    case 4: input.replace(at, std::min<std::size_t>(size, 4), RandomBytes(4, chance)); break;
    default:
        if (at < input.size())
            input[at] ^= static_cast<char>(1 << Below(8, chance));
    }
}

class Fuzz : public testing::TestWithParam<FuzzTarget> { };

} // namespace

// A few hundred inputs, the same each time. LECTOVA_FUZZ=1000000 tries so many others for each target.
TEST_P(Fuzz, LivesThroughAnyInput)
{
    const char* const wanted = std::getenv("LECTOVA_FUZZ");
    // Text that is no number counts as 0, and then just the samples are read.
    const int inputs = wanted ? std::atoi(wanted) : 100;
    Complaints complaints;
    const TempFolder folder;
    Files::UseFolder(folder / "");
    QXConfig config;
    config.m_core.m_debugMode = SdkDebugMode::NON_DEBUG; // a player's: it keeps no log
    QXConfig::Use(&config);

    const std::vector<std::string> samples = GetParam().samples();
    for (const std::string& sample : samples)
        EXPECT_NO_THROW(GetParam().read(sample));
    Chance chance(wanted ? std::random_device()() : 1);
    for (int i = 0; i < inputs; ++i) {
        // Each target needs at least one sample, as Below gives 0 for an empty list too.
        std::string input = samples[Below(samples.size(), chance)];
        // One input in ten is noise of up to 299 bytes; the others are damaged one to four times.
        if (i % 10 == 0)
            input = RandomBytes(Below(300, chance), chance);
        else
            for (std::size_t edits = Below(4, chance) + 1; edits > 0; --edits)
                Damage(input, chance);
        try {
            GetParam().read(input);
        } catch (const std::exception&) { // it is refused
        }
        complaints.clear();
    }
    // config ends with this test, so the pointer to it must not be left behind.
    QXConfig::Use(nullptr);
}
INSTANTIATE_TEST_SUITE_P(, Fuzz, testing::ValuesIn(FuzzTargets()),
                         [](const auto& target) { return target.param.name; });

/*
 * Tells the platform and the program's version, and takes versions apart to compare or check them.
 * Comparing is lenient, as NumbersOf turns anything unreadable into 0, while ParseVersion rejects
 * the whole text for one bad part.
 */
#include "boot/Application.h"

#include "boot/QXConfig.h"
#include "engine/core/ParseNumber.h"

#include <boost/algorithm/string/classification.hpp>
#include <boost/algorithm/string/split.hpp>
#include <SDL_platform.h>

#include <algorithm>
#include <charconv>
#include <iterator>
#include <utility>
#include <vector>

namespace {

std::vector<std::string> PartsOf(std::string_view version)
{
    // There is always at least one part: an empty text gives one empty part, and so do two dots in
    // a row.
    std::vector<std::string> parts;
    boost::split(parts, version, boost::is_any_of("."));
    return parts;
}

// What is no number counts as 0, like one that is missing.
std::vector<int> NumbersOf(std::string_view version)
{
    const std::vector<std::string> parts = PartsOf(version);
    std::vector<int> numbers(parts.size());
    // Reads the digits at the start: "3b" gives 3, while "beta" leaves the 0 that was there.
    for (std::size_t i = 0; i < parts.size(); ++i)
        std::from_chars(parts[i].data(), parts[i].data() + parts[i].size(), numbers[i]);
    return numbers;
}

} // namespace

std::string PlatformUtils::GetEffectiveRuntimePlatform()
{
    return SDL_GetPlatform();
}

std::string Application::GetApplicationVersion()
{
    return QXConfig::Build().BuildVersion();
}

// Cuts the version to so many parts or fills it up with zeros. From "1.4" a depth of 3 makes
// "1.4.", finds its end after two parts, adds "0." and returns "1.4.0". A depth below 1 counts as
// 1.
std::string Application::GetApplicationVersion(int depth)
{
    std::string version = GetApplicationVersion() + ".";
    std::size_t end = 0;
    for (int part = 0; part < std::max(depth, 1); ++part) {
        if (end == version.size())
            version += "0.";
        end = version.find('.', end) + 1;
    }
    return version.substr(0, end - 1);
}

bool Application::PrecedesVersion(std::string_view version, std::string_view versionToCompare)
{
    std::vector<int> numbers = NumbersOf(version);
    const std::vector<int> others = NumbersOf(versionToCompare);
    // Only as many parts count as the second version has. "1.4.157" does not precede "1.4", as
    // both become 1, 4; "1" precedes "1.2", as it becomes 1, 0.
    numbers.resize(others.size());
    return numbers < others;
}

std::vector<int> Application::ParseVersion(std::string_view version)
{
    const std::vector<std::string> parts = PartsOf(version);
    std::vector<int> numbers;
    for (const std::string& part : parts)
        if (const auto number = ParseNumber<int>(part); number && *number >= 0)
            numbers.push_back(*number);
    // A part that was dropped above makes the sizes differ. "1.4.157" gives its three numbers; "7"
    // and "1.-4" give an empty list.
    return numbers.size() == parts.size() && numbers.size() >= 2 && numbers.size() <= 4 ? numbers : std::vector<int>();
}

std::string Application::GetCurrentPlatformString()
{
    // The names on the left are SDL's own spelling and must match exactly. Any other system, such
    // as Linux, is "unknown".
    constexpr std::pair<std::string_view, const char*> Names[] = {
        {"Android", "android"}, {"iOS", "ios"}, {"Mac OS X", "mac"}, {"Windows", "windows"}};
    const auto* const found = std::ranges::find(Names, PlatformUtils::GetEffectiveRuntimePlatform(),
                                                &std::pair<std::string_view, const char*>::first);
    return found == std::end(Names) ? "unknown" : found->second;
}

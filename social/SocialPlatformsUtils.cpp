/*
 * Converts times to text and back, and reads a saved game from its text, with nothing as the
 * result for what doesn't fit.
 */
#include "social/SocialPlatformsUtils.h"

#include "boot/TimeUtils.h"
#include "engine/fields/Records.h"

#include <chrono>
#include <ctime>
#include <iomanip>
#include <locale>
#include <sstream>

std::string SocialPlatformsUtils::DateTimeToString(std::int64_t dateTime)
{
    // The sample is 19 characters long, so whatever follows the seconds is cut off.
    return TimeUtils::GetDateTimeString(dateTime).substr(0, std::string_view("2024-03-05 07:30:00").size());
}

std::optional<std::int64_t> SocialPlatformsUtils::StringToDateTime(const std::string& text)
{
    std::tm calendar{};
    std::istringstream stream(text);
    stream.imbue(std::locale::classic());
    stream >> std::get_time(&calendar, "%Y-%m-%d %H:%M:%S");
    const std::int64_t dateTime = std::int64_t{timegm(&calendar)} * 1000;
    // The time is written out again and compared, since timegm carries over what a month lacks:
    // "2024-02-31 00:00:00" would become the 2nd of March, and so gives nothing.
    return !stream.fail() && DateTimeToString(dateTime) == text ? std::optional(dateTime) : std::nullopt;
}

std::optional<GameSaveData> SocialPlatformsUtils::ParseFromBytes(const std::string& bytes)
{
    GameSaveData data;
    return !bytes.empty() && ReadRecord(bytes, data) ? std::optional(data) : std::nullopt;
}

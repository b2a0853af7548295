/*
 * Turns the dates of the pop-up's settings into milliseconds since 1970, UTC. A text goes through
 * the ISO pattern first; if it doesn't fit, WriteAsISO tries other common forms and the result is
 * parsed again. A range comes out only if both its dates can be read.
 */
#include "game/records/GameDocuments.h"

#include <chrono>
#include <iomanip>
#include <regex>
#include <sstream>

using ChristmasCosmeticPopUpSettings = PostTilbaGameSettings::ChristmasCosmeticPopUpSettings;

namespace {

// The same date as "2025-12-07 10:00:00"; empty if it is none.
std::string WriteAsISO(const std::string& text)
{
    // The order decides between readings: with slashes and the year last, the month comes first,
    // so "12/07/2025" is 7 December.
    for (const std::string date : {"%m/%d/%Y", "%Y/%m/%d", "%d %b %Y", "%b %d, %Y", "%a, %d %b %Y"})
        for (const char* const time : {"", " %H:%M", " %H:%M:%S", " %H:%M:%S GMT"}) {
            std::istringstream words(text);
            std::tm parts{};
            // The whole text must be used up; otherwise a pattern for the date alone would accept
            // a text with a time and lose the time.
            if (words >> std::get_time(&parts, (date + time).c_str()) && words.peek() == EOF)
                return (std::ostringstream() << std::put_time(&parts, "%Y-%m-%d %H:%M:%S")).str();
        }
    return {};
}

} // namespace

std::optional<ChristmasCosmeticPopUpSettings::UtcRange> ChristmasCosmeticPopUpSettings::TryGetUtcRange() const
{
    const auto start = TryParseUtcDate(startDateISO);
    const auto end = TryParseUtcDate(endDateISO);
    return start && end ? std::optional(UtcRange{*start, *end}) : std::nullopt;
}

std::optional<std::int64_t> ChristmasCosmeticPopUpSettings::TryParseUtcDate(const std::string& text)
{
    static const std::regex ISO_DATE_FORMAT(
        R"((\d{4})-(\d\d)-(\d\d)(?:[T ](\d\d):(\d\d)(?::(\d\d)(?:\.\d+)?)?(?:Z|([+-])(\d\d):(\d\d))?)?)");
    std::smatch part;
    if (!std::regex_match(text, part, ISO_DATE_FORMAT)) {
        // What comes back is written in the form of the pattern above, so the second call doesn't
        // need this detour.
        const std::string date = WriteAsISO(text);
        return date.empty() ? std::nullopt : TryParseUtcDate(date);
    }
    // Parts left out count as 0, which makes a date alone midnight and a time without a zone UTC.
    const auto number = [&part](std::size_t i) { return part[i].matched ? std::stoi(part[i]) : 0; };

    using namespace std::chrono;
    const year_month_day day = year(number(1)) / number(2) / number(3);
    // The pattern checks digits only; this turns down days such as 2025-02-30 and hours such as
    // 24.
    if (!day.ok() || number(4) > 23 || number(5) > 59 || number(6) > 59)
        return {};
    // The sign holds for hours and minutes together. Being ahead of UTC is subtracted: 10:00+02:00
    // is 08:00 UTC, and 10:00-03:30 is 13:30.
    const auto ahead = (hours(number(8)) + minutes(number(9))) * (part[7] == "-" ? -1 : 1);
    return milliseconds(sys_days(day).time_since_epoch() + hours(number(4)) + minutes(number(5)) + seconds(number(6))
                        - ahead)
        .count();
}

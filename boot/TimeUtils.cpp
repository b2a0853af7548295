/*
 * Reads the clocks of the device and the server and turns moments into calendar fields and text. A
 * moment to be shown goes through CalendarOf, which splits it in UTC, and then through Format, so
 * shown dates do not depend on the device's time zone. Only the offset methods look at that zone.
 * Nothing is kept between calls.
 */
#include "boot/TimeUtils.h"

#include "boot/ServerTimeManager.h"
#include "engine/scene/Time.h"
#include "engine/window/Device.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <iomanip>
#include <locale>
#include <sstream>
#include <stdexcept>

namespace {

constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

std::tm CalendarOf(std::int64_t epochMilliseconds)
{
    // Whole seconds only; GetDateTimeString adds the milliseconds itself.
    const std::time_t seconds = epochMilliseconds / 1000;
    std::tm calendar{};
    gmtime_r(&seconds, &calendar);
    return calendar;
}

std::string Format(const std::tm& calendar, const char* format, const std::locale& locale = std::locale::classic())
{
    std::ostringstream text;
    text.imbue(locale);
    text << std::put_time(&calendar, format);
    return text.str();
}

std::locale DeviceLocale()
{
    const Device& device = Device::Get();
    try {
        // The name comes out like en_GB.UTF-8. The constructor throws for a locale that the system
        // lacks, and month names are then in English.
        return std::locale(device.language + "_" + device.region + ".UTF-8");
    } catch (const std::runtime_error&) { // not installed
        return std::locale::classic();
    }
}

} // namespace

double TimeUtils::Uptime()
{
    if (Time::IsSimulated())
        return static_cast<double>(Time::SteadyMilliseconds()) / 1000;
    std::timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now); // the standard's steady clock doesn't count sleep
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

std::int64_t TimeUtils::GetEpochTimeSeconds()
{
    return Time::EpochMilliseconds() / 1000;
}

std::optional<std::int64_t> TimeUtils::GetEpochTimeMillsServerTime()
{
    return ServerTimeManager::IsTimeInitialized() ? std::optional(ServerTimeManager::ServerDate()) : std::nullopt;
}
std::int64_t TimeUtils::GetEpochTimeSpanServerOrLocalUtc()
{
    return GetEpochTimeMillsServerTime().value_or(Time::EpochMilliseconds());
}
std::int64_t TimeUtils::GetEpochTimeServerOrLocalUtcSeconds()
{
    return GetEpochTimeSpanServerOrLocalUtc() / 1000;
}

std::int64_t TimeUtils::GetTimeMills(int year, int month, int day)
{
    using namespace std::chrono;
    const year_month_day date = std::chrono::year(year) / month / day;
    if (!date.ok())
        return 0;
    // The extra second keeps 0 free for failure: 1 January 1970 gives 1000, while 31 December 1969
    // is negative and becomes 0.
    return std::max<std::int64_t>(milliseconds(sys_days(date).time_since_epoch() + 1s).count(), 0);
}

int TimeUtils::GetUTCOffsetMills()
{
    if (Time::IsSimulated())
        return 0; // the same everywhere
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    return static_cast<int>(local.tm_gmtoff) * 1000;
}
int TimeUtils::GetUTCOffsetHours()
{
    // The division cuts towards zero: 5.5 hours give 5, and -3.5 give -3.
    return GetUTCOffsetMills() / (Hour * 1000);
}
float TimeUtils::GetUTCOffsetTime()
{
    return static_cast<float>(GetUTCOffsetMills()) / (Hour * 1000);
}

int TimeUtils::GetDayOfTheWeek(int offset)
{
    const int day = CalendarOf(Time::EpochMilliseconds()).tm_wday + offset;
    // One correction is enough while the offset stays within a week: Saturday is 6, so an offset
    // of 3 gives 9 and then 2, Tuesday.
    return day >= 7 ? day - 7 : day < 0 ? day + 7 : day;
}

std::string TimeUtils::GetDateStringFromEpochTime(std::int64_t eventTime)
{
    const std::tm calendar = CalendarOf(eventTime);
    // %d would pad the day to 05, so it is written as a plain number in front.
    return std::to_string(calendar.tm_mday) + Format(calendar, " %B %Y", DeviceLocale());
}
std::string TimeUtils::GetDateStringAsNumberFormatFromEpochTime(std::int64_t eventTime)
{
    const std::tm calendar = CalendarOf(eventTime);
    return std::to_string(calendar.tm_mday) + Format(calendar, ".%m.%y");
}

std::string TimeUtils::GetDateTimeString(std::int64_t time)
{
    // Adding 1000 and cutting off the first digit keeps leading zeros: 5 becomes 1005 and then
    // 005.
    const std::string milliseconds = std::to_string(1000 + time % 1000);
    return Format(CalendarOf(time), "%Y-%m-%d %H:%M:%S.") + milliseconds.substr(1);
}

std::string TimeUtils::FormatDurationAbbreviated(std::int64_t seconds, const std::string& zeroLabel)
{
    if (seconds <= 0)
        return zeroLabel;
    if (seconds < Minute)
        return std::to_string(seconds) + "s";
    // Units are cut, not rounded: 119 seconds give 1m.
    if (seconds < Hour)
        return std::to_string(seconds / Minute) + "m";
    if (seconds < Day)
        return std::to_string(seconds / Hour) + "h";
    return std::to_string(seconds / Day) + "d";
}
std::string TimeUtils::FormatCountdown(std::int64_t totalSeconds)
{
    const std::int64_t seconds = std::max<std::int64_t>(totalSeconds, 0);
    // The duration is formatted as a moment after midnight on 1 January 1970: 3599 seconds read
    // 59:59, and 90000 read 01:00:00, on the second day.
    return Format(CalendarOf(seconds * 1000), seconds < Hour ? "%M:%S" : "%H:%M:%S");
}

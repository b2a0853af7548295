#pragma once

#include <cstdint>
#include <optional>
#include <string>

// What can be asked of a clock, and how times are shown. A moment is a number of milliseconds since 1970, UTC. There
// are two clocks: the player can turn that of the device, which is Time::EpochMilliseconds; the trusted one belongs to
// ServerTimeManager and may not be known yet.
struct TimeUtils {
    // Seconds that nobody can turn, also while the device sleeps; only differences mean something.
    static double Uptime();

    static std::int64_t GetEpochTimeSeconds(); // of the device
    static double MillisecondsToSeconds(std::int64_t milliseconds) { return static_cast<double>(milliseconds) / 1000; }
    static std::optional<std::int64_t> GetEpochTimeMillsServerTime();
    static std::int64_t GetEpochTimeSpanServerOrLocalUtc(); // the trusted one if it is known
    static std::int64_t GetEpochTimeServerOrLocalUtcSeconds();

    // One second into the day. 0 for one that is not in the calendar, or before 1970.
    static std::int64_t GetTimeMills(int year, int month, int day);

    // How far the device's time zone is ahead, now.
    static int GetUTCOffsetMills();
    static int GetUTCOffsetHours(); // whole ones
    static float GetUTCOffsetTime(); // hours, such as 5.5

    static int GetDayOfTheWeek(int offset); // 0 is Sunday; so many days from now, a week at the most

    static std::string GetDateStringFromEpochTime(std::int64_t eventTime); // "5 March 2024", in the device's language
    static std::string GetDateStringAsNumberFormatFromEpochTime(std::int64_t eventTime); // "5.03.24"
    static std::string GetDateTimeString(std::int64_t time); // "2024-03-05 07:30:00.250", for logs

    // In the largest unit that fits, such as "59m"; with nothing left it says so with the label.
    static std::string FormatDurationAbbreviated(std::int64_t seconds, const std::string& zeroLabel);
    static std::string FormatCountdown(std::int64_t totalSeconds); // "59:59" or "01:00:00"; whole days are not shown
};

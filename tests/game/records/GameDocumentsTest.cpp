#include "game/records/GameDocuments.h"

#include <gtest/gtest.h>

TEST(GameDocuments, DatesAreReadInWhateverZoneTheyName)
{
    using Season = PostTilbaGameSettings::ChristmasCosmeticPopUpSettings;
    constexpr std::int64_t Day = 1765065600000; // 7 December 2025
    constexpr std::int64_t Hour = 3600000;
    const std::pair<const char*, std::optional<std::int64_t>> dates[] = {
        {"2025-12-07", Day},
        {"2025-12-07T10:00:00", Day + 10 * Hour},
        {"2025-12-07T10:00:00.0000000Z", Day + 10 * Hour},
        {"2025-12-07T10:00:00+02:00", Day + 8 * Hour},
        {"2025-12-06T23:30-05:30", Day + 5 * Hour},
        {"2025-02-29", {}},
        {"2025-12-07T24:00", {}},
        {"2025-12-07 or so", {}},
        {"", {}},
    };
    for (const auto& [text, date] : dates)
        EXPECT_EQ(Season::TryParseUtcDate(text), date) << text;

    Season season{.startDateISO = "2025-12-07", .endDateISO = "2025-12-08"};
    ASSERT_TRUE(season.TryGetUtcRange());
    EXPECT_EQ(season.TryGetUtcRange()->end - season.TryGetUtcRange()->start, 24 * Hour);
    season.endDateISO = "soon";
    EXPECT_FALSE(season.TryGetUtcRange());
}

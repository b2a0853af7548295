/*
 * Checks how settings are read from text: the dates of a season into UTC milliseconds, and a JSON
 * document with in-house names into GameSettings and TilbaGameSettings. The same document goes
 * through both readers, and each takes its own part and lets the rest be. Text that makes no sense
 * gives no value for a date and a ReadError for settings.
 */
#include "game/records/GameDocuments.h"

#include "engine/fields/Records.h"
#include "game/records/TilbaGameSettings.h"
#include "settings/InHouseSettings.h"

#include <gtest/gtest.h>

TEST(GameDocuments, DatesAreReadInWhateverZoneTheyName)
{
    using Season = PostTilbaGameSettings::ChristmasCosmeticPopUpSettings;
    constexpr std::int64_t Day = 1765065600000; // 7 December 2025
    constexpr std::int64_t Hour = 3600000;
    // A time without a zone counts as UTC, and one with an offset is brought back to it: 10:00 at
    // +02:00 is 08:00, and 23:30 on the 6th at -05:30 is 05:00 on the 7th. Days that aren't in the
    // calendar, the hour 24 and trailing words give nothing.
    const std::pair<const char*, std::optional<std::int64_t>> dates[] = {
        {"2025-12-07", Day},
        {"2025-12-07T10:00:00", Day + 10 * Hour},
        {"2025-12-07T10:00:00.0000000Z", Day + 10 * Hour},
        {"2025-12-07T10:00:00+02:00", Day + 8 * Hour},
        {"2025-12-06T23:30-05:30", Day + 5 * Hour},
        {"12/07/2025", Day},
        {"7 December 2025", Day},
        {"Dec 7, 2025 10:00", Day + 10 * Hour},
        {"Sun, 07 Dec 2025 10:00:00 GMT", Day + 10 * Hour},
        {"2025-02-29", {}},
        {"02/30/2025", {}},
        {"2025-12-07T24:00", {}},
        {"2025-12-07 or so", {}},
        {"", {}},
    };
    for (const auto& [text, date] : dates)
        EXPECT_EQ(Season::TryParseUtcDate(text), date) << text;

    // A date alone means its midnight, so the range ends where the 8th begins and is 24 hours
    // long.
    Season season{.startDateISO = "2025-12-07", .endDateISO = "2025-12-08"};
    ASSERT_TRUE(season.TryGetUtcRange());
    EXPECT_EQ(season.TryGetUtcRange()->end - season.TryGetUtcRange()->start, 24 * Hour);
    // One unreadable end is enough to lose the whole range.
    season.endDateISO = "soon";
    EXPECT_FALSE(season.TryGetUtcRange());
}

TEST(InHouseSettings, SpeakOfTheSameUnderOtherNames)
{
    const std::string document = R"({"huqSettings": {"initialiseHuqSDK": true}, "adSettings": {
        "interstitialStartDelay": 5, "playerAdScore": {"coefficients": [{"weight": 1}, {"timeIntervalMs": 7}]},
        "waterfallDataSettings": {"ios": {"banner": [{"ad_unit": "unit", "enable": true}]}}},
        "links": {"appstoreIOSURL": "store"}, "miniGameSettings": {"askTheClassQuestion": 3, "unlockOrder": ["A"]},
        "generalSettings": {"upgradeBaseCost": true}, "videoRewardButtonSettings": {"adLocationDouble": "there"}})";

    const GameSettings settings = InHouseSettings::GetGameSettings(document);
    EXPECT_TRUE(settings.huq.enabled);
    EXPECT_EQ(settings.ads.interstitial.startDelay, 5);
    EXPECT_EQ(settings.ads.playerAdScore.coefficients.at(1).timeInterval, 7);
    EXPECT_EQ(settings.adsMediatorMAX.waterfallData.iosPlatform.banner.at(0).adUnit, "unit");
    EXPECT_TRUE(settings.adsMediatorMAX.waterfallData.iosPlatform.banner.at(0).enabled);
    EXPECT_EQ(settings.rating.appstoreIOSURL, "store");
    // The document doesn't name this one, so the 4 is a default that reading has to leave alone.
    EXPECT_EQ(settings.rating.ratingReviewThreshold, 4);

    const TilbaGameSettings game = TilbaGameSettings::FromInHouse(document);
    EXPECT_EQ(game.MiniGameSettings.askTheClassQuestion, 3);
    EXPECT_EQ(game.MiniGameOrder.unlockOrder.at(0), "A");
    EXPECT_TRUE(game.GeneralSettings.enableLocalizationPopUp);
    EXPECT_EQ(game.RvButtonSettings.adLocationDouble, "there");

    // 3000000000 is above 2147483647, the largest signed 32-bit number, and has to be refused
    // instead of wrapped.
    EXPECT_THROW(InHouseSettings::GetGameSettings(R"({"adSettings": {"interstitialStartDelay": 3000000000}})"),
                 ReadError);
    // This is valid JSON, but a list where an object is needed.
    EXPECT_THROW(InHouseSettings::GetGameSettings("[]"), ReadError);
}

#include "platform/OutsideWorld.h"

#include "engine/fields/Json.h"
#include "engine/fields/Records.h"
#include "engine/storage/Files.h"
#include "platform/AnswerLater.h"

#include <boost/json.hpp>

#include <algorithm>
#include <fstream>

BOOST_DESCRIBE_STRUCT(OutsideWorld::Hosts, (), (answers, seconds))
BOOST_DESCRIBE_STRUCT(OutsideWorld::BackEnd, (), (problem, seconds))
BOOST_DESCRIBE_STRUCT(OutsideWorld::Attribution, (), (isSilent))
BOOST_DESCRIBE_STRUCT(OutsideWorld::Notifications, (), (areForbidden, openedBy))
BOOST_DESCRIBE_STRUCT(OutsideWorld::Consent, (), (isRequired))
BOOST_DESCRIBE_STRUCT(OutsideWorld::Device, (), (isOnMobileData))
BOOST_DESCRIBE_STRUCT(OutsideWorld::Store, (), (hasUpdate, takesReviews))
BOOST_DESCRIBE_STRUCT(OutsideWorld::SocialNetwork, (), (isThere))
BOOST_DESCRIBE_STRUCT(OutsideWorld::GamesService, (), (player, folder, failing, seconds, isUneven))
BOOST_DESCRIBE_STRUCT(OutsideWorld::Ads, (), (film, reward, fills, seconds, revenue, banner))
BOOST_DESCRIBE_STRUCT(OutsideWorld::Media, (), (films, pages))
BOOST_DESCRIBE_STRUCT(OutsideWorld::Drawings, (), (lookLike))
BOOST_DESCRIBE_STRUCT(OutsideWorld, (),
                      (hosts, backEnd, attribution, notifications, consent, device, store, socialNetwork, gamesService,
                       ads, media, drawings))

std::filesystem::path OutsideWorld::GamesService::PlayerFolder() const
{
    // With the defaults this is "games_service/local-player" in the data folder.
    return (folder.empty() ? Files::DataFolder() / "games_service" : std::filesystem::path(folder)) / player;
}

bool OutsideWorld::GamesService::Fails(const std::string& call) const
{
    return std::ranges::count(failing, call) > 0;
}

void OutsideWorld::GamesService::Answer(Callback<> answer) const
{
    // Static because Now hands out a new copy each time, so a member would start again at 0. With
    // seconds at 2 and isUneven set, the answers take 4, 2, 4, 2.
    static int s_answers = 0;
    const bool isLate = isUneven && ++s_answers % 2 == 1;
    AnswerLater(std::move(answer), seconds * (isLate ? 2 : 1));
}

OutsideWorld OutsideWorld::Now()
{
    OutsideWorld world;
    if (const auto text = Files::Read(Files::DataFolder() / "outside_world.json"))
        ReadRecord(*text, world);
    return world;
}

void OutsideWorld::WriteDown(const char* file, const boost::json::value& line)
{
    if (!Files::HasRoomForLogs())
        return;
    constexpr std::uintmax_t LongestFile = 64 << 20;
    const std::filesystem::path path = Files::DataFolder() / file;
    std::error_code isNew;
    // For a missing file, file_size returns the largest number there is, which would look too
    // long; hence the test of isNew, which that call has to fill first.
    const bool isTooLong = std::filesystem::file_size(path, isNew) > LongestFile && !isNew;
    // The stream lives only for this statement, so the file is closed again before the next line
    // is added.
    std::ofstream(path, std::ios::binary | (isTooLong ? std::ios::trunc : std::ios::app)) << WriteJson(line) + "\n";
}

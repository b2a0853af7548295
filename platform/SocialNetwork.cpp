/*
 * Answers from the OutsideWorld settings whether the network is there, and passes app events on as
 * JSON records stamped with the current time.
 */
#include "platform/SocialNetwork.h"

#include "engine/scene/Time.h"
#include "platform/AnswerLater.h"
#include "platform/OutsideWorld.h"

#include <boost/json.hpp>

namespace json = boost::json;

namespace {

constexpr const char* Diary = "social_network.jsonl";

} // namespace

void DesktopSocialNetwork::Initialise(Callback<const bool&> answer)
{
    // The setting is read at the call, so changing it before the answer arrives makes no
    // difference.
    AnswerLater([answer, isThere = OutsideWorld::Now().socialNetwork.isThere] { answer(isThere); });
}

void DesktopSocialNetwork::ActivateApp()
{
    OutsideWorld::WriteDown(Diary, {{"time", Time::EpochMilliseconds()}, {"call", "ActivateApp"}});
}

void DesktopSocialNetwork::LogAppEvent(const std::string& name, int valueToSum,
                                       const std::map<std::string, std::string>& parameters)
{
    // The map becomes a nested JSON object: a parameter "level" with "3" is written as {"level":
    // "3"}.
    OutsideWorld::WriteDown(Diary,
                            {{"time", Time::EpochMilliseconds()},
                             {"event", name},
                             {"value", valueToSum},
                             {"parameters", json::value_from(parameters)}});
}

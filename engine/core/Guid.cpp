/*
 * Makes a UUID as text, from Boost's generator or, in a simulated run, from Random.
 */
#include "engine/core/Guid.h"

#include "engine/core/Random.h"
#include "engine/scene/Time.h"

#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>

#include <algorithm>

std::string NewGuid()
{
    if (!Time::IsSimulated())
        return boost::uuids::to_string(boost::uuids::random_generator()());
    boost::uuids::uuid same;
    // Each of the 16 bytes costs one draw.
    std::ranges::generate(same, [] { return static_cast<std::uint8_t>(Random::Bits()); });
    return boost::uuids::to_string(same);
}

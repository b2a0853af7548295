/*
 * Keeps the permissions and writes them down only when they change; a first Set with the default
 * values therefore writes nothing.
 */
#include "platform/Statistics.h"

#include "engine/fields/Json.h"
#include "engine/fields/Records.h"
#include "platform/OutsideWorld.h"

#include <boost/json.hpp>

#include <utility>

void DesktopStatistics::Set(const Permissions& permissions)
{
    if (std::exchange(m_permissions, permissions) != permissions)
        OutsideWorld::WriteDown("statistics.jsonl", ParseJson(WriteRecord(permissions)));
}

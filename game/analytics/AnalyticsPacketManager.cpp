/*
 * Joins packets into one JSON object, refreshing each just before it is written.
 */
#include "game/analytics/AnalyticsPacketManager.h"

#include "boot/QXConfig.h"

#include <boost/algorithm/string/join.hpp>

bool AnalyticsPacketManager::IsWanted()
{
    return QXConfig::Analytics().m_enabled;
}

std::string AnalyticsPacketManager::Describe(const std::vector<AnalyticsDataPacket*>& packets)
{
    std::vector<std::string> members;
    for (AnalyticsDataPacket* const packet : packets) {
        packet->UpdateData();
        // The name is quoted as it is, without escaping. A packet called info whose JSON is {}
        // becomes "info":{}.
        members.push_back("\"" + packet->GetPacketName() + "\":" + packet->ToJson());
    }
    return "{" + boost::join(members, ",") + "}";
}

#pragma once

#include "boot/MonoSingleton.h"
#include "savedata/JsonSerializer.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

// Values that events can take along into their tables. The packets of this game are others: see AnalyticsPacketManager.
class AnalyticsDataPacketBase {
public:
    virtual ~AnalyticsDataPacketBase() = default;
    virtual void FillHashTable(JsonTable& table) const = 0;
    virtual void ResetValues() = 0;
};

// Keeps one packet of each type, by the type's name.
class AnalyticsDataPacketManager {
public:
    template <class T> static T& GetPacket()
    {
        std::unique_ptr<AnalyticsDataPacketBase>& packet = s_packets[FullTypeName<T>()];
        if (!packet) {
            packet = std::make_unique<T>();
            packet->ResetValues();
        }
        return static_cast<T&>(*packet);
    }
    template <class T> static void ResetPacket() { GetPacket<T>().ResetValues(); }

    static void FillRefHashTable(const std::string& key, JsonTable& table)
    {
        if (const auto packet = s_packets.find(key); packet != s_packets.end())
            packet->second->FillHashTable(table);
    }
    static JsonTable GetHashTableFromKey(const std::string& key) { return GetHashTableFromKeys({key}); }
    // Of two equal names in the tables the later packet's stays.
    static JsonTable GetHashTableFromKeys(const std::vector<std::string>& keys)
    {
        JsonTable table;
        for (const std::string& key : keys)
            FillRefHashTable(key, table);
        return table;
    }
    static JsonTable GetFullHashTable()
    {
        JsonTable table;
        for (const auto& [key, packet] : s_packets)
            packet->FillHashTable(table);
        return table;
    }

private:
    static inline std::map<std::string, std::unique_ptr<AnalyticsDataPacketBase>> s_packets;
};

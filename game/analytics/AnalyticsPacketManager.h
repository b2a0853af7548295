#pragma once

#include "boot/MonoSingleton.h"

#include <memory>
#include <string>
#include <vector>

// A part of what the player has and is, which events can take along.
class AnalyticsDataPacket {
public:
    virtual ~AnalyticsDataPacket() = default;

    virtual std::string GetPacketName() const = 0;
    virtual void UpdateData() = 0;
    virtual void ResetData() = 0;
    virtual std::string ToJson() const = 0;
};

// Keeps one packet of each type:
//
//     GenericEvent::Send(std::move(event), AnalyticsPacketManager::GetPacketString<PlayerInfoPacket>());
class AnalyticsPacketManager : public MonoSingleton<AnalyticsPacketManager> {
public:
    // How the packets are now, by their names; empty while analytics is off.
    template <class... Packets> static std::string GetPacketString()
    {
        AnalyticsPacketManager* const manager = IsWanted() ? Instance() : nullptr;
        return manager ? manager->Describe({&manager->GetPacket<Packets>()...}) : "";
    }

    template <class Packet> Packet& GetPacket()
    {
        for (const auto& packet : m_packets)
            if (auto* const found = dynamic_cast<Packet*>(packet.get()))
                return *found;
        return static_cast<Packet&>(*m_packets.emplace_back(std::make_unique<Packet>()));
    }

private:
    static bool IsWanted();
    static std::string Describe(const std::vector<AnalyticsDataPacket*>& packets);

    std::vector<std::unique_ptr<AnalyticsDataPacket>> m_packets;

    BOOST_DESCRIBE_CLASS(AnalyticsPacketManager, (MonoSingleton<AnalyticsPacketManager>), (), (), ())
};

#pragma once

#include "game/analytics/AnalyticsPacketManager.h"

#include <boost/describe/class.hpp>

#include <map>
#include <string>
#include <vector>

struct PlayerCurrencyData {
    std::string id;
    int amount = 0;
};
BOOST_DESCRIBE_STRUCT(PlayerCurrencyData, (), (id, amount))

// What the player has: coins, cosmetics to unlock, and lessons. Its receivers know it by these names.
class PlayerInfoPacket : public AnalyticsDataPacket {
public:
    std::string GetPacketName() const override { return "player_info"; }
    void UpdateData() override;
    void ResetData() override { *this = {}; }
    std::string ToJson() const override;

private:
    void FetchCurrenciesData();
    void UpdateSkinData();
    void UpdateLessonData();
    PlayerCurrencyData& GetPlayerCurrencyData(const std::string& id);

    std::vector<PlayerCurrencyData> currencies;
    std::map<std::string, bool> avialableSkins;
    std::map<std::string, bool> lessons; // whether they are unlocked

    BOOST_DESCRIBE_CLASS(PlayerInfoPacket, (), (), (), (currencies, avialableSkins, lessons))
};

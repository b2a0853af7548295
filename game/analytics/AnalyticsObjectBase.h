#pragma once

#include <string>

class GenericEvent;

// An event that is filled over time, by somebody who lives as long as what it tells of.
class AnalyticsObjectBase {
public:
    explicit AnalyticsObjectBase(std::string eventName);

    void AddBoolParam(int index, bool value);
    void AddIntParam(int index, int value);
    void AddStringParam(int index, const std::string& value);
    void Close(); // sends it; the player's leaving does, too

protected:
    void Change(auto&& change);

private:
    std::string m_eventName;
    int m_key;
};

// A cosmetic that the player gets in the shop.
struct ShopCosmetic {
    std::string id;
    std::string type;
    int cost = 0;
    int remainingBalance = 0;
    bool isRewardedVideo = false;
    bool isRandomUnlock = false;
};

class ShopCosmeticAnalytics : public AnalyticsObjectBase {
public:
    explicit ShopCosmeticAnalytics(const ShopCosmetic& cosmetic);
};

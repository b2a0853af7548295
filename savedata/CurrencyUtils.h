#pragma once

#include "boot/CoreRequestsHandler.h"
#include "savedata/JsonSerializer.h"

#include <cstdint>
#include <optional>
#include <string>

// Says what a price in the player's currency is worth in US dollars. The game server knows the rate of that currency;
// a public table stands in for it, and for all others.
class CurrencyUtils : public Counted {
public:
    explicit CurrencyUtils(CoreRequestsHandler& requests);

    // Nothing if no rate is known.
    std::optional<float> ConvertToUSD(float localisedPrice, const std::string& currencyCode) const;

    void OnLocalCurrencyCodeReceived(const std::string& currencyCode);
    void OnApplicationPause(bool paused);

private:
    void RequestRate(const std::string& currencyCode);
    void EventSuccessCallback(const std::string& response);
    void BackupEventSuccessCallback(const std::string& response);

    CoreRequestsHandler& m_requests;
    JsonTable m_backupCurrencyRates; // for a dollar, by code in lower case
    std::optional<std::int64_t> m_lastFetchTime; // epoch milliseconds
    float m_currencyMultiplier = 0; // dollars for one of the player's currency; 0 if unknown
};

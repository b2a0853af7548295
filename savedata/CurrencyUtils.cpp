/*
 * Converts local prices to US dollars from two sources: a multiplier for the player's own
 * currency, asked from the game server, and a backup table with rates for many currencies. The
 * constructor starts with what BucketCore has kept and sends the first requests; the answers
 * arrive later and update both the members and BucketCore. A change of currency or a return to the
 * game after a day asks for the multiplier again. Until an answer comes, ConvertToUSD works with
 * what is there.
 */
#include "savedata/CurrencyUtils.h"

#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "engine/core/ParseNumber.h"
#include "engine/scene/Time.h"
#include "platform/Accounts.h"
#include "savedata/SdkBuckets.h"

#include <boost/algorithm/string/case_conv.hpp>
#include <boost/algorithm/string/predicate.hpp>

#include <cmath>
#include <ctime>
#include <stdexcept>

namespace {

// In milliseconds, like m_lastFetchTime.
constexpr std::int64_t Day = 24 * 60 * 60 * 1000;
constexpr const char* DateFormat = "%m/%d/%Y %H:%M:%S"; // UTC

std::string WriteDate(std::int64_t milliseconds)
{
    // The stored date has whole seconds, so 1999 is read back as 1000. That hardly matters against
    // an age limit of a day.
    const std::time_t seconds = milliseconds / 1000;
    std::tm date{};
    gmtime_r(&seconds, &date);
    char text[32];
    return std::string(text, std::strftime(text, sizeof text, DateFormat, &date));
}

std::optional<std::int64_t> ReadDate(const std::string& text)
{
    std::tm date{};
    const char* const end = strptime(text.c_str(), DateFormat, &date);
    // The text must end where the format ends, so a date with something behind it is refused.
    // timegm reads the fields as UTC, matching gmtime_r; mktime would shift them by the local time
    // zone.
    return end && !*end ? std::optional(std::int64_t{timegm(&date)} * 1000) : std::nullopt;
}

// Numbers may come as texts.
std::optional<float> ReadRate(const JsonValue& value)
{
    const std::string* const held = value.As<std::string>();
    // A JSON number is encoded back into its text, so 0.8 and "0.8" take the same way. Other kinds
    // give a text that is no number.
    const std::string text = held ? *held : JsonSerializer::JsonEncode(value);
    const auto rate = ParseNumber<float>(text);
    return rate && std::isfinite(*rate) ? rate : std::nullopt;
}

} // namespace

CurrencyUtils::CurrencyUtils(CoreRequestsHandler& requests)
    : m_requests(requests)
    , m_currencyMultiplier(BucketCore::CurrencyConversionMultiplier())
{
    m_requests.AddNewCoreRequest({.uri = Accounts::Get().currencyRates + "/v1/currencies/usd.json",
                                  .successCallback = {this, &CurrencyUtils::BackupEventSuccessCallback}});
    if (const std::string date = BucketCore::LastCurrencyRateFetchedTime(); !date.empty()) {
        m_lastFetchTime = ReadDate(date);
        if (!m_lastFetchTime)
            Debugger::Error("Unable to parse last currency rate fetched time: " + date);
    }
    m_backupCurrencyRates =
        JsonSerializer::JsonDecodeTable(BucketCore::BackupCurrencyConversionRates()).value_or(JsonTable());
    // Without a readable date the rate counts as never fetched. One that is merely old isn't
    // renewed here but in OnApplicationPause.
    if (!m_lastFetchTime)
        RequestRate(BucketCore::CurrencyCode());
}

void CurrencyUtils::RequestRate(const std::string& currencyCode)
{
    // No currency is known yet; OnLocalCurrencyCodeReceived asks as soon as there is one.
    if (currencyCode.empty())
        return;
    const Accounts& accounts = Accounts::Get();
    m_requests.AddNewCoreRequest(
        {.uri = (QXConfig::Core()->IsDevelopment() ? accounts.gameServerDevelopment : accounts.gameServer)
             + "get_currency_rate?currency_code=" + currencyCode,
         .requestHeaders = {{RequestHeader::CONTENT_TYPE, "application/json"},
                            {RequestHeader::CUSTOM_HEADER, accounts.currencyRatePassword, "password"}},
         .successCallback =
             [self = Keep<CurrencyUtils>(this), currencyCode](const std::string& response) {
                 if (currencyCode == BucketCore::CurrencyCode()) // the player may have gone to another country since
                     self->EventSuccessCallback(response);
             },
         .shouldCacheRequests = false});
}

// Each failure returns before anything is changed, so the former rate and its time stay and a
// later return to the game can ask again.
void CurrencyUtils::EventSuccessCallback(const std::string& response)
{
    const auto table = JsonSerializer::JsonDecodeTable(response);
    if (response.empty())
        return Debugger::Error("EventSuccessCallback() response is null or empty");
    if (!table)
        return Debugger::Error("EventSuccessCallback() failed to deserialize response: " + response);
    const auto rate = table->find("rate");
    if (rate == table->end())
        return Debugger::Error("EventSuccessCallback() response missing rate field");
    const auto multiplier = ReadRate(rate->second);
    if (!multiplier)
        return Debugger::Error("EventSuccessCallback() unable to parse rate: "
                               + JsonSerializer::JsonEncode(rate->second));
    m_currencyMultiplier = *multiplier;
    // Stored along with its time, so the next start has a rate before any answer arrives.
    BucketCore::SetCurrencyConversionMultiplier(*multiplier);
    m_lastFetchTime = Time::EpochMilliseconds();
    BucketCore::SetLastCurrencyRateFetchedTime(WriteDate(*m_lastFetchTime));
}

void CurrencyUtils::BackupEventSuccessCallback(const std::string& response)
{
    if (response.empty())
        return Debugger::Error("BackupEventSuccessCallback() response is null or empty");
    const auto table = JsonSerializer::JsonDecodeTable(response);
    if (!table)
        return Debugger::Error("BackupEventSuccessCallback() failed: the response is no JSON table");
    const auto rates = table->find("usd");
    if (rates == table->end() || !rates->second.As<JsonTable>())
        return Debugger::Error("BackupEventSuccessCallback() missing usd rates in response");
    // Replaced only once the response has proved to hold a table; until then the rates from the
    // last run serve.
    m_backupCurrencyRates = *rates->second.As<JsonTable>();
    BucketCore::SetBackupCurrencyConversionRates(JsonSerializer::JsonEncode(m_backupCurrencyRates));
}

// The two sources run in opposite directions: the multiplier is dollars per local unit, a backup
// rate is local units per dollar. A price of 4 gives 5 either way, as 4 * 1.25 or as 4 / 0.8.
// Empty if neither source can help.
std::optional<float> CurrencyUtils::ConvertToUSD(float localisedPrice, const std::string& currencyCode) const
{
    const std::string code = boost::to_lower_copy(currencyCode);
    if (code == "usd")
        return localisedPrice;
    // A multiplier of 0 means that none is known, and the backup table takes over.
    if (m_currencyMultiplier > 0 && boost::iequals(code, BucketCore::CurrencyCode()))
        return localisedPrice * m_currencyMultiplier;
    const auto backup = m_backupCurrencyRates.find(code);
    if (backup == m_backupCurrencyRates.end()) {
        Debugger::Exception(std::runtime_error("Unable to convert currency code to USD: " + code));
        return {};
    }
    const auto rate = ReadRate(backup->second);
    // Also keeps the division below from a rate of zero.
    if (!rate || *rate <= 0) {
        Debugger::Error("Unable to parse backup currency rate for: " + code);
        return {};
    }
    return localisedPrice / *rate;
}

void CurrencyUtils::OnLocalCurrencyCodeReceived(const std::string& currencyCode)
{
    if (currencyCode != BucketCore::CurrencyCode()) {
        m_currencyMultiplier = 0; // it was that of another currency
        BucketCore::SetCurrencyConversionMultiplier(0);
        // Must be set before the request, since the answer is dropped unless its currency is still
        // the stored one.
        BucketCore::SetCurrencyCode(currencyCode);
    }
    // Also asks for an unchanged currency if its rate never arrived.
    if (m_currencyMultiplier == 0 || !m_lastFetchTime)
        RequestRate(currencyCode);
}

void CurrencyUtils::OnApplicationPause(bool paused)
{
    // The absolute value covers a clock that was set back: two days back gives -172800000, which
    // would otherwise never reach a day and hold off the request.
    if (!paused && (!m_lastFetchTime || std::abs(Time::EpochMilliseconds() - *m_lastFetchTime) >= Day))
        RequestRate(BucketCore::CurrencyCode());
}

#include "savedata/DeviceSettings.h"

#include "boot/Compression.h"
#include "boot/CoreEvents.h"
#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "engine/window/Device.h"
#include "engine/window/Display.h"
#include "platform/Accounts.h"
#include "savedata/SdkBuckets.h"

#include <boost/algorithm/string/case_conv.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <utility>

void DeviceSettings::Initialise()
{
    m_storeCountryCode = BucketCore::StoreCountryCode();
    if (m_storeCountryCode.empty())
        m_services.RequestStoreCountry({this, &DeviceSettings::OnReceivedStoreCountryCode});
    SendLocationRequest();
}

void DeviceSettings::SendLocationRequest()
{
    m_countryCode = BucketCore::CountryCode();
    if (!m_countryCode.empty())
        return;
    const Accounts& accounts = Accounts::Get();
    m_requests.AddNewCoreRequest(
        {.uri =
             (QXConfig::Core()->IsDevelopment() ? accounts.gameServerDevelopment : accounts.gameServer) + "get_country",
         .requestHeaders = {{RequestHeader::CUSTOM_HEADER, Compression::ToBase64(accounts.countryPassword),
                             "password"}},
         .successCallback = {this, &DeviceSettings::LocationRequestSuccess},
         .errorCallback = {this, &DeviceSettings::LocationRequestError},
         .shouldCacheRequests = false});
}

void DeviceSettings::LocationRequestSuccess(const std::string& body)
{
    const auto table = JsonSerializer::JsonDecodeTable(body);
    const auto country = table ? table->find("country") : JsonTable::const_iterator();
    const std::string* const code = table && country != table->end() ? country->second.As<std::string>() : nullptr;
    m_countryCode = code ? *code : "";
    Debugger::Log("LocationRequestSuccess() countryCode: " + m_countryCode, SharedSystems::CORE);
    if (m_countryCode.empty())
        return;
    CoreEvents::OnCountryCodeReceived.Raise(m_countryCode);
    BucketCore::SetCountryCode(m_countryCode);
}

void DeviceSettings::LocationRequestError(std::int64_t, const std::string& message)
{
    Debugger::Log("LocationRequestError() - " + message, SharedSystems::CORE);
}

void DeviceSettings::OnReceivedStoreCountryCode(const std::string& countryCode)
{
    Debugger::Log("OnReceivedStoreCountryCode() countryCode: " + countryCode, SharedSystems::CORE);
    m_storeCountryCode = countryCode;
    BucketCore::SetStoreCountryCode(countryCode);
    CoreEvents::OnStoreCountryCodeReceived.Raise(countryCode);
}

std::string DeviceSettings::GetLanguageCode() const
{
    const std::string code = m_services.GetLanguageCode();
    if (code.find("zh") != code.npos)
        return code.find("Hant") != code.npos ? "zh_Hant" : "zh_Hans";
    const std::size_t first = code.find('-');
    if (first == code.npos)
        return code;
    return code.substr(0, first) + "_" + code.substr(first + 1, code.find('-', first + 1) - first - 1);
}

std::string DeviceSettings::GetLanguageCodeFromSystemLanguage()
{
    const std::string &language = Device::Get().language, &region = Device::Get().region;
    if (language == "zh")
        return region == "TW" || region == "HK" || region == "MO" ? "zh_Hant" : "zh_Hans";
    if (language == "pt")
        return "pt_BR";
    for (const char* const known : {"ar", "da", "nl", "fr", "de", "it", "ja", "ko", "pl", "ru", "es", "sv", "tr"})
        if (language == known)
            return language;
    return "en_GB";
}

void DeviceSettings::RequestProductLocale() const
{
    RecievedCountryCode.Raise(QXConfig::Build().m_enableAmazonMarket ? ""
                                                                     : m_services.GetCountryBasedOnSimCardOrNetwork());
}

std::string DeviceSettings::GetMobileNetworkRegion() const
{
    return boost::to_upper_copy(m_countryCode.empty() ? m_services.GetCountryBasedOnSimCardOrNetwork() : m_countryCode);
}

bool DeviceSettings::RunAdvertisingIdPlugin(AdvertisingIdCallback callback)
{
    if (!m_advertisingId.empty()) {
        callback(m_advertisingId, m_isTrackingAllowed);
        return true;
    }
    m_waiting.push_back(std::move(callback));
    m_services.RequestAdvertisingId({this, &DeviceSettings::SetAdvertisingInfo});
    return false;
}

void DeviceSettings::SetAdvertisingInfo(const std::string& id, bool isTrackingAllowed)
{
    m_advertisingId = id;
    m_isTrackingAllowed = isTrackingAllowed;
    for (const auto& callback : std::exchange(m_waiting, {}))
        callback(id, isTrackingAllowed);
}

float DeviceSettings::GetPhysicalDiagonalScreenSizeInInches()
{
    const Display& display = Display::Get();
    return display.dpi > 0 ? glm::length(glm::vec2(display.size)) / display.dpi : 0;
}

bool DeviceSettings::IsTablet()
{
    const Display& display = Display::Get();
    const auto [shorter, longer] = std::minmax<float>({float(display.size.x), float(display.size.y)});
    // Android's measure: 160 of its pixels are an inch.
    return display.dpi > 0 && shorter / (display.dpi / 160) >= 600 && longer / shorter <= 1.8f;
}

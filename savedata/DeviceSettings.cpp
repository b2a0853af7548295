/*
 * Finds out the country, currency, language and advertising number of the device and tells them
 * through events and callbacks. Initialise starts from the countries kept in BucketCore and asks
 * the store and the game server only for what is absent there. Their answers are stored and lead
 * back to TellCurrency, which raises its event only when the currency changes. Callers who want
 * the advertising number wait in a list until the device answers. Language and screen size are
 * worked out afresh at each call.
 */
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
#include <boost/algorithm/string/classification.hpp>
#include <boost/algorithm/string/predicate.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <utility>

namespace {

// The currencies of all countries.
constexpr std::string_view Currencies =
    " AD=EUR AE=AED AF=AFN AG=XCD AI=XCD AL=ALL AM=AMD AO=AOA AR=ARS AS=USD AT=EUR AU=AUD AW=AWG AX=EUR AZ=AZN BA=BAM"
    " BB=BBD BD=BDT BE=EUR BF=XOF BG=EUR BH=BHD BI=BIF BJ=XOF BL=EUR BM=BMD BN=BND BO=BOB BQ=USD BR=BRL BS=BSD BT=BTN"
    " BW=BWP BY=BYN BZ=BZD CA=CAD CC=AUD CD=CDF CF=XAF CG=XAF CH=CHF CI=XOF CK=NZD CL=CLP CM=XAF CN=CNY CO=COP CR=CRC"
    " CU=CUP CV=CVE CW=XCG CX=AUD CY=EUR CZ=CZK DE=EUR DJ=DJF DK=DKK DM=XCD DO=DOP DZ=DZD EC=USD EE=EUR EG=EGP EH=MAD"
    " ER=ERN ES=EUR ET=ETB FI=EUR FJ=FJD FK=FKP FM=USD FO=DKK FR=EUR GA=XAF GB=GBP GD=XCD GE=GEL GF=EUR GG=GBP GH=GHS"
    " GI=GIP GL=DKK GM=GMD GN=GNF GP=EUR GQ=XAF GR=EUR GT=GTQ GU=USD GW=XOF GY=GYD HK=HKD HN=HNL HR=EUR HT=HTG HU=HUF"
    " ID=IDR IE=EUR IL=ILS IM=GBP IN=INR IO=USD IQ=IQD IR=IRR IS=ISK IT=EUR JE=GBP JM=JMD JO=JOD JP=JPY KE=KES KG=KGS"
    " KH=KHR KI=AUD KM=KMF KN=XCD KP=KPW KR=KRW KW=KWD KY=KYD KZ=KZT LA=LAK LB=LBP LC=XCD LI=CHF LK=LKR LR=LRD LS=LSL"
    " LT=EUR LU=EUR LV=EUR LY=LYD MA=MAD MC=EUR MD=MDL ME=EUR MF=EUR MG=MGA MH=USD MK=MKD ML=XOF MM=MMK MN=MNT MO=MOP"
    " MP=USD MQ=EUR MR=MRU MS=XCD MT=EUR MU=MUR MV=MVR MW=MWK MX=MXN MY=MYR MZ=MZN NA=NAD NC=XPF NE=XOF NF=AUD NG=NGN"
    " NI=NIO NL=EUR NO=NOK NP=NPR NR=AUD NU=NZD NZ=NZD OM=OMR PA=PAB PE=PEN PF=XPF PG=PGK PH=PHP PK=PKR PL=PLN PM=EUR"
    " PN=NZD PR=USD PS=ILS PT=EUR PW=USD PY=PYG QA=QAR RE=EUR RO=RON RS=RSD RU=RUB RW=RWF SA=SAR SB=SBD SC=SCR SD=SDG"
    " SE=SEK SG=SGD SH=SHP SI=EUR SJ=NOK SK=EUR SL=SLE SM=EUR SN=XOF SO=SOS SR=SRD SS=SSP ST=STN SV=USD SX=XCG SY=SYP"
    " SZ=SZL TC=USD TD=XAF TG=XOF TH=THB TJ=TJS TK=NZD TL=USD TM=TMT TN=TND TO=TOP TR=TRY TT=TTD TV=AUD TW=TWD TZ=TZS"
    " UA=UAH UG=UGX US=USD UY=UYU UZ=UZS VA=EUR VC=XCD VE=VES VG=USD VI=USD VN=VND VU=VUV WF=XPF WS=WST XK=EUR YE=YER"
    " YT=EUR ZA=ZAR ZM=ZMW ZW=USD";

// Two letters, or none: whatever else somebody answers is no country.
std::string OnlyCountry(std::string code)
{
    // The classic locale admits only A to Z in either case, whatever the user's locale is; "USA"
    // or "1A" becomes empty.
    return code.size() == 2 && boost::all(code, boost::is_alpha(std::locale::classic())) ? code : "";
}

} // namespace

void DeviceSettings::Initialise()
{
    m_storeCountryCode = BucketCore::StoreCountryCode();
    m_countryCode = OnlyCountry(BucketCore::CountryCode());
    if (m_storeCountryCode.empty())
        m_services.RequestStoreCountry({this, &DeviceSettings::OnReceivedStoreCountryCode});
    if (m_countryCode.empty())
        SendLocationRequest();
    TellCurrency();
}

void DeviceSettings::SendLocationRequest()
{
    BucketCore::SetCountryCode(""); // an earlier version kept whatever it was told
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
    // The code pointer below points into this table, so the table must outlive it. Text that is no
    // table, a missing member and a member that is no string all end as an empty country.
    const auto table = JsonSerializer::JsonDecodeTable(body);
    const auto country = table ? table->find("country") : JsonTable::const_iterator();
    const std::string* const code = table && country != table->end() ? country->second.As<std::string>() : nullptr;
    m_countryCode = OnlyCountry(code ? *code : "");
    Debugger::Log("LocationRequestSuccess() countryCode: " + m_countryCode, SharedSystems::CORE);
    // Without a country nothing is stored, so the next Initialise asks again; until then
    // GetMobileNetworkRegion uses the SIM card or network.
    if (m_countryCode.empty())
        return;
    CoreEvents::OnCountryCodeReceived.Raise(m_countryCode);
    BucketCore::SetCountryCode(m_countryCode);
    TellCurrency();
}

void DeviceSettings::LocationRequestError(std::int64_t, const std::string& message)
{
    Debugger::Log("LocationRequestError() - " + message, SharedSystems::CORE);
}

void DeviceSettings::OnReceivedStoreCountryCode(const std::string& countryCode)
{
    Debugger::Log("OnReceivedStoreCountryCode() countryCode: " + countryCode, SharedSystems::CORE);
    Debugger::Log("Android country received: " + (countryCode.empty() ? "null" : countryCode), SharedSystems::CORE);
    m_storeCountryCode = countryCode;
    BucketCore::SetStoreCountryCode(countryCode);
    Debugger::Log("SendStoreCountryReceivedEvent() countryCode: " + countryCode, SharedSystems::CORE);
    CoreEvents::OnStoreCountryCodeReceived.Raise(countryCode);
    TellCurrency();
}

// Prices are those of the store's country, if it tells that.
void DeviceSettings::TellCurrency()
{
    const std::string country = m_storeCountryCode.empty() ? GetMobileNetworkRegion() : m_storeCountryCode;
    // The space and the equals sign pin the search to a whole country code. An empty country gives
    // " =", which stands nowhere in the table, so no currency is told.
    const std::size_t found = Currencies.find(" " + boost::to_upper_copy(country) + "=");
    if (found == Currencies.npos)
        return;
    // The match starts at the space, so the currency begins four characters on: " GB=GBP" gives
    // GBP.
    const std::string_view code = Currencies.substr(found + 4, 3);
    // exchange stores the new code and hands back the old one, so listeners hear only of a change
    // and m_currencyCode is already up to date when they do.
    if (code != std::exchange(m_currencyCode, code))
        CoreEvents::OnLocalCurrencyCodeReceived.Raise(m_currencyCode);
}

std::string DeviceSettings::GetLanguageCode() const
{
    const std::string code = m_services.GetLanguageCode();
    // Chinese is told apart by script, not region: zh-Hant-TW becomes zh_Hant, and a Chinese code
    // without Hant counts as simplified.
    if (code.find("zh") != code.npos)
        return code.find("Hant") != code.npos ? "zh_Hant" : "zh_Hans";
    const std::size_t first = code.find('-');
    if (first == code.npos)
        return code;
    // Keeps the second part and drops what follows: sr-Latn-RS becomes sr_Latn. For en-GB the
    // second search finds nothing and the length becomes huge, which substr cuts to the end of the
    // text.
    return code.substr(0, first) + "_" + code.substr(first + 1, code.find('-', first + 1) - first - 1);
}

std::string DeviceSettings::GetLanguageCodeFromSystemLanguage()
{
    const std::string &language = Device::Get().language, &region = Device::Get().region;
    // Here the script has to come from the region; Taiwan, Hong Kong and Macau write traditional
    // characters.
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

// The server's country comes first; that of the SIM card or network stands in while it is unknown.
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
    // Queued before the request, so that even an immediate answer would find the callback. Each
    // waiting caller triggers a request, but the first answer serves the whole list.
    m_waiting.push_back(std::move(callback));
    m_services.RequestAdvertisingId({this, &DeviceSettings::SetAdvertisingInfo});
    return false;
}

void DeviceSettings::OnProductLocaleFetched(const std::string& countryCode)
{
    Debugger::Log("_OnProductLocaleFetched() countryCode: " + countryCode, SharedSystems::CORE);
    RecievedCountryCode.Raise(countryCode);
}

void DeviceSettings::OnAdvertisingIDReceived(const std::string& result)
{
    const std::size_t end = result.find('~');
    // "7F3A~True" gives 7F3A and true. Without a tilde the whole text is the number and tracking
    // counts as refused, as it does for anything but exactly "True".
    SetAdvertisingInfo(result.substr(0, end), end != result.npos && result.substr(end + 1) == "True");
}

void DeviceSettings::SetAdvertisingInfo(const std::string& id, bool isTrackingAllowed)
{
    m_advertisingId = id;
    m_isTrackingAllowed = isTrackingAllowed;
    // The list is emptied before the first call, so a callback may ask for the number again
    // without disturbing the loop.
    for (const auto& callback : std::exchange(m_waiting, {}))
        callback(id, isTrackingAllowed);
}

float DeviceSettings::GetPhysicalDiagonalScreenSizeInInches()
{
    const Display& display = Display::Get();
    return display.dpi > 0 ? glm::length(glm::vec2(display.size)) / display.dpi : 0;
}

// 1200 by 1920 pixels at 240 dpi are 800 units wide with a ratio of 1.6, so a tablet; 1080 by 2340
// at 420 dpi are only 411 wide, so not one.
bool DeviceSettings::IsTablet()
{
    const Display& display = Display::Get();
    const auto [shorter, longer] = std::minmax<float>({float(display.size.x), float(display.size.y)});
    // Android's measure: 160 of its pixels are an inch.
    return display.dpi > 0 && shorter / (display.dpi / 160) >= 600 && longer / shorter <= 1.8f;
}

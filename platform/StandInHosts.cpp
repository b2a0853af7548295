#include "platform/StandInHosts.h"

#include "engine/scene/Time.h"
#include "engine/window/Device.h"

#include <ctime>
#include <iomanip>
#include <sstream>

HttpResponse AnswerForHosts(const HttpRequest& request)
{
    const auto asksFor = [&request](std::string_view page) { return request.address.find(page) != std::string::npos; };
    std::string body;
    if (asksFor("/get_country"))
        body = R"({"country":")" + Device::Get().region + R"("})";
    else if (asksFor("/get_currency_rate"))
        body = R"({"rate":1})";
    else if (asksFor("/usd.json"))
        body = R"({"usd":{"usd":1,"eur":0.9,"gbp":0.8}})";

    const std::time_t now = Time::EpochMilliseconds() / 1000;
    std::tm calendar{};
    std::ostringstream date;
    date.imbue(std::locale::classic());
    date << std::put_time(gmtime_r(&now, &calendar), "%a, %d %b %Y %H:%M:%S GMT");
    return {.code = 200, .body = body, .headers = {{"date", date.str()}}};
}

DatagramAnswer AnswerForHosts(const DatagramQuestion&)
{
    // Of the network time protocol: a server's answer, from the best of clocks, and the time at the end. Its seconds
    // are counted from 1900.
    std::string bytes(48, '\0');
    bytes[0] = 0x24;
    bytes[1] = 1;
    const std::int64_t now = Time::EpochMilliseconds();
    const auto seconds = static_cast<std::uint32_t>(now / 1000 + 2'208'988'800);
    const auto fraction = static_cast<std::uint32_t>(((now % 1000) << 32) / 1000);
    for (int i = 0; i < 4; ++i) {
        bytes[40 + i] = static_cast<char>(seconds >> (24 - 8 * i));
        bytes[44 + i] = static_cast<char>(fraction >> (24 - 8 * i));
    }
    return {.bytes = bytes};
}

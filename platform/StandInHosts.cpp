/*
 * Answers web requests and time queries in place of real hosts. For a web request the configured
 * mood decides first between silence, a refusal and an answer; then a POST is written down, parts
 * of the address choose the body, and the device's time goes into a date header. A time query gets
 * a 48-byte packet built from the same clock.
 */
#include "platform/StandInHosts.h"

#include "engine/content/Resources.h"
#include "engine/scene/Time.h"
#include "engine/window/Device.h"
#include "platform/OutsideWorld.h"

#include <boost/json.hpp>

#include <ctime>
#include <iomanip>
#include <sstream>

namespace {

void WriteDownUpload(const HttpRequest& request)
{
    boost::json::object headers;
    for (const auto& [name, value] : request.headers)
        headers[name] = HttpRequest::ShowHeader(name, value);
    OutsideWorld::WriteDown("uploads.jsonl",
                            {{"time", Time::EpochMilliseconds()},
                             {"address", HttpRequest::ShowAddress(request.address)},
                             {"headers", headers},
                             {"body", request.body}});
}

} // namespace

std::optional<HttpResponse> AnswerForHosts(const HttpRequest& request)
{
    const OutsideWorld::Hosts mood = OutsideWorld::Now().hosts;
    if (mood.answers == "never")
        return {};
    if (mood.answers == "refuse")
        return HttpResponse{.error = "HTTP error 503", .code = 503, .delay = mood.seconds};
    // Comes after the two moods above, so an upload that is refused or left unanswered leaves no
    // record.
    if (request.method == "POST")
        WriteDownUpload(request);

    const auto asksFor = [&request](std::string_view page) { return request.address.find(page) != std::string::npos; };
    std::string body;
    // The first match wins. An address that matches none still gets code 200, with an empty body.
    if (asksFor("/get_country"))
        body = R"({"country":")" + Device::Get().region + R"("})";
    else if (asksFor("/get_currency_rate"))
        body = R"({"rate":1})";
    else if (asksFor("/get_analytics_parameter"))
        body = Resources::Read("Configs/EventValidatorCache").value_or("");
    else if (asksFor("/usd.json"))
        body = R"({"usd":{"usd":1,"eur":0.9,"gbp":0.8}})";

    const std::time_t now = Time::EpochMilliseconds() / 1000;
    std::tm calendar{};
    std::ostringstream date;
    // HTTP dates have English names for days and months, whatever the program's locale; gmtime_r
    // below gives them in UTC.
    date.imbue(std::locale::classic());
    date << std::put_time(gmtime_r(&now, &calendar), "%a, %d %b %Y %H:%M:%S GMT");
    return HttpResponse{.code = 200, .body = body, .headers = {{"date", date.str()}}, .delay = mood.seconds};
}

DatagramAnswer AnswerForHosts(const DatagramQuestion&)
{
    // Of the network time protocol: a server's answer, from the best of clocks, and the time at the end. Its seconds
    // are counted from 1900.
    std::string bytes(48, '\0');
    // In bits 00 100 100: no leap second announced, version 4, and mode 4 for a server. The 1
    // after it is the stratum of a primary clock.
    bytes[0] = 0x24;
    bytes[1] = 1;
    const std::int64_t now = Time::EpochMilliseconds();
    // Adds the seconds from 1900 to 1970. The cast keeps the low 32 bits, as the protocol's own
    // counter wraps.
    const auto seconds = static_cast<std::uint32_t>(now / 1000 + 2'208'988'800);
    // Counts in 2^32nds of a second: 500 ms gives (500 << 32) / 1000 = 2147483648, half the range.
    // The shift needs the 64 bits of now.
    const auto fraction = static_cast<std::uint32_t>(((now % 1000) << 32) / 1000);
    for (int i = 0; i < 4; ++i) {
        // Network order, highest byte first: the shifts are 24, 16, 8 and 0. Seconds fill bytes 40
        // to 43, the fraction 44 to 47.
        bytes[40 + i] = static_cast<char>(seconds >> (24 - 8 * i));
        bytes[44 + i] = static_cast<char>(fraction >> (24 - 8 * i));
    }
    return {.bytes = bytes};
}

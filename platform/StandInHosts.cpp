#include "platform/StandInHosts.h"

#include "engine/window/Device.h"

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
    return {.code = 200, .body = body};
}

#pragma once

#include "engine/core/Callback.h"

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct HttpRequest {
    std::string method = "GET";
    std::string address;
    std::vector<std::pair<std::string, std::string>> headers = {}; // sent in this order
    std::string body = {};
    double timeout = 0; // seconds; 0 waits as long as it takes
    double patience = 30; // seconds with a host that says nothing
    Callback<float> progress = {}; // hears every turn which share of the answer is here

    // For logs and the like, which travel far: what lets us in must not travel with them.
    static std::string ShowHeader(const std::string& name, const std::string& value);
    static std::string ShowAddress(std::string address);
};

struct HttpResponse {
    // Empty if all went well: why no server was reached, "timeout", or what its code means.
    std::string error = {};
    long code = 0; // 0 if no server answered
    std::string body = {};
    std::map<std::string, std::string> headers = {}; // names in lower case

    double delay = 0; // seconds that a stand-in takes

    // A web page in the place of anything else comes from somebody on the way, such as a hotel that wants its guests to
    // log in.
    static bool IsPage(std::string_view body);

    std::optional<std::int64_t> Date() const; // when the server says it answered, in epoch milliseconds
};

// Requests over the network. They run beside the game, and each answer comes at the start of a later turn, also while
// the player is away.
class Http {
public:
    using Answer = Callback<const HttpResponse&>;

    // A longer answer is an error: a little file can unpack to more than the memory holds.
    static constexpr std::size_t LongestAnswer = 32 << 20;

    static void Send(HttpRequest request, Answer answer);
    static bool IsTelling(); // somebody on the network something, and has no answer yet

    // What stands in for the network: it answers all requests of a simulated run, and those to hosts below ".invalid",
    // which nobody else ever will. See StandInHosts. Returning nothing, it lets the request wait for ever.
    using StandIn = std::function<std::optional<HttpResponse>(const HttpRequest&)>;
    static void SetStandIn(StandIn standIn); // for tests; back to the usual one with nullptr
};

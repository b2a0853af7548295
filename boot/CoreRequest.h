#pragma once

#include "engine/core/Callback.h"

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

enum class RequestMethod { GET, POST, PUT, DELETE, HEAD, PATCH }; // the first three can be sent

enum class RequestHeader {
    USER_AGENT,
    ACCEPT,
    CONTENT_TYPE,
    AUTHORIZATION,
    ACCEPT_LANGUAGE,
    COOKIE,
    REFERER,
    CUSTOM_HEADER, // the caller names it
};

struct CoreRequestHeader {
    CoreRequestHeader() = default;
    CoreRequestHeader(RequestHeader type, std::string value, std::string customHeader = {})
        : requestHeaderType(type == RequestHeader::CUSTOM_HEADER ? std::move(customHeader) : NameOf(type))
        , requestValue(std::move(value))
    {
    }

    std::string requestHeaderType; // the name
    std::string requestValue;

private:
    static std::string NameOf(RequestHeader type);
};

// Something to tell or to ask one of the publisher's servers; see CoreRequestsHandler.
struct CoreRequest {
    using Query = std::map<std::string, std::optional<std::string>>;

    RequestMethod method = RequestMethod::GET;
    std::string endpoint = {};
    std::string uri = {}; // the root of a service, ending in "/", for the endpoint to follow; or all, without endpoint
    std::string postData = {};
    std::optional<Query> authPayload = {}; // sent with a GET
    std::vector<CoreRequestHeader> requestHeaders = {};
    Callback<const std::string&> successCallback = {}; // hears what the server said
    Callback<std::int64_t, const std::string&> errorCallback = {}; // response code and what went wrong
    // If it fails, a later run tries again, without callbacks. What holds a password must not lie on the disk so long.
    bool shouldCacheRequests = true;

    std::string GetAuthURLPrefix() const { return uri + endpoint; }
    std::string Address() const; // with the query
};

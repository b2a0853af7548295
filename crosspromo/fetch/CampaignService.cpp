/*
 * Fetches the list of active campaigns, their details and their assets over HTTP, one blocking
 * request at a time. The two Fetch methods put their addresses together from what the constructor
 * was given, DownloadAsset takes one as it is, and all three hand it to Get, which checks it,
 * waits and returns the body. Failures travel as exceptions, and Try puts in front of them what
 * was being attempted. Nothing is kept between calls, so they may come in any order.
 */
#include "crosspromo/fetch/CampaignService.h"

#include "crosspromo/campaigns/CampaignLoader.h"
#include "engine/core/Log.h"
#include "engine/Engine.h"

#include <boost/algorithm/string/replace.hpp>

#include <chrono>
#include <stdexcept>
#include <thread>

namespace {

constexpr double SecondsToAnswer = 10;

// What travels openly can be changed on its way. Nobody is on the way within this machine.
bool IsSafe(const std::string& address)
{
    constexpr std::string_view Here = "http://127.0.0.1:";
    // "8080/ids" after the prefix passes, since the first character that is no digit is also the
    // first slash. "80@host/" doesn't: what stands before an @ is a login, and the request would
    // go to the host behind it.
    return address.starts_with("https://")
        || (address.starts_with(Here)
            && address.find_first_not_of("0123456789", Here.size()) == address.find('/', Here.size()));
}

// Waits for the answer; there is no game that could go on meanwhile.
std::string Get(HttpRequest request)
{
    if (!IsSafe(request.address))
        throw std::runtime_error(HttpRequest::ShowAddress(request.address) + " isn't an https address");
    const std::string address = HttpRequest::ShowAddress(request.address);
    std::optional<HttpResponse> answer;
    Http::Send(std::move(request), [&answer](const HttpResponse& heard) { answer = heard; });
    // The callback writes into a local variable, so the function must stay until it has been
    // called. The loop sets no limit of its own and relies on Http to call back on failure too.
    while (!answer) {
        Engine::OnTurn.Raise();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // An empty body is a failure even with code 200, and so is any other code, 204 included.
    if (!answer->error.empty() || answer->code != 200 || answer->body.empty())
        throw std::runtime_error(address + ": "
                                 + (answer->error.empty() ? "HTTP " + std::to_string(answer->code) + ", "
                                            + std::to_string(answer->body.size()) + " bytes"
                                                          : answer->error));
    return answer->body;
}

// Says what it was for, if it fails.
auto Try(const std::string& failure, auto attempt)
{
    try {
        return attempt();
    } catch (const std::exception& error) {
        // Whatever standard exception came, it leaves as a runtime_error with the texts strung
        // together: "Request failed: ", the address, then perhaps "HTTP 404, 9 bytes".
        throw std::runtime_error(failure + error.what());
    }
}

} // namespace

CampaignService::CampaignService(CampaignServiceSettings settings, std::string environment, std::string gameId,
                                 std::string platform)
    : m_settings(std::move(settings))
    , m_environment(std::move(environment))
    , m_gameId(std::move(gameId))
    , m_platform(std::move(platform))
{
}

std::vector<std::string> CampaignService::FetchActiveCampaignIds() const
{
    const auto token = m_settings.adminTokens.find(m_environment);
    if (token == m_settings.adminTokens.end())
        throw std::runtime_error("there is no token for \"" + m_environment + "\"");
    const std::string address = boost::replace_all_copy(m_settings.adminAddress, "{0}", m_environment)
        + "/api/v1/client/" + m_gameId + "/" + m_platform + "/active-campaigns";
    Log::Message("[CrossPromotion] Fetching active campaigns from: " + HttpRequest::ShowAddress(address));
    const std::vector<std::string> ids = Try("Request failed: ", [&] {
        return CampaignLoader::ReadCampaignIds(
            Get({.address = address,
                 .headers = {{"Content-Type", "application/json"}, {"Authorization", "Bearer " + token->second}},
                 .timeout = SecondsToAnswer}));
    });
    Log::Message("[CrossPromotion] Parsed " + std::to_string(ids.size()) + " campaign IDs using new format");
    return ids;
}

CampaignDetails CampaignService::FetchCampaignDetails(const std::string& campaignId) const
{
    // Here the platform comes before the game id, the other way round than for the list of active
    // campaigns.
    const std::string address = m_settings.campaignAddress + "/" + m_environment + "/campaigns/" + m_platform + "/"
        + m_gameId + "/" + campaignId + ".json";
    Log::Message("[CrossPromotion] Fetching campaign details from: " + HttpRequest::ShowAddress(address));
    const std::string json = Try("Request failed for campaign " + campaignId + ": ", [&] {
        return Get({.address = address,
                    .headers = {{"Content-Type", "application/json"}, {"User-Agent", m_settings.campaignUserAgent}},
                    .timeout = SecondsToAnswer});
    });
    const CampaignDetails details = Try("Failed to parse campaign details for " + campaignId + ": ", [&] {
        CampaignDetails read = CampaignLoader::ReadCampaignDetails(json);
        // PreBuildCampaignManager names the campaign's folder after object_id, while its list
        // holds the id that was asked for; if the two differed, the folder wouldn't match the
        // list.
        if (read.object_id != campaignId)
            throw std::runtime_error("they are those of \"" + read.object_id + "\"");
        return read;
    });
    Log::Message("[CrossPromotion] Successfully fetched details for campaign " + campaignId);
    return details;
}

std::string CampaignService::DownloadAsset(const std::string& url) const
{
    return Try("Failed to download asset from ", [&] {
        // No timeout is given, unlike for the list and the details, so whatever HttpRequest has by
        // default holds.
        return Get({.address = url, .headers = {{"User-Agent", m_settings.creativeUserAgent}}});
    });
}

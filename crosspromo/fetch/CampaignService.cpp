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

// Waits for the answer; there is no game that could go on meanwhile.
std::string Get(HttpRequest request)
{
    const std::string address = HttpRequest::ShowAddress(request.address);
    Log::Message("[CrossPromotion] Fetching " + address);
    std::optional<HttpResponse> answer;
    Http::Send(std::move(request), [&answer](const HttpResponse& heard) { answer = heard; });
    while (!answer) {
        Engine::OnTurn.Raise();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    if (!answer->error.empty() || answer->code != 200 || answer->body.empty())
        throw std::runtime_error(address + ": "
                                 + (answer->error.empty() ? "HTTP " + std::to_string(answer->code) + ", "
                                            + std::to_string(answer->body.size()) + " bytes"
                                                          : answer->error));
    return answer->body;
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
    return CampaignLoader::ReadCampaignIds(
        Get({.address = boost::replace_all_copy(m_settings.adminAddress, "{0}", m_environment) + "/api/v1/client/"
                 + m_gameId + "/" + m_platform + "/active-campaigns",
             .headers = {{"Content-Type", "application/json"}, {"Authorization", "Bearer " + token->second}},
             .timeout = SecondsToAnswer}));
}

CampaignDetails CampaignService::FetchCampaignDetails(const std::string& campaignId) const
{
    return CampaignLoader::ReadCampaignDetails(
        Get({.address = m_settings.campaignAddress + "/" + m_environment + "/campaigns/" + m_platform + "/" + m_gameId
                 + "/" + campaignId + ".json",
             .headers = {{"Content-Type", "application/json"}, {"User-Agent", m_settings.campaignUserAgent}},
             .timeout = SecondsToAnswer}));
}

std::string CampaignService::DownloadAsset(const std::string& url) const
{
    return Get({.address = url, .headers = {{"User-Agent", m_settings.creativeUserAgent}}});
}

#include "crosspromo/campaigns/CampaignLoader.h"

#include "crosspromo/campaigns/CrossPromotionConfig.h"
#include "crosspromo/XPromoLog.h"
#include "engine/fields/Records.h"

namespace {

// Far more than anybody makes: each costs the start-up a moment.
constexpr std::size_t MostCampaigns = 100, MostAds = 20, MostCreatives = 10, MostLetters = 2000;

void AllowUpTo(std::size_t most, std::size_t count, const char* what)
{
    if (count > most)
        throw ReadError(std::to_string(count) + " " + what + " are too many");
}

// The ids in the list; none if there is no such list.
std::vector<std::string> GetActiveCampaignIds()
{
    std::string problem;
    const auto json = CrossPromotionConfig::ReadText(
        CrossPromotionConfig::CampaignsBasePath() / CrossPromotionConfig::ActiveCampaignsFileName, problem);
    try {
        if (json)
            return CampaignLoader::ReadCampaignIds(*json);
    } catch (const ReadError& error) {
        problem = error.what();
    }
    Debugger::Error("[CampaignLoader] Failed to load active campaigns: " + problem);
    return {};
}

std::shared_ptr<const CampaignDetails> GetCampaign(const std::string& id)
{
    std::string problem = "the id is no name of a folder";
    try {
        const auto json = CrossPromotionConfig::IsPlainName(id)
            ? CrossPromotionConfig::ReadText(
                CrossPromotionConfig::CampaignsBasePath() / id / CrossPromotionConfig::CampaignDetailsFileName, problem)
            : std::nullopt;
        if (json && json->empty())
            LogXPromo("[CampaignLoader] FileTextJson is null or empty");
        if (json)
            return std::make_shared<const CampaignDetails>(CampaignLoader::ReadCampaignDetails(*json));
    } catch (const ReadError& error) {
        problem = error.what();
    }
    // Which is no error: it may have been missing when the campaigns were fetched.
    Debugger::Warning("[CampaignLoader] Failed to load campaign config: " + id + ": " + problem, SharedSystems::XPROMO);
    return nullptr;
}

} // namespace

CampaignLoader::CampaignLoader(Callback<const Campaigns&> loaded, Callback<const std::string&> failed)
    : m_loaded(std::move(loaded))
    , m_failed(std::move(failed))
{
    LogXPromo("[CampaignLoader] Initialising");
    LoadActiveCampaignConfigs();
}

void CampaignLoader::LoadActiveCampaignConfigs()
{
    m_routines.Run(Load());
}

std::vector<std::string> CampaignLoader::ReadCampaignIds(std::string_view json)
{
    std::vector<CampaignIdItem> items;
    ReadRecordOrThrow(json, items);
    std::vector<std::string> ids;
    for (CampaignIdItem& item : items)
        if (!item.id.empty())
            ids.push_back(std::move(item.id));
    AllowUpTo(MostCampaigns, ids.size(), "campaigns");
    return ids;
}

CampaignDetails CampaignLoader::ReadCampaignDetails(std::string_view json)
{
    CampaignDetails details;
    ReadRecordOrThrow(json, details);
    AllowUpTo(MostAds, details.ads.size(), "ads");
    for (const CampaignAd& ad : details.ads) {
        AllowUpTo(MostCreatives, std::max(ad.creatives.size(), ad.ad_types.size()), "parts of an ad");
        for (const CampaignCreatives& creative : ad.creatives)
            AllowUpTo(MostLetters, creative.endcard_text.size(), "letters on an end card");
    }
    return details;
}

Routine CampaignLoader::Load()
{
    co_await NextFrame();
    const std::vector<std::string> ids = GetActiveCampaignIds();
    if (ids.empty()) {
        LogXPromo("[CampaignLoader] No Active Campaigns found");
        m_failed("No Active Campaigns found");
        co_return;
    }
    LogXPromo("[CampaignLoader] Loaded " + std::to_string(ids.size()) + " active campaigns");
    Campaigns campaigns;
    for (const std::string& id : ids) {
        co_await NextFrame();
        if (auto campaign = GetCampaign(id))
            campaigns.push_back(std::move(campaign));
    }
    m_loaded(campaigns);
}

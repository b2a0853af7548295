/*
 * Builds a new campaign folder beside the old one and swaps the two by renaming. ProcessCampaigns
 * asks for the ids and has Fetch fill the new folder; for each id, FetchCampaign gathers details
 * and assets in memory before Save writes them. One Assets object serves the whole run, so that an
 * address used by several campaigns is downloaded once, and the campaigns hold views into it. A
 * campaign that can't be fetched is logged and passed over, whereas a failed write is thrown and
 * ends the run.
 */
#include "crosspromo/fetch/PreBuildCampaignManager.h"

#include "crosspromo/campaigns/CrossPromotionConfig.h"
#include "engine/core/Log.h"
#include "engine/fields/Records.h"
#include "engine/storage/Files.h"

#include <map>
#include <optional>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

using Config = CrossPromotionConfig;

void Write(const fs::path& file, std::string_view content)
{
    if (!Files::ReplaceNow(file, content))
        throw std::runtime_error(file.string() + " can't be written");
}

const std::string& Plain(const std::string& name)
{
    if (!Config::IsPlainName(name))
        throw std::runtime_error("\"" + name + "\" is no plain name of a file");
    return name;
}

// A line for each member, as people read it.
std::string Indented(std::string_view json)
{
    // Expects valid JSON without blanks between its parts. From {"a":[1,2],"b":{}} it puts "a" and
    // "b" on lines with two blanks in front, 1 and 2 on lines with four, and leaves {} closed up.
    std::string text;
    bool isQuoted = false;
    std::size_t depth = 0;
    for (std::size_t i = 0; i < json.size(); ++i) {
        const char letter = json[i];
        const bool closes = letter == '}' || letter == ']';
        const bool isEmpty = closes && text.ends_with(letter == '}' ? '{' : '[');
        if (!isQuoted && closes && !isEmpty)
            text += "\n" + std::string(--depth * 2, ' ');
        text += letter;
        // The escaped character is copied along with its backslash, so that \" inside a string
        // doesn't count as its end.
        if (isQuoted && letter == '\\')
            text += json[++i];
        isQuoted ^= letter == '"';
        const bool opens = letter == '{' || letter == '[';
        // In ASCII both closing brackets stand two places after their opening ones, so letter + 2
        // is the partner. An empty pair adds no depth here, just as isEmpty above keeps it from
        // taking one away.
        if (!isQuoted && (opens ? json[i + 1] != letter + 2 : letter == ',')) {
            depth += opens;
            text += "\n" + std::string(depth * 2, ' ');
        }
    }
    return text + "\n";
}

void SaveCampaignIdsToFile(const std::vector<std::string>& ids, const fs::path& folder)
{
    // The opening bracket comes with the first id, so there must be at least one; ProcessCampaigns
    // returns earlier if there is none.
    std::string list;
    for (const std::string& id : ids)
        list += (list.empty() ? "[\n  " : ",\n  ") + WriteRecord(CampaignIdItem{id});
    Write(folder / Config::ActiveCampaignsFileName, list + "\n]\n");
    Log::Message("[CrossPromotion] Saved active campaigns to " + (folder / Config::ActiveCampaignsFileName).string());
}

// What the ads show, each file once.
class Assets {
public:
    Assets(const CampaignService& service, fs::path folder)
        : m_service(service)
        , m_folder(std::move(folder))
    {
        Write(m_folder / ".nomedia", ""); // a phone's gallery would list the pictures
        Log::Message("[CrossPromotion] Created .nomedia file in " + m_folder.string());
    }

    const std::string& Download(const CampaignCreatives& creative)
    {
        const std::string& url = creative.file_url;
        if (const auto here = m_downloaded.find(url); here != m_downloaded.end()) {
            Log::Message("[CrossPromotion] Skipping already downloaded URL: " + HttpRequest::ShowAddress(url));
            return here->second;
        }
        const fs::path file = m_folder / Plain(creative.GetFileName());
        Log::Message("[CrossPromotion] Downloading asset from " + HttpRequest::ShowAddress(url) + " to "
                     + file.string());
        const std::string content = m_service.DownloadAsset(url);
        // A server may answer a request for a missing picture with an error page and code 200.
        // HTML5 creatives are pages themselves, so this test can't be used on them.
        if (creative.GetAssetType() != AssetType::HTML5 && HttpResponse::IsPage(content))
            throw std::runtime_error("a web page came in its place");
        // A std::map doesn't move its entries when others are added, so the reference, and the
        // views made from it, stay good as long as this object. A failed download isn't entered
        // and is tried again when its address next comes up.
        return m_downloaded.emplace(url, content).first->second;
    }

private:
    const CampaignService& m_service;
    const fs::path m_folder;
    std::map<std::string, std::string> m_downloaded; // by address
};

// A campaign as it has come.
struct FetchedCampaign {
    CampaignDetails details;
    std::map<std::string, std::string_view> assets = {}; // by name
    bool isWhole = true; // the game shows no ad that lacks a creative
};

FetchedCampaign FetchCampaign(const CampaignService& service, const std::string& id, Assets& assets)
{
    // The id is checked before it goes into an address. As the details must carry the same id,
    // Save can use object_id as the name of a folder.
    FetchedCampaign campaign{service.FetchCampaignDetails(Plain(id))};
    for (const CampaignAd& ad : campaign.details.ads)
        for (const CampaignCreatives& creative : ad.creatives) {
            const std::string name = "creative \"" + creative.creative_id + "\" of campaign " + id;
            if (creative.file_url.empty()) {
                Log::Warning("[CrossPromotion] Skipping the " + name + ": it has no address, so its ad won't be shown");
                continue;
            }
            // One creative that fails doesn't stop the rest: the campaign is still saved with what
            // came, but doesn't count as whole.
            try {
                campaign.assets.insert_or_assign(creative.GetFileName(), assets.Download(creative));
            } catch (const std::exception& error) {
                Log::Error("[CrossPromotion] The " + name + " is missing: " + error.what());
                campaign.isWhole = false;
            }
        }
    return campaign;
}

void Save(const FetchedCampaign& campaign, const fs::path& folder)
{
    const std::string& id = campaign.details.object_id;
    Log::Message("[CrossPromotion] Creating directory for campaign: " + id);
    const fs::path details = folder / id / Config::CampaignDetailsFileName;
    Write(details, Indented(WriteRecord(campaign.details)));
    Log::Message("[CrossPromotion] Saved campaign details to " + details.string());
    for (const auto& [name, content] : campaign.assets)
        Write(folder / Config::AssetsFolderName / name, content);
}

// How many of them have come whole.
std::size_t Fetch(const CampaignService& service, const std::vector<std::string>& ids, const fs::path& folder)
{
    Log::Message("[CrossPromotion] Processing " + std::to_string(ids.size()) + " campaigns");
    SaveCampaignIdsToFile(ids, folder);
    Assets assets(service, folder / Config::AssetsFolderName);
    std::size_t whole = 0;
    for (const std::string& id : ids) {
        std::optional<FetchedCampaign> campaign;
        try {
            campaign = FetchCampaign(service, id, assets);
        } catch (const std::exception& error) {
            Log::Error("[CrossPromotion] Error processing campaign " + id + ": " + error.what());
            continue;
        }
        Save(*campaign, folder); // what fails here is the disk, and ends all of it
        // Of three campaigns, one that throws, one whose picture fails and one complete, the last
        // two are saved and whole ends at 1.
        whole += campaign->isWhole;
    }
    if (whole == 0)
        throw std::runtime_error("no campaign came whole");
    return whole;
}

} // namespace

void PreBuildCampaignManager::ProcessCampaigns(const CampaignService& service, const fs::path& folder)
{
    // Both names lie beside the folder, so that renaming stays within one parent. A slash at the
    // end of the folder's path would put them inside it, so it must come without one.
    const fs::path fresh = folder.string() + ".new", old = folder.string() + ".old";
    if (fs::exists(old) && !fs::exists(folder))
        fs::rename(old, folder); // somebody pulled the plug between the two renames below
    const std::vector<std::string> ids = service.FetchActiveCampaignIds();
    if (ids.empty()) {
        Log::Warning("[CrossPromotion] No campaigns to process");
        return;
    }
    fs::remove_all(fresh);
    Log::Message("[CrossPromotion] Creating fresh CrossPromotion folder");
    std::size_t whole = 0;
    try {
        whole = Fetch(service, ids, fresh);
    } catch (...) {
        fs::remove_all(fresh);
        throw;
    }
    // A folder can't be renamed onto one that has something in it. Removing the old copy loses
    // nothing, since the check at the start has put it back if it was the only one.
    fs::remove_all(old);
    if (fs::exists(folder))
        fs::rename(folder, old);
    else
        Log::Warning("[CrossPromotion] Directory not found for cleanup: " + folder.string());
    fs::rename(fresh, folder);
    if (fs::remove_all(old) > 0)
        Log::Message("[CrossPromotion] Cleaned up directory: " + folder.string());
    Log::Message("[CrossPromotion] Successfully processed " + std::to_string(whole) + " out of "
                 + std::to_string(ids.size()) + " campaigns");
}

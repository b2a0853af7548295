#include "crosspromo/fetch/PreBuildCampaignManager.h"

#include "crosspromo/campaigns/CrossPromotionConfig.h"
#include "engine/core/Log.h"
#include "engine/fields/Records.h"
#include "engine/storage/Files.h"

#include <set>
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
        if (isQuoted && letter == '\\')
            text += json[++i];
        isQuoted ^= letter == '"';
        const bool opens = letter == '{' || letter == '[';
        if (!isQuoted && (opens ? json[i + 1] != letter + 2 : letter == ',')) {
            depth += opens;
            text += "\n" + std::string(depth * 2, ' ');
        }
    }
    return text + "\n";
}

void SaveCampaignIdsToFile(const std::vector<std::string>& ids, const fs::path& folder)
{
    std::string list;
    for (const std::string& id : ids)
        list += (list.empty() ? "[\n  " : ",\n  ") + WriteRecord(CampaignIdItem{id});
    Write(folder / Config::ActiveCampaignsFileName, list + "\n]\n");
}

void Fetch(const CampaignService& service, const std::vector<std::string>& ids, const fs::path& folder)
{
    const fs::path assets = folder / Config::AssetsFolderName;
    SaveCampaignIdsToFile(ids, folder);
    Write(assets / ".nomedia", ""); // a phone's gallery would list the pictures
    std::set<std::string> downloaded;
    for (const std::string& id : ids) {
        const CampaignDetails details = service.FetchCampaignDetails(Plain(id));
        Write(folder / id / Config::CampaignDetailsFileName, Indented(WriteRecord(details)));
        for (const CampaignAd& ad : details.ads)
            for (const CampaignCreatives& creative : ad.creatives)
                if (downloaded.insert(creative.file_url).second)
                    Write(assets / Plain(creative.GetFileName()), service.DownloadAsset(creative.file_url));
    }
}

} // namespace

void PreBuildCampaignManager::ProcessCampaigns(const CampaignService& service, const fs::path& folder)
{
    const fs::path fresh = folder.string() + ".new", old = folder.string() + ".old";
    if (fs::exists(old) && !fs::exists(folder))
        fs::rename(old, folder); // somebody pulled the plug between the two renames below
    const std::vector<std::string> ids = service.FetchActiveCampaignIds();
    if (ids.empty()) {
        Log::Warning("[CrossPromotion] No campaigns to process");
        return;
    }
    fs::remove_all(fresh);
    try {
        Fetch(service, ids, fresh);
    } catch (...) {
        fs::remove_all(fresh);
        throw;
    }
    fs::remove_all(old);
    if (fs::exists(folder))
        fs::rename(folder, old);
    fs::rename(fresh, folder);
    fs::remove_all(old);
    Log::Message("[CrossPromotion] Successfully processed " + std::to_string(ids.size()) + " campaigns");
}

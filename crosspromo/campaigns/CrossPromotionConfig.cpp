/*
 * Builds the paths of campaign files, checks the names that go into them, and reads their text up
 * to a limit.
 */
#include "crosspromo/campaigns/CrossPromotionConfig.h"

#include "engine/content/Resources.h"
#include "engine/storage/Files.h"

#include <algorithm>

std::filesystem::path CrossPromotionConfig::CampaignsBasePath()
{
    return Resources::Folder() / FolderName;
}

std::filesystem::path CrossPromotionConfig::GetResourceAssetsPath(const std::string& fileName)
{
    return IsPlainName(fileName) ? CampaignsBasePath() / AssetsFolderName / fileName : std::filesystem::path();
}

bool CrossPromotionConfig::IsPlainName(std::string_view name)
{
    constexpr std::size_t Longest = 120;
    const auto isOdd = [](char letter) {
        // The cast matters where char is signed: the bytes of UTF-8 letters above 127 would be
        // negative there and pass for control characters.
        return static_cast<unsigned char>(letter) < ' '
            || std::string_view("/\\:*?\"<>|\x7f").find(letter) != std::string_view::npos;
    };
    // The rule about the first dot shuts out ".." and hidden files; the length is in bytes, not
    // letters.
    return !name.empty() && name.size() <= Longest && name.front() != '.' && std::ranges::none_of(name, isOdd);
}

std::optional<std::string> CrossPromotionConfig::ReadText(const std::filesystem::path& file, std::string& problem)
{
    constexpr std::uintmax_t Longest = 1 << 20;
    std::error_code missing;
    // The size is asked for first, so that a huge file isn't loaded just to be refused; exactly
    // 1048576 bytes still pass.
    const std::uintmax_t size = std::filesystem::file_size(file, missing);
    if (missing)
        problem = missing.message();
    else if (size > Longest)
        problem = "it is longer than any campaign can be";
    else if (auto text = Files::Read(file))
        return text;
    return {};
}

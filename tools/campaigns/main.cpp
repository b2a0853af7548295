/*
 * Reads the settings file, hands it on with the environment, game and platform to
 * ProcessCampaigns, and turns the outcome into an exit code: 0 when that returns, 1 when a
 * standard exception comes out, 2 when the number of arguments is wrong.
 */
#include "crosspromo/campaigns/CrossPromotionConfig.h"
#include "crosspromo/fetch/PreBuildCampaignManager.h"
#include "engine/core/Log.h"
#include "engine/fields/Records.h"
#include "engine/storage/Files.h"

#include <cstdio>
#include <exception>

namespace {

constexpr const char* Help = R"(Fetches the campaigns for our other games into resources/CrossPromotion.

  lectova_campaigns SETTINGS ENVIRONMENT GAME PLATFORM

SETTINGS is a file such as tools/campaigns/settings.json with the tokens filled in; keep it out of the repository. The
ENVIRONMENT is one of those that have a token there, GAME and PLATFORM are this game as the campaigns know it.
What a campaign lacks is told, and the next run tries again. If none comes whole they stay as they are, and the program
ends with 1.
)";

} // namespace

int main(int count, char** words)
{
    // The program's own name is counted too, so four arguments make 5.
    if (count != 5) {
        std::fputs(Help, stderr);
        return 2;
    }
    try {
        const auto text = Files::Read(words[1]);
        // Thrown rather than returned, so that a missing file is logged and ends with 1 just like
        // settings that can't be read.
        if (!text)
            throw std::runtime_error(std::string("there is no file ") + words[1]);
        CampaignServiceSettings settings;
        ReadRecordOrThrow(*text, settings);
        PreBuildCampaignManager::ProcessCampaigns({settings, words[2], words[3], words[4]},
                                                  CrossPromotionConfig::CampaignsBasePath());
        return 0;
    } catch (const std::exception& error) {
        Log::Error(std::string("[CrossPromotion] ") + error.what());
        return 1;
    }
}

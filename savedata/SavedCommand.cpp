#include "savedata/SavedCommand.h"

#include "engine/script/ScriptPlayer.h"
#include "savedata/SaveDataManager.h"

#include <stdexcept>

void AddSavedCommand()
{
    ScriptPlayer::AddCommand("saved BUCKET KEY VALUE", [](ScriptPlayer&, const ScriptPlayer::Words& words) {
        const BucketBase* const bucket = SaveDataManager::Current().GetBucketForKey(words[1]);
        if (!bucket)
            throw std::runtime_error("there is no such bucket");
        if (const std::string value = bucket->GetString(words[2]); value != words[3])
            throw std::runtime_error("it is \"" + value + "\"");
        return true;
    });
}

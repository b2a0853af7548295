/*
 * Adds two script commands that find a bucket by its stored key: one compares a value as text and
 * throws on a difference, the other sets it.
 */
#include "savedata/SavedCommand.h"

#include "engine/scene/Guard.h"
#include "engine/script/ScriptPlayer.h"
#include "savedata/SaveDataManager.h"

#include <stdexcept>

namespace {

using Words = ScriptPlayer::Words;

BucketBase& Need(const SaveDataManager& data, const std::string& key)
{
    if (BucketBase* const bucket = data.GetBucketForKey(key))
        return *bucket;
    throw std::runtime_error("there is no bucket \"" + key + "\"");
}

} // namespace

void AddSavedCommand()
{
    // words[0] is the command itself, so the three arguments begin at 1.
    ScriptPlayer::AddCommand("saved BUCKET KEY VALUE", [](ScriptPlayer&, const Words& words) {
        if (const std::string value = Need(SaveDataManager::Current(), words[1]).GetString(words[2]); value != words[3])
            throw std::runtime_error("it is \"" + value + "\"");
        return true;
    });
    ScriptPlayer::AddCommand("give BUCKET KEY VALUE", [](ScriptPlayer&, const Words& words) {
        // Captures the words by value, because the event may call this after the command has
        // returned. Before the manager exists, the gift waits for OnLoaded, so that loading
        // doesn't overwrite it.
        const auto give = [words](SaveDataManager& data) { Need(data, words[1]).SetString(words[2], words[3]); };
        if (SaveDataManager::IsThere())
            give(SaveDataManager::Current());
        else
            SaveDataManager::OnLoaded += [give](SaveDataManager& data) { Guard("give", [&] { give(data); }); };
        return true;
    });
}

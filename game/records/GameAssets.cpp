/*
 * Gives access to the game's settings records, each read from resources on first use and kept. All
 * Instance methods go through Asset, which reads again when the resource folder has changed.
 */
#include "game/records/GameAssets.h"

#include "engine/content/Resources.h"
#include "engine/fields/Records.h"

#include <algorithm>

namespace {

// There is one s_record for each type, not for each name, so a type must always come with the same
// name.
template <class Record> const Record& Asset(const char* name)
{
    static Record s_record;
    static std::filesystem::path s_folder; // that it was read from: tests have content of their own
    if (s_folder.native() != Resources::Folder().native()) {
        s_folder = Resources::Folder();
        // Clears values from the previous folder, which would otherwise survive if the new one
        // lacks the record. References handed out earlier see the change, as the object stays the
        // same.
        s_record = {};
        if (const auto text = Resources::Read(name))
            ReadRecord(*text, s_record);
    }
    return s_record;
}

} // namespace

const GameplaySettings& GameplaySettings::Instance()
{
    return Asset<GameplaySettings>("GameplaySettings");
}

const LevelData& LevelData::Instance()
{
    return Asset<LevelData>("LevelData");
}

const MiniGameData& MiniGameData::Instance()
{
    return Asset<MiniGameData>("MiniGameData");
}

const InfoButtonConfig& InfoButtonConfig::Instance()
{
    return Asset<InfoButtonConfig>("InfoButtonConfig");
}

const InfoButtonConfig::InfoData* InfoButtonConfig::Of(MiniGameTypes type) const
{
    const auto found = std::ranges::find_if(infoPopUpMap, [type](const InfoData& each) {
        return std::ranges::find(each.miniGameTypes, type) != each.miniGameTypes.end();
    });
    return found == infoPopUpMap.end() ? nullptr : &*found;
}

const StudentCosmeticHandlerData& StudentCosmeticHandlerData::Instance()
{
    return Asset<StudentCosmeticHandlerData>("StudentCosmeticHandlerData");
}

const MiniGameData::MiniGame& MiniGameData::Of(MiniGameTypes type) const
{
    // Stands in for a type that isn't listed, so callers get default values and not null, unlike
    // with InfoButtonConfig::Of.
    static const MiniGame s_none;
    const auto found = std::ranges::find(miniGames, type, &MiniGame::type);
    return found == miniGames.end() ? s_none : *found;
}

/*
 * Keeps the places below its object in step with the player's choices. The save says what is
 * chosen, and m_hidden says which types are cleared away for now; ConfigCosmeticItems combines the
 * two, and new places call it for themselves. Events bring a new choice, a reset, a restart or a
 * wish to hide, and each is passed on to the places of the types concerned.
 */
#include "game/cosmetics/ClassroomCosmeticsHandler.h"

#include "engine/scene/World.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"

#include <boost/algorithm/string/case_conv.hpp>

// The type's name in lower case with a suffix, so "PET" gives "pet-default".
std::string ClassroomCosmeticsHandler::DefaultOf(ClassroomCosmeticType type)
{
    return boost::algorithm::to_lower_copy(NameOf(type)) + "-default";
}

SceneObject* ClassroomCosmeticsHandler::FindPlace(ClassroomCosmeticType type)
{
    SceneObject* found = nullptr;
    if (const auto* const handler = World::Get().FindFirst<ClassroomCosmeticsHandler>())
        handler->Owner()->ForEachInChildren<ClassroomCosmeticSetup>(false, [&](ClassroomCosmeticSetup& place) {
            // The walk does not stop at a match, so the test of found keeps the first one.
            if (!found && place.GetClassroomCosmeticType() == type)
                found = place.Owner();
        });
    return found;
}

void ClassroomCosmeticsHandler::OnCreated()
{
    GameplayEvents::ClassroomCosmeticUpdated += {this, &ClassroomCosmeticsHandler::OnClassroomCosmeticUpdated};
    GameplayEvents::ClassroomCosmeticResetToDefault += {this, &ClassroomCosmeticsHandler::OnCosmeticResetToDefault};
    GameplayEvents::ToggleClassroomCosmetics += {this, &ClassroomCosmeticsHandler::ToggleClassroomCosmetics};
    GameplayEvents::RestartedGame += {this, &ClassroomCosmeticsHandler::ConfigAll};
    ConfigAll();
}

void ClassroomCosmeticsHandler::ConfigAll()
{
    for (const ClassroomCosmeticType type : Places) {
        const std::string worn = BucketGameplay::GetEquippedShopCosmetic(NameOf(type), DefaultOf(type));
        // Writes the default back where nothing was saved, so that later reads find an id without
        // having to know the default.
        BucketGameplay::SetEquippedShopCosmetic(NameOf(type), worn);
        // This also takes the type out of m_hidden, so all Places are shown again after a restart.
        EquipCosmeticForCategory(type, worn, false);
    }
}

void ClassroomCosmeticsHandler::ConfigCosmeticItems(ClassroomCosmeticSetup& place) const
{
    const ClassroomCosmeticType type = place.GetClassroomCosmeticType();
    if (m_hidden.contains(type))
        place.Hide();
    else
        place.Show(BucketGameplay::GetEquippedShopCosmetic(NameOf(type), ""), false);
}

void ClassroomCosmeticsHandler::OnClassroomCosmeticUpdated(ClassroomCosmeticType type, const std::string& clientID)
{
    EquipCosmeticForCategory(type, clientID, true);
}

void ClassroomCosmeticsHandler::OnCosmeticResetToDefault(ClassroomCosmeticType type)
{
    const std::string original = DefaultOf(type);
    // Where nothing is saved the default counts as chosen, so there is neither a write nor an
    // animation.
    if (BucketGameplay::GetEquippedShopCosmetic(NameOf(type), original) == original)
        return;
    const SaveDataManager::Step choice;
    BucketGameplay::SetEquippedShopCosmetic(NameOf(type), original);
    EquipCosmeticForCategory(type, original, true);
}

void ClassroomCosmeticsHandler::EquipCosmeticForCategory(ClassroomCosmeticType type, const std::string& clientID,
                                                         bool animate)
{
    // What is put on is meant to be seen. If the type stayed in the set, a desk created afterwards
    // would hide itself through ConfigCosmeticItems while the others show the thing.
    m_hidden.erase(type);
    Owner()->ForEachInChildren<ClassroomCosmeticSetup>(true, [&](ClassroomCosmeticSetup& place) {
        if (place.GetClassroomCosmeticType() == type)
            place.Show(clientID, animate);
    });
}

void ClassroomCosmeticsHandler::ToggleClassroomCosmetics(bool show, const std::vector<ClassroomCosmeticType>& types)
{
    // No types at all means every one of Places.
    const std::set<ClassroomCosmeticType> concerned =
        types.empty() ? std::set(std::begin(Places), std::end(Places)) : std::set(types.begin(), types.end());
    // The set is settled before the places are visited, because ConfigCosmeticItems reads it.
    // Places created later follow it too.
    for (const ClassroomCosmeticType type : concerned)
        if (show)
            m_hidden.erase(type);
        else
            m_hidden.insert(type);
    Owner()->ForEachInChildren<ClassroomCosmeticSetup>(true, [&](ClassroomCosmeticSetup& place) {
        if (concerned.contains(place.GetClassroomCosmeticType()))
            ConfigCosmeticItems(place);
    });
}

/*
 * Takes a snapshot of what the player has and hands it on as text. UpdateData asks the bank, the
 * cosmetic manager, the room spawner and the save, and fills one container for each topic. ToJson
 * only writes what these containers hold, so the update has to come first.
 */
#include "game/analytics/PlayerInfoPacket.h"

#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "engine/fields/Records.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/records/GameBuckets.h"
#include "game/stage/ClassRoomSpawner.h"
#include "game/vocabulary/EnumNames.h"

#include <algorithm>

void PlayerInfoPacket::UpdateData()
{
    FetchCurrenciesData();
    UpdateSkinData();
    UpdateLessonData();
}

std::string PlayerInfoPacket::ToJson() const
{
    return WriteRecord(*this);
}

void PlayerInfoPacket::FetchCurrenciesData()
{
    const BaseBank* const bank = Riredara::GameCore ? Riredara::GameCore->bank : nullptr;
    if (!bank)
        return;
    const std::string& id = bank->GetGameRewardCurrencyID();
    // An empty id is listed as "coins", though the bank is still asked with the id as it is. The
    // balance is clamped to the range of int: 3,000,000,000 is stored as 2,147,483,647 and does
    // not wrap.
    GetPlayerCurrencyData(id.empty() ? "coins" : id).amount =
        static_cast<int>(std::clamp<std::int64_t>(bank->FetchCurrentMoney(id), INT32_MIN, INT32_MAX));
}

void PlayerInfoPacket::UpdateSkinData()
{
    avialableSkins.clear();
    for (const std::string& id : LectovaCosmeticManager::GetCosmeticUnlockOrderForGender())
        avialableSkins.emplace(id, false);
}

void PlayerInfoPacket::UpdateLessonData()
{
    // A lesson that is already listed keeps its flag, since emplace changes nothing then. One that
    // was marked as unlocked stays so until ResetData.
    if (ClassRoomSpawner::Exist())
        for (const QuestionCategory lesson : ClassRoomSpawner::Instance()->GetAllRoomIds())
            lessons.emplace(NameOf(lesson), false);
    // Unlocked rooms that are not in the list are passed over, so the rooms have to be listed
    // first.
    for (const QuestionCategory lesson : BucketGameplay::UnlockedRooms())
        if (const auto known = lessons.find(NameOf(lesson)); known != lessons.end())
            known->second = true;
}

// Appends an entry with amount 0 if there is none, so later updates overwrite one entry per id.
// The reference holds only until the next append to the vector.
PlayerCurrencyData& PlayerInfoPacket::GetPlayerCurrencyData(const std::string& id)
{
    const auto found = std::ranges::find(currencies, id, &PlayerCurrencyData::id);
    return found == currencies.end() ? currencies.emplace_back(PlayerCurrencyData{id}) : *found;
}

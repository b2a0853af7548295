/*
 * Keeps at most one classroom instance in the scene. A category from ClassroomSelected or from the
 * start of play is turned into a template, and that is instantiated under m_parent after the old
 * room is destroyed. Ordinary rooms are also entered in the saved list of unlocked ones, which
 * special rooms never are. While a special room stands, announced lessons are ignored until
 * SpawnRoom or RemoveRoom is called directly.
 */
#include "game/stage/ClassRoomSpawner.h"

#include "game/questions/DifficultyManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "toolkit/Tovalo.h"

#include <algorithm>

void ClassRoomSpawner::Init()
{
    GameplayEvents::ClassroomSelected += {this, &ClassRoomSpawner::ChangeLesson};
}

void ClassRoomSpawner::OnStarted()
{
    // A room set up before this call is kept, since its lesson may have been announced already.
    const DifficultyManager& difficulty = *DifficultyManager::Instance();
    if (!m_currentRoom && difficulty.HasSelectedCatagory())
        SpawnRoom(difficulty.CurrentCatagory());
}

// The first class of the day is set up already when its lesson is announced; the room that it needs stays.
void ClassRoomSpawner::ChangeLesson(QuestionCategory category)
{
    if (!m_isSpecial)
        SpawnRoom(category);
}

void ClassRoomSpawner::SpawnRoom(QuestionCategory catagory)
{
    Spawn(RoomFromCatagory(catagory));
    m_isSpecial = false;
    std::vector<QuestionCategory> seen = BucketGameplay::UnlockedRooms();
    // Each category is stored once, so a room seen before causes no save.
    if (std::ranges::find(seen, catagory) != seen.end())
        return;
    seen.push_back(catagory);
    BucketGameplay::SetUnlockedRooms(seen);
    Tovalo::Save();
}

void ClassRoomSpawner::SpawnSpecial(const Resource<Template>& room)
{
    Spawn(room.Get());
    // Set after Spawn, because RemoveRoom inside it clears the flag.
    m_isSpecial = true;
}

void ClassRoomSpawner::Spawn(const Template* room)
{
    RemoveRoom();
    if (room)
        m_currentRoom = room->Instantiate<Classroom>(m_parent.Get());
}

void ClassRoomSpawner::RemoveRoom()
{
    if (m_currentRoom)
        m_currentRoom->Owner()->Destroy();
    m_currentRoom = nullptr;
    m_isSpecial = false;
}

void ClassRoomSpawner::ResetRoomToCategory()
{
    if (m_currentRoom)
        SpawnRoom(DifficultyManager::Instance()->CurrentCatagory());
}

const Template* ClassRoomSpawner::RoomFromCatagory(QuestionCategory category) const
{
    // Entries that are empty or carry no Classroom are passed over.
    for (const auto& room : m_classrooms)
        if (const auto* const classroom = room.Get() ? room.Get()->Get<Classroom>() : nullptr;
            classroom && classroom->GetCatagory() == category)
            return room.Get();
    return m_classrooms.empty() ? nullptr : m_classrooms.front().Get();
}

std::vector<QuestionCategory> ClassRoomSpawner::GetAllRoomIds() const
{
    std::vector<QuestionCategory> ids;
    // Categories A, B, A give A, B: duplicates are dropped and the order stays.
    for (const auto& room : m_classrooms)
        if (const auto* const classroom = room.Get() ? room.Get()->Get<Classroom>() : nullptr;
            classroom && std::ranges::find(ids, classroom->GetCatagory()) == ids.end())
            ids.push_back(classroom->GetCatagory());
    return ids;
}

/*
 * Offers the rooms of the day and slides them past the player. SetUp picks the categories, has
 * their wages assigned and spawns a room for each in a row. BeginChoice then brings in the desks,
 * and Move and Arrive enclose each slide. Listeners hear of a slide through
 * LevelSelectClassroomMoving and of the room in front through ClassroomMoved. Clean resets the
 * index and the lists for the next choice.
 */
#include "minigames/lessonchoice/ClassSelectionMiniGame.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "game/analytics/GameAnalytics.h"
#include "game/day/GameLevelManager.h"
#include "game/day/WageManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/records/TilbaGameSettings.h"
#include "game/stage/ClassRoomSpawner.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/lessonchoice/LessonChoiceEvents.h"
#include "settings/GameSettingsEvents.h"

#include <boost/mp11/algorithm.hpp>

#include <algorithm>

namespace {

constexpr float TimeForFiguresToLeave = 0.5f; // seconds, before the desks come

std::vector<QuestionCategory> AllBut(const std::vector<QuestionCategory>& excluded)
{
    std::vector<QuestionCategory> rest;
    // Walks the described enumerators, so a category added to the enum is on offer without a
    // change here.
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<QuestionCategory>>([&](const auto& category) {
        if (std::ranges::find(excluded, category.value) == excluded.end())
            rest.push_back(category.value);
    });
    return rest;
}

} // namespace

void ClassSelectionMiniGame::OnCreated()
{
    GameplayEvents::LevelSelectRightPressed += {this, &ClassSelectionMiniGame::MoveRight};
    GameplayEvents::LevelSelectLeftPressed += {this, &ClassSelectionMiniGame::MoveLeft};
    GameplayEvents::ClassroomSelectionStarted += {this, &ClassSelectionMiniGame::BeginChoice};
    GameSettingsEvents::GameSettingsUpdated += {this, &ClassSelectionMiniGame::UpdateFromGameSettings};
    UpdateFromGameSettings();
}

void ClassSelectionMiniGame::UpdateFromGameSettings()
{
    const auto& days = GameManager::Instance()->GameSetting().ClassSelectionSettings.firstXLevels;
    if (days.empty())
        return; // not tuned
    // Settings can be updated more than once; without this the new days would be added behind the
    // old ones.
    m_firstXLevelsClassroomOrders.clear();
    for (const auto& day : days) {
        Order order;
        // A name that is no category is logged and left out, and the loop below fills its place.
        for (const std::string& name : day.order)
            if (const auto category = FromName<QuestionCategory>(name))
                order.push_back(*category);
            else
                Debugger::Error("Category with cliendId " + name + " not found!");
        // Draws from what the order does not hold yet, so no draw repeats a room: one known name
        // gets two different ones beside it.
        while (order.size() < RoomsOnOffer)
            order.push_back(Random::Of(AllBut(order)));
        m_firstXLevelsClassroomOrders.push_back(order);
    }
}

ClassSelectionMiniGame::Order ClassSelectionMiniGame::Offer() const
{
    const auto day = static_cast<std::size_t>(std::max(0, GameLevelManager::Instance()->GetLevelNumber()));
    // The level is the index: with two tuned orders, levels 0 and 1 use them and level 2 is drawn
    // by chance.
    if (day < m_firstXLevelsClassroomOrders.size())
        return m_firstXLevelsClassroomOrders[day];
    // The lesson chosen last is left out, so a drawn offer does not repeat it.
    Order order = AllBut({DifficultyManager::Instance()->GetLastSelectedCatagory()});
    // Shuffled before the cut, or the first three of the enum would be offered each time.
    Random::Shuffle(order);
    order.resize(RoomsOnOffer);
    return order;
}

void ClassSelectionMiniGame::SetUp()
{
    ClassRoomSpawner& rooms = *ClassRoomSpawner::Instance();
    rooms.RemoveRoom();
    GameManager::Instance()->AddStartScreen(GameScreenManager::HOME_SCREEN);

    const Order order = Offer();
    WageManager& wages = *WageManager::Instance();
    // Wages are assigned for the whole order at once, before the loop asks for each room's value
    // and whether it is the highest.
    wages.AssignValues(order);
    std::vector<Classroom*> offered;
    for (const QuestionCategory category : order) {
        SceneObject* const object = rooms.RoomFromCatagory(category)->Instantiate(m_classRoomSpawnPoint.Get());
        if (m_desks.Get()) {
            m_spawnedDesks.emplace_back(m_desks->Instantiate(object));
            m_spawnedDesks.back()->SetActive(false);
        }
        // The list does not hold this room yet, so its size is the room's place: x is 0, then
        // -9.34, then -18.68.
        object->SetPosition({-m_roomWidth * static_cast<float>(m_spawnedClassrooms.size()), 0, 0});
        auto* const room = object->Get<Classroom>();
        const WageManager::CatagoryValue value = wages.GetAssignValues(category);
        room->AssignValue(value.value, value.highest);
        m_spawnedClassrooms.emplace_back(room);
        offered.push_back(room);
    }
    LessonAnalyticsEvents::SendLessonSelectionStarted(offered);
    SendSelectionChanged();
}

void ClassSelectionMiniGame::Finished()
{
    GameplayEvents::ToggleClassroomCosmetics.Raise(false, {ClassroomCosmeticType::PET});
}

void ClassSelectionMiniGame::Clean()
{
    // The desks were instantiated under their rooms and go with them; their list only needs
    // clearing.
    for (const auto& room : m_spawnedClassrooms)
        if (room)
            room->Owner()->Destroy();
    m_spawnedClassrooms.clear();
    m_spawnedDesks.clear();
    m_selectedIndex = 0;
    m_isMoving = false;
}

Classroom* ClassSelectionMiniGame::GetSelected() const
{
    const auto index = static_cast<std::size_t>(m_selectedIndex);
    // Null before SetUp and after Clean, when there are no rooms.
    return index < m_spawnedClassrooms.size() ? m_spawnedClassrooms[index].Get() : nullptr;
}

void ClassSelectionMiniGame::BeginChoice()
{
    for (const auto& desks : m_spawnedDesks) {
        desks->SetActive(true);
        // Starts anew for each room and grows before use: its desks pop up after 0.53, 0.56, 0.59
        // seconds and so on.
        float later = TimeForFiguresToLeave;
        for (SceneObject* const desk : desks->Children()) {
            desk->SetScale(0.01f);
            Tween::Scale(desk, glm::vec3(1), 0.28f).Ease(Easing::OutBack).After(later += 0.03f);
        }
    }
    SendSelectionChanged();
}

void ClassSelectionMiniGame::SendSelectionChanged()
{
    if (Classroom* const room = GetSelected())
        GameplayEvents::ClassroomMoved.Raise(room);
}

void ClassSelectionMiniGame::Move(int step)
{
    const int next = m_selectedIndex + step;
    // Refuses a step during a slide, because targets are reckoned from where the rooms are now,
    // and a second slide would start from halfway. The ends do not wrap: from index 0 a step of -1
    // does nothing.
    if (m_isMoving || next < 0 || next >= static_cast<int>(std::min(RoomsOnOffer, m_spawnedClassrooms.size())))
        return;
    m_isMoving = true;
    Riredara::Audio->PlayOneShotSFX(Sounds().tabSwitched);
    GameplayEvents::LevelSelectClassroomMoving.Raise(true, m_selectedIndex);
    m_selectedIndex = next;
    for (const auto& room : m_spawnedClassrooms) {
        room->HideWalls();
        // The rooms move, not the camera: step 1 adds 9.34 to each x, which brings the second room
        // from -9.34 to 0.
        const glm::vec3 way(m_roomWidth * static_cast<float>(step), 0, 0);
        Tween slide = Tween::Position(room->Owner(), room->Owner()->Position() + way, m_slideTime);
        slide.Ease(Easing::InOutSine);
        // All slides take equally long, so one of them is enough to report the end, and Arrive
        // runs once.
        if (room == m_spawnedClassrooms.back())
            slide.Then({this, &ClassSelectionMiniGame::Arrive});
    }
}

void ClassSelectionMiniGame::Arrive()
{
    m_isMoving = false;
    // Listeners get the new index here, while the start of the slide gave them the old one.
    // ClassroomMoved follows after it.
    GameplayEvents::LevelSelectClassroomMoving.Raise(false, m_selectedIndex);
    for (const auto& room : m_spawnedClassrooms)
        room->ShowWalls();
    SendSelectionChanged();
}

#pragma once

#include "game/day/MiniGame.h"
#include "game/stage/Classroom.h"

#include <vector>

// The choice of today's lesson: three classrooms side by side, which slide past the player. The screen in front of them
// has the buttons.
class ClassSelectionMiniGame : public MiniGame {
public:
    static constexpr std::size_t RoomsOnOffer = 3;

    void SetUp() override;
    void Finished() override;
    void Clean() override;

    Classroom* GetSelected() const;
    void MoveRight() { Move(1); }
    void MoveLeft() { Move(-1); }

    void OnCreated() override;

private:
    using Order = std::vector<QuestionCategory>;

    void UpdateFromGameSettings();
    Order Offer() const;
    void BeginChoice();
    void SendSelectionChanged();
    void Move(int step);
    void Arrive();

    Ref<SceneObject> m_classRoomSpawnPoint;
    Resource<Template> m_desks;
    float m_roomWidth = 9.34f; // metres from one room to the next
    float m_slideTime = 0.5f; // seconds

    std::vector<Order> m_firstXLevelsClassroomOrders; // of the first days
    std::vector<Ref<Classroom>> m_spawnedClassrooms;
    std::vector<Ref<SceneObject>> m_spawnedDesks; // in the way while the first room is behind the home screen
    int m_selectedIndex = 0;
    bool m_isMoving = false;

    BOOST_DESCRIBE_CLASS(ClassSelectionMiniGame, (MiniGame), (), (),
                         (m_classRoomSpawnPoint, m_desks, m_roomWidth, m_slideTime))
};

#pragma once

#include "boot/MonoSingleton.h"
#include "engine/content/Template.h"
#include "game/stage/Classroom.h"

#include <vector>

// Keeps one room in the scene: that of today's lesson, or the special one that a class needs.
class ClassRoomSpawner : public MonoSingleton<ClassRoomSpawner> {
public:
    void SpawnRoom(QuestionCategory catagory);
    void RemoveRoom();
    Classroom* CurrentRoom() const { return m_currentRoom.Get(); }
    const Template* RoomFromCatagory(QuestionCategory category) const; // the first one if it has none

    void SetupForHallMonitor() { SpawnSpecial(m_hallMonitorClassroom); }
    void SetUpForBodyScanner() { SpawnSpecial(m_bodyScanClassroom); }
    void SetUpForPunishment() { SpawnSpecial(m_punishmentClassroom); }
    void ResetRoomToCategory(); // the special one isn't needed any more

    std::vector<QuestionCategory> GetAllRoomIds() const;
    void ToggleTeacherAreaVisibility(bool visible) { m_teacherArea->SetActive(visible); }

    void OnStarted() override;

private:
    void Init() override;
    void ChangeLesson(QuestionCategory category);
    void SpawnSpecial(const Resource<Template>& room);
    void Spawn(const Template* room);

    Ref<SceneObject> m_parent;
    Ref<SceneObject> m_teacherArea;
    std::vector<Resource<Template>> m_classrooms; // one for each lesson
    Resource<Template> m_hallMonitorClassroom, m_bodyScanClassroom, m_punishmentClassroom;

    Ref<Classroom> m_currentRoom;
    bool m_isSpecial = false;

    BOOST_DESCRIBE_CLASS(ClassRoomSpawner, (MonoSingleton<ClassRoomSpawner>), (), (),
                         (m_parent, m_teacherArea, m_classrooms, m_hallMonitorClassroom, m_bodyScanClassroom,
                          m_punishmentClassroom))
};

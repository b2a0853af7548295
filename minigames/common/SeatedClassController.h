#pragma once

#include "game/people/Student.h"
#include "game/stage/Classroom.h"
#include "minigames/common/ClassController.h"

#include <vector>

// A lesson in which children sit at their desks, one on each seat, and the camera can come close to any of them.
class SeatedClassController : public LessonController {
public:
    using Students = std::vector<Ref<Student>>;

    void OnCreated() override;

protected:
    using LessonController::LessonController;

    const Students& Seated() const { return m_spawnedStudents; }
    std::size_t SeatOf(const Student* student) const; // the first, and an error, if it has none
    const DeskCameraPosition& DeskOf(const Student* student) const;

    static constexpr float OneByOneSeconds = 0.5f;
    void OneByOne(const Students& students, void (Student::*act)()); // no two at the same moment

private:
    std::vector<Ref<SceneObject>> m_positions; // seats
    std::vector<Resource<Template>> m_studentTemplates;
    std::vector<Ref<DeskCameraPosition>> m_cameraPositions; // one for each seat

    Students m_spawnedStudents; // one for each seat

    BOOST_DESCRIBE_CLASS(SeatedClassController, (LessonController), (), (),
                         (m_positions, m_studentTemplates, m_cameraPositions))
};

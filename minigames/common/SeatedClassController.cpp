/*
 * Seats the children and finds the seat and desk camera that belong to a child. One index ties
 * them together: OnCreated adds a child for each position in order, so entry n of the positions,
 * the children and the cameras means the same desk. DeskOf relies on SeatOf for that index.
 */
#include "minigames/common/SeatedClassController.h"

#include "engine/core/Random.h"
#include "game/people/StudentManager.h"

#include <boost/algorithm/string/erase.hpp>

#include <algorithm>

// Nobody comes twice before all have come once.
void SeatedClassController::OnCreated()
{
    std::vector<Resource<Template>> waiting;
    for (const auto& seat : m_positions) {
        // With three templates and five seats the first three children differ, then a new shuffle
        // supplies two more, the first of which may repeat the child just seated.
        if (waiting.empty()) {
            waiting = StudentManager::Instance()->ChooseFrom(m_studentTemplates);
            Random::Shuffle(waiting);
        }
        m_spawnedStudents.emplace_back(waiting.at(0)->Instantiate<Student>(seat.Get()));
        m_spawnedStudents.back()->PlaySittingIdle(0);
        waiting.erase(waiting.begin());
    }
}

std::size_t SeatedClassController::SeatOf(const Student* student) const
{
    const auto seat =
        std::ranges::find_if(m_spawnedStudents, [student](const auto& seated) { return seated == student; });
    if (seat != m_spawnedStudents.end())
        return static_cast<std::size_t>(seat - m_spawnedStudents.begin());
    Debugger::Error("A child without a seat was looked for.");
    return 0;
}

const DeskCameraPosition& SeatedClassController::DeskOf(const Student* student) const
{
    const std::size_t seat = SeatOf(student);
    if (seat < m_cameraPositions.size())
        return *m_cameraPositions[seat];
    Debugger::Error(boost::erase_all_copy(Owner()->Name(), "(Clone)") + " missing desk camera for seat index "
                    + std::to_string(seat) + ". students=" + std::to_string(m_spawnedStudents.size())
                    + ", cameras=" + std::to_string(m_cameraPositions.size()));
    return *m_cameraPositions.at(0);
}

void SeatedClassController::OneByOne(const Students& students, void (Student::*act)())
{
    // Each child draws its own delay, so the order of the list says nothing about who acts first.
    for (const auto& student : students)
        Tween::Delay(this, Random::Between(0.0f, OneByOneSeconds)).Then({student.Get(), act});
}

#include "minigames/punishment/PunishmentController.h"

#include "game/day/MiniGameManager.h"
#include "game/people/StudentManager.h"

#include <algorithm>

void PunishmentController::Punish(Student* student)
{
    if (student && !IsPunished(student))
        m_punished.emplace_back(student);
}

bool PunishmentController::IsPunished(const Student* student) const
{
    return std::ranges::any_of(m_punished, [student](const auto& known) { return known == student; });
}

void PunishmentController::EndPunishment()
{
    m_inputEnabled = false;
    Stop();
    for (const auto& student : StudentManager::Instance()->CurrentManager()->SpawnedStudentsList())
        if (!IsPunished(student.Get()))
            student->PlayRelievedAnimation();
    StartRoutine(GoOn());
}

Routine PunishmentController::GoOn()
{
    co_await RealSeconds(m_secondsOfRelief);
    MiniGameManager::Instance()->FinishMiniGame();
}

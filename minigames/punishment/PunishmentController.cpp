/*
 * Remembers who was punished and closes a punishment: input is shut off, the subclass stops, the
 * spared students show relief, and after a pause the mini game finishes behind its curtain.
 */
#include "minigames/punishment/PunishmentController.h"

#include "game/day/MiniGameManager.h"
#include "game/people/StudentManager.h"
#include "minigames/punishment/PunishmentEvents.h"
#include "minigames/punishment/PunishmentMinigame.h"

#include <algorithm>

const std::vector<Ref<Student>>& PunishmentController::Row()
{
    return StudentManager::Instance()->CurrentManager()->SpawnedStudentsList();
}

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
    StartRoutine(GoOn());
}

void PunishmentController::OnFailed()
{
    // Goes by the event rather than straight to EndPunishment, so that other listeners hear of it
    // and the leading controller lets go of its current punishment.
    GameplayEvents::EndPunishment.Raise();
}

Routine PunishmentController::GoOn()
{
    for (const auto& student : Row())
        if (!IsPunished(student.Get()) && !student->IsRagdolling()) // who was dropped last gets up first
            student->PlayRelievedAnimation({student.Get(), &Student::IdleAnimationFinished});
    co_await RealSeconds(m_secondsOfRelief);
    // Under another mini game it ends here, without a curtain.
    if (auto* const punishing = dynamic_cast<PunishmentMinigame*>(MiniGameManager::Instance()->CurrentMiniGame()))
        punishing->FinishBehindCurtain();
}

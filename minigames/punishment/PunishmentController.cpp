#include "minigames/punishment/PunishmentController.h"

#include "game/day/MiniGameManager.h"
#include "game/people/StudentManager.h"
#include "minigames/punishment/PunishmentMinigame.h"

#include <algorithm>
#include <set>

void PunishmentController::TellOnce(const std::string& text)
{
    static std::set<std::string> s_told;
    if (s_told.insert(text).second)
        Debugger::Warning(text);
}

int PunishmentController::NearestPlayable(const char* setting, int wanted, int most)
{
    const int playable = std::clamp(wanted, 1, most);
    if (playable != wanted)
        TellOnce(std::string(setting) + " is " + std::to_string(wanted) + ", and " + std::to_string(playable)
                 + " is played.");
    return playable;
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

Routine PunishmentController::GoOn()
{
    co_await RealSeconds(m_secondsToRelief);
    for (const auto& student : StudentManager::Instance()->CurrentManager()->SpawnedStudentsList())
        if (!IsPunished(student.Get()))
            student->PlayRelievedAnimation({student.Get(), &Student::IdleAnimationFinished});
    co_await RealSeconds(m_secondsOfRelief);
    if (auto* const punishing = dynamic_cast<PunishmentMinigame*>(MiniGameManager::Instance()->CurrentMiniGame()))
        punishing->FinishBehindCurtain();
}

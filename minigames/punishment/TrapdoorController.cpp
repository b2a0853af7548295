#include "minigames/punishment/TrapdoorController.h"

#include "game/people/StudentManager.h"
#include "game/records/GameDocuments.h"
#include "game/vocabulary/GameplayEvents.h"
#include "settings/SettingsDocument.h"

#include <algorithm>

void TrapdoorController::Config()
{
    PunishmentController::Config();
    GameplayEvents::TrapdoorButtonPressed += {this, &TrapdoorController::Drop};
    m_studentsToDrop =
        std::clamp(SettingsDocument<PostTilbaGameSettings>()->trapdoorsToDrop, 1, static_cast<int>(m_trapdoors.size()));
}

void TrapdoorController::Drop(int index)
{
    m_trapdoors.at(static_cast<std::size_t>(index))->OpenTrapdoor();
    Punish(StudentManager::Instance()->GetStudentAtIndex(index));
}

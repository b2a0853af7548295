/*
 * Drops the children whose buttons are pressed. After Config everything comes through two events:
 * the start of the decision puts hats on the row, and a button's index opens a trapdoor and
 * punishes the child at that index.
 */
#include "minigames/punishment/TrapdoorController.h"

#include "game/people/StudentManager.h"
#include "game/records/GameDocuments.h"
#include "minigames/punishment/PunishmentEvents.h"
#include "settings/PlayableSettings.h"
#include "settings/SettingsDocument.h"

void TrapdoorController::Config()
{
    PunishmentController::Config();
    m_boards->SetActive(false);
    GameplayEvents::StartDecidePunishment += {this, &TrapdoorController::PutOnHats};
    GameplayEvents::TrapdoorButtonPressed += {this, &TrapdoorController::Drop};
    m_studentsToDrop = NearestPlayable("trapdoorsToDrop", SettingsDocument<PostTilbaGameSettings>()->trapdoorsToDrop, 1,
                                       static_cast<int>(m_trapdoors.size()));
}

void TrapdoorController::PutOnHats(const PunishmentData*)
{
    for (const auto& student : Row())
        student->PutOnHat();
}

void TrapdoorController::Drop(int index)
{
    // Trapdoors and students must have the same order. An index outside the list, or a negative
    // one, throws here, before anybody is punished.
    m_trapdoors.at(static_cast<std::size_t>(index))->OpenTrapdoor();
    Punish(StudentManager::Instance()->GetStudentAtIndex(index));
}

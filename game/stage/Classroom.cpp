#include "game/stage/Classroom.h"

#include "game/stage/CameraManager.h"
#include "toolkit/widgets/Presence.h"

#include <utility>

// Titles and questions stand before them, in a shop the mirror, and over results the day's bar: slices of chalk would
// be left.
void Classroom::OnFrame()
{
    using enum CameraManager::GameplayCameras;
    const auto shot = CameraManager::Exist() ? CameraManager::Instance()->CurrentCamera() : Main;
    const bool areCovered = shot == Home || shot == AskTheClass || shot == AskTheClassZoomed || shot == LevelComplete
        || shot == ShopCharacters;
    if (!m_words || std::exchange(m_areWordsCovered, areCovered) == areCovered)
        return;
    Presence& words = Presence::Of(*m_words);
    areCovered ? words.Hide() : words.Show();
}

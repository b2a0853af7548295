#include "game/stage/Classroom.h"

#include "game/stage/CameraManager.h"
#include "toolkit/widgets/Presence.h"

#include <utility>

// At home the title stands before them, and in a shop the mirror: slices of chalk would be left.
void Classroom::OnFrame()
{
    using Shot = CameraManager::GameplayCameras;
    const Shot shot = CameraManager::Exist() ? CameraManager::Instance()->CurrentCamera() : Shot::Main;
    const bool areCovered = shot == Shot::Home || shot == Shot::ShopCharacters;
    if (!m_words || std::exchange(m_areWordsCovered, areCovered) == areCovered)
        return;
    Presence& words = Presence::Of(*m_words);
    areCovered ? words.Hide() : words.Show();
}

#include "game/stage/Classroom.h"

#include "game/stage/CameraManager.h"
#include "toolkit/widgets/Presence.h"

#include <utility>

// At home the title stands before them, and would leave slices of chalk.
void Classroom::OnFrame()
{
    const bool areCovered =
        CameraManager::Exist() && CameraManager::Instance()->CurrentCamera() == CameraManager::GameplayCameras::Home;
    if (!m_words || std::exchange(m_areWordsCovered, areCovered) == areCovered)
        return;
    Presence& words = Presence::Of(*m_words);
    areCovered ? words.Hide() : words.Show();
}

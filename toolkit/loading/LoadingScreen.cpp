/*
 * Moves a bar towards the loading progress frame by frame, and plays the outro when loading has
 * completed. After FillUp the goal is 1 whatever the manager's progress says, and the other
 * filling time applies.
 */
#include "toolkit/loading/LoadingScreen.h"

#include "boot/PrefabTypes.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "toolkit/loading/LoadingManager.h"
#include "toolkit/widgets/AnimatorHelper.h"

#include <algorithm>

void LoadingScreen::OnCreated()
{
    LoadingManager::OnLoadingCompleted += {this, &LoadingScreen::Leave};
}

void LoadingScreen::OnFrame()
{
    const float goal = m_isFillingUp ? 1 : Riredara::Loading->Progress();
    const float seconds = m_isFillingUp ? m_secondsToFillUp : m_secondsToFill;
    // With 2 seconds to fill, a frame of 0.5 adds at most 0.25; a lower goal leaves the bar
    // standing.
    if (goal > m_bar->Fill())
        m_bar->SetFill(std::min(goal, m_bar->Fill() + Time::UnscaledDelta() / seconds));
}

bool LoadingScreen::FillUp()
{
    m_isFillingUp = true;
    return m_bar->Fill() >= 1;
}

void LoadingScreen::Leave()
{
    if (!Get<AnimatorHelper>()->Play("Outro", {Owner(), &SceneObject::Destroy}))
        Owner()->Destroy();
}

void LoadingScreen::OnDestroyed()
{
    LoadingManager::OnLoadingCompleted -= {this, &LoadingScreen::Leave};
    PrefabTypes::LoadingScreen.Unload();
}

/*
 * Lets the bar follow the loading progress, then clears the screen away: touches pass first, the
 * outro plays, the object is destroyed, and its destruction unloads the prefab.
 */
#include "toolkit/LoadingScreen.h"

#include "boot/PrefabTypes.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "toolkit/AnimatorHelper.h"
#include "toolkit/LoadingManager.h"

#include <algorithm>
#include <utility>

void LoadingScreen::OnFrame()
{
    const bool isLoaded = Riredara::Loading->IsLoaded();
    const float goal = isLoaded ? 1 : Riredara::Loading->Progress();
    // The step is a share of unscaled time, so a stopped game clock doesn't stop the bar. With
    // m_secondsToFill at 2, a frame of 0.1 seconds adds at most 0.05.
    if (goal > m_bar->Fill())
        m_bar->SetFill(std::min(goal, m_bar->Fill() + Time::UnscaledDelta() / m_secondsToFill));
    // The exchange comes last, so the flag is set only once the other conditions hold. It keeps
    // Leave from running again in the frames of the outro.
    if (isLoaded && m_bar->Fill() >= 1 && !std::exchange(m_isLeaving, true))
        Leave();
}

void LoadingScreen::Leave()
{
    Get<CanvasGroup>()->SetBlocksPointer(false);
    if (!Get<AnimatorHelper>()->Play("Outro", {Owner(), &SceneObject::Destroy}))
        Owner()->Destroy();
}

void LoadingScreen::OnDestroyed()
{
    PrefabTypes::LoadingScreen.Unload();
}

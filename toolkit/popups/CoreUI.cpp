/*
 * Makes the core canvas, keeps a reference to the gameplay canvas, and shows two pop-ups through
 * PopUpBase::ShowPopup, which looks up its canvas here. Initialise must therefore run before a
 * pop-up can stand on the core canvas.
 */
#include "toolkit/popups/CoreUI.h"

#include "boot/CoreEvents.h"
#include "boot/Debugger.h"
#include "toolkit/popups/PopupForceUpgrade.h"
#include "toolkit/popups/PopUpInfo.h"

void CoreUI::Initialise()
{
    const Template* const prefab = PrefabTypes::CoreCanvas.LoadPrefab();
    if (!prefab)
        return;
    SceneObject* const made = prefab->Instantiate();
    PrefabTypes::CoreCanvas.Unload(); // there won't be another
    // Pop-ups are placed on this canvas whichever scene is loaded, so it must not go with the
    // first one.
    made->SurviveSceneLoads();
    if (const SceneObject* const canvas = made->Find("CoreCanvas"))
        m_coreCanvas = canvas->Get<Canvas>();
    if (!m_coreCanvas)
        Debugger::Error("Core canvas failed to instantiate or find CoreCanvas game object in " + made->Name());
}

void CoreUI::SetGameplayCanvas(Canvas* canvas)
{
    Debugger::Log("Gameplay canvas has been set", SharedSystems::CORE);
    m_gameplayCanvas = canvas;
    CoreEvents::OnGameplayCanvasSet.Raise();
}

void CoreUI::ShowInfoPopUp(Callback<> closedCallback, const std::string& overrideBodyText)
{
    // The callback is passed as a copy: ShowPopup doesn't run it when it answers null, and the
    // call below still needs it.
    if (auto* const popUp = PopUpBase::ShowPopup<PopUpInfo>(PrefabTypes::InfoPopup, closedCallback))
        popUp->Init(overrideBodyText);
    else
        closedCallback();
}

void CoreUI::ShowForceUpgradePopup(bool shouldFallbackToCustomForceUpdate)
{
    auto* const popUp = PopUpBase::ShowPopup<PopupForceUpgrade>(PrefabTypes::ForceUpgradePopup);
    Debugger::Assert(popUp, "Force upgrade popup prefab was not found so unable to show it");
    if (popUp)
        popUp->Initialized(shouldFallbackToCustomForceUpdate);
}

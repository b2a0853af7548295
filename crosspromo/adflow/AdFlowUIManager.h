#pragma once

#include "crosspromo/adflow/AdTimerManager.h"
#include "engine/scene/SceneObject.h"

class CountdownButton;

// What lies over an ad on the screen: the buttons to skip a part of it, to close it, and to learn who shows it. Pages
// and end cards have a way out of their own.
class AdFlowUIManager {
public:
    struct Pressed {
        Callback<> skip, close, info;
    };

    bool CreateAdCanvas(); // false if there is nothing to show an ad on
    // For the next creative, over the one before, which stays until it is covered.
    SceneObject* CreateCreativeContainer();

    void ShowUIButtons(const Pressed& pressed); // for anything but a page
    bool ShowExit(bool isLast); // the way past this creative, or out of the ad, locked; false if there is none
    void HideExit();
    void EnableExit();
    void UpdateCountdown(const AdTimerManager& timers);

    void Cleanup(); // takes leave of the player
    void DestroyNow();

private:
    SceneObject* AddButton(const char* prefab, const Callback<>& pressed); // null if there is none

    Ref<SceneObject> m_canvas; // a phone's screen of its own, over everything in the game
    Ref<SceneObject> m_adContainer; // on that; all the rest is in it
    Ref<SceneObject> m_creativeContainer;
    bool m_hasMadeButtons = false;
    Ref<SceneObject> m_skipButton, m_closeButton, m_infoButton;
    Ref<CountdownButton> m_exit; // the one of the first two that is shown
};

#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Canvas.h"

#include <string>

// The two canvases that pop-ups stand on: the SDK layer's own, above everything for the whole run, and the one that the
// game's scene brings along. And the two pop-ups that anybody may need.
class CoreUI {
public:
    void Initialise();

    Canvas* GetCoreCanvas() const { return m_coreCanvas.Get(); }
    Canvas* GetGameplayCanvas() const { return m_gameplayCanvas.Get(); }
    void SetGameplayCanvas(Canvas* canvas);

    // An empty text leaves the usual one: that there is no connection. Whoever waits for the player's answer gets it at
    // once if nothing can be shown.
    void ShowInfoPopUp(Callback<> closedCallback = {}, const std::string& overrideBodyText = {});
    // The game can't be played before it is updated: by itself, or where the store can't do that, by the player there.
    void ShowForceUpgradePopup(bool shouldFallbackToCustomForceUpdate);

private:
    Ref<Canvas> m_coreCanvas;
    Ref<Canvas> m_gameplayCanvas;
};

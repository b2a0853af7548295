#pragma once

#include "boot/MonoSingleton.h"
#include "engine/content/Template.h"
#include "engine/ui/Canvas.h"
#include "toolkit/screens/Screen.h"

#include <string_view>
#include <vector>

// The screens of the game lie on a stack; the top one is the current one.
//
//     if (auto* const results = ScreenManager::Instance()->PushScreen("Prefabs/Screens/LevelCompleteScreen"))
//         ...
//
// Whoever shows a screen names its template or the path of that, gets the new screen, and configures it at once. A
// screen that lies anywhere on the stack isn't shown a second time: push and replace answer null then, and nothing
// changes. The old screen's outro and the new one's intro run at the same time; an outro's screen is off the stack.
//
// Without a template, a canvas, or a screen to pop, these throw and change nothing.
class ScreenManager : public MonoSingleton<ScreenManager> {
public:
    // Over the current screen, which isn't told; it stays in sight unless it is to be disabled. Behind it means drawn
    // behind it.
    Screen* PushScreen(const Template* screen, bool pushBehind = false, bool disablePreviousScreen = false);
    Screen* PushScreen(std::string_view screenDir, bool pushBehind = false, bool disablePreviousScreen = false)
    {
        return PushScreen(Template::Load(screenDir), pushBehind, disablePreviousScreen);
    }

    // In place of the current screen, or as the first one.
    Screen* ReplaceScreen(const Template* screen, bool pushBehind = false);
    Screen* ReplaceScreen(std::string_view screenDir, bool pushBehind = false)
    {
        return ReplaceScreen(Template::Load(screenDir), pushBehind);
    }

    // In place of all but the lowest ones. These show a screen even if it was there before.
    Screen* ReplaceScreenAtStackLevel(const Template* screen, int stackLevel);
    Screen* ReplaceScreenAtStackLevel(std::string_view screenDir, int stackLevel)
    {
        return ReplaceScreenAtStackLevel(Template::Load(screenDir), stackLevel);
    }
    Screen* ReplaceAllScreens(const Template* screen) { return ReplaceScreenAtStackLevel(screen, 0); }
    Screen* ReplaceAllScreens(std::string_view screenDir) { return ReplaceScreenAtStackLevel(screenDir, 0); }

    // Back to the screen below, which comes into view anew; null if there is none.
    Screen* PopScreen();

    Screen* GetCurrentScreen() const { return m_screenStack.empty() ? nullptr : m_screenStack.back().Get(); }
    const std::vector<Ref<Screen>>& GetScreenStack() const { return m_screenStack; }
    int GetScreenStackCount() const { return static_cast<int>(m_screenStack.size()); }

    // Where screens stand. Pop-ups and fades must lie over all screens, also over those to come, so this is a part of
    // the game's canvas below them: SafeArea/Screens in Prefabs/Core/GameplayCanvas.
    void SetRootCanvas(Canvas* canvas);
    Canvas* GetCanvas() const { return m_canvas.Get(); }
    glm::vec2 GetCanvasRefResolution() const;
    glm::vec2 GetCanvasResolution() const { return Rect::Of(m_canvas->Owner())->Size(); }

private:
    using Screens = std::vector<Ref<Screen>>;

    const Template& Checked(const Template* screen) const;
    bool IsScreenAlreadyPresent(const Template& screen) const;
    Screen* Show(const Template& screen, int stackLevel, bool pushBehind, bool disablePreviousScreen);
    Screens TakeOff(int stackLevel);
    static void DoScreenSwap(Screen* prevScreen, Screen* newScreen, bool disablePreviousScreen, const Screens& leaving);

    Ref<Canvas> m_canvas;
    Screens m_screenStack;
};

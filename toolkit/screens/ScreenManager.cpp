/*
 * Keeps the stack of screens and swaps them. Pushing and replacing check the template and then go
 * through Show, differing in how many of the old screens stay; popping uses TakeOff and
 * DoScreenSwap directly. Screens that leave are off the stack before they are told to unload, and
 * each is destroyed by the callback at the end of its outro.
 */
#include "toolkit/screens/ScreenManager.h"

#include "engine/window/Display.h"

#include <algorithm>
#include <stdexcept>

namespace {

// Given to Unload as its callback, so the object stays until the screen reports that it is done.
void DestroyScreen(Screen* screen)
{
    Debugger::Log("destroy " + screen->Owner()->Name(), SharedSystems::GAME_CORE);
    screen->Owner()->Destroy();
}

} // namespace

Screen* ScreenManager::PushScreen(const Template* screen, bool pushBehind, bool disablePreviousScreen)
{
    if (IsScreenAlreadyPresent(Checked(screen)))
        return nullptr;
    return Show(*screen, GetScreenStackCount(), pushBehind, disablePreviousScreen);
}

Screen* ScreenManager::ReplaceScreen(const Template* screen, bool pushBehind)
{
    // The current screen counts as present too, so replacing it by itself gives null.
    if (IsScreenAlreadyPresent(Checked(screen)))
        return nullptr;
    // On an empty stack the level is -1, which TakeOff raises to 0.
    return Show(*screen, GetScreenStackCount() - 1, pushBehind, false);
}

Screen* ScreenManager::ReplaceScreenAtStackLevel(const Template* screen, int stackLevel)
{
    // No test for presence here: the same screen may be built anew while its older copy leaves.
    return Show(Checked(screen), stackLevel, false, false);
}

Screen* ScreenManager::PopScreen()
{
    if (m_screenStack.empty())
        throw std::logic_error("there is no screen to pop");
    const Screens popped = TakeOff(GetScreenStackCount() - 1);
    // Read after the top one is taken off, so this is the screen below, or null if that was the
    // last.
    Screen* const uncovered = GetCurrentScreen();
    DoScreenSwap(popped.front().Get(), uncovered, false, popped);
    return uncovered;
}

// Runs before anything is built or taken off, so a throw leaves the stack as it was.
const Template& ScreenManager::Checked(const Template* screen) const
{
    if (!screen)
        throw std::invalid_argument("there is no template for a screen that was to be shown");
    if (!screen->Get<Screen>())
        throw std::invalid_argument("the template " + screen->Name() + " has no component that is a screen");
    if (!m_canvas)
        throw std::logic_error("a screen was to be shown before there is a canvas for it");
    return *screen;
}

bool ScreenManager::IsScreenAlreadyPresent(const Template& screen) const
{
    // References whose screen is gone are passed over.
    return std::ranges::any_of(m_screenStack,
                               [&](const Ref<Screen>& each) { return each && each->GetScreenName() == screen.Name(); });
}

Screen* ScreenManager::Show(const Template& screen, int stackLevel, bool pushBehind, bool disablePreviousScreen)
{
    SceneObject* const made = screen.Build(m_canvas->Owner(), screen.Name() + "(Clone)");
    // If it were active already, it would be enabled before DoScreenSwap has called PreLoad.
    made->SetActive(false); // until the swap
    made->Wake();
    Screen* const newScreen = made->Get<Screen>();
    // Must be read before TakeOff, which may remove it from the stack.
    Screen* const prevScreen = GetCurrentScreen();
    // Taking over the previous screen's index puts the new one before it in drawing order.
    if (pushBehind && prevScreen)
        made->SetSiblingIndex(prevScreen->Owner()->SiblingIndex());
    const Screens leaving = TakeOff(stackLevel);
    m_screenStack.emplace_back(newScreen);
    DoScreenSwap(prevScreen, newScreen, disablePreviousScreen, leaving);
    return newScreen;
}

// From the top down.
ScreenManager::Screens ScreenManager::TakeOff(int stackLevel)
{
    // With A, B, C on the stack, level 1 takes C and B and leaves A. A level of 5 takes none, and
    // one below 0 takes all.
    const auto above = m_screenStack.begin() + std::clamp(stackLevel, 0, GetScreenStackCount());
    const Screens taken(m_screenStack.rbegin(), std::reverse_iterator(above));
    m_screenStack.erase(above, m_screenStack.end());
    return taken;
}

void ScreenManager::DoScreenSwap(Screen* prevScreen, Screen* newScreen, bool disablePreviousScreen,
                                 const Screens& leaving)
{
    if (newScreen) {
        newScreen->PreLoad();
        newScreen->Owner()->SetActive(true);
    }
    // Comes before the unloading, since an outro is played only on an active screen.
    if (prevScreen)
        prevScreen->Owner()->SetActive(!disablePreviousScreen);
    for (const Ref<Screen>& screen : leaving)
        if (screen)
            screen->Unload(newScreen, &DestroyScreen);
    if (newScreen)
        newScreen->Load(prevScreen);
}

void ScreenManager::SetRootCanvas(Canvas* canvas)
{
    m_canvas = canvas;
    std::erase_if(m_screenStack, [](const Ref<Screen>& screen) { return !screen; }); // they went with their scene
}

glm::vec2 ScreenManager::GetCanvasRefResolution() const
{
    return Display::ReferenceSize;
}

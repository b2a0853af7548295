/*
 * Builds the screen an ad is shown on and runs the one button that leads out of it. CreateAdCanvas
 * has to succeed first, since containers and buttons are hung into m_adContainer, and
 * ShowUIButtons has to come before ShowExit, which finds nothing until the buttons exist. m_exit
 * links the rest: ShowExit sets it, locked, UpdateCountdown and EnableExit work on it, and
 * HideExit clears it, after which they do nothing.
 */
#include "crosspromo/adflow/AdFlowUIManager.h"

#include "boot/Debugger.h"
#include "crosspromo/adflow/CreativeRendererBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/CountdownButton.h"
#include "platform/PhoneScreen.h"

bool AdFlowUIManager::CreateAdCanvas()
{
    m_canvas = PhoneScreen::Open("Prefabs/XPromoAdContainer");
    if (!m_canvas) {
        Debugger::Error("[AdFlowUIManager] Failed to load XPromoAdContainer prefab!");
        return false;
    }
    m_canvas->SurviveSceneLoads();
    m_adContainer = m_canvas->Find("Ad/SafeArea");
    return true;
}

SceneObject* AdFlowUIManager::CreateCreativeContainer()
{
    constexpr double SecondsToCover = 0.4;
    // The old container is kept for 0.4 seconds more, so that no gap shows while the next creative
    // comes.
    if (m_creativeContainer)
        m_creativeContainer->DestroyAfter(SecondsToCover);
    m_creativeContainer = LoadCrossPromoPrefab("CreativeContainer", *m_adContainer);
    if (!m_creativeContainer)
        Debugger::Error("[AdFlowUIManager] Failed to load CreativeContainer prefab!");
    return m_creativeContainer.Get();
}

SceneObject* AdFlowUIManager::AddButton(const char* prefab, const Callback<>& pressed)
{
    SceneObject* const button = LoadCrossPromoPrefab(prefab, *m_adContainer);
    auto* const press = button ? button->Get<Button>() : nullptr;
    if (!press)
        return nullptr;
    press->OnClicked += pressed;
    return button;
}

void AdFlowUIManager::ShowUIButtons(const Pressed& pressed)
{
    // The flag is set even if a template is missing, so each button is tried once and its pointer
    // may stay null.
    if (!std::exchange(m_hasMadeButtons, true)) {
        m_skipButton = AddButton("SkipButton", pressed.skip);
        m_closeButton = AddButton("CloseButton", pressed.close);
        m_infoButton = AddButton("InfoButton", pressed.info);
    }
    // A new creative's container joins the same parent after the buttons, so they are put in their
    // place again each time.
    for (const Ref<SceneObject>& button : {m_skipButton, m_infoButton, m_closeButton})
        if (button)
            button->SetSiblingIndex(-1);
}

bool AdFlowUIManager::ShowExit(bool isLast)
{
    SceneObject* const button = isLast ? m_closeButton.Get() : m_skipButton.Get();
    m_exit = button ? button->Get<CountdownButton>() : nullptr;
    if (!m_exit)
        return false;
    m_exit->Lock();
    button->SetActive(true);
    return true;
}

void AdFlowUIManager::HideExit()
{
    if (m_exit)
        m_exit->Owner()->SetActive(false);
    m_exit = nullptr;
}

void AdFlowUIManager::EnableExit()
{
    if (m_exit)
        m_exit->Unlock();
}

void AdFlowUIManager::UpdateCountdown(const AdTimerManager& timers)
{
    // A timer that has ended or never ran gives 0, and the button is then left as it is.
    if (m_exit && timers.GetTimeRemaining(TimerType::SKIP) > 0)
        m_exit->Show(timers.GetTimeRemaining(TimerType::SKIP), timers.GetTimerProgress(TimerType::SKIP));
}

void AdFlowUIManager::Cleanup()
{
    if (m_canvas)
        PhoneScreen::Close(*m_canvas);
}

void AdFlowUIManager::DestroyNow()
{
    if (m_canvas)
        m_canvas->DestroyNow();
}

/*
 * Builds all pictures at once in Init and lets Reveal animate them one by one. Closing is locked
 * from the start of Init to the end of Reveal.
 */
#include "minigames/hud/PopUpGameInfo.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "toolkit/Tovalo.h"

void PopUpGameInfo::Init(const InfoButtonConfig::InfoData& data, float startDelay, float delay, float buttonDelay)
{
    m_close->SetInteractable(false);
    bool isLeft = data.startFromLeft;
    for (const InfoButtonConfig::LocalisedImage& step : data.data) {
        const Template& model = *(isLeft ? m_leftWidget : m_rightWidget).Get();
        auto* const widget = model.Instantiate(m_contentParent.Get())->Get<InfoContentWidget>();
        widget->SetValue(step.sprite.Path(), Tovalo::GetLocalisedText(step.stringKey));
        m_content.emplace_back(widget);
        // With startFromLeft set, three steps come from left, right, left.
        isLeft = !isLeft;
    }
    m_tapToContinue->SetActive(false);
    StartRoutine(Reveal(startDelay, delay, buttonDelay));
}

// In real time, for the clock of the class stands still.
Routine PopUpGameInfo::Reveal(float startDelay, float delay, float buttonDelay)
{
    co_await RealSeconds(startDelay);
    for (const auto& widget : m_content) {
        widget->Animate();
        // Waits after the last picture too: three of them can be closed after startDelay + 3 *
        // delay + buttonDelay.
        co_await RealSeconds(delay);
    }
    co_await RealSeconds(buttonDelay);
    m_tapToContinue->SetActive(true);
    m_close->SetInteractable(true);
}

void PopUpGameInfo::CloseButton()
{
    Riredara::Audio->PlaySFX(Sounds().menuNeutral, {.channel = AudioAccess::CHANNEL_PROJECT_2});
    Close(true);
}

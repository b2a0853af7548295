/*
 * Notes a press of the button beside it and, when destroyed, fills in and closes the event that
 * OnStarted opened.
 */
#include "kit/progress/InGameRVOfferedAnalyticsButton.h"

#include "boot/Debugger.h"
#include "engine/ui/Button.h"

void InGameRVOfferedAnalyticsButton::OnCreated()
{
    if (auto* const button = Get<Button>())
        button->OnClicked += {this, &InGameRVOfferedAnalyticsButton::Accept};
    else
        Debugger::Assert(false, "Button component not found!");
}

void InGameRVOfferedAnalyticsButton::OnDestroyed()
{
    // Without a start before it, there is no event to close.
    if (!m_event)
        return;
    m_event->AddStringParam(0, m_offerReward);
    m_event->AddStringParam(1, m_adLocation);
    m_event->AddBoolParam(0, m_accepted);
    m_event->Close();
}

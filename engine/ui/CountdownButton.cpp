/*
 * Lock, Show and Unlock lead a button through its wait: it stops taking presses, a number and a
 * ring stand in for its icon, and then the icon returns.
 */
#include "engine/ui/CountdownButton.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <cmath>

void CountdownButton::ShowWait(const std::string& text, float share)
{
    Owner()->Find("CountdownText")->Get<Label>()->SetText(text);
    Owner()->Find("ProgressRing")->Get<Image>()->SetFill(share);
    m_icon->SetEnabled(text.empty());
}

void CountdownButton::Lock()
{
    Get<Button>()->SetInteractable(false);
    Owner()->Find("ProgressRingBackground")->SetActive(true);
}

// A started second counts whole: 9.2 seconds are "10", and the last one is "1".
void CountdownButton::Show(float secondsLeft, float share)
{
    // At zero or below the icon is back at once, but the button stays locked until Unlock is
    // called.
    if (secondsLeft > 0)
        ShowWait(std::to_string(static_cast<int>(std::ceil(secondsLeft))), share);
    else
        ShowWait("", 0);
}

void CountdownButton::Unlock()
{
    ShowWait("", 0);
    Owner()->Find("ProgressRingBackground")->SetActive(false);
    Get<Button>()->SetInteractable(true);
}

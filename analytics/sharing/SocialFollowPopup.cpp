#include "analytics/sharing/SocialFollowPopup.h"

#include "boot/Debugger.h"

#include <utility>

void SocialFollowPopup::Initialize(const std::string& network, int reward, Callback<> onFollowClicked,
                                   Callback<> onClosePressed)
{
    m_onFollowClicked = std::move(onFollowClicked);
    m_onClosePressed = std::move(onClosePressed);
    m_chest->Play("Chest_entry", {this, &SocialFollowPopup::LoopChest});
    CreateFollowButton(network);
    m_rewardText->SetText(m_rewardTextPrefix + std::to_string(reward));
    m_followUsText->Owner()->SetActive(reward > 0);
    m_rewardContainer->SetActive(reward > 0);
}

// The invitation is made only once: a tap beside the card may have been meant for what was there before.
void SocialFollowPopup::LoopChest()
{
    m_chest->Play("Chest_loop");
    m_clickOutsideButton->SetInteractable(true);
}

void SocialFollowPopup::CreateFollowButton(const std::string& network)
{
    const std::string path = "Prefabs/Core/FollowUs/Button-Follow-" + network;
    const Template* const button = Template::Load(path);
    if (!button) {
        Debugger::Error("SocialFollow: Could not load prefab at " + path);
        return;
    }
    SceneObject* const made = button->Instantiate(m_contentRoot.Get());
    m_followButton = made->Get<Animator>();
    made->Get<Button>()->OnClicked += {this, &SocialFollowPopup::OnFollowPressed};
}

void SocialFollowPopup::OnFollowPressed()
{
    if (!m_press.IsRunning())
        m_press = StartRoutine(Follow());
}

Routine SocialFollowPopup::Follow()
{
    constexpr double SlowestBrowser = 2; // seconds until the page is there, and the player away
    co_await PressThen(m_followButton, m_onFollowClicked);
    co_await RealSeconds(SlowestBrowser);
}

// Whoever comes back can follow at once, but a tap that he made on his way out is not for the time after it.
void SocialFollowPopup::OnFocus(bool)
{
    m_press.Stop();
}

void SocialFollowPopup::OnClosePressed()
{
    if (m_closing.IsRunning() || IsClosing())
        return; // it was the second of two taps
    m_onClosePressed();
    m_closing = StartRoutine(PressThen(m_closeButton, {this, &SocialFollowPopup::CloseAloud}));
}

Routine SocialFollowPopup::PressThen(Ref<Animator> button, Callback<> action)
{
    button->Play("Button-Pressed");
    co_await RealSeconds(0.2);
    if (!IsClosing())
        action();
}

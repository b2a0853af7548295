#pragma once

#include "engine/scene/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "toolkit/popups/PopUpBase.h"
#include "toolkit/widgets/AnimatorHelper.h"

#include <string>

// Invites the player to the publisher's page on a social network. Each network has a button of its own.
class SocialFollowPopup : public AddressablePopup {
public:
    // Without a reward nothing is said of one.
    void Initialize(const std::string& network, int reward, Callback<> onFollowClicked, Callback<> onClosePressed);

    void OnClosePressed(); // also by a click beside the card

    void OnFocus(bool focused) override;

private:
    void LoopChest();
    void CreateFollowButton(const std::string& network);
    void OnFollowPressed();
    Routine Follow();
    Routine PressThen(Ref<Animator> button, Callback<> action);
    void CloseAloud() { Close(true); }

    Ref<Animator> m_closeButton;
    Ref<Button> m_clickOutsideButton;
    Ref<Label> m_followUsText;
    Ref<Label> m_rewardText;
    Ref<SceneObject> m_rewardContainer;
    Ref<SceneObject> m_contentRoot; // of the follow button
    Ref<AnimatorHelper> m_chest;
    std::string m_rewardTextPrefix = "+";

    Ref<Animator> m_followButton;
    RoutineHandle m_press; // of it, and the way to the page
    RoutineHandle m_closing;
    Callback<> m_onFollowClicked;
    Callback<> m_onClosePressed;

    BOOST_DESCRIBE_CLASS(SocialFollowPopup, (AddressablePopup), (OnClosePressed), (),
                         (m_closeButton, m_clickOutsideButton, m_followUsText, m_rewardText, m_rewardContainer,
                          m_contentRoot, m_chest, m_rewardTextPrefix))
};

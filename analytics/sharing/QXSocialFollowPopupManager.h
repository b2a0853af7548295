#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/scene/Routine.h"
#include "settings/GameSettings.h"

#include <cstdint>
#include <string>

class SocialFollowPopup;

// Invites players to follow the publisher on a social network, once they have come back or played a little, and once
// only. Who really goes there and comes back after a while gets coins for it.
class QXSocialFollowPopupManager {
public:
    static inline Event<std::int64_t> OnRewardGranted;

    QXSocialFollowPopupManager();
    ~QXSocialFollowPopupManager();
    QXSocialFollowPopupManager(const QXSocialFollowPopupManager&) = delete;
    QXSocialFollowPopupManager& operator=(const QXSocialFollowPopupManager&) = delete;

    void DoOnApplicationPause(bool paused);

private:
    struct Page {
        std::string network, address;
    };

    void InviteAfterClass(int, bool) { Invite(); }
    void Invite();
    Routine InviteAlone();
    void TryShowSocialFollowPopup();
    void StopOffering();
    static Page ChoosePage(const QXGameSettings::SocialFollow& settings);
    static int CalculateRewardAmount(const QXGameSettings::SocialFollow& settings);
    void OnFollowClicked();
    void OnCloseButtonPressed();
    void OnSocialFollowPopupClosed();
    void GrantReward();

    RoutineHandle m_invitation;
    Ref<SocialFollowPopup> m_socialFollowPopup;
    QXGameSettings::SocialFollow m_settings; // as they were when the invitation was made
    Page m_page;
    std::int64_t m_followClickTimeStamp = 0; // 0 if the player isn't there
    int m_cachedRewardAmount = 0;
};

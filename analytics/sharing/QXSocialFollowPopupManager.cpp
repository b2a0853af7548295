/*
 * Invites the player once to follow the game on a social network and pays a reward for it. The end
 * of loading or of a stage starts a routine that waits until no pop-up is open, and
 * TryShowSocialFollowPopup then checks the conditions. A tap on follow notes the time and opens
 * the page; when the app resumes, DoOnApplicationPause compares the time away with the minimum and
 * grants the reward. The page, the amount and a copy of the settings are kept from the showing of
 * the pop-up until then.
 */
#include "analytics/sharing/QXSocialFollowPopupManager.h"

#include "analytics/sharing/SocialFollowPopup.h"
#include "analytics/store/QXAppUpdateManager.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/CoreServices.h"
#include "boot/CoroutineHelper.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "engine/scene/Time.h"
#include "engine/window/OpenUrl.h"
#include "progress/GameCoreEvents.h"
#include "savedata/DeviceSettings.h"
#include "savedata/SdkBuckets.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "toolkit/loading/LoadingManager.h"
#include "toolkit/Tovalo.h"

#include <boost/algorithm/string/case_conv.hpp>

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

QXSocialFollowPopupManager::QXSocialFollowPopupManager()
{
    GameCoreEvents::GameStageCompleted += {this, &QXSocialFollowPopupManager::InviteAfterClass};
    GameCoreEvents::GameStageFailed += {this, &QXSocialFollowPopupManager::InviteAfterClass};
    LoadingManager::OnLoadingCompleted += {this, &QXSocialFollowPopupManager::Invite};
}

QXSocialFollowPopupManager::~QXSocialFollowPopupManager()
{
    StopOffering();
}

// Runs when the pop-up closes and again on destruction, so it has to stand being called twice.
void QXSocialFollowPopupManager::StopOffering()
{
    m_invitation.Stop();
    GameCoreEvents::GameStageCompleted -= {this, &QXSocialFollowPopupManager::InviteAfterClass};
    GameCoreEvents::GameStageFailed -= {this, &QXSocialFollowPopupManager::InviteAfterClass};
    LoadingManager::OnLoadingCompleted -= {this, &QXSocialFollowPopupManager::Invite};
}

void QXSocialFollowPopupManager::Invite()
{
    // Several events may come while a pop-up is open. Stopping the earlier routine leaves just one
    // waiting.
    m_invitation.Stop();
    m_invitation = CoroutineHelper::Run(InviteAlone());
}

// The invitation is made only once, and a tap that was meant for another pop-up would close it.
Routine QXSocialFollowPopupManager::InviteAlone()
{
    while (PopUpBase::IsTherePopupActive())
        co_await NextFrame();
    // The conditions are tested after the wait, so they are those of the moment when the pop-up
    // would appear.
    TryShowSocialFollowPopup();
}

void QXSocialFollowPopupManager::TryShowSocialFollowPopup()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (!settings)
        return;
    m_settings = settings->socialFollow;
    // One of the two limits is enough: with showOnBoot 3 and showAfterXGames 10, the second boot
    // is due if ten games have been played.
    const bool isDue = BucketUseStats::BootCount() >= m_settings.showOnBoot
        || BucketUseStats::TotalNumberOfPlays() >= m_settings.showAfterXGames;
    // A forced update would cover the invitation, which is made only once.
    if (BucketCore::SocialFollowShown() || !m_settings.enabled || !isDue
        || QXAppUpdateManager::IsImmediateUpdateRequired()) {
        Debugger::Log("Social Follow Popup not shown: conditions not met.", SharedSystems::CORE);
        return;
    }
    m_socialFollowPopup = PopUpBase::ShowPopup<SocialFollowPopup>(
        PrefabTypes::SocialFollowPopup, {this, &QXSocialFollowPopupManager::OnSocialFollowPopupClosed});
    // Also sent when the pop-up could not be made, with false. In that case the invitation is not
    // marked as shown, and a later event can try again.
    Riredara::Analytics->AddEvent(SocialPopupImpressionSchema(static_cast<bool>(m_socialFollowPopup)));
    if (!m_socialFollowPopup)
        return;
    m_page = ChoosePage(m_settings);
    // Worked out once, so the amount granted is the one shown, even if the balance changes in
    // between.
    m_cachedRewardAmount = CalculateRewardAmount(m_settings);
    m_socialFollowPopup->Initialize(m_page.network, m_cachedRewardAmount,
                                    {this, &QXSocialFollowPopupManager::OnFollowClicked},
                                    {this, &QXSocialFollowPopupManager::OnCloseButtonPressed});
    // Marked on showing, not on following, so a player who just closes the pop-up has used up the
    // invitation too.
    BucketCore::SetSocialFollowShown(true);
}

// Some countries ban a network.
QXSocialFollowPopupManager::Page QXSocialFollowPopupManager::ChoosePage(const QXGameSettings::SocialFollow& settings)
{
    const bool canBeBanned =
        settings.tiktokBanEnabled && (settings.socialPlatform == "Tiktok" || settings.socialPlatform == "tiktok");
    if (!canBeBanned
        || std::ranges::count(settings.tiktokBanCountries, Riredara::Core->device->GetMobileNetworkRegion()) == 0)
        return {settings.socialPlatform, settings.socialUrl};
    // In a banned country the address is the fallback's, while an empty fallback platform keeps
    // the configured name.
    const std::string& fallback = settings.tiktokBanFallbackPlatform;
    return {fallback.empty() ? settings.socialPlatform : fallback, settings.tiktokBanFallbackUrl};
}

int QXSocialFollowPopupManager::CalculateRewardAmount(const QXGameSettings::SocialFollow& settings)
{
    const std::string type = boost::to_lower_copy(settings.rewardType);
    if (type == "fixed")
        return settings.rewardAmount;
    if (type == "percentage") {
        const BaseBank* const bank = Riredara::GameCore->bank;
        const double money = bank ? static_cast<double>(bank->FetchCurrentMoney(bank->GetGameRewardCurrencyID())) : 0;
        // Rounds up: 10 percent of 255 is 25.5 and gives 26. The limit keeps a huge balance within
        // int before the cast. Without a bank the result is 0.
        return static_cast<int>(std::min<double>(std::ceil(settings.rewardAmount * money / 100), INT32_MAX));
    }
    Debugger::Exception(std::runtime_error("Invalid Social Follow Popup Reward type: " + settings.rewardType));
    return 0;
}

void QXSocialFollowPopupManager::OnFollowClicked()
{
    Riredara::Analytics->AddEvent(SocialPopupClickSchema(m_page.network));
    // Noted before the page opens, since opening it may pause the app. 0 stands for no tap waiting
    // to be judged.
    m_followClickTimeStamp = Time::SteadyMilliseconds();
    OpenUrl(m_page.address);
}

void QXSocialFollowPopupManager::OnCloseButtonPressed()
{
    Riredara::Analytics->AddEvent(SocialPopupClickSchema("close"));
}

void QXSocialFollowPopupManager::DoOnApplicationPause(bool paused)
{
    if (paused || m_followClickTimeStamp == 0)
        return;
    // The exchange clears the tap, so each is judged once. If the minimum is 5000, a return after
    // 4999 milliseconds earns nothing and leaves the pop-up open, and another tap starts a new
    // measurement.
    const std::int64_t elapsed = Time::SteadyMilliseconds() - std::exchange(m_followClickTimeStamp, 0);
    const bool hasLooked = elapsed >= m_settings.outOfAppMinTime;
    Debugger::Log("User returned after " + std::to_string(elapsed) + "ms, "
                      + (hasLooked ? "granting reward." : "not granting reward."),
                  SharedSystems::CORE);
    if (!hasLooked || !m_socialFollowPopup)
        return;
    m_socialFollowPopup->Close(true);
    m_socialFollowPopup = nullptr; // one reward at the most
    GrantReward();
}

void QXSocialFollowPopupManager::GrantReward()
{
    Debugger::Log("Granting reward: " + std::to_string(m_cachedRewardAmount), SharedSystems::CORE);
    // Without a bank no money is added, but the save, the event and the analytics still follow.
    // The money comes before the save so that it is part of it.
    if (BaseBank* const bank = Riredara::GameCore->bank)
        bank->AddMoney(m_cachedRewardAmount, "Social Follow", "collect", bank->GetGameRewardCurrencyID());
    Tovalo::Save(); // there is no second invitation
    OnRewardGranted.Raise(m_cachedRewardAmount);
    Riredara::Analytics->AddEvent(SocialPopupRewardSchema(
        m_cachedRewardAmount > 0 ? boost::to_lower_copy(m_settings.rewardType) : "none", m_cachedRewardAmount));
}

void QXSocialFollowPopupManager::OnSocialFollowPopupClosed()
{
    StopOffering();
    // Forgets a tap still waiting, so a return to the app after the pop-up has closed is not
    // judged.
    m_followClickTimeStamp = 0;
}

/*
 * Repeats attempts to show a rewarded video until a time limit, with one attempt under way at a
 * time. OnFrame runs the timers and RetryShow starts an attempt; its answer arrives through
 * AdLoaded or AdShowFailed and ends in TakeAnswer. Once the limit has passed, the next answer or
 * the end of the overtime finishes the wait.
 */
#include "ads/ui/RewardAdBlocker.h"

#include "ads/AdsLog.h"
#include "ads/AdsSettings.h"
#include "ads/ui/ClearAdPopUp.h"
#include "engine/scene/Time.h"

void RewardAdBlocker::Init(Callback<> retryRewardVideo, Callback<> killRewardAdBlocker)
{
    LogAds("RewardAdBlocker::Init()");
    m_retryRewardVideo = std::move(retryRewardVideo);
    m_killRewardAdBlocker = std::move(killRewardAdBlocker);
}

void RewardAdBlocker::OnFrame()
{
    const auto ads = CurrentAdsSettings();
    const QXGameSettings::AdsRewardAdBlockerSettings settings =
        ads ? ads->rewardAds.rewardAdBlockerSettings : QXGameSettings::AdsRewardAdBlockerSettings();
    const double seconds = Time::UnscaledDelta();
    if (m_finished) {
        if (ClearAdPopUp::IsSeen()) // which the back key closes only if nothing else is open
            Close(false);
        return;
    }
    if (m_pendingFinish) {
        m_overtimeTimer += seconds;
        // A setting of 400 is raised to 1000, so the last attempt gets at least one second to
        // answer.
        if (m_overtimeTimer >= WaitSeconds(std::max(settings.overtimeToKill, LEAST_OVERTIME))) {
            Log("RewardAdBlocker::Update() - overtimeTimer above threshold.");
            // Set before the callback, so that IsFinished is already true for whoever it calls.
            m_finished = true;
            m_killRewardAdBlocker();
        }
        return;
    }
    m_closeTimer += seconds;
    m_pingTimer += seconds;
    if (m_closeTimer >= WaitSeconds(settings.duration)) {
        // From here no further retry is queued. An attempt under way becomes the last one; if
        // there is none, a final one starts now.
        m_pendingFinish = true;
        if (m_waitingOnShowAttemptCallback)
            m_pendingRetry = false;
        else
            RetryShow();
    } else if (m_pingTimer >= WaitSeconds(settings.retryInterval)) {
        if (m_waitingOnShowAttemptCallback)
            m_pendingRetry = true;
        else
            RetryShow();
    }
}

void RewardAdBlocker::RetryShow()
{
    LogAds("RewardAdBlocker::RetryShow()");
    m_pendingRetry = false;
    // The state is set before the callback because an answer may come from within it; set
    // afterwards, the flag would wait for an answer already given.
    m_waitingOnShowAttemptCallback = true;
    m_pingTimer = 0;
    m_retryRewardVideo();
}

bool RewardAdBlocker::IsFinished() const
{
    LogAds("RewardAdBlocker::IsFinished(): m_finished: " + Print(m_finished));
    return m_finished;
}

void RewardAdBlocker::Log(const char* what) const
{
    LogAds(std::string(what) + " m_waitingOnShowAttemptCallback: " + Print(m_waitingOnShowAttemptCallback)
           + ", m_pendingRetry: " + Print(m_pendingRetry) + ", m_pendingFinish: " + Print(m_pendingFinish));
}

void RewardAdBlocker::TakeAnswer(const char* what)
{
    Log(what);
    m_waitingOnShowAttemptCallback = false;
    // Checked before the retry, so an answer after the limit cannot start another round.
    if (m_pendingFinish)
        m_finished = true;
    else if (m_pendingRetry)
        RetryShow();
}

#pragma once

#include "toolkit/popups/PopUpBase.h"

// Covers the game while a rewarded video is still to come: it keeps asking for one, and gives up after a while.
class RewardAdBlocker : public AddressablePopup {
public:
    void Init(Callback<> retryRewardVideo, Callback<> killRewardAdBlocker);

    // A video has come, or could not be shown. Whoever hears of the second asks first whether the time is over.
    void AdLoaded() { TakeAnswer("RewardAdBlocker::AdLoaded():"); }
    void AdShowFailed() { TakeAnswer("RewardAdBlocker::AdShowFailed():"); }
    bool IsFinished() const;

    void OnFrame() override;

private:
    static constexpr std::int64_t LEAST_OVERTIME = 1000; // milliseconds

    bool AllowHardBackButtonPress() const override { return false; } // somebody waits for its answer

    void Log(const char* what) const; // with all that it waits for
    void TakeAnswer(const char* what);
    void RetryShow();

    // Seconds
    double m_closeTimer = 0;
    double m_pingTimer = 0; // since the last attempt
    double m_overtimeTimer = 0; // since the time was over
    bool m_finished = false; // an answer has come after that, or it has been waited for long enough
    bool m_pendingRetry = false; // one is due as soon as the running attempt has its answer
    bool m_pendingFinish = false; // the time is over
    bool m_waitingOnShowAttemptCallback = true; // whoever shows this has just tried
    Callback<> m_retryRewardVideo, m_killRewardAdBlocker;

    BOOST_DESCRIBE_CLASS(RewardAdBlocker, (AddressablePopup), (), (), ())
};

#pragma once

#include "analytics/reports/FirebaseRevenueImpression.h"
#include "boot/Debugger.h"
#include "engine/core/Event.h"
#include "engine/scene/Routine.h"

#include <atomic>
#include <deque>
#include <mutex>
#include <optional>
#include <string>

class FirebaseManager;
struct CoreAdImpressionData;

// Gives crash reports what helps to understand them: the log as the trail that led there, and keys that tell what the
// player was doing. It is there before everybody else, and keeps the first lines until the services have started.
class FirebaseCrashReports : public Debugger::CrashReport {
public:
    static constexpr double TIME_SINCE_START_UPDATE_INTERVAL = 1;
    static constexpr std::size_t MostPending = 1000; // of each kind, if the services never start

    explicit FirebaseCrashReports(FirebaseManager& firebase);
    ~FirebaseCrashReports() override;
    FirebaseCrashReports(const FirebaseCrashReports&) = delete;
    FirebaseCrashReports& operator=(const FirebaseCrashReports&) = delete;

    // From any thread.
    void LogMessage(const std::string& line) override;
    void LogException(const std::exception& exception) override;

private:
    void ForEachEvent(auto&& change);
    void Start(bool hasServices);
    void Record(const std::string& exception);
    void ForwardPending();
    void RefreshKeys();
    void SetCountry(const std::string& country);
    void SetDeviceId(); // once the player has accepted the terms
    Routine CountTime();

    void TakePause(bool paused);
    void TakeLevel();
    void TakeSettings();
    void StartInterstitial(const CoreAdImpressionData& ad);
    void StartRewardAd(const CoreAdImpressionData& ad);
    void FinishInterstitial(const std::string& adUnit);
    void FinishRewardAd();
    void SetAd(const char* type, const std::string& line);

    FirebaseManager& m_firebase;
    std::optional<FirebaseRevenueImpression> m_firebaseRevenueImpression;
    const char* m_currentAdType = "None";
    bool m_isApplicationPaused = false;
    bool m_remoteSettingsReceived = false;
    bool m_hasKeys = false; // the services have started
    bool m_hasCountry = false; // the device's, or else the first that a server names
    RoutineHandle m_clock;

    std::atomic<bool> m_isRunning = false;
    std::mutex m_mutex;
    std::deque<std::string> m_pendingLogs, m_pendingExceptions;

    int m_logListener; // the last, for any thread may log as soon as there is one
};

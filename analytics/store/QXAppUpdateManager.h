#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Routine.h"
#include "platform/AppStore.h"
#include "platform/DeviceServices.h"

#include <optional>
#include <string>

// Brings new versions to players inside the game. Who has one that is older than the publisher allows must take the new
// one before going on; all others are offered it now and then, and it is fetched while they play.
//
// Where the store can't do that, players with too old a version are sent to the store itself.
class QXAppUpdateManager {
public:
    QXAppUpdateManager(AppStore& store, DeviceServices& device);
    ~QXAppUpdateManager();
    QXAppUpdateManager(const QXAppUpdateManager&) = delete;
    QXAppUpdateManager& operator=(const QXAppUpdateManager&) = delete;

    Event<float> OnDownloadProgress; // 0 to 1
    Event<> OnUpdateDownloaded;
    Event<const std::string&> OnUpdateError;

    bool IsUpdateAvailable() const;
    static bool IsImmediateUpdateRequired(); // this version is too old to be played
    void StartUpdate();
    void ResetFlags();
    static void SetAnalyticsUpdateType(const std::string& type); // for the events of the next run
    void OnApplicationPause(bool paused);

private:
    void DoAfterLoadingCompleted();
    Routine CheckForUpdate();
    Routine StartUpdateLater();
    Routine StartImmediateUpdate();
    Routine StartFlexibleUpdate();
    Routine StartFlexibleUpdateCompletion();
    static bool IsFlexibleUpdateDue();
    void DisplaySnackBar();
    void InstallDownloaded();
    void HandleError(InstallStatus status, UpdateError error);

    AppStore& m_store;
    DeviceServices& m_device;
    std::optional<UpdateInfo> m_appUpdateInfo; // what the store knows
    std::optional<UpdateType> m_appUpdateOptions; // of the last update
    std::optional<UpdateResult> m_appUpdateRequest; // what came of it
    RoutineHandle m_checkForUpdateRoutine;
    bool m_allowToCheckForUpdateAfterDelay = true;
    bool m_isFallbackToForceUpdate = false;
    bool m_isForceUpdatePopupOpen = false;
};

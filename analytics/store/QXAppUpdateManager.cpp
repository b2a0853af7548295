#include "analytics/store/QXAppUpdateManager.h"

#include "boot/Application.h"
#include "boot/CoreServices.h"
#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "platform/Arrival.h"
#include "savedata/SdkBuckets.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "toolkit/CoreUI.h"
#include "toolkit/LoadingManager.h"

#include <boost/describe/enum_to_string.hpp>

#include <algorithm>
#include <vector>

namespace {

constexpr const char* ANALYTICS_UPDATE_TYPE_FLEXIBLE = "gp_in_app_flexible";
constexpr const char* ANALYTICS_UPDATE_TYPE_IMMEDIATE = "gp_in_app_immediate";
constexpr double START_UPDATE_RETRY_DELAY = 2;

// What the store can't help with, however often it is asked.
constexpr UpdateError LastingErrors[] = {UpdateError::ApiNotAvailable,  UpdateError::InvalidRequest,
                                         UpdateError::UpdateNotAllowed, UpdateError::InternalError,
                                         UpdateError::StoreNotFound,    UpdateError::AppNotOwned};

void LogUpdate(const std::string& text)
{
    Debugger::Log("[In-App Update] " + text, SharedSystems::CORE);
}

template <class Enum> std::string Name(Enum value)
{
    return boost::describe::enum_to_string(value, "");
}

std::shared_ptr<const AppUpdateSettings> GetSettings()
{
    return Riredara::GameSettings ? Riredara::GameSettings->GetAppUpdateSettings() : nullptr;
}

std::vector<int> ReadVersion(const std::string& text, const char* whose)
{
    const std::vector<int> version = Application::ParseVersion(text);
    if (version.empty())
        Debugger::Error(std::string("[In-App Update] IsImmediateUpdateRequired :: Invalid ") + whose
                        + " version string: " + text);
    return version;
}

} // namespace

QXAppUpdateManager::QXAppUpdateManager(AppStore& store, DeviceServices& device)
    : m_store(store)
    , m_device(device)
{
    LoadingManager::OnLoadingCompleted += {this, &QXAppUpdateManager::DoAfterLoadingCompleted};
}

QXAppUpdateManager::~QXAppUpdateManager()
{
    LoadingManager::OnLoadingCompleted -= {this, &QXAppUpdateManager::DoAfterLoadingCompleted};
}

void QXAppUpdateManager::DoAfterLoadingCompleted()
{
    CoroutineHelper::Run(CheckForUpdate());
    StartUpdate();
}

Routine QXAppUpdateManager::CheckForUpdate()
{
    const Arrival<UpdateInfo> info;
    m_store.RequestUpdateInfo(info);
    co_await info.IsHere();
    if (info->error == UpdateError::None)
        m_appUpdateInfo = *info;
    else
        HandleError(InstallStatus::Failed, info->error);
}

bool QXAppUpdateManager::IsUpdateAvailable() const
{
    return m_appUpdateInfo && m_appUpdateInfo->availability == UpdateAvailability::Available;
}

bool QXAppUpdateManager::IsImmediateUpdateRequired()
{
    const auto settings = GetSettings();
    const std::string minimum = settings ? settings->minVersion : "0.0.0.0";
    if (minimum.empty())
        return false;
    const std::vector<int> least = ReadVersion(minimum, "minimum");
    const std::vector<int> ours = ReadVersion(Application::GetApplicationVersion(), "app");
    return !ours.empty() && ours < least;
}

bool QXAppUpdateManager::IsFlexibleUpdateDue()
{
    const auto settings = GetSettings();
    const int boots = BucketUseStats::BootCount(), every = settings ? settings->showFlexibleEveryXBoots : 0;
    return every > 0 && (boots == 1 || boots % every == 0);
}

void QXAppUpdateManager::StartUpdate()
{
    if (!m_appUpdateInfo) {
        if (m_isFallbackToForceUpdate || !m_allowToCheckForUpdateAfterDelay)
            return;
        LogUpdate("StartUpdate :: m_appUpdateInfo was null, Checking After sometime!");
        if (!m_checkForUpdateRoutine.IsRunning())
            m_checkForUpdateRoutine = CoroutineHelper::Run(StartUpdateLater());
        return;
    }
    LogUpdate("StartUpdate :: UpdateAvailability " + Name(m_appUpdateInfo->availability));
    if (m_appUpdateInfo->availability == UpdateAvailability::NotAvailable)
        return;
    m_appUpdateRequest.reset();
    m_isFallbackToForceUpdate = false;
    m_allowToCheckForUpdateAfterDelay = true;
    m_appUpdateOptions = IsImmediateUpdateRequired() ? UpdateType::Immediate : UpdateType::Flexible;
    if (m_appUpdateOptions == UpdateType::Immediate)
        CoroutineHelper::Run(StartImmediateUpdate());
    else if (m_appUpdateInfo->status == InstallStatus::Downloaded
             && m_appUpdateInfo->availability == UpdateAvailability::InProgress)
        DisplaySnackBar();
    else if (IsFlexibleUpdateDue())
        CoroutineHelper::Run(StartFlexibleUpdate());
}

Routine QXAppUpdateManager::StartUpdateLater()
{
    co_await RealSeconds(START_UPDATE_RETRY_DELAY);
    m_checkForUpdateRoutine = {};
    StartUpdate();
}

Routine QXAppUpdateManager::StartImmediateUpdate()
{
    LogUpdate("StartImmediateUpdate :: Immediate Update Get Started!");
    BucketUseStats::SetUpdateType(ANALYTICS_UPDATE_TYPE_IMMEDIATE);
    const Arrival<UpdateResult> result;
    m_store.StartUpdate(UpdateType::Immediate, result);
    co_await result.IsHere();
    HandleError(result->status, result->error);
}

Routine QXAppUpdateManager::StartFlexibleUpdate()
{
    LogUpdate("StartFlexibleUpdate :: Flexible Update Get Started!");
    const Arrival<UpdateResult> result;
    m_store.StartUpdate(UpdateType::Flexible, result);
    while (!result) {
        OnDownloadProgress.Raise(m_store.GetDownloadProgress());
        co_await NextFrame();
    }
    m_appUpdateRequest = *result;
    if (result->error == UpdateError::None
        && (result->status == InstallStatus::Pending || result->status == InstallStatus::Downloaded)) {
        OnUpdateDownloaded.Raise();
        DisplaySnackBar();
    } else {
        HandleError(result->status, result->error);
    }
}

void QXAppUpdateManager::DisplaySnackBar()
{
    m_device.ShowSnackbar(Riredara::Localisation->Get("InAppUpdate.SnackBarMsg"), "Install",
                          {this, &QXAppUpdateManager::InstallDownloaded}, true);
}

void QXAppUpdateManager::InstallDownloaded()
{
    CoroutineHelper::Run(StartFlexibleUpdateCompletion());
}

Routine QXAppUpdateManager::StartFlexibleUpdateCompletion()
{
    BucketUseStats::SetUpdateType(ANALYTICS_UPDATE_TYPE_FLEXIBLE);
    const Arrival<UpdateError> error;
    m_store.CompleteUpdate(error);
    co_await error.IsHere();
    const UpdateResult request = m_appUpdateRequest.value_or(UpdateResult{});
    HandleError(request.status, request.error);
    OnUpdateError.Raise(Name(*error));
}

void QXAppUpdateManager::OnApplicationPause(bool paused)
{
    if (paused || !m_appUpdateInfo || m_appUpdateOptions != UpdateType::Flexible)
        return;
    const bool wasLeftOver = m_appUpdateInfo->availability == UpdateAvailability::InProgress
        && (m_appUpdateInfo->status == InstallStatus::Pending || m_appUpdateInfo->status == InstallStatus::Downloaded);
    if (wasLeftOver || (m_appUpdateRequest && m_appUpdateRequest->status == InstallStatus::Downloaded))
        DisplaySnackBar();
}

void QXAppUpdateManager::HandleError(InstallStatus status, UpdateError error)
{
    LogUpdate("HandleError :: status -> " + Name(status) + " and errorCode -> " + Name(error));
    if (m_appUpdateOptions == UpdateType::Immediate && error == UpdateError::UserCancelled) {
        if (!std::exchange(m_isForceUpdatePopupOpen, true))
            Riredara::Core->ui->ShowForceUpgradePopup(false);
        CoroutineHelper::Run(CheckForUpdate());
    } else if (std::ranges::count(LastingErrors, error) > 0) {
        m_allowToCheckForUpdateAfterDelay = false;
        if (m_appUpdateOptions != UpdateType::Immediate && IsImmediateUpdateRequired()) {
            m_isFallbackToForceUpdate = true;
            Riredara::Core->ui->ShowForceUpgradePopup(true);
        }
    }
    BucketUseStats::SetUpdateType("");
    OnUpdateError.Raise(Name(error));
}

/*
 * Decides, once loading has completed, how a newer version reaches the player: by an immediate
 * update, by the offer to install what is already downloaded, or by a flexible download in the
 * background. CheckForUpdate fills m_appUpdateInfo when the store answers, and StartUpdate makes
 * the choice from it, looking again after a delay while it is empty. HandleError stops that
 * waiting when the error is a lasting one, and shows the force upgrade popup where the store can't
 * update a version that is too old. The update type is saved before an install begins and cleared
 * again when an error comes back.
 */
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
#include "toolkit/loading/LoadingManager.h"
#include "toolkit/popups/CoreUI.h"

#include <boost/describe/enum_to_string.hpp>

#include <algorithm>
#include <vector>

namespace {

constexpr const char* ANALYTICS_UPDATE_TYPE_FLEXIBLE = "gp_in_app_flexible";
constexpr const char* ANALYTICS_UPDATE_TYPE_IMMEDIATE = "gp_in_app_immediate";
// Seconds between two looks at m_appUpdateInfo while it is still empty.
constexpr double START_UPDATE_RETRY_DELAY = 2;

// What the store can't help with, however often it is asked.
constexpr UpdateError LastingErrors[] = {UpdateError::ApiNotAvailable,  UpdateError::InvalidRequest,
                                         UpdateError::UpdateNotAllowed, UpdateError::InternalError,
                                         UpdateError::StoreNotFound,    UpdateError::AppNotOwned};

void LogUpdate(const std::string& text)
{
    Debugger::Log("[In-App Update] " + text, SharedSystems::CORE);
}

// Gives the enumerator's name, or an empty text for a value that the enum's description doesn't
// have. Listeners of OnUpdateError get these names, so renaming an UpdateError changes what they
// receive.
template <class Enum> std::string Name(Enum value)
{
    return boost::describe::enum_to_string(value, "");
}

std::shared_ptr<const AppUpdateSettings> GetSettings()
{
    return Riredara::GameSettings ? Riredara::GameSettings->GetAppUpdateSettings() : nullptr;
}

// An empty result means that the text couldn't be read. That is logged here, but what follows from
// it is left to the caller.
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
    Debugger::Log("QXAppUpdateManager :: Initialized successfully", SharedSystems::CORE);
}

QXAppUpdateManager::~QXAppUpdateManager()
{
    // The event outlives this object and would otherwise call into a destroyed manager.
    LoadingManager::OnLoadingCompleted -= {this, &QXAppUpdateManager::DoAfterLoadingCompleted};
}

// StartUpdate doesn't need the answer to be there: without one it plans another look by itself.
void QXAppUpdateManager::DoAfterLoadingCompleted()
{
    CoroutineHelper::Run(CheckForUpdate());
    StartUpdate();
}

Routine QXAppUpdateManager::CheckForUpdate()
{
    LogUpdate("FetchUpdateInfoRoutine :: Checking for update!!");
    const Arrival<UpdateInfo> info;
    m_store.RequestUpdateInfo(info);
    co_await info.IsHere();
    // The stored info is replaced on success alone; after an error the last good answer, if there
    // was one, stays.
    if (info->error == UpdateError::None) {
        m_appUpdateInfo = *info;
        LogUpdate("FetchUpdateInfoRoutine :: update available " + Name(info->availability) + "\n and status "
                  + Name(info->status));
    } else {
        // An answer to this request has no install result of its own, so Failed is passed along
        // with the error.
        HandleError(InstallStatus::Failed, info->error);
        LogUpdate("FetchUpdateInfoRoutine :: error: " + Name(info->error) + "!!");
    }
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
    // Vectors compare part by part as numbers, so {1, 9, 0} is older than {1, 10, 0}, which a
    // comparison of texts would get wrong. An unreadable version of our own is empty and would
    // count as older than any readable minimum, so it is ruled out first. An unreadable minimum is
    // empty too, and nothing is older than that: nobody is forced to update by a typing error in
    // the settings.
    if (ours.empty() || ours >= least)
        return false;
    LogUpdate("IsImmediateUpdateRequired :: Showing Immediate Update popup, app version: "
              + Application::GetApplicationVersion() + ", min version: " + minimum);
    return true;
}

bool QXAppUpdateManager::IsFlexibleUpdateDue()
{
    const auto settings = GetSettings();
    if (!settings)
        return false;
    const int boots = BucketUseStats::BootCount(), every = settings->showFlexibleEveryXBoots;
    LogUpdate("StartUpdate :: Flexible Update Condition \nBoot Count: " + std::to_string(boots)
              + "\nShowEveryXBoots: " + std::to_string(every));
    // With 5 the offer comes at boots 1, 5, 10, 15 and so on. Zero or less turns it off, and
    // testing that first also keeps the remainder from dividing by zero.
    return every > 0 && (boots == 1 || boots % every == 0);
}

void QXAppUpdateManager::StartUpdate()
{
    // Nothing has come from the store yet. Another look is planned unless a lasting error has
    // ruled it out, and IsRunning keeps several calls from planning several looks.
    if (!m_appUpdateInfo) {
        if (m_isFallbackToForceUpdate)
            LogUpdate("StartUpdate :: m_appUpdateInfo was null but fallback to custom force update!");
        if (m_isFallbackToForceUpdate || !m_allowToCheckForUpdateAfterDelay)
            return;
        LogUpdate("StartUpdate :: m_appUpdateInfo was null, Checking After sometime!");
        if (!m_checkForUpdateRoutine.IsRunning())
            m_checkForUpdateRoutine = CoroutineHelper::Run(StartUpdateLater());
        return;
    }
    if (m_appUpdateInfo->availability == UpdateAvailability::NotAvailable)
        return LogUpdate("StartUpdate :: update not available!");
    LogUpdate("StartUpdate :: UpdateAvailability " + Name(m_appUpdateInfo->availability));
    // From here on a new attempt begins, so the result of an earlier download must not be taken
    // for that of this one.
    ResetFlags();
    // Must be set before a routine starts, since HandleError and OnApplicationPause go by it. A
    // version that is too old comes before all else, even before a finished flexible download.
    m_appUpdateOptions = IsImmediateUpdateRequired() ? UpdateType::Immediate : UpdateType::Flexible;
    if (m_appUpdateOptions == UpdateType::Immediate)
        CoroutineHelper::Run(StartImmediateUpdate());
    else if (m_appUpdateInfo->status == InstallStatus::Downloaded
             && m_appUpdateInfo->availability == UpdateAvailability::InProgress)
        DisplaySnackBar();
    else if (IsFlexibleUpdateDue())
        CoroutineHelper::Run(StartFlexibleUpdate());
}

void QXAppUpdateManager::ResetFlags()
{
    m_appUpdateRequest.reset();
    m_isFallbackToForceUpdate = false;
    m_allowToCheckForUpdateAfterDelay = true;
}

void QXAppUpdateManager::SetAnalyticsUpdateType(const std::string& type)
{
    if (type == BucketUseStats::UpdateType())
        return;
    BucketUseStats::SetUpdateType(type);
    SaveDataManager::Current().Save(false); // the phone may end the game at any moment, to install
}

Routine QXAppUpdateManager::StartUpdateLater()
{
    co_await RealSeconds(START_UPDATE_RETRY_DELAY);
    // This routine is still running here. If the handle kept it, StartUpdate would find IsRunning
    // true and plan no further look.
    m_checkForUpdateRoutine = {};
    StartUpdate();
}

Routine QXAppUpdateManager::StartImmediateUpdate()
{
    LogUpdate("StartImmediateUpdate :: Immediate Update Get Started!");
    // Saved before the store is asked, because the game may be ended during the update and never
    // get past the wait below. If an error does come back, HandleError clears it.
    SetAnalyticsUpdateType(ANALYTICS_UPDATE_TYPE_IMMEDIATE);
    const Arrival<UpdateResult> result;
    m_store.StartUpdate(UpdateType::Immediate, result);
    co_await result.IsHere();
    // Called after success as well, so OnUpdateError is also raised with the name of
    // UpdateError::None, and listeners have to tell that apart.
    HandleError(result->status, result->error);
}

Routine QXAppUpdateManager::StartFlexibleUpdate()
{
    LogUpdate("StartFlexibleUpdate :: Flexible Update Get Started!");
    const Arrival<UpdateResult> result;
    m_store.StartUpdate(UpdateType::Flexible, result);
    // Looks once a frame instead of waiting for the arrival, so that the progress can be reported
    // in the meantime.
    while (!result) {
        OnDownloadProgress.Raise(m_store.GetDownloadProgress());
        co_await NextFrame();
    }
    // Kept beyond this routine: OnApplicationPause repeats the offer because of it, and
    // StartFlexibleUpdateCompletion reports it.
    m_appUpdateRequest = *result;
    LogUpdate("AfterFlexibleUpdateDownloaded :: Status \nIsDone: True\nStatus: " + Name(result->status)
              + " \nError Code: " + Name(result->error));
    if (result->error == UpdateError::None
        && (result->status == InstallStatus::Pending || result->status == InstallStatus::Downloaded)) {
        OnUpdateDownloaded.Raise();
        DisplaySnackBar();
    } else {
        HandleError(result->status, result->error);
    }
}

// Nothing is installed by showing this. The installation starts from the callback, so the offer
// can be repeated when the player comes back to the game.
void QXAppUpdateManager::DisplaySnackBar()
{
    const TextManager& texts = *Riredara::Localisation;
    const std::string message = texts.Get("InAppUpdate.SnackBarMsg");
    m_device.ShowSnackbar(message, texts.Get("InAppUpdate.Install"), {this, &QXAppUpdateManager::InstallDownloaded},
                          true);
    Debugger::Log("NativeSnackbar :: SnackBar Was Displayed with msg '" + message + "'", SharedSystems::CORE);
}

void QXAppUpdateManager::InstallDownloaded()
{
    CoroutineHelper::Run(StartFlexibleUpdateCompletion());
}

Routine QXAppUpdateManager::StartFlexibleUpdateCompletion()
{
    SetAnalyticsUpdateType(ANALYTICS_UPDATE_TYPE_FLEXIBLE);
    const Arrival<UpdateError> error;
    m_store.CompleteUpdate(error);
    co_await error.IsHere();
    // Empty if the download was left over from an earlier run, since StartUpdate then goes
    // straight to the snackbar. A default result takes its place.
    const UpdateResult request = m_appUpdateRequest.value_or(UpdateResult{});
    HandleError(request.status, request.error);
    // HandleError was given the result of the download, not that of the installation, so an error
    // of the latter has to clear the type here.
    if (*error != UpdateError::None)
        SetAnalyticsUpdateType("");
    OnUpdateError.Raise(Name(*error));
}

void QXAppUpdateManager::OnApplicationPause(bool paused)
{
    // Acts on the return to the game, not on leaving it. An empty m_appUpdateOptions is unequal to
    // Flexible too, so nothing is offered before StartUpdate has chosen, and the value can be read
    // below without another check.
    if (paused || !m_appUpdateInfo || m_appUpdateOptions != UpdateType::Flexible)
        return;
    LogUpdate("OnApplicationPause :: appUpdateInfo status -> " + Name(m_appUpdateInfo->status)
              + " and Update Availability " + Name(m_appUpdateInfo->availability));
    // Two sources can tell of a download that waits to be installed: the store's info, for one
    // begun earlier, and m_appUpdateRequest, for one fetched by this manager.
    const bool wasLeftOver = m_appUpdateInfo->availability == UpdateAvailability::InProgress
        && (m_appUpdateInfo->status == InstallStatus::Pending || m_appUpdateInfo->status == InstallStatus::Downloaded);
    const bool isDownloaded = m_appUpdateRequest && m_appUpdateRequest->status == InstallStatus::Downloaded;
    if (isDownloaded)
        LogUpdate("OnApplicationPause :: appUpdateRequest status -> " + Name(m_appUpdateRequest->status) + " for "
                  + Name(*m_appUpdateOptions));
    if (wasLeftOver || isDownloaded)
        DisplaySnackBar();
}

void QXAppUpdateManager::HandleError(InstallStatus status, UpdateError error)
{
    LogUpdate("HandleError :: status -> " + Name(status) + " and errorCode -> " + Name(error));
    // The player has closed an update that he can't go without, so the game's own popup takes
    // over. The flag lets just the first such refusal open it. The store is then asked anew, so
    // that a later StartUpdate doesn't work from the info of before the refusal.
    if (m_appUpdateOptions == UpdateType::Immediate && error == UpdateError::UserCancelled) {
        LogUpdate("StartImmediateUpdate :: Immediate Update Popup Closed By User");
        if (!std::exchange(m_isForceUpdatePopupOpen, true))
            Riredara::Core->ui->ShowForceUpgradePopup(false);
        CoroutineHelper::Run(CheckForUpdate());
    } else if (std::ranges::count(LastingErrors, error) > 0) {
        m_allowToCheckForUpdateAfterDelay = false;
        // If the first request fails, m_appUpdateOptions is still empty and so passes this test.
        // With ApiNotAvailable, version {1, 9} and minimum {1, 10}, the popup opens and
        // StartUpdate gives up from then on.
        if (m_appUpdateOptions != UpdateType::Immediate && IsImmediateUpdateRequired()) {
            LogUpdate("ShouldUseForceUpdateFallback :: Force Update fallback due to error: " + Name(error));
            m_isFallbackToForceUpdate = true;
            Riredara::Core->ui->ShowForceUpgradePopup(true);
        }
    }
    if (error != UpdateError::None)
        SetAnalyticsUpdateType(""); // otherwise the next start tells it
    OnUpdateError.Raise(Name(error));
}

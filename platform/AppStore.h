#pragma once

#include "engine/core/Callback.h"

#include <boost/describe/enum.hpp>

#include <string>

BOOST_DEFINE_ENUM_CLASS(UpdateAvailability, Unknown, NotAvailable, Available, InProgress)
BOOST_DEFINE_ENUM_CLASS(InstallStatus, Unknown, Pending, Downloading, Downloaded, Installing, Installed, Failed,
                        Cancelled)
BOOST_DEFINE_ENUM_CLASS(UpdateError, None, NonePartiallyAllowed, Unknown, ApiNotAvailable, InvalidRequest,
                        UpdateUnavailable, UpdateNotAllowed, DownloadNotPresent, UpdateInProgress, InternalError,
                        UserCancelled, UpdateFailed, StoreNotFound, AppNotOwned)

// How a new version comes in: the player waits for it, or it is fetched behind the game and put in when the game asks.
BOOST_DEFINE_ENUM_CLASS(UpdateType, Flexible, Immediate)

struct UpdateInfo {
    UpdateError error = UpdateError::None;
    UpdateAvailability availability = UpdateAvailability::Unknown;
    InstallStatus status = InstallStatus::Unknown; // of the new version
};
struct UpdateResult {
    InstallStatus status = InstallStatus::Unknown;
    UpdateError error = UpdateError::None;
};

// The store that the program came from, as far as it works inside of the program: it puts in new versions, and lets
// players rate. Answers come in a later turn.
class AppStore {
public:
    virtual ~AppStore() = default;

    virtual void RequestUpdateInfo(Callback<const UpdateInfo&> answer) = 0;
    virtual void StartUpdate(UpdateType type, Callback<const UpdateResult&> answer) = 0;
    virtual float GetDownloadProgress() const = 0; // 0 to 1
    virtual void CompleteUpdate(Callback<const UpdateError&> answer) = 0;

    // First the store gets its question ready, then it asks. The answers name what went wrong, or are empty; how the
    // player rates is not told.
    virtual void RequestReviewFlow(Callback<const std::string&> answer) = 0;
    virtual void LaunchReviewFlow(Callback<const std::string&> answer) = 0;
};

// A desktop has no such store, unless OutsideWorld says that there is a newer version, or that it takes reviews: then
// it pretends to put the one in, and to ask for the other.
class DesktopAppStore : public AppStore {
public:
    void RequestUpdateInfo(Callback<const UpdateInfo&> answer) override;
    void StartUpdate(UpdateType type, Callback<const UpdateResult&> answer) override;
    float GetDownloadProgress() const override { return 0; }
    void CompleteUpdate(Callback<const UpdateError&> answer) override;
    void RequestReviewFlow(Callback<const std::string&> answer) override;
    void LaunchReviewFlow(Callback<const std::string&> answer) override;
};

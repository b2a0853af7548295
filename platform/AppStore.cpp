/*
 * Plays the part of a phone's store with answers made up from the OutsideWorld settings. Each
 * request reads the settings at once and keeps the result in its callback, so a change before the
 * answer arrives has no effect on it.
 */
#include "platform/AppStore.h"

#include "engine/core/Log.h"
#include "platform/AnswerLater.h"
#include "platform/OutsideWorld.h"

namespace {

UpdateError StoreError()
{
    return OutsideWorld::Now().store.hasUpdate ? UpdateError::None : UpdateError::StoreNotFound;
}

} // namespace

void DesktopAppStore::RequestUpdateInfo(Callback<const UpdateInfo&> answer)
{
    // Availability reads Available even when the error is StoreNotFound, so a caller has to look
    // at the error first.
    AnswerLater(
        [answer, error = StoreError()] { answer({.error = error, .availability = UpdateAvailability::Available}); });
}

void DesktopAppStore::StartUpdate(UpdateType, Callback<const UpdateResult&> answer)
{
    AnswerLater([answer, error = StoreError()] { answer({.status = InstallStatus::Downloaded, .error = error}); });
}

void DesktopAppStore::CompleteUpdate(Callback<const UpdateError&> answer)
{
    Log::Message("A phone would put in the new version now, and start the game again.");
    AnswerLater([answer, error = StoreError()] { answer(error); });
}

void DesktopAppStore::RequestReviewFlow(Callback<const std::string&> answer)
{
    AnswerLater([answer, error = OutsideWorld::Now().store.takesReviews ? "" : "StoreNotFound"] { answer(error); });
}

void DesktopAppStore::LaunchReviewFlow(Callback<const std::string&> answer)
{
    Log::Message("A phone's store would ask now how the player likes the game.");
    // Gives the same kind of answer as the request, from the settings as they are now.
    RequestReviewFlow(answer);
}

#include "platform/AppStore.h"

#include "platform/AnswerLater.h"

void DesktopAppStore::RequestUpdateInfo(Callback<const UpdateInfo&> answer)
{
    AnswerLater([answer] { answer({.error = UpdateError::StoreNotFound}); });
}

void DesktopAppStore::StartUpdate(UpdateType, Callback<const UpdateResult&> answer)
{
    AnswerLater([answer] { answer({.error = UpdateError::StoreNotFound}); });
}

void DesktopAppStore::CompleteUpdate(Callback<const UpdateError&> answer)
{
    AnswerLater([answer] { answer(UpdateError::StoreNotFound); });
}

void DesktopAppStore::RequestReviewFlow(Callback<const std::string&> answer)
{
    AnswerLater([answer] { answer("StoreNotFound"); });
}

void DesktopAppStore::LaunchReviewFlow(Callback<const std::string&> answer)
{
    RequestReviewFlow(answer);
}

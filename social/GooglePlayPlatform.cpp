/*
 * Signs the player in and starts what depends on it. Login gathers those who wait around one
 * attempt; FinishLogin answers them, then raises the login event, sends the analytics id and
 * reports the queued achievements. If the player is still signed out when the network returns,
 * another attempt is made, which ends in FinishReconnection.
 */
#include "social/GooglePlayPlatform.h"

#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/CoreEvents.h"
#include "boot/Riredara.h"
#include "savedata/SdkBuckets.h"
#include "social/GooglePlayAchievements.h"
#include "social/SocialPlatformEvents.h"
#include "social/SocialPlatformsUtils.h"

#include <boost/describe/enum_to_string.hpp>

#include <utility>

void GooglePlayPlatform::Initialise(GooglePlayAchievements& achievements)
{
    CoreEvents::OnConnectivityStatusChanged += {this, &GooglePlayPlatform::HandleConnectivityChanged};
    CoreEvents::OnTermsOfUseAccepted += {this, &GooglePlayPlatform::SendGoogleIdAnalytics};
    // Has to be set before Login, because a successful sign-in uses it without a check for null.
    m_achievements = &achievements;
    SocialPlatformsUtils::Log("GooglePlayPlatform :: Services initialized");
    Login();
}

GooglePlayPlatform::~GooglePlayPlatform()
{
    CoreEvents::OnTermsOfUseAccepted -= {this, &GooglePlayPlatform::SendGoogleIdAnalytics};
    CoreEvents::OnConnectivityStatusChanged -= {this, &GooglePlayPlatform::HandleConnectivityChanged};
}

void GooglePlayPlatform::Login(Callback<bool> callback)
{
    if (IsLoggedIn())
        return callback(true);
    m_loginCallbacks.push_back(std::move(callback));
    // The first to wait starts the attempt, the others join it. The callback is stored before the
    // call, so that even an immediate answer finds it.
    if (m_loginCallbacks.size() == 1)
        m_service.Authenticate({this, &GooglePlayPlatform::FinishLogin});
}

void GooglePlayPlatform::FinishLogin(const SignInStatus& status)
{
    SocialPlatformsUtils::Log(std::string("GooglePlayPlatform :: Login attempted with status ")
                              + boost::describe::enum_to_string(status, ""));
    const bool success = status == SignInStatus::Success;
    if (success)
        m_achievements->LoadCompletedAchievements();
    // The list is emptied first: a callback that calls Login after a failure then counts as the
    // first again and starts a new attempt, and doesn't change the list being walked.
    for (const auto& callback : std::exchange(m_loginCallbacks, {}))
        callback(success);
    if (!success)
        return;
    SocialPlatformEvents::OnLoginCompleted.Raise();
    SendGoogleIdAnalytics();
    m_achievements->ReportQueued();
}

void GooglePlayPlatform::HandleConnectivityChanged(bool isConnected)
{
    if (!isConnected)
        SocialPlatformsUtils::Log("GooglePlayPlatform :: HandleConnectivityChanged - No internet connection");
    else if (!IsLoggedIn())
        m_service.ManuallyAuthenticate({this, &GooglePlayPlatform::FinishReconnection});
}

void GooglePlayPlatform::FinishReconnection(const SignInStatus& status)
{
    if (status != SignInStatus::Success)
        return;
    // After a failure the subscription stays, so the next return of the network asks again; a
    // success ends it here.
    CoreEvents::OnConnectivityStatusChanged -= {this, &GooglePlayPlatform::HandleConnectivityChanged};
    // The cloud save compares the same two ids and refuses while they differ.
    if (GetUserID() != BucketSocialPlatforms::SavedGamePlayer())
        SocialPlatformEvents::OnPlayerChanged.Raise();
    m_achievements->ReportQueued();
}

void GooglePlayPlatform::SendGoogleIdAnalytics()
{
    if (!IsLoggedIn() || !BucketCore::TermsOfUseAccepted())
        return; // whichever comes last asks again
    if (!SaveDataManager::Current().GetBucketForKey(BucketAttribution::BUCKET_KEY))
        return; // attribution is off
    const std::string id = GetUserID();
    // Both must hold: when A's id has been sent and B signs in, the ids differ and the event goes
    // out again.
    if (BucketAttribution::GetIsSocialIdEventSent(ANALYTICS_USER_ID_KEY, false)
        && BucketAttribution::GetSocialId(ANALYTICS_USER_ID_KEY, "") == id)
        return;
    BucketAttribution::SetSocialId(ANALYTICS_USER_ID_KEY, id);
    Riredara::Analytics->LogEvent(UserUpdateEvent(ANALYTICS_USER_ID_KEY, id));
    BucketAttribution::SetIsSocialIdEventSent(ANALYTICS_USER_ID_KEY, true);
}

/*
 * Holds loading back while a logo animation plays, as one step of the events queue. InitSplash
 * registers the wait and the step; the step's routine then releases the wait, leaves the queue and
 * closes.
 */
#include "toolkit/loading/SplashScreenUI.h"

#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "engine/animation/Animator.h"
#include "toolkit/loading/EventsQueue.h"
#include "toolkit/loading/LoadingManager.h"

namespace {

constexpr const char* LoadingKey = "SplashScreenUI";

} // namespace

void SplashScreenUI::InitSplash(float durationSeconds)
{
    m_durationInSeconds = durationSeconds;
    Riredara::Loading->Register(LoadingKey, {.weight = 0, .waitUntilUnregistered = true});
    Riredara::Core->eventsQueue->Subscribe({this, &SplashScreenUI::ShowSplash}, BootSteps::Splash);
}

void SplashScreenUI::ShowSplash()
{
    StartRoutine(FadeLogo());
}

Routine SplashScreenUI::FadeLogo()
{
    // A duration of 0 skips the animation, and with it the division below.
    if (m_durationInSeconds > 0) {
        Animator* const animator = Get<Animator>();
        // A clip of 3 seconds that should last 2 runs at speed 1.5.
        animator->SetSpeed(animator->LengthOf("Splash") / m_durationInSeconds);
        co_await Finished(animator->Play("Splash"));
    }
    Riredara::Loading->Unregister(LoadingKey);
    Riredara::Core->eventsQueue->Unsubscribe({this, &SplashScreenUI::ShowSplash});
    Close(false);
}

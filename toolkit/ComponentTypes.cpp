#include "toolkit/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "toolkit/BackKey.h"
#include "toolkit/LoadingScreen.h"
#include "toolkit/PopUpForceConnection.h"
#include "toolkit/PopupForceUpgrade.h"
#include "toolkit/PopUpInfo.h"
#include "toolkit/SplashScreenUI.h"
#include "toolkit/TovaloCanvas.h"
#include "toolkit/UIAnimator.h"
#include "toolkit/UITextLookup.h"

void ListToolkitComponents()
{
    ListComponents<AnimatorHelper>();
    ListComponents<BackKey>();
    ListComponents<LoadingScreen>();
    ListComponents<PopUpForceConnection>();
    ListComponents<PopupForceUpgrade>();
    ListComponents<PopUpInfo>();
    ListComponents<ScreenSafeAreaScaler>();
    ListComponents<SplashScreenUI>();
    ListComponents<TovaloCanvas>();
    ListComponents<UIAnimator>();
    ListComponents<UITextLookup>();
}

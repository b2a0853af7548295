#include "toolkit/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "toolkit/BackKey.h"
#include "toolkit/PopUpForceConnection.h"
#include "toolkit/PopupForceUpgrade.h"
#include "toolkit/PopUpInfo.h"
#include "toolkit/TovaloCanvas.h"
#include "toolkit/UIAnimator.h"

void ListToolkitComponents()
{
    ListComponents<AnimatorHelper, BackKey, PopUpForceConnection, PopupForceUpgrade, PopUpInfo, ScreenSafeAreaScaler,
                   TovaloCanvas, UIAnimator>();
}

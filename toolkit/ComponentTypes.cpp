#include "toolkit/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "toolkit/PopupForceUpgrade.h"
#include "toolkit/PopUpInfo.h"
#include "toolkit/TovaloCanvas.h"
#include "toolkit/UIAnimator.h"

void ListToolkitComponents()
{
    ListComponents<AnimatorHelper, PopupForceUpgrade, PopUpInfo, ScreenSafeAreaScaler, TovaloCanvas, UIAnimator>();
}

#include "toolkit/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "toolkit/AudioAutoButton.h"
#include "toolkit/BackgroundMusic.h"
#include "toolkit/BackKey.h"
#include "toolkit/CoinWidget.h"
#include "toolkit/FadeWidget.h"
#include "toolkit/HapticsAnimationComponent.h"
#include "toolkit/HapticsTickerComponent.h"
#include "toolkit/LoadingScreen.h"
#include "toolkit/PlayOneShotAudio.h"
#include "toolkit/PopUpAnimator.h"
#include "toolkit/PopUpForceConnection.h"
#include "toolkit/PopupForceUpgrade.h"
#include "toolkit/PopUpFullScreenFade.h"
#include "toolkit/PopUpInfo.h"
#include "toolkit/Screen.h"
#include "toolkit/SoundToggleWidget.h"
#include "toolkit/SpecialOfferPopup.h"
#include "toolkit/SplashScreenUI.h"
#include "toolkit/TovaloCanvas.h"
#include "toolkit/UIAnimator.h"
#include "toolkit/UITextLookup.h"

void ListToolkitComponents()
{
    ListComponents<AnimatorHelper>();
    ListComponents<AudioAutoButton>();
    ListComponents<BackgroundMusic>();
    ListComponents<BackKey>();
    ListComponents<CoinWidget>();
    ListComponents<FadeWidget>();
    ListComponents<HapticsAnimationComponent>();
    ListComponents<HapticsTickerComponent>();
    ListComponents<LoadingScreen>();
    ListComponents<PlayOneShotAudio>();
    ListComponents<PopUpAnimator>();
    ListComponents<PopUpForceConnection>();
    ListComponents<PopupForceUpgrade>();
    ListComponents<PopUpFullScreenFade>();
    ListComponents<PopUpInfo>();
    ListComponents<Screen>();
    ListComponents<ScreenSafeAreaScaler>();
    ListComponents<ScreenTransitions>();
    ListComponents<SoundToggleWidget>();
    ListComponents<SpecialOfferPopup>();
    ListComponents<SplashScreenUI>();
    ListComponents<TovaloCanvas>();
    ListComponents<UIAnimator>();
    ListComponents<UITextLookup>();
}

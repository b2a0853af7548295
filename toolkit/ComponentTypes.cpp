#include "toolkit/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "toolkit/AudioAutoButton.h"
#include "toolkit/BackgroundMusic.h"
#include "toolkit/BackKey.h"
#include "toolkit/BankDisplay.h"
#include "toolkit/BigWord.h"
#include "toolkit/CameraAboveBanner.h"
#include "toolkit/CameraAutoFit.h"
#include "toolkit/CoinWidget.h"
#include "toolkit/EventPropagator.h"
#include "toolkit/FadeWidget.h"
#include "toolkit/FrameCounterWidget.h"
#include "toolkit/HapticsAnimationComponent.h"
#include "toolkit/HapticsTickerComponent.h"
#include "toolkit/HideOnMouseMoved.h"
#include "toolkit/KillMePlease.h"
#include "toolkit/LoadingScreen.h"
#include "toolkit/OnScreenIndicators.h"
#include "toolkit/PlayOneShotAudio.h"
#include "toolkit/PopUpAnimator.h"
#include "toolkit/PopUpForceConnection.h"
#include "toolkit/PopupForceUpgrade.h"
#include "toolkit/PopUpFullScreenFade.h"
#include "toolkit/PopUpInfo.h"
#include "toolkit/Presence.h"
#include "toolkit/QuitButton.h"
#include "toolkit/Screen.h"
#include "toolkit/SoundToggleWidget.h"
#include "toolkit/SpecialOfferPopup.h"
#include "toolkit/SplashScreenUI.h"
#include "toolkit/TextWriter.h"
#include "toolkit/TimeStopper.h"
#include "toolkit/TouchArea.h"
#include "toolkit/TovaloCanvas.h"
#include "toolkit/UIAnimator.h"
#include "toolkit/UIFollowWorldSpaceObject.h"
#include "toolkit/UIOrientationConstrainer.h"
#include "toolkit/UITextLookup.h"
#include "toolkit/Underline.h"

void ListToolkitComponents()
{
    ListComponents<AnimatorHelper>();
    ListComponents<AudioAutoButton>();
    ListComponents<BackgroundMusic>();
    ListComponents<BackKey>();
    ListComponents<CameraAboveBanner>();
    ListComponents<BigWord>();
    ListComponents<CameraAutoFit>();
    ListComponents<BankDisplay>();
    ListComponents<CoinWidget>();
    ListComponents<EventPropagator>();
    ListComponents<FadeWidget>();
    ListComponents<FrameCounterWidget>();
    ListComponents<HapticsAnimationComponent>();
    ListComponents<HapticsTickerComponent>();
    ListComponents<HideOnMouseMoved>();
    ListComponents<KillMePlease>();
    ListComponents<LoadingScreen>();
    ListComponents<OnScreenIndicators>();
    ListComponents<PlayOneShotAudio>();
    ListComponents<Presence>();
    ListComponents<PopUpAnimator>();
    ListComponents<PopUpForceConnection>();
    ListComponents<PopupForceUpgrade>();
    ListComponents<PopUpFullScreenFade>();
    ListComponents<PopUpInfo>();
    ListComponents<QuitButton>();
    ListComponents<Screen>();
    ListComponents<ScreenSafeAreaScaler>();
    ListComponents<ScreenTransitions>();
    ListComponents<SoundToggleWidget>();
    ListComponents<SpecialOfferPopup>();
    ListComponents<SplashScreenUI>();
    ListComponents<TextWriter>();
    ListComponents<TimeStopper>();
    ListComponents<TouchArea>();
    ListComponents<TovaloCanvas>();
    ListComponents<UIAnimator>();
    ListComponents<UIFollowWorldSpaceObject>();
    ListComponents<UIOrientationConstrainer>();
    ListComponents<UITextLookup>();
    ListComponents<Underline>();
}

#include "toolkit/ComponentTypes.h"

#include "engine/ComponentTypes.h"
#include "engine/fields/ComponentTypes.h"
#include "toolkit/AudioAutoButton.h"
#include "toolkit/BackgroundMusic.h"
#include "toolkit/BackKey.h"
#include "toolkit/CoinWidget.h"
#include "toolkit/HapticsAnimationComponent.h"
#include "toolkit/HapticsTickerComponent.h"
#include "toolkit/LoadingScreen.h"
#include "toolkit/PlayOneShotAudio.h"
#include "toolkit/PopUpForceConnection.h"
#include "toolkit/PopupForceUpgrade.h"
#include "toolkit/PopUpInfo.h"
#include "toolkit/SoundToggleWidget.h"
#include "toolkit/SpecialOfferPopup.h"
#include "toolkit/SplashScreenUI.h"
#include "toolkit/TovaloCanvas.h"
#include "toolkit/UIAnimator.h"
#include "toolkit/UITextLookup.h"

void ListToolkitComponents()
{
    ListEngineComponents();
    ListComponents<AnimatorHelper>();
    ListComponents<AudioAutoButton>();
    ListComponents<BackgroundMusic>();
    ListComponents<BackKey>();
    ListComponents<CoinWidget>();
    ListComponents<HapticsAnimationComponent>();
    ListComponents<HapticsTickerComponent>();
    ListComponents<LoadingScreen>();
    ListComponents<PlayOneShotAudio>();
    ListComponents<PopUpForceConnection>();
    ListComponents<PopupForceUpgrade>();
    ListComponents<PopUpInfo>();
    ListComponents<ScreenSafeAreaScaler>();
    ListComponents<SoundToggleWidget>();
    ListComponents<SpecialOfferPopup>();
    ListComponents<SplashScreenUI>();
    ListComponents<TovaloCanvas>();
    ListComponents<UIAnimator>();
    ListComponents<UITextLookup>();
}

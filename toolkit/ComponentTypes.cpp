/*
 * Gives the engine's component list the classes that the toolkit adds, by one template call for
 * each class. The includes bring in the class definitions, and ListToolkitComponents hands them
 * over in one go: general components first, then those for movement. Nothing is returned or kept
 * here, so the result lives wholly in what ListComponents and ComponentType hold. Two classes
 * share the name TouchArea, and the end of the function sets them apart.
 */
#include "toolkit/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "toolkit/extras/BankDisplay.h"
#include "toolkit/extras/CameraAutoFit.h"
#include "toolkit/extras/FadeWidget.h"
#include "toolkit/extras/FrameCounterWidget.h"
#include "toolkit/extras/HapticsAnimationComponent.h"
#include "toolkit/extras/HapticsTickerComponent.h"
#include "toolkit/extras/HideOnMouseMoved.h"
#include "toolkit/extras/KillMePlease.h"
#include "toolkit/extras/movement/DragControl.h"
#include "toolkit/extras/movement/FlockAgent.h"
#include "toolkit/extras/movement/GhostRace.h"
#include "toolkit/extras/movement/HideCursor.h"
#include "toolkit/extras/movement/InfinityControls.h"
#include "toolkit/extras/movement/Pattern.h"
#include "toolkit/extras/movement/QXVirtualControls.h"
#include "toolkit/extras/movement/SplineDrawer.h"
#include "toolkit/extras/movement/SplinePlacer.h"
#include "toolkit/extras/movement/SteeredToy.h"
#include "toolkit/extras/movement/SwipeDetector.h"
#include "toolkit/extras/movement/TouchArea.h"
#include "toolkit/extras/movement/VirtualJoystick.h"
#include "toolkit/extras/OnScreenIndicators.h"
#include "toolkit/extras/PopUpAnimator.h"
#include "toolkit/extras/SoundToggleWidget.h"
#include "toolkit/extras/TextWriter.h"
#include "toolkit/extras/UIOrientationConstrainer.h"
#include "toolkit/extras/Underline.h"
#include "toolkit/loading/LoadingScreen.h"
#include "toolkit/loading/SplashScreenUI.h"
#include "toolkit/popups/BackKey.h"
#include "toolkit/popups/PopUpForceConnection.h"
#include "toolkit/popups/PopupForceUpgrade.h"
#include "toolkit/popups/PopUpFullScreenFade.h"
#include "toolkit/popups/PopUpInfo.h"
#include "toolkit/popups/SpecialOfferPopup.h"
#include "toolkit/screens/CameraAboveBanner.h"
#include "toolkit/screens/Screen.h"
#include "toolkit/screens/TovaloCanvas.h"
#include "toolkit/sound/AudioAutoButton.h"
#include "toolkit/sound/BackgroundMusic.h"
#include "toolkit/sound/PlayOneShotAudio.h"
#include "toolkit/touch/TouchArea.h"
#include "toolkit/widgets/BigWord.h"
#include "toolkit/widgets/CoinWidget.h"
#include "toolkit/widgets/EventPropagator.h"
#include "toolkit/widgets/Presence.h"
#include "toolkit/widgets/QuitButton.h"
#include "toolkit/widgets/StoreContentAnimator.h"
#include "toolkit/widgets/TimeStopper.h"
#include "toolkit/widgets/UIAnimator.h"
#include "toolkit/widgets/UIFollowWorldSpaceObject.h"
#include "toolkit/widgets/UITextLookup.h"

// C++ can't enumerate classes by itself, so a new component needs both its include above and a
// line here; without the line this function passes it by. Whatever looks up a toolkit class in the
// engine's list depends on this having run first.
void ListToolkitComponents()
{
    // No include above is named after AnimatorHelper; the class arrives through one of the other
    // headers. The same goes for several classes below, so an include whose name appears nowhere
    // in this function may still be needed.
    ListComponents<AnimatorHelper>();
    ListComponents<AudioAutoButton>();
    ListComponents<BackgroundMusic>();
    ListComponents<BackKey>();
    ListComponents<CameraAboveBanner>();
    ListComponents<BigWord>();
    ListComponents<CameraAutoFit>();
    ListComponents<BankDisplay>();
    // CoinWidget describes five private fields, from m_currencyID to m_timeBetweenHaptics. Its
    // running state, such as m_followValue, is left out of that description, so code that goes by
    // the description doesn't see it.
    ListComponents<CoinWidget>();
    ListComponents<EventPropagator>();
    ListComponents<FadeWidget>();
    ListComponents<FrameCounterWidget>();
    ListComponents<HapticsAnimationComponent>();
    // The description of this class holds a method as well as fields: PlayTickerHaptics can be
    // found by name, so renaming it also changes what a look-up by name finds.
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
    // ScreenSafeAreaScaler and ScreenTransitions have no include of their own name either.
    ListComponents<ScreenSafeAreaScaler>();
    ListComponents<ScreenTransitions>();
    ListComponents<SoundToggleWidget>();
    ListComponents<SpecialOfferPopup>();
    ListComponents<SplashScreenUI>();
    ListComponents<StoreContentAnimator>();
    ListComponents<TextWriter>();
    ListComponents<TimeStopper>();
    // Unqualified, this is the global TouchArea, which raises the static Input event. It keeps its
    // class name in the list.
    ListComponents<TouchArea>();
    ListComponents<TovaloCanvas>();
    ListComponents<UIAnimator>();
    ListComponents<UIFollowWorldSpaceObject>();
    ListComponents<UIOrientationConstrainer>();
    ListComponents<UITextLookup>();
    ListComponents<Underline>();

    // For movement.
    ListComponents<DragControl>();
    ListComponents<FlockAgent>();
    // FlockLead comes without an include of its name, as do GhostFigure, GhostManager and
    // GhostPlayer below.
    ListComponents<FlockLead>();
    ListComponents<GhostFigure>();
    ListComponents<GhostManager>();
    ListComponents<GhostPlayer>();
    ListComponents<GhostRace>();
    ListComponents<HideCursor>();
    ListComponents<InfinityControls>();
    ListComponents<JoystickWidget>();
    ListComponents<LineRenderer>();
    ListComponents<MovingLead>();
    ListComponents<OffsetControl>();
    ListComponents<Pattern>();
    ListComponents<PatternDrawer>();
    ListComponents<PatternMovement>();
    ListComponents<QXDragControl>();
    ListComponents<QXOffsetControl>();
    ListComponents<QXVirtualJoystick>();
    ListComponents<Spline>();
    ListComponents<SplineDrawer>();
    ListComponents<SplinePlacer>();
    ListComponents<SteeredToy>();
    ListComponents<SwipeDetector>();
    ListComponents<VirtualJoystick>();
    ListComponents<WalkingAgent>();
    // The namespace keeps the two classes apart for C++, but a bare class name would not. The new
    // name is set ahead of the listing, so that it is in place when the class is listed; keep this
    // order. Content has to say "ControlArea" to mean this class.
    ComponentType::Of<QXGameplay::TouchArea>().name = "ControlArea"; // there is another TouchArea
    ListComponents<QXGameplay::TouchArea>();
}

/*
 * Passes the engine's own component classes to ListComponents, one call of the template for each
 * class. The function takes no arguments and has no branches, so a run lists the same classes in
 * the same order whatever the game does. A new component class needs its header among the includes
 * and a call of its own in the body. No call here hands a result on to the next.
 */
#include "engine/ComponentTypes.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Gaze.h"
#include "engine/animation/Habits.h"
#include "engine/animation/Ticklish.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/content/ReadAhead.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/CameraDirector.h"
#include "engine/drawing/Coat.h"
#include "engine/drawing/Drape.h"
#include "engine/drawing/GroundShadow.h"
#include "engine/drawing/MeshOutline.h"
#include "engine/drawing/PaintLayer.h"
#include "engine/drawing/Palette.h"
#include "engine/drawing/Shape.h"
#include "engine/drawing/SoftGap.h"
#include "engine/drawing/Sun.h"
#include "engine/drawing/VirtualCamera.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/physics/Drops.h"
#include "engine/physics/RigidBody.h"
#include "engine/ui/BackButton.h"
#include "engine/ui/Bubble.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Caption.h"
#include "engine/ui/CountdownButton.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Particles.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Scribble.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"

// The class is a template argument, not a string, so a misspelt or removed class stops the build.
// A class that was forgotten doesn't: it is just not listed here.
void ListEngineComponents()
{
    ListComponents<Animator>();
    ListComponents<AudioListener>();
    ListComponents<AudioSource>();
    ListComponents<BackButton>();
    // The three colliders and SoftMass have no header of their own name above. Their declarations
    // come in through the other headers, so an include that looks unneeded may be the one that
    // brings them.
    ListComponents<BoxCollider>();
    ListComponents<Bubble>();
    ListComponents<Button>();
    ListComponents<Camera>();
    ListComponents<CameraDirector>();
    ListComponents<Canvas>();
    ListComponents<CanvasGroup>();
    ListComponents<CapsuleCollider>();
    ListComponents<Caption>();
    ListComponents<CountdownButton>();
    ListComponents<Drops>();
    ListComponents<Coat>();
    ListComponents<Gaze>();
    ListComponents<Drape>();
    ListComponents<GroundShadow>();
    ListComponents<Habits>();
    ListComponents<Image>();
    ListComponents<Label>();
    ListComponents<LayoutGroup>();
    ListComponents<Mask>();
    ListComponents<MeshOutline>();
    ListComponents<PaintLayer>();
    ListComponents<Palette>();
    ListComponents<Panel>();
    ListComponents<Particles>();
    ListComponents<RawImage>();
    ListComponents<ReadAhead>();
    ListComponents<Rect>();
    ListComponents<RigidBody>();
    ListComponents<Scribble>();
    ListComponents<ScrollView>();
    ListComponents<Shape>();
    ListComponents<SoftGap>();
    ListComponents<SoftMass>();
    ListComponents<SphereCollider>();
    ListComponents<Sun>();
    ListComponents<Ticklish>();
    ListComponents<Toggle>();
    ListComponents<VirtualCamera>();
}

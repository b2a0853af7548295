#include "engine/ComponentTypes.h"

#include "engine/animation/Animator.h"
#include "engine/audio/AudioListener.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/ui/Bubble.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Panel.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"

void ListEngineComponents()
{
    ListComponents<Animator>();
    ListComponents<AudioListener>();
    ListComponents<Bubble, Button, Canvas, CanvasGroup, Image, Label, LayoutGroup, Mask, Panel, RawImage, Rect,
                   ScrollView, Toggle>();
}

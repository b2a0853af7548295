#include "crosspromo/adflow/EndCardCreativeRenderer.h"

#include "crosspromo/adflow/CreativePicture.h"
#include "engine/ui/Button.h"
#include "engine/ui/CountdownButton.h"
#include "engine/ui/Label.h"

bool EndCardCreativeRenderer::StartRendering()
{
    SceneObject* const card = LoadCrossPromoPrefab("EndCard", *Owner());
    if (!card)
        return false;
    SceneObject* const close = card->Find("CloseButton");
    m_closeButton = close->Get<CountdownButton>();
    close->Get<Button>()->OnClicked += [this] { OnClosePressed.Raise(); };
    card->Find("GetButton")->Get<Button>()->OnClicked += [this] { OnCreativeClicked.Raise(); };
    card->Find("AppName")->Get<Label>()->SetText(Creative().endcard_text);
    // Without its picture it is still a way to the store.
    ShowCreativePicture(*card->Find("AppIconBackground/AppIcon")->Get<RawImage>(), GetFile(), {});
    StartRoutine([](EndCardCreativeRenderer& self) -> Routine {
        co_await NextFrame();
        self.OnCreativeShown.Raise();
    }(*this));
    return true;
}

/*
 * Shows a picture that leads to the store when pressed, and reports it as shown or failed once the
 * file has been read.
 */
#include "crosspromo/adflow/ImageCreativeRenderer.h"

#include "crosspromo/adflow/CreativePicture.h"
#include "crosspromo/XPromoLog.h"
#include "engine/ui/Button.h"

bool ImageCreativeRenderer::StartRendering()
{
    SceneObject* const display = LoadCrossPromoPrefab("ImageDisplay", *Owner());
    if (!display)
        return false;
    display->Get<Button>()->OnClicked += [this] { OnCreativeClicked.Raise(); };
    LogXPromo("[ImageCreativeRenderer] Loading image: " + GetFile().string());
    // The display is up before the picture is, so StartRendering returns true even for a file that
    // OnLoaded will report as failed.
    ShowCreativePicture(*display->Get<RawImage>(), GetFile(), {this, &ImageCreativeRenderer::OnLoaded});
    return true;
}

void ImageCreativeRenderer::OnLoaded(const std::string& problem)
{
    if (problem.empty()) {
        LogXPromo("[ImageCreativeRenderer] Image loaded successfully");
        OnCreativeShown.Raise();
    } else {
        OnCreativeFailed.Raise("[ImageCreativeRenderer] Failed to load image: " + problem);
    }
}

/*
 * Loads a picture from disk and fits it into its image's rectangle, doing nothing if the image is
 * gone when the answer comes.
 */
#include "crosspromo/adflow/CreativePicture.h"

#include "boot/WebImage.h"
#include "engine/drawing/Picture.h"

#include <glm/common.hpp>

void ShowCreativePicture(RawImage& image, const std::filesystem::path& file, Callback<const std::string&> shown)
{
    const auto show = [target = Ref(&image), shown](const WebImage::ServerImage& loaded) {
        if (!target)
            return;
        Rect& rect = *Rect::Of(target->Owner());
        const glm::vec2 size(loaded.picture->size), scales = rect.Size() / size;
        // The smaller scale keeps the proportions: 1000 x 500 in 400 x 400 gives 0.4 and 0.8, so
        // 400 x 200.
        rect.SetSize(size * std::min(scales.x, scales.y));
        target->SetPicture(loaded.picture);
        shown("");
    };
    const auto fail = [target = Ref(&image), shown](const std::string& problem) {
        if (target)
            shown(problem);
    };
    WebImage::LoadImageFromDisk(file, {.success = show, .failed = fail}, file);
}

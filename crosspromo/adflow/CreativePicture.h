#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/RawImage.h"

#include <filesystem>

// Loads a picture from a file and shows it as large as fits into the rectangle that the image has now. The answer, with
// the reason if there is no picture, comes later, unless the image has gone by then.
void ShowCreativePicture(RawImage& image, const std::filesystem::path& file, Callback<const std::string&> shown);

#pragma once

#include "engine/drawing/Artwork.h"
#include "game/vocabulary/GameTypes.h"

#include <optional>
#include <string>
#include <string_view>

// Finds the pictures that questions name: one that only their category has, "Crown" for
// resources/QuestionImages/FamousPeople/Crown.json, else an icon of the game, "Cat" for resources/Icons/Cat.json, or
// any emoji, which is its own name.
struct ImageLoader {
    // Null, and an error in the log, if there is none.
    static Keep<const Artwork> LoadSprite(const std::string& imageName, std::optional<QuestionCategory> category);
    static bool IsValid(const std::string& imageName, std::optional<QuestionCategory> category);

    static std::string_view GetFolderNameFromCatagory(std::optional<QuestionCategory> category);
};

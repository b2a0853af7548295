#pragma once

#include "engine/core/Colour.h"

#include <glm/vec2.hpp>

#include <filesystem>

class FlatPainter;

// A picture made of flat shapes and told by a file: an icon, the view from a window, a blackboard. It is sharp at any
// size. White parts take the colour they are tinted with.
//
//     const Artwork coin("resources/Icons/Coin.json");
//     coin.Draw(painter, {420, 916}, {40, 40});
class Artwork {
public:
    // Throws std::runtime_error with the reason.
    explicit Artwork(const std::filesystem::path& file);

    glm::vec2 Size() const { return m_size; }

    // As large as fits into the size; its proportions stay.
    void Draw(FlatPainter& painter, glm::vec2 center, glm::vec2 size, const Colour& tint = {}) const;

private:
    glm::vec2 m_size{100};
};

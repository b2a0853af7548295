#pragma once

#include <filesystem>

class SceneObject;

// What a desktop shows in the place of films and pages, which it has no player for: the drawing that one was made from,
// a template among the resources, such as Films/WobbleCake for "WobbleCake.mp4". For those from elsewhere there is a
// plain card.
namespace DrawnFilm {

void Show(const std::filesystem::path& file, SceneObject& screen); // behind all that is on it
void Stop(const SceneObject& screen); // the last picture stays

} // namespace DrawnFilm

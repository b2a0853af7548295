#pragma once

#include "engine/core/Object.h"

#include <string>
#include <string_view>

class SceneObject;

// The scene the player is in: a template below resources/Scenes. Loading another takes effect between two frames: what
// does not survive scene loads goes, then the new scene is made.
class Scenes {
public:
    struct Loading : Counted {
        std::string name;
        bool isDone = false;
        bool failed = false;
    };

    static Keep<const Loading> Load(std::string name);
    static void Reload() { Load(Current()); }
    static const std::string& Current();

    // Beside the current one, at once; null if there is no such scene. It goes with the next load, or by its own
    // Destroy.
    static SceneObject* Add(std::string_view name);

    // The engine's turn between frames.
    static void Step();
};

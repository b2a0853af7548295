#pragma once

#include "engine/core/Object.h"

#include <string>
#include <string_view>
#include <vector>

class SceneObject;

// The places the player can be in: templates below resources/Scenes. Loading one takes effect between two frames: what
// does not survive scene loads goes, then the new scene is made. A scene's top object has its name.
class Scenes {
public:
    struct Loading : Counted {
        std::string name;
        bool isDone = false;
        bool failed = false; // there is no such scene, or another one was asked for meanwhile; the player stays
    };

    static Keep<const Loading> Load(std::string name);
    static void Reload() { Load(Current()); }
    static const std::string& Current();
    static bool Has(std::string_view name);
    static std::vector<std::string> GetAllSceneNamesInBuildIndex(); // in the order of their names

    // Beside the current one, at once; null if there is no such scene. It goes with the next load, if not before.
    static SceneObject* Add(std::string_view name);
    // Takes away one that was added, or loaded, at the end of the frame; false if it is not there.
    static bool Remove(std::string_view name);

    // The engine's turn between frames.
    static void Step();
};

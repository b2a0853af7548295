#pragma once

#include "engine/scene/SceneObject.h"

// Stands in the first scene and starts the services around the game, before anything else of it wakes.
class TovaloInitialiser : public Component {
public:
    // Plugs in what the configuration switches on. Before the first scene.
    static void RegisterBackEnds();

    void OnCreated() override;

private:
    BOOST_DESCRIBE_CLASS(TovaloInitialiser, (Component), (), (), ())
};

#pragma once

#include "engine/scene/SceneObject.h"
#include "game/vocabulary/GameplayEvents.h"

// Stands in the game's scene as what the player saw while it was loaded, until the first class of the day is set up.
class FakeSplashScreen : public Component {
public:
    void OnCreated() override { GameplayEvents::LevelGeneratedEvent += {Owner(), &SceneObject::Destroy}; }
    void OnDestroyed() override { GameplayEvents::LevelGeneratedEvent -= {Owner(), &SceneObject::Destroy}; }

private:
    BOOST_DESCRIBE_CLASS(FakeSplashScreen, (Component), (), (), ())
};

#pragma once

#include "engine/scene/SceneObject.h"
#include "game/vocabulary/GameEventCatalogue.h"

// Stands on the pop-up that asks for a network, and tells that it came.
class ConnectionLostAnalyticEvent : public Component {
public:
    void OnCreated() override { SendGameEvent(ConnectionLostEvent()); }

private:
    BOOST_DESCRIBE_CLASS(ConnectionLostAnalyticEvent, (Component), (), (), ())
};

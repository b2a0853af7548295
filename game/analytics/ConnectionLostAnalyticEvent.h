#pragma once

#include "analytics/vocabulary/GenericEvent.h"
#include "engine/scene/SceneObject.h"

// Stands on the pop-up that asks for a network, and tells that it came.
class ConnectionLostAnalyticEvent : public Component {
public:
    void OnCreated() override
    {
        auto event = std::make_unique<GenericEvent>();
        event->SetEventName("connection_lost");
        GenericEvent::Send(std::move(event));
    }

private:
    BOOST_DESCRIBE_CLASS(ConnectionLostAnalyticEvent, (Component), (), (), ())
};

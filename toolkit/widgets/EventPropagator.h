#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <string>

// Passes a word from a clip on to whoever its template names: "events": [[0.5, "PropagateEvent(Landed)"]].
class EventPropagator : public Component {
public:
    void PropagateEvent(const std::string& eventName) { m_event.Raise(eventName); }

private:
    Event<const std::string&> m_event;

    BOOST_DESCRIBE_CLASS(EventPropagator, (Component), (PropagateEvent), (), (m_event))
};

#pragma once

#include "engine/scene/SceneObject.h"

#include <glm/vec2.hpp>

// Something that a finger steers. Derive a component from it and name it as the `m_controllable` of a control:
// SteeredToy is one. The game's time stands between two calls as it does everywhere; what was told last goes on to
// hold.
class IVirtualControllable : public Component {
public:
    virtual void ControlChanged(const glm::vec2& offset) = 0; // to the right and up
    virtual void ControlStop() = 0;
    virtual void ControlStart() = 0;

private:
    BOOST_DESCRIBE_CLASS(IVirtualControllable, (Component), (), (), ())
};

// Whoever obeys one control obeys all.
using IDragControllable = IVirtualControllable;
using IOffsetControllable = IVirtualControllable;
using IJoyControllable = IVirtualControllable;

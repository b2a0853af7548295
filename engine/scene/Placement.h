#pragma once

#include "engine/scene/SceneObject.h"

// A component that works out where its object stands, from its own fields and from what the object hangs on: the
// rectangles of the interface. The object asks it whenever somebody reads the pose and something above has changed, so
// the answer is right at any moment, for inactive objects too, and costs nothing while nobody moves.
class Placement : public Component {
protected:
    // Something that Place depends on has changed, for this object or those below it.
    void PlaceAgain() const { Owner()->PoseChanged(); }

private:
    friend class SceneObject;

    // Called after everything above has found its place.
    virtual void Place(glm::vec3& position) = 0;
    // Somebody puts the object there, and Place is to agree from now on.
    virtual void Move(const glm::vec3& position) = 0;

    BOOST_DESCRIBE_CLASS(Placement, (Component), (), (), ())
};

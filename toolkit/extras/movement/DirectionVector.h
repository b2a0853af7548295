#pragma once

#include "engine/scene/SceneObject.h"

#include <boost/describe/enum.hpp>

// One of an object's own axes.
enum class DirectionVector { UP, DOWN, FORWARD, BACKWARD, LEFT, RIGHT };
BOOST_DESCRIBE_ENUM(DirectionVector, UP, DOWN, FORWARD, BACKWARD, LEFT, RIGHT)

// Turns it to look along a way, with that axis of the reference up. Where the two are one line it stays as it is.
void TurnAlong(SceneObject& turned, const glm::vec3& way, const SceneObject& reference, DirectionVector up);

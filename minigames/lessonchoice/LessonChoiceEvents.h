#pragma once

#include "engine/core/Event.h"

class Classroom;

// The choice of a teacher and of a lesson
namespace GameplayEvents {

inline Event<Classroom*> ClassroomMoved; // to the front
inline Event<> LevelSelectLeftPressed;
inline Event<> LevelSelectRightPressed;
inline Event<bool, int> LevelSelectClassroomMoving; // begins or ends; the classroom's place

} // namespace GameplayEvents

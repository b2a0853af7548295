#pragma once

#include "engine/drawing/Coat.h"
#include "game/people/Teacher.h"
#include "toolkit/touch/FingerAim.h"

class Student;

// Aimed by dragging; it fires when the finger lifts. Who misses may try again.
class StunGun : public Component {
public:
    void StartFireExtinguisher(SceneObject* currentCamera, const glm::vec2& minClamp, const glm::vec2& maxClamp,
                               Student* target);
    void Fire();
    void Stop();

    void OnFrame() override;

private:
    Routine Flicker(Ref<Coat> shine);

    Ref<SceneObject> m_inHand; // what the player sees of it

    Ref<Teacher> m_currentTeacher;
    Ref<SceneObject> m_currentCamera;
    FingerAim m_aim;
    bool m_started = false;
    bool m_hasMoved = false;
    bool m_isShowingFTUE = false;

    BOOST_DESCRIBE_CLASS(StunGun, (Component), (), (), (m_inHand))
};

#pragma once

#include "engine/content/Resource.h"
#include "engine/content/Template.h"
#include "game/people/Teacher.h"
#include "minigames/common/Foam.h"
#include "toolkit/touch/FingerAim.h"
#include "toolkit/touch/HapticTick.h"

#include <vector>

class Student;

// A licence to make a mess, for several classes. As long as a finger is down the teacher sprays where the camera looks,
// and turns with the finger; foam sticks to whatever it hits. Which child was hit is told, and the class counts.
class FireExtinguisher : public Component {
public:
    enum class Location { BREAK_UP_FIGHT, HALL_MONITOR };

    // Aimed by that camera, within limits of pitch and yaw, at somebody to whom the player finds back.
    void StartFireExtinguisher(SceneObject* currentCamera, Location location, const glm::vec2& minClamp,
                               const glm::vec2& maxClamp, Student* target);
    void Stop(bool resetRotation); // the foam stays
    void ClearAllFoam();
    void DestroyFoam(const Foam* foam); // it has gone by itself

    void OnFrame() override;
    void OnDestroyed() override { ClearAllFoam(); }

private:
    void TurnTeacher();
    void Fire();

    Resource<Template> m_foamTemplate;
    Ref<SceneObject> m_inHand; // what the player sees of it

    Ref<Teacher> m_currentTeacher;
    Ref<SceneObject> m_currentCamera;
    Location m_currentLocation = Location::BREAK_UP_FIGHT;
    FingerAim m_aim;
    HapticTick m_haptics;
    bool m_started = false;
    std::vector<Ref<Foam>> m_spawnedFoam;

    BOOST_DESCRIBE_CLASS(FireExtinguisher, (Component), (), (), (m_foamTemplate, m_inHand))
};

#pragma once

#include "engine/animation/Tween.h"

class FireExtinguisher;

// A blob of foam. It sticks to what was hit, swells, stays for a while, and goes by itself.
class Foam : public Component {
public:
    void Setup(FireExtinguisher* extinguisher, glm::vec3 scaleTo);
    void DestroyFoam() { Owner()->Destroy(); } // at once

private:
    static constexpr float MIN_SCALE_TIME = 4, MAX_SCALE_TIME = 6; // seconds

    Routine ComeAndGo(glm::vec3 scaleTo);

    Ref<FireExtinguisher> m_extinguisher;

    BOOST_DESCRIBE_CLASS(Foam, (Component), (), (), ())
};

#pragma once

#include "minigames/punishment/PunishmentController.h"
#include "toolkit/widgets/AnimatorHelper.h"

class Trapdoor : public Component {
public:
    void OpenTrapdoor() { m_animator->Play("DoorOpen"); }

private:
    Ref<AnimatorHelper> m_animator;

    BOOST_DESCRIBE_CLASS(Trapdoor, (Component), (), (), (m_animator))
};

// Each of the row stands on a trapdoor, and has a button on the screen.
class TrapdoorController : public PunishmentController {
public:
    void Config() override;
    int StudentsToDrop() const { return m_studentsToDrop; }

private:
    void PutOnHats(const PunishmentData*);
    void Drop(int index);

    std::vector<Ref<Trapdoor>> m_trapdoors;
    Ref<SceneObject> m_boards; // that close the stage on other days
    int m_studentsToDrop = 3;

    BOOST_DESCRIBE_CLASS(TrapdoorController, (PunishmentController), (), (), (m_trapdoors, m_boards))
};

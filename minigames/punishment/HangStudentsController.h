#pragma once

#include "engine/content/Template.h"
#include "minigames/punishment/PunishmentController.h"
#include "toolkit/widgets/AnimatorHelper.h"

class HangStudentWallPeg : public Component {
public:
    void OnStudentAttached() { m_animator->Play("Anim-Swing"); }
    glm::vec3 GetHookColliderPosition() const { return Owner()->WorldPosition(); }

private:
    Ref<AnimatorHelper> m_animator;

    BOOST_DESCRIBE_CLASS(HangStudentWallPeg, (Component), (), (), (m_animator))
};

// Children are picked up, dangle by the collar, and are held to a peg of the wall until they hook on. Let go anywhere
// else, they fall in a heap, and stand in the row again a little later.
class HangStudentsController : public PunishmentController {
public:
    void Config() override;

    int NumberOfStudentsToHang() const { return static_cast<int>(m_pegs.size()); }
    glm::vec3 GetFirstWallPegHookPosition() const; // that is free; the middle if none is
    bool IsHoveringPeg() const { return bool(m_hoveredPeg); }
    float HoverProgressNormalized() const;

    void OnFrame() override;
    void OfferMoves(Moves& moves) const override;

private:
    glm::vec3 PlaceForPeg() const;
    void PickUp();
    glm::vec2 Finger() const;
    void Drag();
    void Hover();
    void Drop();
    void Hook();

    Resource<Template> m_wallPeg;
    glm::vec3 m_spawnArea{0}; // half of its size, around the middle of the object
    glm::vec2 m_reach{1.5f, 1.5f}; // to the sides, and up
    glm::vec3 m_collar{0, 0.78f, 0}; // of a child, by which it hangs

    std::vector<Ref<HangStudentWallPeg>> m_pegs, m_availableWallPegs;
    Ref<Student> m_selectedStudent;
    glm::vec2 m_grip{0}; // from the finger to the collar, in metres
    glm::vec2 m_hand{0}, m_handSpeed{0}; // where the collar is held
    float m_swing = 0, m_swingSpeed = 0; // radians
    Ref<HangStudentWallPeg> m_hoveredPeg;
    float m_hoverTimer = 0;

    BOOST_DESCRIBE_CLASS(HangStudentsController, (PunishmentController), (), (),
                         (m_wallPeg, m_spawnArea, m_reach, m_collar))
};

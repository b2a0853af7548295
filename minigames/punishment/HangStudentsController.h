#pragma once

#include "engine/content/Template.h"
#include "engine/physics/Collider.h"
#include "minigames/punishment/PunishmentController.h"
#include "toolkit/AnimatorHelper.h"

class HangStudentWallPeg : public Component {
public:
    void OnStudentAttached() { m_animator->Play("Anim-Swing"); }
    glm::vec3 GetHookColliderPosition() const { return Owner()->WorldPosition(); }

private:
    Ref<AnimatorHelper> m_animator;

    BOOST_DESCRIBE_CLASS(HangStudentWallPeg, (Component), (), (), (m_animator))
};

// Children are picked up by the collar and held to a peg of the wall until they hook on. Let go anywhere else, they
// fall in a heap, and stand in the row again a little later.
class HangStudentsController : public PunishmentController {
public:
    void Config() override;

    int NumberOfStudentsToHang() const { return m_studentsToHang; }
    bool IsHoveringPeg() const { return bool(m_hoveredPeg); }
    float HoverProgressNormalized() const;

    void OnFrame() override;

private:
    void PickUp();
    void Drag();
    void Hover();
    void Drop();
    void Hook();

    std::vector<Ref<HangStudentWallPeg>> m_pegs;
    glm::vec2 m_reach{1.5f, 1.5f}; // to the sides, and up
    glm::vec3 m_attachedOffset{0, -0.75f, 0.2f}; // of a child, from its peg

    int m_studentsToHang = 2;
    std::vector<Ref<HangStudentWallPeg>> m_availableWallPegs;
    Ref<Student> m_selectedStudent;
    glm::vec3 m_initialStudentWorldPos{0};
    glm::vec3 m_grip{0}; // from the finger to the child, on the screen
    Ref<HangStudentWallPeg> m_hoveredPeg;
    float m_hoverTimer = 0;

    BOOST_DESCRIBE_CLASS(HangStudentsController, (PunishmentController), (), (), (m_pegs, m_reach, m_attachedOffset))
};

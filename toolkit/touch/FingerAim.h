#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

class Moves;
class SceneObject;

// Aiming by dragging: up looks up, right looks right, within limits. The same stretch of the screen turns by the same
// angle on every device, however fast it draws.
//
//     m_aim = FingerAim(camera.Owner()->EulerAngles(), {-25, 110}, {25, 250});
//     ...
//     if (m_aim.Follow() == FingerAim::Finger::Held) // once a frame
//         camera.Owner()->SetRotation(m_aim.Rotation());
class FingerAim {
public:
    enum class Finger { Away, Down, Held, Up };
    // By how many degrees a drag across the screen turns, and one from its top to its bottom.
    static constexpr glm::vec2 DegreesPerScreen{4000 / 60.0f};

    FingerAim() = default;
    // Pitch and yaw in degrees; a direction outside of the limits begins at the nearer one.
    FingerAim(const glm::vec3& eulerAngles, const glm::vec2& min, const glm::vec2& max,
              const glm::vec2& degreesPerScreen = DegreesPerScreen);

    // What the finger does to the room. A drag that begins on a control doesn't aim; one that passes over it does.
    Finger Follow();

    const glm::vec3& EulerAngles() const { return m_angles; }
    glm::quat Rotation() const;

    // From now on an arrow leads back to it whenever the player has turned so far away that it is out of sight.
    static void ShowWayBack(SceneObject* target);
    static void HideWayBack();

    // For OfferMoves: the drag that brings a point of the room into the middle of the picture, as far as one is enough,
    // and a rest there.
    static void OfferAim(Moves& moves, const glm::vec3& target, float seconds,
                         const glm::vec2& degreesPerScreen = DegreesPerScreen);

private:
    void Turn(const glm::vec2& degrees);

    glm::vec3 m_angles{0};
    glm::vec2 m_min{0}, m_max{0};
    glm::vec2 m_degreesPerScreen = DegreesPerScreen;
    glm::vec2 m_last{0}; // where the finger was, as shares of the screen
    bool m_isHeld = false;
};

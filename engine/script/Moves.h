#pragma once

#include "engine/input/Input.h"

#include <deque>
#include <optional>
#include <string>
#include <vector>

class SceneObject;

// What a finger could do with all that is on screen now. Whoever plays by script looks at it like this, does one of the
// moves, and looks again; see "teach" in the README.
//
// Buttons need no word. What else wants to be touched says so itself: its component is Playable, as each class is.
//
//     void CheatingMiniGameController::OfferMoves(Moves& moves) const
//     {
//         for (const auto& student : Seated())
//             if (IsCheating(*student) == moves.DoesRight())
//                 moves.Tap(*student->Owner());
//     }
class Moves {
public:
    using Strokes = std::vector<std::vector<glm::vec2>>;
    using Plan = std::deque<std::optional<Touch>>; // what the finger does, frame by frame

    Moves(bool doesRight, bool wantsNewThing);

    // Whether the player is about to do the right thing. One who isn't does what is wrong, as long as there is any.
    bool DoesRight() const { return m_doesRight; }

    // Whether the player would like to buy something. Once he has, he leaves the rest for another day.
    bool WantsNewThing() const { return m_wantsNewThing; }

    // What lies under something else isn't touched. Where it is a control, the points are shares of its size.
    void Tap(const SceneObject& object); // now and then twice, as children do
    void Draw(const SceneObject& object, Strokes shares);
    void Hold(glm::vec2 pointOnScreen, float seconds); // something in the room
    void Drag(const std::vector<glm::vec2>& pointsOnScreen, float seconds); // the same

    // Two buttons, by name, of which only one is right now. If only the other can be pressed, that will do.
    void Choose(const std::string& right, const std::string& wrong);
    void Avoid(std::string button) { m_avoided.push_back(std::move(button)); }

    const std::vector<Plan>& All() const { return m_plans; }

private:
    bool m_doesRight, m_wantsNewThing;
    std::vector<std::string> m_avoided;
    std::vector<Plan> m_plans;
};

class Playable {
public:
    virtual void OfferMoves(Moves& moves) const = 0;

protected:
    ~Playable() = default;
};

#pragma once

#include "engine/animation/Animator.h"

#include <string>
#include <vector>

// Something a figure does every now and then without being told, on a layer of its animator.
struct Habit {
    int layer = 1;
    std::vector<std::string> states; // one of them, by chance
    glm::vec2 pause{2, 5}; // seconds between two, from the first to the second number
};
BOOST_DESCRIBE_STRUCT(Habit, (), (layer, states, pause))

// Keeps a figure alive while nothing happens: it blinks and looks about.
class Habits : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    void Plan(std::size_t habit);

    std::vector<Habit> m_habits;

    Ref<Animator> m_animator;
    std::vector<double> m_next; // by habit, when

    BOOST_DESCRIBE_CLASS(Habits, (Component), (), (), (m_habits))
};

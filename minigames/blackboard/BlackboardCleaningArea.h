#pragma once

#include "minigames/blackboard/GPUDrawer.h"

// Makes one line of all the places where the eraser has been: each begins where the last one was, and the first one in
// the middle of the board. It stands beside the GPUDrawer that paints them.
class BlackboardCleaningArea : public Component {
public:
    void SetPos(const glm::vec2& normalisedPos) // a share of the board, from its bottom left
    {
        Get<GPUDrawer>()->SetPos({std::exchange(m_drawStart, normalisedPos), normalisedPos});
    }

    // The next line begins there: the hint has moved the eraser and wiped nothing.
    void BeginAt(const glm::vec2& normalisedPos) { m_drawStart = normalisedPos; }

private:
    glm::vec2 m_drawStart{0.5f};

    BOOST_DESCRIBE_CLASS(BlackboardCleaningArea, (Component), (), (), ())
};

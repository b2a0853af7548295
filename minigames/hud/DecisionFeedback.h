#pragma once

#include "engine/scene/SceneObject.h"

// Whether the player has decided rightly, to be seen and heard.
class DecisionFeedback : public Component {
public:
    void OnCreated() override;

private:
    void Reaction(bool correct);

    Ref<SceneObject> m_correctFeedback, m_incorrectFeedback;

    BOOST_DESCRIBE_CLASS(DecisionFeedback, (Component), (), (), (m_correctFeedback, m_incorrectFeedback))
};

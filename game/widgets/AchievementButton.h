#pragma once

#include "engine/scene/Component.h"

// Shows the player's achievements when the button on its object is pressed. It hides if there can't be any.
class AchievementButton : public Component {
public:
    void OnAchievementButtonPressed();

    void OnCreated() override;

private:
    BOOST_DESCRIBE_CLASS(AchievementButton, (Component), (OnAchievementButtonPressed), (), ())
};

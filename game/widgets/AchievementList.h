#pragma once

#include "engine/content/Resource.h"
#include "engine/content/Template.h"

// The rows of the page with the achievements: one for each that the game has.
class AchievementList : public Component {
public:
    void OnCreated() override;

private:
    Resource<Template> m_row;

    BOOST_DESCRIBE_CLASS(AchievementList, (Component), (), (), (m_row))
};

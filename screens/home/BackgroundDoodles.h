/*
 * Instantiates a template for its owner at creation, if one is set, and otherwise does nothing.
 */
#pragma once

#include "engine/content/Template.h"

// Brings a decoration along.
class BackgroundDoodles : public Component {
public:
    void OnCreated() override
    {
        if (m_bg.Get())
            m_bg->Instantiate(Owner());
    }

private:
    Resource<Template> m_bg;

    BOOST_DESCRIBE_CLASS(BackgroundDoodles, (Component), (), (), (m_bg))
};

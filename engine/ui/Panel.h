#pragma once

#include "engine/ui/Graphic.h"

class Panel : public Graphic {
public:
    void SetState(float depth, float paleness);

private:
    float m_lip = 0;
    BOOST_DESCRIBE_CLASS(Panel, (Graphic), (), (), (m_lip))
};

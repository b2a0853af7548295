#pragma once

#include "engine/core/Curve.h"
#include "engine/scene/SceneObject.h"

// One of several stars that spring up around a spot, and shrink again one after the other.
class Star : public Component {
public:
    void InitStar(int starIndex, float waitTime); // seconds between two of them

private:
    Routine AnimateStarsToTopBar(float wait);

    Curve m_starMoveToRandomPointCurve{{{0, 0}, {1, 1}}};
    Curve m_starScaleUpCurve{{{0, 0}, {1, 1}}};
    Curve m_starScaleOutCurve{{{0, 0}, {1, 1}}};

    BOOST_DESCRIBE_CLASS(Star, (Component), (), (),
                         (m_starMoveToRandomPointCurve, m_starScaleUpCurve, m_starScaleOutCurve))
};

#pragma once

#include "engine/content/Resource.h"
#include "engine/content/Template.h"
#include "toolkit/extras/movement/DirectionVector.h"
#include "toolkit/extras/movement/Spline.h"

// Puts copies of a template along a path: trees by a road, coins on a jump.
class SplinePlacer : public Component {
public:
    void OnStarted() override;

private:
    Ref<Spline> m_spline;
    float m_density = 3; // how many
    Resource<Template> m_objectToSpawn;
    bool m_faceDirection = false; // they look along the path
    DirectionVector m_rotationDirection = DirectionVector::UP; // of the placer, that is up for them

    BOOST_DESCRIBE_CLASS(SplinePlacer, (Component), (), (),
                         (m_spline, m_density, m_objectToSpawn, m_faceDirection, m_rotationDirection))
};

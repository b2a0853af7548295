#pragma once

#include "engine/scene/SceneObject.h"

// Leads to the publisher's other games. Its button calls Open.
class PublishingBanner : public Component {
public:
    void Open();

private:
    BOOST_DESCRIBE_CLASS(PublishingBanner, (Component), (Open), (), ())
};

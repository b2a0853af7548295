#pragma once

#include "engine/scene/SceneObject.h"

struct StageModelData;

// What a child has made with its hands, and holds.
class Craft : public Component {
public:
    const StageModelData* stageData = nullptr;

private:
    BOOST_DESCRIBE_CLASS(Craft, (Component), (), (), ())
};

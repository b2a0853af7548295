#pragma once

#include "engine/scene/SceneObject.h"

#include <vector>

// Wakes the objects of a scene one after the other. Managers that need each other find those that sleep still.
class ExecutionOrderManager : public Component {
public:
    void OnCreated() override
    {
        for (const auto& object : m_executionOrderList)
            if (object)
                object->SetActive(true);
    }

private:
    std::vector<Ref<SceneObject>> m_executionOrderList;

    BOOST_DESCRIBE_CLASS(ExecutionOrderManager, (Component), (), (), (m_executionOrderList))
};

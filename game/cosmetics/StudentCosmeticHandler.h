#pragma once

#include "engine/drawing/Shape.h"

#include <string>
#include <vector>

// Dresses a child in what the class wears. Who keeps his own clothes has it switched off.
class StudentCosmeticHandler : public Component {
public:
    void Wear(const std::string& clientID);

    void OnCreated() override;

private:
    void WearWhatIsSaved();

    Ref<Shape> m_meshRenderer;
    std::vector<Ref<SceneObject>> m_covered;

    BOOST_DESCRIBE_CLASS(StudentCosmeticHandler, (Component), (), (), (m_meshRenderer))
};

#pragma once

#include "engine/drawing/Shape.h"

#include <string>

// Dresses a child in what the class wears.
class StudentCosmeticHandler : public Component {
public:
    void OnCreated() override;

private:
    void WearWhatIsSaved();
    void Wear(const std::string& clientID);

    Ref<Shape> m_meshRenderer;

    BOOST_DESCRIBE_CLASS(StudentCosmeticHandler, (Component), (), (), (m_meshRenderer))
};

#pragma once

#include "engine/drawing/Shape.h"

// Binds clothes to the limbs of whoever wears them. They are cut to limbs of their own, which only have names; each is
// replaced by that of the same name among those that the target follows.
class ClothingFix : public Component {
public:
    void Fix();

    void OnCreated() override { Fix(); }

private:
    Ref<Shape> m_targetSkin; // none where clothes hang alone

    BOOST_DESCRIBE_CLASS(ClothingFix, (Component), (), (), (m_targetSkin))
};

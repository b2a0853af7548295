#pragma once

#include "engine/scene/Component.h"

// Tells that each class pays twice, as the WageManager does.
class DoubleCoinsBadge : public Component {
    BOOST_DESCRIBE_CLASS(DoubleCoinsBadge, (Component), (), (), ())
};

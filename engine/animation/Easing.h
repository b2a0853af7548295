#pragma once

#include <boost/describe/enum.hpp>

// How a change begins and ends. Back swings over the end, Elastic and Bounce settle after it.
enum class Easing {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InBack,
    OutBack,
    InOutBack,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
    Step // stays, and jumps at the end
};
BOOST_DESCRIBE_ENUM(Easing, Linear, InSine, OutSine, InOutSine, InBack, OutBack, InOutBack, InQuad, OutQuad, InOutQuad,
                    InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo,
                    OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBounce,
                    OutBounce, InOutBounce, Step)

// The share of the way done after this share of the time; both run from 0 to 1.
float Ease(Easing easing, float time);

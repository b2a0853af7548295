#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Time.h"

// The game's clock stands still while one of these is there.
class TimeStopper : public Component {
public:
    void OnCreated() override
    {
        if (s_count++ == 0)
            s_timeScale = Time::Scale();
        Time::SetScale(0);
    }
    void OnFrame() override { Time::SetScale(0); } // whatever else has changed it
    void OnDestroyed() override
    {
        if (--s_count == 0)
            Time::SetScale(s_timeScale);
    }

private:
    static inline int s_count = 0;
    static inline float s_timeScale = 1; // as it was before the first of them

    BOOST_DESCRIBE_CLASS(TimeStopper, (Component), (), (), ())
};

#pragma once

#include "boot/MonoSingleton.h"

// A MonoSingleton that brings content of its scene along: the next scene's takes the place of the one that is left,
// object and all, where others would keep the first.
template <class T> class SceneSingleton : public MonoSingleton<T> {
public:
    void OnCreated() override
    {
        if (this->Exist() && this->Instance() != this)
            this->Instance()->Owner()->DestroyNow();
        MonoSingleton<T>::OnCreated();
    }

private:
    BOOST_DESCRIBE_CLASS(SceneSingleton, (MonoSingleton<T>), (), (), ())
};

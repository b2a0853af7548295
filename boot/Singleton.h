#pragma once

#include <memory>

// A plain object of which there is one, made on first use and kept to the end: `class Rules : public Singleton<Rules>`.
// One that needs frames or routines is a MonoSingleton.
template <class T> class Singleton {
public:
    virtual ~Singleton() = default;

    static T& Instance()
    {
        if (!s_instance) {
            s_instance = std::make_unique<T>();
            s_instance->Init();
        }
        return *s_instance;
    }
    static bool Exist() { return s_instance != nullptr; }

    virtual void Init() { } // once, when Instance already answers

private:
    static inline std::unique_ptr<T> s_instance;
};

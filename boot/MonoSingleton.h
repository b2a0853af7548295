#pragma once

#include "boot/Debugger.h"
#include "engine/scene/World.h"

#include <boost/core/demangle.hpp>

#include <string>
#include <typeinfo>

// The name of a type as logs and scene objects show it: "QXCore.Utils.CoroutineHelper".
template <class T> std::string FullTypeName()
{
    std::string name = boost::core::demangle(typeid(T).name());
    for (auto at = name.find("::"); at != name.npos; at = name.find("::"))
        name.replace(at, 2, 1, '.');
    return name;
}

// A component of which there is one: found in the scene or made on first use, and kept when scenes change. A second one
// destroys itself. Derive as `class CameraManager : public MonoSingleton<CameraManager>` and put the start-up into
// Init, which runs once.
template <class T> class MonoSingleton : public Component {
public:
    // Null only while the program ends.
    static T* Instance() { return GetTypedInstance<T>(); }
    // The same for who needs one of a class derived from it; null, too, if the one that there is is none of these.
    template <class Kind> static Kind* GetTypedInstance();
    static bool Exist() { return static_cast<bool>(s_instance); }
    // Instance had to make it, for no scene had one.
    static bool IsTemporary() { return Exist() && s_isTemporary; }
    void Touch() { } // Instance()->Touch() makes it, if there is none

    void CancelRequests() { } // for one that asks for something that takes long
    virtual bool PerisistBetweenScenes() const { return false; } // nobody asks: they all survive

    void OnCreated() override;

protected:
    virtual void Init() { }

private:
    void Begin();

    static inline Ref<T> s_instance;
    static inline Ref<T> s_initialised; // the one whose Init ran
    static inline bool s_isTemporary = false;

    BOOST_DESCRIBE_CLASS(MonoSingleton, (Component), (), (), ())
};

template <class T> template <class Kind> Kind* MonoSingleton<T>::GetTypedInstance()
{
    if (s_instance)
        return dynamic_cast<Kind*>(s_instance.Get());
    World& world = World::Get();
    if (world.IsQuitting()) {
        Debugger::Error("Application is quitting, cannot create instance of " + FullTypeName<Kind>());
        return nullptr;
    }
    Kind* found = world.FindFirst<Kind>(true); // perhaps one that the scene is about to wake
    const bool isTemporary = !found;
    if (isTemporary)
        found = SceneObject::Create(FullTypeName<Kind>())->template Add<Kind>(); // takes its place when it is created
    s_isTemporary = isTemporary;
    s_instance = found;
    s_instance->Begin();
    return found;
}

template <class T> void MonoSingleton<T>::OnCreated()
{
    if (!s_instance) {
        s_instance = static_cast<T*>(this);
        s_isTemporary = false;
    }
    if (s_instance != static_cast<T*>(this)) {
        Debugger::Error("Another instance of " + FullTypeName<T>() + " is already exist! Destroying self...");
        this->DestroyNow();
        return;
    }
    Begin();
}

template <class T> void MonoSingleton<T>::Begin()
{
    if (s_initialised)
        return;
    s_initialised = static_cast<T*>(this);
    Owner()->SurviveSceneLoads();
    Init();
}

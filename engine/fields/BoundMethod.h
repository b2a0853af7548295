#pragma once

#include "engine/fields/ValueType.h"
#include "engine/scene/Component.h"

#include <type_traits>

// A method that content names, on the component that it is for: what a button does, or a moment of an animation.
// Nothing happens once that is destroyed; a callback that code binds would keep its memory, but here the one who calls
// and the one who is called often hold each other.
struct BoundMethod {
    Ref<Component> target;
    const Method* method = nullptr;
    Argument argument; // of content; if there is none, that of the event

    void Call(const Argument& brought = {}) const
    {
        if (Component* const alive = target.Get())
            method->call(alive, argument.kind == Argument::Kind::None ? brought : argument);
    }
};

// Lets a bound method subscribe to any event; the first thing that the event tells is its argument.
template <class... Args> struct BoundCall {
    BoundMethod bound;

    void operator()(Args... args) const
    {
        if constexpr (sizeof...(Args) == 0)
            bound.Call();
        else
            bound.Call(First(args...));
    }

private:
    template <class T, class... Rest> static Argument First(const T& first, const Rest&...)
    {
        if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
            return {Argument::Kind::Number, static_cast<double>(first)};
        else if constexpr (std::is_constructible_v<std::string, const T&>)
            return {Argument::Kind::Text, 0, std::string(first)};
        else
            return {};
    }
};

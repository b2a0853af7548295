#pragma once

#include "engine/scene/Component.h"

#include <cstdint>
#include <string_view>
#include <type_traits>
#include <typeinfo>

struct RecordType;

// What the engine knows of a component class: its name, how to make one, which hooks it overrides, and, once the class
// stands in its room's list of component types, its described fields.
struct ComponentType {
    enum Hook : std::uint16_t {
        Fixed = 1,
        Frame = 2,
        Late = 4,
        Focus = 8,
        Quit = 16,
        FromWorld = 31, // the world calls the hooks up to here, the fingers those below
        PointerDown = 32,
        PointerUp = 64,
        PointerClick = 128,
        BeginDrag = 256,
        Drag = 512,
        EndDrag = 1024
    };

    Component* (*create)() = nullptr;
    std::uint16_t hooks = 0;
    std::string_view name; // of the class alone; content uses it
    std::string_view fullName; // T::FullName where others know the class by a longer one
    const RecordType& (*record)() = nullptr;

    template <class T> static ComponentType& Of();

private:
    static std::string_view BareName(const std::type_info& type);
};

template <class T> ComponentType& ComponentType::Of()
{
    static ComponentType type = [] {
        ComponentType made;
        if constexpr (!std::is_abstract_v<T>)
            made.create = [] { return static_cast<Component*>(new T); };
        made.name = made.fullName = BareName(typeid(T));
        if constexpr (requires { T::FullName; })
            made.fullName = T::FullName;
        const auto overrides = [](auto own, auto base, Hook hook) {
            return std::is_same_v<decltype(own), decltype(base)> ? 0 : hook;
        };
        made.hooks = static_cast<std::uint16_t>(
            overrides(&T::OnFixedStep, &Component::OnFixedStep, Fixed)
            | overrides(&T::OnFrame, &Component::OnFrame, Frame)
            | overrides(&T::OnLateFrame, &Component::OnLateFrame, Late)
            | overrides(&T::OnFocus, &Component::OnFocus, Focus) | overrides(&T::OnQuit, &Component::OnQuit, Quit)
            | overrides(&T::OnPointerDown, &Component::OnPointerDown, PointerDown)
            | overrides(&T::OnPointerUp, &Component::OnPointerUp, PointerUp)
            | overrides(&T::OnPointerClick, &Component::OnPointerClick, PointerClick)
            | overrides(&T::OnBeginDrag, &Component::OnBeginDrag, BeginDrag)
            | overrides(&T::OnDrag, &Component::OnDrag, Drag)
            | overrides(&T::OnEndDrag, &Component::OnEndDrag, EndDrag));
        return made;
    }();
    return type;
}

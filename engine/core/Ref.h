#pragma once

#include "engine/core/Object.h"

#include <cstddef>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <type_traits>

// Somebody used what a field should give, and it gave nothing. Its place tells which field that was.
struct MissingError : std::logic_error {
    MissingError(const void* place, const std::string& what)
        : std::logic_error(what)
        , field(place)
    {
    }
    const void* field;
};

// Points to an object without owning it, and reads as empty once the object is destroyed.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) { }
    Ref(T* target)
        : m_target(target)
    {
        if (target) {
            const Object& object = *target;
            m_slot = object.m_slot;
            m_life = object.m_alive ? object.m_life : 0;
        }
    }
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
        : Ref(other.Get())
    {
    }

    T* Get() const { return m_life != 0 && Object::Lives::Table()[m_slot] == m_life ? m_target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T& operator*() const { return *operator->(); }
    T* operator->() const
    {
        if (T* const target = Get())
            return target;
        throw MissingError(this, "a reference to a missing or destroyed object was used");
    }

    // A reference in a template knows only the number of its target; an instance puts the target itself in. Until then
    // it reads as empty.
    static Ref Promise(std::uint32_t number)
    {
        Ref ref;
        ref.m_slot = number + 1;
        return ref;
    }
    std::optional<std::uint32_t> Promised() const
    {
        return !m_target && m_slot ? std::optional(m_slot - 1) : std::nullopt;
    }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

private:
    T* m_target = nullptr;
    std::uint32_t m_slot = 0;
    std::uint32_t m_life = 0;
};

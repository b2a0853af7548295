#pragma once

#include "engine/core/Object.h"

#include <array>
#include <cstddef>
#include <cstring>
#include <type_traits>
#include <utility>

// Something to call later: a method of a target, a plain function, or a closure.
//
//     Callback<int> rung {this, &Classroom::PackUp};
//
// Two callbacks of the same target and method are equal, so a subscriber can be removed without keeping a token; a
// closure equals only its own copies.
//
// Holding a callback keeps the memory of a scene object or component, not its life: a late answer still finds what it
// is for.
template <class... Args> class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) { }

    template <class Owner, class Result, class... Params>
    Callback(std::type_identity_t<Owner>* target, Result (Owner::*method)(Params...))
    {
        Bind(target, method);
    }

    template <class Owner, class Result, class... Params>
    Callback(const std::type_identity_t<Owner>* target, Result (Owner::*method)(Params...) const)
    {
        Bind(const_cast<Owner*>(target), method);
    }

    Callback(void (*function)(Args...))
        : m_invoke(function ? &InvokeFunction : nullptr)
    {
        std::memcpy(m_method.data(), &function, sizeof function);
    }

    template <class F>
    requires std::is_invocable_v<F&, Args&...> &&(!std::is_same_v<std::decay_t<F>, Callback>)&&(
        !std::is_convertible_v<F, void (*)(Args...)>)Callback(F closure)
        : m_invoke(&Closure<F>::Invoke)
    {
        auto* const kept = new Closure<F>(std::move(closure));
        m_keep = kept;
        m_target = kept;
    }

    explicit operator bool() const { return m_invoke != nullptr; }

    // Calling an empty callback does nothing.
    void operator()(Args... args) const
    {
        if (m_invoke)
            m_invoke(*this, args...);
    }

    // Whether it calls a method of a scene object or component that has been destroyed.
    bool IsForTheDead() const { return m_object && !m_object->IsAlive(); }

    // The closure inside, if it is one of this type.
    template <class F> const F* ClosureAs() const
    {
        return m_invoke == &Closure<F>::Invoke ? &static_cast<const Closure<F>*>(m_target)->function : nullptr;
    }

    friend bool operator==(const Callback& a, const Callback& b)
    {
        return a.m_target == b.m_target && a.m_invoke == b.m_invoke && a.m_method == b.m_method;
    }

private:
    using MethodBytes = std::array<std::byte, 2 * sizeof(void*)>;

    template <class F> struct Closure : Counted {
        explicit Closure(F&& f)
            : function(std::move(f))
        {
        }
        static void Invoke(const Callback& self, Args&... args)
        {
            static_cast<Closure*>(self.m_target)->function(args...);
        }
        F function;
    };

    template <class T, class Method> void Bind(T* target, Method method)
    {
        static_assert(sizeof method <= sizeof(MethodBytes));
        if constexpr (std::is_base_of_v<Counted, T>)
            m_keep = target;
        if constexpr (std::is_base_of_v<Object, T>)
            m_object = target;
        m_target = target;
        std::memcpy(m_method.data(), &method, sizeof method);
        m_invoke = [](const Callback& self, Args&... args) {
            Method bound;
            std::memcpy(&bound, self.m_method.data(), sizeof bound);
            (static_cast<T*>(self.m_target)->*bound)(args...);
        };
    }

    static void InvokeFunction(const Callback& self, Args&... args)
    {
        void (*function)(Args...);
        std::memcpy(&function, self.m_method.data(), sizeof function);
        function(args...);
    }

    Keep<Counted> m_keep;
    const Object* m_object = nullptr; // if the target is one
    void* m_target = nullptr;
    void (*m_invoke)(const Callback&, Args&...) = nullptr;
    MethodBytes m_method{};
};

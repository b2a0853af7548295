#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Routine.h"

#include <optional>
#include <tuple>

// What somebody else says later, for a routine to wait for. It goes wherever a callback is asked for, or hears an
// event:
//
//     Reply<> seated;
//     student->SitDown(seated);
//     co_await seated;
//
//     Reply<bool> answer(GameplayEvents::AnswerAnswered);  // from here on, and only as long as this is there
//     co_await answer;
//     if (answer.Get())
//         ...
//
// Whoever has let go of the callback without a call can't keep the routine waiting: it goes on as if it had come.
template <class... Args> class Reply {
public:
    Reply()
        : m_state(new State)
    {
    }
    explicit Reply(Event<Args...>& event)
        : Reply()
    {
        event += *this;
        m_event = &event;
    }
    ~Reply()
    {
        if (m_event)
            *m_event -= *this;
    }
    Reply(const Reply&) = delete;
    Reply& operator=(const Reply&) = delete;

    operator Callback<Args...>() const { return {m_state.get(), &State::Take}; }

    bool HasCome() const { return m_state->said.has_value(); }
    bool IsOver() const { return HasCome() || !m_state->IsShared(); } // or nobody is left who could say it

    // What came first; only after it has come.
    template <std::size_t Index = 0> const auto& Get() const { return std::get<Index>(*m_state->said); }

    Wait operator co_await() const
    {
        return {Wait::Kind::Condition, 0, [this] { return IsOver(); }};
    }

private:
    struct State : Counted {
        void Take(Args... args)
        {
            if (!said)
                said.emplace(std::move(args)...);
        }
        std::optional<std::tuple<std::decay_t<Args>...>> said;
    };

    Keep<State> m_state;
    Event<Args...>* m_event = nullptr;
};

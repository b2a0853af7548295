#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Log.h"
#include "engine/scene/Time.h"

#include <string>
#include <utility>
#include <vector>

// What an object does in one of those states.
struct IState {
    virtual ~IState() = default;
    virtual void OnEnter() = 0;
    virtual void OnUpdate() = 0;
    virtual void OnFixedUpdate() = 0;
    virtual void OnExit() = 0;
};

// Drives what goes through the states of an enumeration. Its owner steps it every frame; a state that is asked for
// begins at the next step, so several requests between two steps come to the last one.
//
//     StateMachine<Stop> m_stops{Stop::COUNT};
//     m_stops.RegisterState(Stop::WALKING, {this, &Corridor::Walk});
//     m_stops.SetState(Stop::WALKING);
template <class State> class StateMachine {
public:
    using Function = Callback<>;

    explicit StateMachine(State count, bool debug = false)
        : m_states(static_cast<std::size_t>(count))
        , m_debug(debug)
    {
    }

    void RegisterState(State state, Function onEnter = {}, Function onUpdate = {}, Function onExit = {},
                       Function onFixedUpdate = {})
    {
        m_states[static_cast<std::size_t>(state)] = {std::move(onEnter), std::move(onUpdate), std::move(onExit),
                                                     std::move(onFixedUpdate)};
    }

    // The object has to outlive the machine.
    void RegisterState(State state, IState& object)
    {
        RegisterState(
            state, [&object] { object.OnEnter(); }, [&object] { object.OnUpdate(); }, [&object] { object.OnExit(); },
            [&object] { object.OnFixedUpdate(); });
    }

    void SetState(State state)
    {
        m_nextState = static_cast<int>(state);
        if (m_debug)
            Log::Message("SET From " + std::to_string(m_currentState) + " to " + std::to_string(m_nextState));
    }

    // One that was only asked for doesn't count.
    bool IsState(State state) const { return m_currentState == static_cast<int>(state); }
    State GetState() const { return static_cast<State>(m_currentState); } // -1 before the first
    State GetLastState() const { return static_cast<State>(m_lastState); }
    float GetStateTime() const { return static_cast<float>(m_time); }
    float GetStateTimeFixed() const { return static_cast<float>(m_timeFixed); }

    void Update()
    {
        m_time += Time::Delta();
        if (m_currentState != m_nextState) {
            if (m_currentState >= 0)
                Current().onExit();
            if (m_debug)
                Log::Message("From " + std::to_string(m_currentState) + " to " + std::to_string(m_nextState));
            m_lastState = std::exchange(m_currentState, m_nextState);
            m_time = m_timeFixed = 0;
            Current().onEnter();
        }
        if (m_currentState >= 0)
            Current().onUpdate();
    }

    void FixedUpdate()
    {
        if (m_currentState < 0)
            return;
        m_timeFixed += Time::FixedDelta;
        Current().onFixedUpdate();
    }

private:
    struct Functions {
        Function onEnter, onUpdate, onExit, onFixedUpdate;
    };
    const Functions& Current() const { return m_states[static_cast<std::size_t>(m_currentState)]; }

    std::vector<Functions> m_states;
    int m_currentState = -1;
    int m_nextState = -1;
    int m_lastState = -1;
    double m_time = 0; // seconds in the current state
    double m_timeFixed = 0;
    bool m_debug;
};

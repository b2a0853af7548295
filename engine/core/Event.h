#pragma once

#include "engine/core/Callback.h"

#include <algorithm>
#include <vector>

// Something that happens, and those who want to know.
//
//     bell->OnRung += {this, &Classroom::PackUp};
//     bell->OnRung -= {this, &Classroom::PackUp};
//
// Raising calls the subscribers of that moment in the order in which they came, on the calling thread: one who joins
// during the raise is first called by the next, one who leaves is still called by this. An error of a subscriber
// reaches the raiser and ends the raise. Subscribing and raising belong to the main thread.
//
// A component that has been destroyed hears nothing any more, whether it left or not. (A late answer that must still
// reach one is no event: it is given to the Callback that was handed over.) But a component that hears its own event,
// or two that hear each other's, stay in memory for good unless they leave it in OnDestroyed.
template <class... Args> class Event {
public:
    Event() = default;

    // A copied record starts without subscribers.
    Event(const Event&) { }
    Event& operator=(const Event&) { return *this; }

    void operator+=(Callback<Args...> subscriber)
    {
        auto& list = OwnList();
        std::erase_if(list, [](const auto& known) { return known.IsForTheDead(); }); // who forgot to leave
        list.push_back(std::move(subscriber));
    }

    // Takes away the last equal subscriber, if there is one.
    void operator-=(const Callback<Args...>& subscriber)
    {
        if (!m_subscribers || std::ranges::find(m_subscribers->list, subscriber) == m_subscribers->list.end())
            return;
        auto& list = OwnList();
        list.erase(std::find(list.rbegin(), list.rend(), subscriber).base() - 1);
    }

    void Raise(Args... args) const
    {
        const Keep<Subscribers> snapshot = m_subscribers;
        if (snapshot)
            for (const auto& subscriber : snapshot->list)
                if (!subscriber.IsForTheDead())
                    subscriber(args...);
    }

    // For templates: an event is made with the subscribers that content names.
    void TakeSubscribersOf(const Event& other) { m_subscribers = other.m_subscribers; }
    void ForEach(auto&& change)
    {
        if (m_subscribers)
            for (auto& subscriber : OwnList())
                change(subscriber);
    }

    void Clear() { m_subscribers = nullptr; }
    std::size_t Count() const { return m_subscribers ? m_subscribers->list.size() : 0; }

private:
    struct Subscribers : Counted {
        std::vector<Callback<Args...>> list;
    };

    // The list to change: a raise in progress keeps the one it started with.
    std::vector<Callback<Args...>>& OwnList()
    {
        if (!m_subscribers || m_subscribers->IsShared()) {
            const Keep<Subscribers> changed = new Subscribers;
            if (m_subscribers)
                changed->list = m_subscribers->list;
            m_subscribers = changed;
        }
        return m_subscribers->list;
    }

    Keep<Subscribers> m_subscribers;
};

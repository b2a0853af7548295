#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Routine.h"

#include <optional>

// An answer of an outside service that a routine waits for:
//
//     const Arrival<HttpResponse> page;
//     Http::Send({.address = "https://..."}, page);
//     co_await page.IsHere();
//     Read(page->body);
template <class Answer> class Arrival {
public:
    operator Callback<const Answer&>() const { return {m_letterbox.get(), &Letterbox::Take}; }

    Wait IsHere() const
    {
        return {Wait::Kind::Condition, 0, [letterbox = m_letterbox] { return letterbox->answer.has_value(); }};
    }
    explicit operator bool() const { return m_letterbox->answer.has_value(); }
    const Answer& operator*() const { return *m_letterbox->answer; }
    const Answer* operator->() const { return &*m_letterbox->answer; }

private:
    // Stays for a late answer when the routine has long been stopped.
    struct Letterbox : Counted {
        void Take(const Answer& taken) { answer = taken; }
        std::optional<Answer> answer;
    };
    Keep<Letterbox> m_letterbox = new Letterbox;
};

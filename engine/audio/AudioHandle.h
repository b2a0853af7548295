#pragma once

// The number of a source or a buffer of OpenAL, or 0: also once the loudspeakers that had it were opened anew.
class AudioHandle {
public:
    AudioHandle(unsigned number = 0)
        : m_number(number)
        , m_opening(s_opening)
    {
    }
    operator unsigned() const { return m_opening == s_opening ? m_number : 0; }

    static void ForgetAll() { ++s_opening; }

private:
    unsigned m_number;
    int m_opening;
    static inline int s_opening = 0;
};

#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Label.h"

#include <boost/describe/enum.hpp>

#include <cstddef>
#include <vector>

// Shows the time that passes, or that is left. At some seconds of a countdown it does something.
class TimerWidget : public Component {
public:
    enum class Format { MINUTES_SECONDS, SECONDS, SECONDS_PLUS_1 }; // "02:05", "125", "126"

    static int ActionTime() { return s_actionTime; } // when it last did something

    void SetDisplay(Label* display) { m_display = display; }
    bool IsRunning() const { return m_running; }
    float GetTime() const { return static_cast<float>(m_timer); }

    void StartTimer(); // counts up from 0
    void StartCountDown(float seconds, Callback<> callback = {});
    void CountDown(float seconds) { StartCountDown(seconds); } // for buttons and clips
    void ResumeTimer() { m_running = true; }
    void PauseTimer() { m_running = false; }
    void Reset() { m_timer = m_countDown ? 0 : m_time; }
    void AddTime(float seconds) { m_timer += seconds; }

    void OnCreated() override;
    void OnFrame() override;

private:
    struct TimeAction {
        int time = 0; // seconds
        Callback<> action;
        BOOST_DESCRIBE_CLASS(TimeAction, (), (time, action), (), ())
    };
    void Begin(float seconds);
    void Show() const;

    static inline int s_actionTime = 0;

    Ref<Label> m_display;
    Format m_displayFormat = Format::MINUTES_SECONDS;
    std::vector<TimeAction> m_timeActions;

    double m_timer = 0;
    bool m_running = false, m_countDown = false;
    float m_time = 0; // from which it counts down
    int m_lastSecond = -1;
    std::size_t m_nextAction = 0; // of this round
    Callback<> m_countDownFinishedCallback;

    BOOST_DESCRIBE_NESTED_ENUM(Format, MINUTES_SECONDS, SECONDS, SECONDS_PLUS_1)
    BOOST_DESCRIBE_CLASS(TimerWidget, (Component), (StartTimer, CountDown, ResumeTimer, PauseTimer, Reset, AddTime), (),
                         (m_display, m_displayFormat, m_timeActions))
};

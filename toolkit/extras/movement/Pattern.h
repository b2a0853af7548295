#pragma once

#include "toolkit/extras/movement/LineRenderer.h"
#include "toolkit/extras/movement/PatternMovement.h"

// Plays the movements of its object one after the other, round and round, or there and back. No time is lost between
// two of them, however slowly frames come.
class Pattern : public Component {
public:
    void PlayPattern(); // the next one
    void StopPattern();

    void OnCreated() override;
    void OnStarted() override;

private:
    void GoOn(float late);
    void PlayNext(int ended);
    void Advance();

    float m_speedMultiplier = 1;
    float m_timeOffset = 0; // seconds that the next one has missed already
    bool m_pingpong = false;
    bool m_playOnStart = true;

    std::vector<Ref<PatternMovement>> m_movements;
    int m_current = -1;
    bool m_backWards = false;

    BOOST_DESCRIBE_CLASS(Pattern, (Component), (PlayPattern, StopPattern), (),
                         (m_speedMultiplier, m_timeOffset, m_pingpong, m_playOnStart))
};

// Shows the straight ways of the movements on its object.
class PatternDrawer : public LineDrawer {
public:
    void OnStarted() override;

private:
    BOOST_DESCRIBE_CLASS(PatternDrawer, (LineDrawer), (), (), ())
};

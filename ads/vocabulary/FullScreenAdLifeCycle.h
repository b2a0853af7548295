#pragma once

// Base of those who load and show one full-screen ad after the other.
class FullScreenAdLifeCycle {
public:
    enum class AdState { NONE, LOADING, LOADED, FAILED_TO_LOAD, SHOWN, FAILED_TO_SHOW, CLOSED };

protected:
    void SetAdState(AdState state) { m_adState = state; }
    // An ad that is under way or waits to be shown is never thrown away.
    bool CanClearAd() const { return m_adState != AdState::LOADING && m_adState != AdState::LOADED; }

private:
    AdState m_adState = AdState::NONE;
};

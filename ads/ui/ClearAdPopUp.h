#pragma once

#include "toolkit/popups/PopUpBase.h"

// Lies beneath every full-screen ad, unseen, and keeps fingers from the game until that has its answer. Where an ad has
// gone without saying so, it comes up after a moment and lets the player back. There is one at the most.
class ClearAdPopUp : public AddressablePopup {
public:
    static void ClosePopUp(); // if there is one
    static bool IsSeen() { return s_thisPopup && s_thisPopup->m_secondsUntilSeen <= 0; }

    void OnCreated() override;
    void OnFrame() override;

protected:
    bool AllowHardBackButtonPress() const override { return m_secondsUntilSeen <= 0; }

private:
    static inline Ref<ClearAdPopUp> s_thisPopup;

    float m_secondsUntilSeen = 2; // after the ad has gone; one that ends well takes less to say so

    BOOST_DESCRIBE_CLASS(ClearAdPopUp, (AddressablePopup), (), (), (m_secondsUntilSeen))
};

// Puts such a pop-up beneath an ad, half a second after that was asked to show.
class ClearAdWatch {
public:
    explicit ClearAdWatch(const char* name) // in the log
        : m_name(name)
    {
    }
    ~ClearAdWatch() { m_routine.Stop(); }

    // The callback comes if the player closes the pop-up before the ad has told its end.
    void Start(Callback<> closed);
    void Stop();
    bool IsRunning() const { return m_routine.IsRunning() || m_popUp; }

private:
    Routine ShowPopUp(Callback<> closed);

    const char* const m_name;
    RoutineHandle m_routine;
    Ref<ClearAdPopUp> m_popUp;
};

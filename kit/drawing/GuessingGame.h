#pragma once

#include "game/vocabulary/GameplayEvents.h"
#include "kit/drawing/DrawingArea.h"
#include "kit/drawing/RobotGuesser.h"
#include "kit/drawing/WordsManager.h"
#include "toolkit/widgets/Presence.h"

// Word after word is drawn until the robot has guessed it.
class GuessingGame : public Component {
public:
    void NextWord()
    {
        InkoraWordsManager::Instance()->RefreshWords();
        Clear();
        m_next->Hide();
        m_clear->Show();
    }
    void Clear()
    {
        m_area->EnableCanvas();
        GameplayEvents::ClearPressed.Raise(); // the robot forgets what it saw
        m_ribbon->GrabNextWords(); // in place of what it took that for
    }

    void OnCreated() override
    {
        GameplayEvents::RobotHasCorrectGuessEvent += {&*m_clear, &Presence::Hide};
        GameplayEvents::CorrectGuess += {&*m_next, &Presence::Show};
    }
    void OnStarted() override { InkoraWordsManager::Instance()->RefreshWords(); } // the last one was another game's

private:
    Ref<DrawingArea> m_area;
    Ref<Ribbon> m_ribbon;
    Ref<Presence> m_clear, m_next; // the buttons

    BOOST_DESCRIBE_CLASS(GuessingGame, (Component), (NextWord, Clear), (), (m_area, m_ribbon, m_clear, m_next))
};

#pragma once

#include "engine/ui/Label.h"
#include "kit/drawing/DrawingEvents.h"
#include "platform/DrawingRecogniser.h"
#include "toolkit/widgets/UIAnimator.h"

#include <memory>
#include <optional>

class DrawingArea;

// Shows the word to draw, and then what the robot takes the drawing for.
class Ribbon : public Component {
public:
    void GrabNextWords();
    bool IsCorrectGuess(const std::string& guess);

    void OnCreated() override { GameplayEvents::RobotSays += {this, &Ribbon::Judge}; }
    void OnStarted() override { GrabNextWords(); }

private:
    void Judge(const std::string& guess);

    Ref<UIAnimator> m_uiAnimator;
    Ref<Label> m_wordText;
    Ref<UIAnimator> m_gotItAnimator;

    std::string m_currentWord;

    BOOST_DESCRIBE_CLASS(Ribbon, (Component), (GrabNextWords), (), (m_uiAnimator, m_wordText, m_gotItAnimator))
};

// A robot that says what a drawing looks like. The longer the player draws, the more of a recogniser's guesses count.
class RobotGuesser : public Component {
public:
    void OnCreated() override;

private:
    void HandleDrawGuess(const std::vector<DrawingGuess>& guesses);
    void Forget();
    void Announce();

    Ref<UIAnimator> m_uiAnimator;
    Ref<Ribbon> m_ribbon;
    Ref<Label> m_guessText;

    std::optional<DrawingGuess> m_lastGuess;

    BOOST_DESCRIBE_CLASS(RobotGuesser, (Component), (), (), (m_uiAnimator, m_ribbon, m_guessText))
};

// Shows every finished stroke to the recogniser, and its guesses to everybody.
class GuessSupplier : public Component {
public:
    void OnCreated() override;

private:
    void Ask();
    void Tell(const std::string& guesses);

    Ref<DrawingArea> m_area;

    std::unique_ptr<DrawingRecogniser> m_recogniser = std::make_unique<DesktopDrawingRecogniser>();

    BOOST_DESCRIBE_CLASS(GuessSupplier, (Component), (), (), (m_area))
};

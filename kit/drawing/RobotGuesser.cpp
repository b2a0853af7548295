/*
 * Takes a drawing from the finished stroke to the robot's verdict. GuessSupplier sends the sheet's
 * text to the recogniser and raises the answer as DrawGuess; RobotGuesser looks for the right word
 * among the guesses that count and shows one of them. Announce then raises RobotSays, on which the
 * Ribbon judges the name and raises CorrectGuess or IncorrectGuess. RobotHasCorrectGuessEvent
 * comes earlier, as soon as the word is found, and freezes the sheet.
 */
#include "kit/drawing/RobotGuesser.h"

#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/fields/ValueType.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "kit/drawing/DrawingArea.h"
#include "kit/drawing/DrawingEvents.h"
#include "kit/drawing/InkoraConfig.h"
#include "kit/drawing/WordsManager.h"
#include "toolkit/Tovalo.h"

#include <boost/algorithm/string/predicate.hpp>

#include <algorithm>
#include <utility>

void Ribbon::GrabNextWords()
{
    DrawingArea::ResetDynamicGuessNumber(); // few guesses count for a new word
    m_currentWord = InkoraWordsManager::Instance()->GetCurrentDrawWord();
    m_wordText->SetText(WordsManager::Instance()->DisplayOf(m_currentWord));
    if (m_gotItAnimator)
        m_gotItAnimator->Play("GotIt-Hidden");
}

// Ignores case and compares with the word itself, not with its displayed form. It also plays the
// animation on a hit, so it is more than a question.
bool Ribbon::IsCorrectGuess(const std::string& guess)
{
    const bool isCorrect = boost::iequals(guess, m_currentWord);
    if (isCorrect && m_gotItAnimator)
        m_gotItAnimator->Play("GotIt-Intro");
    return isCorrect;
}

// Takes the place of the word to draw, until GrabNextWords shows one again.
void Ribbon::Judge(const std::string& guess)
{
    m_wordText->SetText(Tovalo::GetLocalisedText("Drawing.LooksLike", {guess}));
    (boost::iequals(guess, m_currentWord) ? GameplayEvents::CorrectGuess : GameplayEvents::IncorrectGuess).Raise();
}

void RobotGuesser::OnCreated()
{
    GameplayEvents::DrawGuess += {this, &RobotGuesser::HandleDrawGuess};
    GameplayEvents::ClearPressed += {this, &RobotGuesser::Forget};
}

void RobotGuesser::HandleDrawGuess(const std::vector<DrawingGuess>& guesses)
{
    if (guesses.empty())
        return;
    const int counting = BucketInkora::GetDynamicNumResultsToCheck(InkoraConfig::Instance().defaultNumResultsToCheck);
    // With 3 counting and 5 guesses the first 3 are looked at; with 2 guesses, both.
    const auto end = guesses.begin() + std::clamp(counting, 0, static_cast<int>(guesses.size()));
    const auto right =
        std::find_if(guesses.begin(), end, [this](const auto& guess) { return m_ribbon->IsCorrectGuess(guess.name); });
    if (right != end) {
        Riredara::Haptics->TriggerBurst({.amount = 3, .timeBetween = 0.2f, .type = HapticType::MEDIUM});
        GameplayEvents::RobotHasCorrectGuessEvent.Raise();
    }
    // Without a hit the robot names the first guess. The list is not empty, as checked above.
    const DrawingGuess& chosen = right != end ? *right : guesses.front();
    // The same name again is neither shown nor announced a second time.
    if (m_lastGuess && m_lastGuess->name == chosen.name)
        return;
    m_lastGuess = chosen;
    m_guessText->SetText(WordsManager::Instance()->DisplayOf(chosen.name) + "?");
    m_uiAnimator->Play("Predict", {this, &RobotGuesser::Announce});
}

void RobotGuesser::Announce()
{
    if (m_lastGuess) // the sheet may be blank again
        GameplayEvents::RobotSays.Raise(m_lastGuess->name);
}

void RobotGuesser::Forget()
{
    // An Announce that is still to come then finds nothing to say.
    m_lastGuess.reset();
    m_guessText->SetText("");
    m_uiAnimator->Play("Default");
}

void GuessSupplier::OnCreated()
{
    GameplayEvents::FinishedStroke += {this, &GuessSupplier::Ask};
}

void GuessSupplier::Ask()
{
    // The text holds all strokes so far, not just the last one.
    m_recogniser->Guess(m_area->GetStringOutPut(), {this, &GuessSupplier::Tell});
}

void GuessSupplier::Tell(const std::string& guesses)
{
    if (!m_area || !m_area->CanBeGuessed()) // it has gone, or was cleared or recognised meanwhile
        return;
    // An answer that can't be read costs only this guess: the next finished stroke asks again.
    try {
        GameplayEvents::SendDrawGuessEvent(guesses);
    } catch (const ReadError& error) {
        Debugger::Error("a recogniser's answer can't be read: " + std::string(error.what()));
    }
}

#pragma once

#include "engine/content/Resource.h"
#include "engine/content/Template.h"
#include "engine/core/Callback.h"
#include "engine/script/Moves.h"
#include "game/vocabulary/GameTypes.h"

#include <utility>
#include <vector>

// The play of one class: what it puts into the room, and its rules. Its wrapper, a MiniGame, makes it of a template.
class MiniGameController : public Component, public Playable {
public:
    void OfferMoves(Moves&) const override { } // what a child can do in it, besides pressing buttons

    BOOST_DESCRIBE_CLASS(MiniGameController, (Component), (), (), ())
};

// A class as the school day sees it. It says which kinds of class it plays; the MiniGameManager finds it by them, and
// leads it through its life, always in this order:
//
//   SetUp      the class is prepared behind its start screen: room, camera, children, controller
//   Started    the player has pressed play
//   Finished   its controller has said that the last thing is done; the wrapper tells all others, with MiniGameFinished
//   Clean      all that SetUp made goes; it may come without a SetUp, and ends whatever the class still waits for
class MiniGame : public Component {
public:
    virtual void SetUp() { }
    virtual void Started() { }
    virtual void ForceComplete() { } // ends the class now, with what was reached
    virtual void Finished() { }
    virtual void Clean() { }
    virtual int SectionsPerGame() const { return 0; } // of the progress bar; known once it has started
    virtual void AddStartScreen() { }

    const std::vector<MiniGameTypes>& Kinds() const { return m_kinds; } // none: a choice before the classes

protected:
    const Resource<Template>& ControllerTemplate() const { return m_miniGamePrefab; }

private:
    std::vector<MiniGameTypes> m_kinds;
    Resource<Template> m_miniGamePrefab;

    BOOST_DESCRIBE_CLASS(MiniGame, (Component), (), (), (m_kinds, m_miniGamePrefab))
};

// The punishment at the end of a day comes before the results of the class that it interrupts.
class MiniGameBeforeResults : public MiniGame {
public:
    void ShowResultsAfterwards(Callback<> results) { m_resultsScreenCallbackForPreviousMiniGame = std::move(results); }

protected:
    void ShowResults() { std::exchange(m_resultsScreenCallbackForPreviousMiniGame, {})(); }

private:
    Callback<> m_resultsScreenCallbackForPreviousMiniGame;

    BOOST_DESCRIBE_CLASS(MiniGameBeforeResults, (MiniGame), (), (), ())
};

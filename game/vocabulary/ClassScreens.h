#pragma once

#include "game/vocabulary/GameTypes.h"
#include "toolkit/screens/Screen.h"

#include <optional>

// What the school day asks of the screens around a class. The screens themselves stand above the classes, and derive
// from these.

// LevelCompleteScreen::ScreenType: the results that have a summary and a place for an ad of their own.
enum class ScreenType { MARKING, ASK_THE_CLASS, CHEATING, HALL_MONITOR, BODY_SCAN, PUNISHMENT };
BOOST_DESCRIBE_ENUM(ScreenType, MARKING, ASK_THE_CLASS, CHEATING, HALL_MONITOR, BODY_SCAN, PUNISHMENT)

// For the publisher: which video the player watched for help, and what became of the children in the hall.
enum class RVMiniGameType { SPRAY, TASER, SPRAY_AND_TASER, NOT_USED, Null };
enum class HallMonitorResult { PRINCIPAL_CORRECT, PRINCIPAL_INCORRECT, LET_GO_CORRECT, LET_GO_INCORRECT, SPRAY, Null };
enum class HallMonitorBullyResult { TASER, LET_GO, SPRAY, Null };

// How a class went.
struct ClassResult {
    int totalAnswers = 0;
    int papersCorrectlyMarked = 0; // or whatever else went right
    int totalStudents = 0; // or whatever else could
    std::optional<ScreenType> screenType; // none: a plain summary, and no ad
    RVMiniGameType rvUsed = RVMiniGameType::Null;
    HallMonitorResult hallMonitorStudent1Result = HallMonitorResult::Null;
    HallMonitorResult hallMonitorStudent2Result = HallMonitorResult::Null;
    HallMonitorBullyResult hallMonitorBullyResult = HallMonitorBullyResult::Null;

    float ShareRight() const // 0 to 1
    {
        if (screenType == ScreenType::CHEATING)
            return 1;
        return totalStudents > 0 ? static_cast<float>(papersCorrectlyMarked) / static_cast<float>(totalStudents) : 0;
    }
};

// Before a class: its name, and the button that begins it.
class StartScreenBase : public Screen {
public:
    virtual void OverrideTitleText(MiniGameTypes miniGame) = 0;

private:
    BOOST_DESCRIBE_CLASS(StartScreenBase, (Screen), (), (), ())
};

class HomeScreenBase : public Screen {
public:
    // Whether its play button leads to the choice of a lesson, or straight into the class that is set up.
    virtual void Config(bool loadLevelSelect) = 0;

private:
    BOOST_DESCRIBE_CLASS(HomeScreenBase, (Screen), (), (), ())
};

// LevelCompleteScreen: what a class has earned.
class ResultScreenBase : public Screen {
public:
    virtual void Config(const ClassResult& result) = 0;
    // Called when the player has seen it all, before the next class.
    void SetupOnComplete(Callback<> onComplete) { m_completeCallback = std::move(onComplete); }

protected:
    void Complete() { std::exchange(m_completeCallback, {})(); }

private:
    Callback<> m_completeCallback;

    BOOST_DESCRIBE_CLASS(ResultScreenBase, (Screen), (), (), ())
};

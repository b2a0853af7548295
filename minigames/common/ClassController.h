#pragma once

#include "game/day/MiniGame.h"
#include "game/stage/CameraManager.h"
#include "game/vocabulary/ClassScreens.h"

// The play of one class, from the press on play to its end. What it tells the player to do stands in routines that read
// from top to bottom, and wait for time, for clips, and for whatever a Reply can hear:
//
//     void CheatingMiniGameController::StartMiniGame()
//     {
//         StartRoutine(Supervise());
//     }
//
//     Routine CheatingMiniGameController::Supervise()
//     {
//         while (m_caught < Sections()) {
//             co_await Seconds(Random::Between(m_minDelay, m_maxDelay));
//             co_await LetCheat(Random::Of(m_honest));
//         }
//         Finish();
//     }
//
// It derives from one of the two below: a lesson leads to its results and is paid, a micro game is over with a curtain.
// With its end, however it comes, its routines end too, and the tweens that call it; what is on its way to a place
// still arrives there. With the next class it is gone, and hears no event any more. So nobody unsubscribes, and nobody
// asks whether the class is still there. An error in it is told in the log and ends it, with what was reached, and the
// day goes on.
class ClassController : public MiniGameController {
public:
    virtual void SetUp() { } // behind the start screen: whom and what it needs of the room, beside its own template
    virtual void StartMiniGame() = 0;
    virtual int Sections() const { return 1; } // of the progress bar
    virtual bool MayEndWithoutProgress() const { return false; } // if nobody gives the player a reason for any
    virtual void CleanUp() { } // gives back what it has borrowed; it may never have started
    virtual bool CanBeForcedToEnd() const { return true; } // else it goes on until all is done

    void Begin(); // the player has pressed play
    void Finish(); // the first time counts
    bool IsRunning() const { return m_hasBegun && !m_hasFinished; }
    bool HasFinished() const { return m_hasFinished; }

    static void LeaveBehindCurtain(); // for the next class, without a word about this one

    void OnFailed() override;

protected:
    virtual void PackUp() { } // the last thing is done: displays go, children run
    virtual Routine End() = 0;

    // Offers a film for a reward, and waits until it was watched, left or refused.
    Routine WatchFilm(const char* place);
    bool HasWatched() const { return m_hasWatched; } // the last one, to its end

private:
    Routine Leave();

    bool m_hasBegun = false;
    bool m_hasFailed = false;
    bool m_hasFinished = false;
    bool m_hasWatched = false;

    BOOST_DESCRIBE_CLASS(ClassController, (MiniGameController), (), (), ())
};

// A class with results and a wage.
class LessonController : public ClassController {
protected:
    // The way from the last thing done to the results.
    struct Ending {
        float secondsToReact = 0; // of those who took part
        float seconds = 2; // of the camera
        CameraManager::GameplayCameras camera = CameraManager::GameplayCameras::LevelComplete;
        bool isOverBefore = false; // the class tells that it is over before the camera leaves, not after
    };
    LessonController() = default;
    explicit LessonController(const Ending& ending)
        : m_ending(ending)
    {
    }

    virtual ClassResult Result() const = 0;
    virtual void CompletedFTUE() { } // the next class of this kind goes without the tutorial
    virtual void LetTeacherReact();

private:
    Routine End() override;

    Ending m_ending;

    BOOST_DESCRIBE_CLASS(LessonController, (ClassController), (), (), ())
};

// A short one between the lessons. Nobody is paid for it.
class MicroGameController : public ClassController {
protected:
    struct Ending {
        const char* ad = ""; // the place of the one that may come behind the curtain; empty: none
        float secondsToReact = 0; // before "Well done!"
        float secondsToCheer = 1.5f;
        bool isStageOverBeforeAd = false; // as the publisher is told
    };
    explicit MicroGameController(const Ending& ending)
        : m_ending(ending)
    {
    }

    RVMiniGameType m_filmUsed = RVMiniGameType::NOT_USED; // for help

private:
    Routine End() override;
    void GoOnBehindCurtain();

    Ending m_ending;

    BOOST_DESCRIBE_CLASS(MicroGameController, (ClassController), (), (), ())
};

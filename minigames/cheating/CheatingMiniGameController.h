#pragma once

#include "minigames/common/SeatedClassController.h"
#include "toolkit/touch/FingerAim.h"
#include "toolkit/touch/HapticTick.h"

// An exam. From time to time one child leans over to its neighbour, and the player, who looks around by dragging, has
// it when he has looked at it long enough. One that he misses gets away with it, and may try again. Whoever is honest
// sits up when he is looked at.
class CheatingMiniGameController : public SeatedClassController {
public:
    void SetUp() override;
    void StartMiniGame() override;
    int Sections() const override { return AMOUNT_OF_CHEATERS_FOUND_TO_COMPLETE_GAME; }
    void CleanUp() override;

    void OnFrame() override;
    void OfferMoves(Moves& moves) const override;

private:
    static constexpr int AMOUNT_OF_CHEATERS_FOUND_TO_COMPLETE_GAME = 3;
    static constexpr std::size_t SeatsInColumn = 3; // from the board to the teacher

    void PackUp() override;
    ClassResult Result() const override;

    Routine Supervise();
    Routine LetCheat(Ref<Student> student);
    bool LeansLeft(const Student* student) const;
    void PointAt(Student& student, bool left);
    void LookAround();
    void CheckFocus();
    void SetFocused(bool focused);
    void NoticeWatched(Student* student);

    float m_minShowCheaterDelay = 2, m_maxShowCheaterDelay = 6; // seconds
    float m_unfocusSpeedMultiplier = 2; // looking away counts more than looking
    float m_focusTimer = 2; // seconds that it takes to be sure
    Ref<SceneObject> m_middle; // of the class; whoever looks at a wall is led back there
    Resource<Template> m_crib; // what falls out when one is caught

    Students m_activeStudents; // not caught yet
    Ref<Student> m_currentlyCheatingStudent;
    Ref<Student> m_watched; // who is honest, and knows that he is looked at
    int m_amountOfCheatersFound = 0;
    int m_totalCheatersShown = 0;
    float m_currentFocusTimer = 0;
    bool m_isFocused = false;
    bool m_hasSeenFTUEStudentCheating = false;
    bool m_isShowingFTUE = false;
    FingerAim m_aim;
    HapticTick m_haptics;

    BOOST_DESCRIBE_CLASS(CheatingMiniGameController, (SeatedClassController), (), (),
                         (m_minShowCheaterDelay, m_maxShowCheaterDelay, m_unfocusSpeedMultiplier, m_focusTimer,
                          m_middle, m_crib))
};

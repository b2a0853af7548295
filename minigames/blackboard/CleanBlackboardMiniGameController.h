#pragma once

#include "engine/physics/Drops.h"
#include "game/people/Student.h"
#include "minigames/blackboard/BlackboardCleaningArea.h"
#include "minigames/common/ClassController.h"

// The board is full of what the class has drawn on it, and the player wipes it off. The eraser goes where the finger
// does, from where it lies, but three times as far, and with some weight; it turns into its way, and leaves a dark, wet
// stripe. When hardly any chalk is left, the rest goes by itself. Whoever has drawn it stands below, and knows nothing.
class CleanBlackboardMiniGameController : public MicroGameController {
public:
    CleanBlackboardMiniGameController();

    SceneObject* Eraser() const { return m_eraser.Get(); }
    SceneObject* HintPlace() const { return m_hintPlace.Get(); } // where the hint's finger is

    void SetUp() override;
    void StartMiniGame() override;
    void CleanUp() override;

    void OnFrame() override;
    void OfferMoves(Moves& moves) const override;

private:
    void PackUp() override;

    Routine BringEraser();
    void ShowHow();
    void Press();
    void Drag();
    void Lift();
    void Rub(bool isMoving); // seen and heard
    void Hop();
    void PlaceEraser();
    void TurnEraser(const glm::vec2& way);
    glm::vec2 OnScreen(const glm::vec2& placeOnBoard) const; // pixels
    glm::vec2 ShareOfBoard() const { return (m_eraserPos + Reach) / (2 * Reach); } // where the eraser is

    static constexpr float Reach = 5; // from the middle of the board to its sides, for the eraser

    std::vector<Resource<Template>> m_possibleBlackboards; // drawings
    std::vector<Resource<Template>> m_artists; // one of them was it
    Ref<SceneObject> m_artistPlace;
    Ref<SceneObject> m_eraser;
    Ref<SceneObject> m_hintPlace;
    Ref<Drops> m_dust;
    Ref<SceneObject> m_shine;
    float m_boardSize = 1.84f; // metres, to each side

    Ref<GPUDrawer> m_gpuDrawer;
    Ref<Student> m_artist;
    glm::vec2 m_eraserPos{0}, m_eraserTargetPos{0};
    glm::vec2 m_previousScaledMousePos{0};
    glm::vec2 m_lastWay{0};
    float m_timeToHaptics = 0;
    double m_secondsOfHint = 0;
    bool m_gameHasStarted = false;
    bool m_isHeld = false;
    bool m_isRubbing = false;
    bool m_isShowingFTUE = false;

    BOOST_DESCRIBE_CLASS(CleanBlackboardMiniGameController, (MicroGameController), (), (),
                         (m_possibleBlackboards, m_artists, m_artistPlace, m_eraser, m_hintPlace, m_dust, m_shine,
                          m_boardSize))
};

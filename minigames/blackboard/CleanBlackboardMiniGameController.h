#pragma once

#include "engine/drawing/PaintLayer.h"
#include "engine/physics/Drops.h"
#include "game/people/Student.h"
#include "minigames/common/ClassController.h"

// The board is full of what the class has drawn on it, and the player wipes it off. The eraser follows the finger with
// some weight, turns into its way, and leaves a dark, wet stripe. When hardly anything is left, the rest goes by
// itself. Whoever has drawn it stands below, and knows nothing.
class CleanBlackboardMiniGameController : public MicroGameController {
public:
    CleanBlackboardMiniGameController();

    void SetUp() override;
    void StartMiniGame() override;
    void CleanUp() override;

    void OnFrame() override;
    void OfferMoves(Moves& moves) const override;

private:
    void PackUp() override;

    Routine BringEraser();
    void Press();
    void Drag();
    void Lift();
    void Rub(bool isMoving); // seen and heard
    void PlaceEraser();
    void TurnEraser(const glm::vec2& way);
    glm::vec2 ShareOfBoard() const { return (m_eraserPos + Reach) / (2 * Reach); }

    static constexpr float Reach = 5; // from the middle of the board to its sides, for the eraser

    std::vector<Resource<Template>> m_possibleBlackboards; // drawings
    std::vector<Resource<Template>> m_artists; // one of them was it
    Ref<SceneObject> m_artistPlace;
    Ref<SceneObject> m_eraser;
    Ref<Drops> m_dust;
    Ref<SceneObject> m_shine;
    glm::vec2 m_boardSize{1.84f, 0.92f}; // metres
    Colour m_wet{0x235F50};

    Ref<PaintLayer> m_drawing;
    Ref<Student> m_artist;
    Picture m_cleanBoard;
    glm::vec2 m_eraserPos{0}, m_eraserTargetPos{0};
    glm::vec2 m_finger{0}; // as shares of the screen's width
    glm::vec2 m_lastWay{0};
    float m_timeToHaptics = 0;
    bool m_gameHasStarted = false;
    bool m_isHeld = false;
    bool m_isRubbing = false;
    bool m_isShowingFTUE = false;

    BOOST_DESCRIBE_CLASS(CleanBlackboardMiniGameController, (MicroGameController), (), (),
                         (m_possibleBlackboards, m_artists, m_artistPlace, m_eraser, m_dust, m_shine, m_boardSize,
                          m_wet))
};

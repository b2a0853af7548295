#pragma once

#include "minigames/common/ClassController.h"
#include "minigames/pencil/Pencil.h"
#include "toolkit/touch/HapticTick.h"

#include <string_view>

// Pencils are sharpened one after the other: the finger pushes one into the sharpener and holds it there; lifting pulls
// it out. A perfect tip finishes the pencil, and so does grinding it down to nothing.
class PencilMiniGameController : public MicroGameController {
public:
    PencilMiniGameController();

    void SetUp() override;
    void StartMiniGame() override;
    int Sections() const override { return static_cast<int>(m_pencils.size()); }
    void OfferMoves(Moves& moves) const override;

    void OnDestroyed() override { StopSharpener(); }

private:
    void PackUp() override;

    void Tell(std::string_view moment) const; // the log
    Routine SharpenAll();
    Routine SharpenCurrent();
    Routine HoldInSharpener();
    void Grind();
    void StartSharpener();
    void StopSharpener();
    void SendFeedback();
    const Colour& ColourOf(std::size_t pencil) const;
    void Hop(int times, float later);

    std::vector<Ref<Pencil>> m_pencils;
    glm::vec3 m_pencilEndPos{0}; // where one stands of which nothing is left, from where it is lifted
    Ref<UIAnimator> m_sharpenerAnim;
    Ref<SceneObject> m_sharpeningVFX;
    std::vector<Ref<SceneObject>> m_heaps; // of shavings; each pencil adds one
    std::vector<Colour> m_colours{Colour(0xFFC531)}; // each day others of them, in another order

    Ref<Pencil> m_pencil; // the current one
    glm::vec3 m_pencilStartPos{0};
    bool m_sharpenerStarted = false;
    HapticTick m_haptics;

    BOOST_DESCRIBE_CLASS(PencilMiniGameController, (MicroGameController), (), (),
                         (m_pencils, m_pencilEndPos, m_sharpenerAnim, m_sharpeningVFX, m_heaps, m_colours))
};

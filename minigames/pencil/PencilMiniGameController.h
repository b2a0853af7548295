#pragma once

#include "game/MiniGame.h"
#include "minigames/pencil/Pencil.h"

#include <string_view>

// Pencils are sharpened one after the other: the finger pushes one into the sharpener and holds it there; lifting pulls
// it out. A perfect tip finishes the pencil, and so does grinding it down to nothing.
class PencilMiniGameController : public MiniGameController {
public:
    void Started();
    void ForceComplete();
    int AmountOfPencils() const { return static_cast<int>(m_pencils.size()); }
    Pencil* GetCurrentPencil() const { return m_pencils[static_cast<std::size_t>(m_currentPencil)].Get(); }

    void OnFrame() override;
    void OnDestroyed() override;

private:
    void Tell(std::string_view moment) const; // the log
    void LetPlayerSharpen();
    Routine PushIn();
    void Sharpen();
    void StartSharpener();
    void StopSharpening();
    void PullOut();
    void UseUp();
    void CheckPencil();
    void SendFeedback();
    void FinishPencil();
    void NextPencil();
    void End();

    std::vector<Ref<Pencil>> m_pencils;
    glm::vec3 m_pencilEndPos{0}; // where one stands of which nothing is left, from where it is lifted
    Ref<UIAnimator> m_sharpenerAnim;
    Ref<SceneObject> m_sharpeningVFX;
    std::vector<Ref<SceneObject>> m_heaps; // of shavings; each pencil adds one

    glm::vec3 m_pencilStartPos{0};
    int m_currentPencil = 0;
    bool m_hasFinished = false;
    bool m_allowInput = false;
    bool m_isPressed = false; // the finger holds the pencil
    bool m_pencilInSharpener = false;
    bool m_sharpenerStarted = false;
    bool m_ftueShown = false;
    float m_hapticsTimer = 0;
    RoutineHandle m_pushIn;

    BOOST_DESCRIBE_CLASS(PencilMiniGameController, (MiniGameController), (), (),
                         (m_pencils, m_pencilEndPos, m_sharpenerAnim, m_sharpeningVFX, m_heaps))
};

#pragma once

#include "game/vocabulary/GameTypes.h"
#include "toolkit/widgets/UIAnimator.h"

#include <vector>

// A pencil in the sharpener. Its tip runs from blunt to perfect in a second, and begins again; the pencil itself only
// gets shorter.
class Pencil : public Component {
public:
    using TipState = PencilTipState;

    // One frame in the sharpener. What is left of the pencil, 0 to 1.
    float ScaleDown();
    float NormalisedHealth() const { return m_pencilHealth / 100; }
    float GetHealth() const { return m_pencilHealthCycle; }
    TipState GetState() const { return m_tipState; }
    bool CheckHealth() const { return m_pencilHealth <= 0; } // nothing is left of it
    bool CheckState() const { return CheckHealth() || m_tipState == TipState::PERFECT; }
    void ShowBlunt();

    void PickUp(Callback<> callback) { m_anim->PlayAnimation(m_pickUp, std::move(callback)); }
    void Place(Callback<> callback) { m_anim->PlayAnimation(m_place, std::move(callback)); }
    void PullOut(Callback<> callback) { m_anim->PlayAnimation(m_pullout, std::move(callback)); }
    float Sharpen(); // seconds until it is in

    void OnCreated() override { ShowBlunt(); }

private:
    void SetTip(float sharpness);

    std::vector<Ref<SceneObject>> m_tips; // one for each state
    Ref<SceneObject> m_startPos, m_endPos; // of the tip, on the shortest pencil and the longest
    glm::vec3 m_startScale{1, 1, 0}, m_endScale{1}; // of the shaft
    Ref<SceneObject> m_tipContainer;
    Ref<SceneObject> m_shaft;
    Ref<UIAnimator> m_anim;
    std::string m_pickUp, m_place, m_pullout, m_sharpen; // states

    float m_pencilHealth = 100; // percent of its length
    float m_pencilHealthCycle = 100; // 100 is blunt, 0 the end of perfect
    TipState m_tipState = TipState::BLUNT;

    BOOST_DESCRIBE_CLASS(Pencil, (Component), (), (),
                         (m_tips, m_startPos, m_endPos, m_startScale, m_endScale, m_tipContainer, m_shaft, m_anim,
                          m_pickUp, m_place, m_pullout, m_sharpen))
};

#pragma once

#include "engine/animation/Animator.h"
#include "engine/drawing/VirtualCamera.h"

#include <string>
#include <vector>

// Children who keep the teacher company when there is no class. They come running when one of these shots goes live,
// cheer or worry with the teacher over how a class went as long as they are looked at, and are gone when another shot
// needs their place.
//
//     { "type": "Company", "m_shots": [{ "shot": "../Cameras/Home", "mood": "Character_Cheer" }] }
//
// The children are those of its object. What each does first, as its animator tells, is to come.
class Company : public Component {
public:
    void LeanIn(); // there is something to see down there, until they answer the next event

    void OnCreated() override;
    void OnFrame() override;

private:
    struct Shot {
        Ref<VirtualCamera> shot;
        float wait = 0; // seconds before they come, for others to make room
        std::string mood; // the state they are in there
        std::vector<std::string> exits; // how each leaves that the player can follow; else they are gone at once
        BOOST_DESCRIBE_CLASS(Shot, (), (shot, wait, mood, exits), (), ())
    };

    void React(float percentage);
    void Celebrate();
    void Answer(const std::vector<std::string>& states);
    void AnswerOn(Animator& child);
    void Change(const Shot* live);
    bool IsOut(const Animator& child) const; // of the picture, now that its state has ended

    std::vector<Shot> m_shots;
    std::vector<std::string> m_happy, m_worried; // states that answer a class; each child goes on with the next
    std::vector<std::string> m_curious;
    Ref<SceneObject> m_confetti; // may be missing

    const Shot* m_live = nullptr;
    float m_wait = 0;
    const std::vector<std::string>* m_answer = nullptr;
    const std::vector<std::string>* m_exits = nullptr;
    std::size_t m_next = 0;

    BOOST_DESCRIBE_CLASS(Company, (Component), (), (), (m_shots, m_happy, m_worried, m_curious, m_confetti))
};

#pragma once

#include "game/day/MiniGame.h"
#include "game/vocabulary/GameTypes.h"
#include "toolkit/widgets/UIAnimator.h"

// The choice of a teacher, before the very first class.
class CharacterSelectMiniGame : public MiniGame {
public:
    void SetUp() override;
    void Finished() override;
    void Clean() override;

private:
    Resource<Template> m_charSelectPrefab; // both teachers
    Ref<SceneObject> m_parent;
    Ref<SceneObject> m_lighting; // turned towards them
    Ref<SceneObject> m_selection;

    BOOST_DESCRIBE_CLASS(CharacterSelectMiniGame, (MiniGame), (), (), (m_charSelectPrefab, m_parent, m_lighting))
};

// One of the teachers to choose from. It steps forward when it is tapped, and back when the other one is.
class CharacterSelectTeacher : public Component, public Playable {
public:
    void OfferMoves(Moves& moves) const override { moves.Tap(*Owner()); }
    void OnPointerDown(PointerEvent&) override;
    void OnCreated() override;

private:
    void SomebodyIsSelected(TeacherType type, bool active);
    void ChoiceIsConfirmed(TeacherType type, bool active);

    TeacherType m_teacherType = TeacherType::None;
    Ref<UIAnimator> m_anim;
    bool m_selected = false;
    bool m_isOver = false;

    BOOST_DESCRIBE_CLASS(CharacterSelectTeacher, (Component), (), (), (m_teacherType, m_anim))
};

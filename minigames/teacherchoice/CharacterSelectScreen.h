#pragma once

#include "game/vocabulary/GameTypes.h"
#include "toolkit/screens/Screen.h"

// Over the two teachers of whom the player chooses one.
class CharacterSelectScreen : public Screen {
public:
    void OnContinuePressed();

    void OnCreated() override;

private:
    void TakeChoice(TeacherType type, bool active);

    TeacherType m_selected = TeacherType::None;
    Ref<SceneObject> m_continueButton;
    bool m_hasSelected = false;

    BOOST_DESCRIBE_CLASS(CharacterSelectScreen, (Screen), (OnContinuePressed), (), (m_continueButton))
};

#pragma once

#include "engine/content/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/records/GameAssets.h"
#include "toolkit/widgets/UIAnimator.h"

// One class on the way through the day.
class MinigamePip : public Component {
public:
    void ConfigNew(const MiniGameData::MiniGame& data);
    void PlayOn();
    void PlayOff();
    void PlayOffToOn(); // lights up in a moment
    void PlayActive(); // this one is next

private:
    Routine PlayLater(const char* state, double seconds);

    Ref<UIAnimator> m_anim;
    Ref<Image> m_background;
    Ref<Image> m_icon;

    BOOST_DESCRIBE_CLASS(MinigamePip, (Component), (), (), (m_anim, m_background, m_icon))
};

// The day and its classes: which are done, and which comes next.
class LevelPips : public Component {
public:
    void Config(int levelOffset); // so many more classes are done than the progress knows

private:
    Resource<Template> m_pipModel;
    Ref<SceneObject> m_parent;
    Ref<Label> m_day;

    BOOST_DESCRIBE_CLASS(LevelPips, (Component), (), (), (m_pipModel, m_parent, m_day))
};

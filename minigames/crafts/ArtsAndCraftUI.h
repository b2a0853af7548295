#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/RawImage.h"
#include "game/vocabulary/GameTypes.h"
#include "minigames/hud/HudHint.h"
#include "toolkit/widgets/UIAnimator.h"

#include <vector>

// Says in a few words what a grade was worth, and goes.
class CraftModelFeedbackText : public Component {
public:
    void Setup(bool correctGrade);

    void OnStarted() override;

private:
    void Leave();

    Ref<UIAnimator> m_animator;
    Ref<Label> m_displayText;
    std::vector<std::string> m_correctKeys{"UI.ArtsAndCraftFeedbackCorrect_1", "UI.ArtsAndCraftFeedbackCorrect_2",
                                           "UI.ArtsAndCraftFeedbackCorrect_3"};
    std::vector<std::string> m_wrongKeys{"UI.ArtsAndCraftFeedbackWrong_1", "UI.ArtsAndCraftFeedbackWrong_2",
                                         "UI.ArtsAndCraftFeedbackWrong_3"};

    BOOST_DESCRIBE_CLASS(CraftModelFeedbackText, (Component), (), (),
                         (m_animator, m_displayText, m_correctKeys, m_wrongKeys))
};

// What arts and crafts shows on the game screen: how the piece should look, and three grades.
class ArtsAndCraftUI : public Component {
public:
    void OnCreated() override;

    void OnGradeSelected(int buttonIndex); // a CraftGrade

private:
    void Start(Camera* image, CraftGrade grade);
    void OfferGrades();
    void Comment(CraftGrade grade, bool correctGrade);
    void Finish(MiniGameTypes);

    Ref<SceneObject> m_finishedModel;
    Ref<RawImage> m_modelImage;
    Ref<SceneObject> m_answerFeedback; // a glow, of which there are two
    Ref<UIAnimator> m_positiveFeedback, m_negativeFeedback;
    Ref<SceneObject> m_butttons;
    Ref<SceneObject> m_gradeCBtn;
    Ref<HudHint> m_spinModelFTUE;

    CraftGrade m_correctGrade = CraftGrade::COUNT;
    bool m_spinModelFTUEShown = false;
    bool m_awaitsGrade = false;

    BOOST_DESCRIBE_CLASS(ArtsAndCraftUI, (Component), (OnGradeSelected), (),
                         (m_finishedModel, m_modelImage, m_answerFeedback, m_positiveFeedback, m_negativeFeedback,
                          m_butttons, m_gradeCBtn, m_spinModelFTUE))
};

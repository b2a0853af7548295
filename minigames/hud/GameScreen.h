#pragma once

#include "engine/content/Template.h"
#include "minigames/hud/DescriptiveTextWidget.h"
#include "toolkit/screens/Screen.h"
#include "toolkit/widgets/UIAnimator.h"

// While a class is played. Each kind of class has its own group of displays on it, which show themselves when they are
// told to; the screen's part is what all marking has in common.
class GameScreen : public Screen {
public:
    void DisableLevelProgressBar() { m_levelProgressBar->SetActive(false); } // for the punishment

    void OnCreated() override;
    void OnStarted() override;

private:
    void OnPaperMarkStart();
    void OnPaperMarkEnded();
    void OnPaperMarked(bool correctlyMarked);
    Routine HideFeedback();

    Ref<Label> m_weekDay;
    Resource<Template> m_feedbackTemplate;
    Ref<DescriptiveTextWidget> m_descriptiveText;
    Ref<SceneObject> m_levelProgressBar;

    Ref<UIAnimator> m_feedback;
    bool m_showDescriptiveText = false; // the hint was given
    RoutineHandle m_hideFeedbackRoutine;

    BOOST_DESCRIBE_CLASS(GameScreen, (Screen), (), (),
                         (m_weekDay, m_feedbackTemplate, m_descriptiveText, m_levelProgressBar))
};

#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "game/vocabulary/GameTypes.h"
#include "toolkit/screens/Screen.h"
#include "toolkit/widgets/UIAnimator.h"

class Classroom;

// Over the classrooms among which the player chooses today's lesson: what it is about and what it pays.
class LevelSelectScreen : public Screen {
public:
    void LeftButtonPressed();
    void RightButtonPressed();
    void OnSelected(); // the best paid one only after a video

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void ShowRoom(Classroom* room);
    void RoomsMove(bool moving, int current);
    void SelectClassroom(QuestionCategory category);

    Ref<Label> m_title;
    Ref<Label> m_minCost;
    Ref<UIAnimator> m_bestValueObject;
    Ref<CanvasGroup> m_select; // holds the next two
    Ref<SceneObject> m_button, m_adIcon; // the second one for a video
    Ref<SceneObject> m_leftArrow, m_rightArrow;
    Ref<UIAnimator> m_moneyAnim, m_classBGAnim;
    Ref<SceneObject> m_bestOfferVFX;

    QuestionCategory m_selectedCatagory = QuestionCategory::GENERALKNOWLEDGE;
    glm::vec2 m_posDown{0};
    bool m_canSwipe = false; // the finger that is down
    bool m_allowSelectButton = true;
    bool m_videoRewardCatagory = false;
    bool m_awaitsFilm = false;
    bool m_isChosen = false;

    BOOST_DESCRIBE_CLASS(LevelSelectScreen, (Screen), (LeftButtonPressed, RightButtonPressed, OnSelected), (),
                         (m_title, m_minCost, m_bestValueObject, m_select, m_button, m_adIcon, m_leftArrow,
                          m_rightArrow, m_moneyAnim, m_classBGAnim, m_bestOfferVFX))
};

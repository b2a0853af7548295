/*
 * Shows the room in front and turns taps and swipes into requests to move. The buttons only raise
 * events; the rooms answer with LevelSelectClassroomMoving when a slide begins and ends, and with
 * ClassroomMoved when a new one is in front. OnSelected takes that room, after a reward video if
 * it is the best paid, and SelectClassroom ends the choice behind a transition.
 */
#include "minigames/lessonchoice/LevelSelectScreen.h"

#include "ads/vocabulary/AdLocations.h"
#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/input/Input.h"
#include "engine/ui/Pointers.h"
#include "game/analytics/GameAnalytics.h"
#include "game/day/MiniGameManager.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/stage/CameraManager.h"
#include "game/stage/Classroom.h"
#include "game/stage/PopUpTransition.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "minigames/lessonchoice/ClassSelectionMiniGame.h"
#include "minigames/lessonchoice/LessonChoiceEvents.h"
#include "toolkit/MoneyHelper.h"
#include "toolkit/touch/QXInput.h"
#include "toolkit/Tovalo.h"
#include "toolkit/widgets/Presence.h"

#include <cmath>

namespace {

constexpr float SwipeLength = 100; // pixels

void Toggle(SceneObject& part, bool isThere)
{
    isThere ? Presence::Of(part).Show() : Presence::Of(part).Hide();
}

} // namespace

void LevelSelectScreen::OnCreated()
{
    GameplayEvents::ClassroomMoved += {this, &LevelSelectScreen::ShowRoom};
    GameplayEvents::LevelSelectClassroomMoving += {this, &LevelSelectScreen::RoomsMove};
    // The first room has none to its left.
    m_leftArrow->SetActive(false);
}

void LevelSelectScreen::OnStarted()
{
    CameraManager::Instance()->ActivateCamera(CameraManager::GameplayCameras::Main);
    if (Teacher* const teacher = CharacterSelectionManager::Instance()->GetTeacher())
        teacher->WalkOff();
}

// Fills in all that depends on the room. The best paid one shows the video icon in place of the
// plain button, and m_videoRewardCatagory keeps that for OnSelected and for the animations out.
void LevelSelectScreen::ShowRoom(Classroom* room)
{
    m_selectedCatagory = room->GetCatagory();
    m_title->SetText(Tovalo::GetLocalisedText("CatagoryTitle." + NameOf(m_selectedCatagory)));
    m_minCost->SetText(MoneyHelper::Format(room->GetValue().x) + " - " + MoneyHelper::Format(room->GetValue().y));
    m_videoRewardCatagory = room->IsHighestValue();
    m_bestValueObject->Owner()->SetActive(m_videoRewardCatagory);
    Toggle(*m_bestOfferVFX, m_videoRewardCatagory);
    Toggle(*m_adIcon, m_videoRewardCatagory);
    Toggle(*m_button, !m_videoRewardCatagory);
    (m_videoRewardCatagory ? m_adIcon : m_button)->SetSiblingIndex(-1); // grows over the one that goes
    if (m_videoRewardCatagory) {
        Riredara::Audio->PlaySFX(Sounds().dayCompleteShine, {.channel = AudioAccess::CHANNEL_PROJECT_1});
        m_classBGAnim->PlayAnimation("BestOffer-Class-Intro");
        m_bestValueObject->PlayAnimation("BestOffer-Intro");
    }
    m_moneyAnim->PlayAnimation(m_videoRewardCatagory ? "MoneyIn-BestOffer" : "MoneyIn");
}

void LevelSelectScreen::RoomsMove(bool moving, int current)
{
    m_allowSelectButton = !moving;
    m_select->SetBlocksPointer(m_allowSelectButton); // or "Let's go!" would sink in vain
    if (!moving) {
        // Only the end of a slide updates the arrows: with three rooms, index 0 hides the left one
        // and index 2 the right one.
        Toggle(*m_leftArrow, current != 0);
        Toggle(*m_rightArrow, current + 1 < static_cast<int>(ClassSelectionMiniGame::RoomsOnOffer));
        return;
    }
    // The flag still describes the room that leaves, since ShowRoom changes it only after the
    // slide.
    if (m_videoRewardCatagory) {
        m_classBGAnim->PlayAnimation("BestOffer-Class-Outro");
        m_bestValueObject->PlayAnimation("BestOffer-Outro");
    }
    m_moneyAnim->PlayAnimation(m_videoRewardCatagory ? "MoneyOut-BestOffer" : "MoneyOut");
    Toggle(*m_bestOfferVFX, false);
}

void LevelSelectScreen::LeftButtonPressed()
{
    GameplayEvents::LevelSelectLeftPressed.Raise();
}

void LevelSelectScreen::RightButtonPressed()
{
    GameplayEvents::LevelSelectRightPressed.Raise();
}

void LevelSelectScreen::OnFrame()
{
    if (QXInput::GetMouseButtonDown(0)) {
        m_posDown = Input::PointerPosition();
        // Decided at the press and kept for the whole drag, so a finger that began on a button
        // cannot swipe later.
        m_canSwipe = !Pointers::Selected(); // whoever presses a button may slide a little
    }
    const float way = Input::PointerPosition().x - m_posDown.x;
    // A finger held beyond 100 pixels asks again each frame. The rooms ignore this while they
    // slide, so holding on leads to the next room after each arrival.
    if (!m_canSwipe || !QXInput::GetMouseButton(0) || std::abs(way) <= SwipeLength)
        return;
    // Dragging to the right counts as the left button, as if the row were pulled along.
    if (way > 0)
        LeftButtonPressed();
    else
        RightButtonPressed();
}

// Until the video is over the rooms may have moved on, or the player may have been taken home.
void LevelSelectScreen::OnSelected()
{
    if (!m_allowSelectButton || m_isChosen)
        return;
    // Copied now, because m_selectedCatagory changes with the room in front and the callback comes
    // later.
    const QuestionCategory category = m_selectedCatagory;
    if (!m_videoRewardCatagory) {
        SelectClassroom(category);
        return;
    }
    // One video at a time: further presses are dropped until offerAgain clears the flag.
    if (std::exchange(m_awaitsFilm, true))
        return;
    // The callbacks may outlive the screen, so they hold a Ref and do nothing once it is gone.
    const Ref<LevelSelectScreen> self(this);
    const auto choose = [self, category] {
        if (self)
            self->SelectClassroom(category);
    };
    const auto offerAgain = [self] {
        if (self)
            self->m_awaitsFilm = false;
    };
    Tovalo::ShowRewardAd(AdLocations::Reward::BEST_CLASS_ROOM, choose, offerAgain);
}

void LevelSelectScreen::SelectClassroom(QuestionCategory category)
{
    // The first choice is final for this screen; a second call would finish the class twice.
    if (std::exchange(m_isChosen, true))
        return;
    LessonAnalyticsEvents::SendLessonSelectionEnded(category, m_videoRewardCatagory);
    // Captures the category alone and not the screen, which the first step takes away. The choice
    // is recorded before the order of classes is rebuilt, and ClassroomSelected is raised last,
    // when this class is already finished.
    PopUpTransition::Show([category] {
        GameScreenManager::PopScreen();
        DifficultyManager::Instance()->OnCatagorySelected(category);
        MiniGameManager& classes = *MiniGameManager::Instance();
        classes.ReconfigureMiniGameOrder();
        classes.FinishMiniGame();
        classes.MiniGameComplete(false);
        GameplayEvents::ClassroomSelected.Raise(category);
    });
}

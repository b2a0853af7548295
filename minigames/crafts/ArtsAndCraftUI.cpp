/*
 * Shows how the piece should look, takes the player's grade and tells him whether it was right.
 * ArtsAndCraftStarted brings the camera and the correct grade, and CraftRecieved opens the
 * buttons. A press compares the two grades and raises CraftGraded, which this UI also hears
 * itself, to spawn the feedback text.
 */
#include "minigames/crafts/ArtsAndCraftUI.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "game/records/GameAssets.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/crafts/ArtsAndCraftEvents.h"
#include "toolkit/Tovalo.h"

#include <utility>

void CraftModelFeedbackText::Setup(bool correctGrade)
{
    m_displayText->SetText(Tovalo::GetLocalisedText(Random::Of(correctGrade ? m_correctKeys : m_wrongKeys)));
}

void CraftModelFeedbackText::OnStarted()
{
    // The text removes itself: the end of the intro starts the outro, and the end of that destroys
    // the owner.
    m_animator->PlayAnimation("Intro", {this, &CraftModelFeedbackText::Leave});
}

void CraftModelFeedbackText::Leave()
{
    m_animator->PlayAnimation("Outro", {Owner(), &SceneObject::Destroy});
}

void ArtsAndCraftUI::OnCreated()
{
    m_gradeCBtn->SetActive(BucketFTUE::SeenArtsAndCraftsFtue());
    GameplayEvents::ArtsAndCraftStarted += {this, &ArtsAndCraftUI::Start};
    GameplayEvents::CraftRecieved += {this, &ArtsAndCraftUI::OfferGrades};
    GameplayEvents::CraftGraded += {this, &ArtsAndCraftUI::Comment};
    GameplayEvents::MiniGameFinished += {this, &ArtsAndCraftUI::Finish};
}

void ArtsAndCraftUI::Start(Camera* image, CraftGrade grade)
{
    m_modelImage->SetCamera(image);
    m_answerFeedback->SetActive(true);
    if (!m_finishedModel->IsActive())
        Presence::Of(*m_finishedModel).Show();
    m_correctGrade = grade;
}

void ArtsAndCraftUI::OfferGrades()
{
    m_awaitsGrade = true;
    Presence::Of(*m_butttons).Show();
    // The exchange runs only while the tutorial is unseen, and lets the hint appear once, not for
    // each child.
    if (!BucketFTUE::SeenArtsAndCraftsFtue() && !std::exchange(m_spinModelFTUEShown, true))
        m_spinModelFTUE->Show();
}

void ArtsAndCraftUI::OnGradeSelected(int buttonIndex)
{
    // One grade for each piece: further taps do nothing until OfferGrades opens the buttons again.
    if (!std::exchange(m_awaitsGrade, false))
        return;
    // The index set on each button must equal the value of its CraftGrade, as it is cast
    // unchecked.
    const auto grade = static_cast<CraftGrade>(buttonIndex);
    const bool isCorrect = grade == m_correctGrade;
    (isCorrect ? m_positiveFeedback : m_negativeFeedback)->PlayAnimation("Anim-FeedBack");
    Riredara::Audio->PlaySFX(isCorrect ? Sounds().shortPositive : Sounds().shortNegative);
    Presence::Of(*m_butttons).Hide();
    GameplayEvents::CraftGraded.Raise(grade, isCorrect);
}

void ArtsAndCraftUI::Comment(CraftGrade, bool correctGrade)
{
    GameplaySettings::Instance().vipFlavourTextObj->Instantiate<CraftModelFeedbackText>(Owner())->Setup(correctGrade);
    m_spinModelFTUE->Hide();
}

void ArtsAndCraftUI::Finish(MiniGameTypes)
{
    for (const auto& part : {m_finishedModel, m_butttons})
        Presence::Of(*part).Hide();
}

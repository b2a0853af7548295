/*
 * Takes the player's mark for one question, either drawn or, if the settings say so, chosen with
 * two buttons. OnStarted swaps the drawing parts for the buttons, and a pressed button passes its
 * answer to the question above this box. The outline's colour follows m_shownAnswer, except while
 * the box is next.
 */
#include "minigames/questions/AnswerBox.h"

#include "engine/animation/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "game/records/GameDocuments.h"
#include "settings/SettingsDocument.h"

#include <cmath>

namespace {

constexpr float Rest = 0.4f; // of the clip "How", which has shown all until then

void GreyOut(const Ref<Button>& button)
{
    auto& group = *button->Get<CanvasGroup>();
    group.SetInteractable(false);
    group.SetAlpha(0.25f);
}

} // namespace

bool AnswerBox::UsesSelectionButtons()
{
    return SettingsDocument<PostTilbaGameSettings>()->paperQuestionBoxSettings.useSelectionButtons;
}

void AnswerBox::OnStarted()
{
    if (!UsesSelectionButtons())
        return;
    const AnswerButtonsConfig& config = m_answerButtonsConfig;
    m_tickboxOutline->Owner()->SetActive(false);
    m_drawingArea->Owner()->SetActive(false);
    // With the teaching object inactive, SetIsNext and ShowHow still work but leave its clip
    // alone.
    LeaveTeaching();
    config.answerButtonsGroup->SetActive(true);
    config.selectedAnswerGroup->SetActive(false);
    config.tickAnswerButton->OnClicked += {this, &AnswerBox::OnAnswerButtonTickPressed};
    config.crossAnswerButton->OnClicked += {this, &AnswerBox::OnAnswerButtonCrossPressed};
}

void AnswerBox::OnAnswerButtonPressed(Answers answer)
{
    const AnswerButtonsConfig& config = m_answerButtonsConfig;
    config.tickAnswerButton->Owner()->SetActive(false);
    config.crossAnswerButton->Owner()->SetActive(false);
    config.tickAnswer->SetActive(answer == Answers::CORRECT);
    config.crossAnswer->SetActive(answer == Answers::INCORRECT);
    config.selectedAnswerGroup->SetActive(true);
    // The pivot goes to the middle first, so that the mark grows from its centre.
    Rect::Need(*config.selectedAnswerGroup).MovePivot({0.5f, 0.5f});
    config.selectedAnswerGroup->SetScale(0);
    Tween::Scale(config.selectedAnswerGroup.Get(), glm::vec3(1), 0.3f).Ease(Easing::OutBack);
    Owner()->GetInParents<QuestionBase>()->SetQuestionCompleted(answer);
}

void AnswerBox::ShowOnlyTickButton()
{
    GreyOut(m_answerButtonsConfig.crossAnswerButton);
}

void AnswerBox::ShowOnlyCrossButton()
{
    GreyOut(m_answerButtonsConfig.tickAnswerButton);
}

const SceneObject* AnswerBox::PencilPlace() const
{
    return (UsesSelectionButtons() ? m_answerButtonsConfig.pencilPlace : m_pencilPlace).Get();
}

void AnswerBox::SetIsNext(bool isNext)
{
    if (isNext)
        m_tickboxOutline->SetTint(m_nextColour);
    else
        SetQuestionVisuals(m_shownAnswer);
    // Starting at Rest skips the part that shows the marks, so being next alone doesn't play it at
    // once.
    if (m_how->Owner()->IsActive())
        m_how->Play(isNext ? "How" : "Hidden", 0, isNext ? Rest : 0);
}

void AnswerBox::ShowHow()
{
    // A hop that is still running would pull at the same scale.
    Tween::KillAllOf(Owner());
    Owner()->SetScale(1.18f);
    Tween::Scale(Owner(), glm::vec3(1), 0.3f).Ease(Easing::OutBack);
    // Whole rounds of the clip are cut off: 2.3 gives 0.3, which is still showing and isn't
    // restarted, while 2.7 gives 0.7 and starts again.
    const bool isShowing = m_how->IsCurrent("How") && std::fmod(m_how->NormalisedTime(), 1) < Rest;
    if (m_how->Owner()->IsActive() && !isShowing)
        m_how->Play("How");
}

void AnswerBox::SetQuestionVisuals(Answers answer)
{
    m_shownAnswer = answer;
    // In the order of Answers, whose value is the index.
    const Colour colours[] = {m_notSetColour, m_correctColour, m_wrongColour};
    m_tickboxOutline->SetTint(colours[static_cast<int>(answer)]);
}

void AnswerBox::Show(Answers answer)
{
    (answer == Answers::CORRECT ? m_tickTemplate : m_crossTemplate)->Instantiate(Owner());
}

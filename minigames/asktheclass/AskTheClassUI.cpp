/*
 * Shows the question bubble, the two verdict buttons and the feedback, driven by events from the
 * controller. A question fills the bubble, AwaitAnswerReponse brings up the buttons, and a press
 * goes back as AnswerAnswered. The controller's judgement then returns as an event that picks the
 * animation, at whose end the buttons leave. One routine handle, m_thinking, serves both the dots
 * and the delayed hint, so it is stopped before it is used anew. The tutorial's state is kept here
 * separately and has to advance in step with the controller's.
 */
#include "minigames/asktheclass/AskTheClassUI.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "game/day/MiniGameManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/asktheclass/AskTheClassEvents.h"
#include "toolkit/widgets/Presence.h"

#include <cmath>
#include <utility>

namespace {

constexpr float TimeToBegin = 0.4f; // seconds
// Hands start to rise 1.5 seconds after the question, so the hint follows 0.4 seconds later.
constexpr float TimeToRaiseHands = 1.9f; // after a question
// The next question comes 3.4 seconds after the glow, 2 of reaction and 1.4 of calm, which leaves
// the dots about 1.1 seconds.
constexpr float TimeToSeeClass = 2.3f; // after a verdict

// Of a button, away from the middle of the screen: a stamp there leaves its word free.
glm::vec3 OuterCorner(const Button& button)
{
    constexpr float Inside = 28, Above = 28;
    const glm::vec3 middle = button.Owner()->Position();
    // The sign of middle.x picks the side: a button 200 wide at x = -150 gets -150 - (100 - 28) =
    // -222, its twin at 150 gets 222.
    const glm::vec2 half = Rect::Of(button.Owner())->Size() / 2.0f;
    return middle + glm::vec3(std::copysign(half.x - Inside, middle.x), half.y + Above, 0);
}

} // namespace

void AskTheClassUI::OnCreated()
{
    GameplayEvents::PlayerCorrect += {this, &AskTheClassUI::ShowCorrect};
    GameplayEvents::PlayerIncorrect += {this, &AskTheClassUI::ShowIncorrect};
    GameplayEvents::GameStarted += {this, &AskTheClassUI::BeginClass};
    GameplayEvents::QuestionAsked += {this, &AskTheClassUI::AskQuestion};
    GameplayEvents::AwaitAnswerReponse += {this, &AskTheClassUI::AwaitAnswer};
    GameplayEvents::ShowFeedbackGlow += {this, &AskTheClassUI::ShowGlow};
    GameplayEvents::StudentSelected += {this, &AskTheClassUI::SelectStudent};
    GameplayEvents::MiniGameFinished += {this, &AskTheClassUI::Finish};
    m_rightButton->OnClicked += {this, &AskTheClassUI::PressRight};
    m_wrongButton->OnClicked += {this, &AskTheClassUI::PressWrong};
    // Read once on creation, while the controller reads the same record when the game starts. Both
    // agree because it is written only as the class packs up.
    m_isFTUE = !BucketFTUE::SeenAskTheClassFtue();
}

void AskTheClassUI::BeginClass()
{
    const MiniGameManager& day = *MiniGameManager::Instance();
    if (day.CurrentMiniGame() == day.GetMiniGameFromType(MiniGameTypes::ASK_THE_CLASS)) // and no punishment after it
        m_thinking = StartRoutine(ThinkOfQuestion(TimeToBegin));
}

// The teacher is about to ask: dots come and go in the bubble until he does.
Routine AskTheClassUI::ThinkOfQuestion(float wait)
{
    co_await Seconds(wait);
    Presence::Of(*m_questionBubble).Show();
    // Never ends by itself; whoever started it has to stop m_thinking. The size counts bytes, and
    // a dot takes three in UTF-8: 3, 6, 9, then back to 3, so one to three dots are seen.
    for (std::string dots = "•";; dots = dots.size() < 9 ? dots + "•" : "•") {
        m_answerText->SetText(dots);
        co_await Seconds(0.2);
    }
}

void AskTheClassUI::AskQuestion(const std::string& question)
{
    // Without this the dots would soon overwrite the question.
    m_thinking.Stop();
    for (const auto& feedback : {m_answerFeedback, Ref(m_positiveFeedback->Owner()), Ref(m_negativeFeedback->Owner())})
        feedback->SetActive(false);
    m_answerText->SetText(question);
    Presence::Of(*m_questionBubble).Show();
    m_animator->PlayAnimation("AskQuestion");
    // The exchange lets the hint start only while the flag is still false, so later questions come
    // without it.
    if (!std::exchange(m_showDescriptiveText, true))
        m_thinking = StartRoutine(ExplainHands());
    GameplayEvents::ShowInfoButton.Raise(true);
}

// Not before there are any.
Routine AskTheClassUI::ExplainHands()
{
    co_await Seconds(TimeToRaiseHands);
    m_descriptiveTextWidget->SetValue("DescriptiveText.AskTheClass");
}

void AskTheClassUI::SelectStudent(Student*)
{
    // A quick player may tap a child before the hint is due; it would otherwise appear over the
    // answer.
    m_thinking.Stop();
    GameplayEvents::ShowInfoButton.Raise(false);
    m_descriptiveTextWidget->HideText();
}

void AskTheClassUI::AwaitAnswer()
{
    m_awaitsAnswer = true;
    // Outside the tutorial both buttons work. In it just one does: Wrong for the first child, and
    // Right once m_forceRight is set, which matches the answers the controller forces.
    m_rightButton->SetInteractable(!m_isFTUE || m_forceRight);
    m_wrongButton->SetInteractable(!m_isFTUE || !m_forceRight);
    if (m_isFTUE) {
        m_handCanvas->SetAlpha(1);
        m_FTUE->Owner()->SetActive(true);
        m_FTUE->PlayAnimation(m_forceRight ? "FTUE-AskTheClass02-Inro" : "FTUE-AskTheClass01-Intro");
    }
    m_answerFeedback->SetActive(false);
    Presence::Of(*m_buttons).Show();
    m_descriptiveTextWidget->HideText();
    GameplayEvents::ShowInfoButton.Raise(false);
}

void AskTheClassUI::PressRight()
{
    Answer(true, *m_rightButton);
}

void AskTheClassUI::PressWrong()
{
    Answer(false, *m_wrongButton);
}

// Only the first press counts; the other button shows that it is too late.
void AskTheClassUI::Answer(bool answer, const Button& pressed)
{
    if (!std::exchange(m_awaitsAnswer, false))
        return;
    (answer ? m_wrongButton : m_rightButton)->SetInteractable(false);
    // This and the stamp's position are set before the event, since the event leads to ShowReply
    // and to the next child. Once true, the flag stays so.
    m_forceRight |= !answer;
    m_replyFeedback->Owner()->SetPosition(OuterCorner(pressed));
    GameplayEvents::AnswerAnswered.Raise(answer);
}

void AskTheClassUI::ShowCorrect(bool studentCorrectAnswer)
{
    Riredara::Audio->PlayOneShotSFX(Sounds().positiveReaction, 1, AudioAccess::CHANNEL_PROJECT_1);
    // The argument tells whether the child was right, not the player, who is right in both cases.
    // Only a right child accepted moves the tutorial on.
    if (studentCorrectAnswer)
        ShowReply("Feedback-Correct", {this, &AskTheClassUI::SetupNextFTUE});
    else
        ShowReply("Feedback-Good", {this, &AskTheClassUI::TurnButtonsOff});
}

void AskTheClassUI::ShowIncorrect()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().negativeReaction, 1, AudioAccess::CHANNEL_PROJECT_1);
    ShowReply("Feedback-Bad", {this, &AskTheClassUI::TurnButtonsOff});
}

void AskTheClassUI::ShowReply(const char* state, Callback<> onFinished)
{
    m_handCanvas->SetAlpha(0);
    m_replyFeedback->Owner()->SetActive(true);
    m_replyFeedback->PlayAnimation(state, std::move(onFinished));
}

void AskTheClassUI::ShowGlow(bool playerCorrect)
{
    // The parent of the glows goes on first, then exactly one of the two below it.
    m_answerFeedback->SetActive(true);
    Presence::Of(*m_questionBubble).Hide();
    m_positiveFeedback->Owner()->SetActive(playerCorrect);
    m_negativeFeedback->Owner()->SetActive(!playerCorrect);
    (playerCorrect ? m_positiveFeedback : m_negativeFeedback)->PlayAnimation("Anim-FeedBack");
    m_thinking.Stop();
    m_thinking = StartRoutine(ThinkOfQuestion(TimeToSeeClass));
}

void AskTheClassUI::SetupNextFTUE()
{
    // Uses the old m_forceRight, so it must precede the next line. After the child who was made to
    // know, the flag is already true and the tutorial ends here.
    m_isFTUE = m_isFTUE && !m_forceRight;
    m_forceRight = true;
    TurnButtonsOff();
}

void AskTheClassUI::TurnButtonsOff()
{
    m_FTUE->Owner()->SetActive(false);
    m_replyFeedback->Owner()->SetActive(false);
    Presence::Of(*m_buttons).Hide();
    GameplayEvents::ShowInfoButton.Raise(true);
}

void AskTheClassUI::Finish(MiniGameTypes type)
{
    if (type != MiniGameTypes::ASK_THE_CLASS)
        return;
    m_thinking.Stop();
    Presence::Of(*m_questionBubble).Hide();
    // The class can end while a verdict is still awaited. Clearing the flag makes a late press
    // count for nothing.
    if (std::exchange(m_awaitsAnswer, false)) // nobody needs to know any more
        TurnButtonsOff();
}

/*
 * Runs a question from its set-up to the verdict on the player's mark. InitQuestion lets chance
 * decide whether the student is right, then the derived class shows the row. A mark arrives
 * through SetQuestionCompleted, is stored by UpdateQuestion and reported to the paper by index.
 * Marking is judged by comparing m_currentAnswer with m_correctAnswer, the mark that the student's
 * answer deserves.
 */
#include "minigames/questions/QuestionBase.h"

#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "engine/ui/CanvasGroup.h"
#include "game/analytics/GameAnalytics.h"
#include "game/people/PaperBase.h"
#include "game/records/GameAssets.h"
#include "minigames/questions/AnswerBox.h"
#include "toolkit/widgets/UIAnimator.h"

#include <boost/algorithm/string/replace.hpp>

void QuestionBase::InitQuestion(const BaseQuestionData& data, bool isBottomQuestion, int questionIndex,
                                PaperBase* paper)
{
    m_paper = paper;
    m_questionIndex = questionIndex;
    m_analyticQuestion = data.question;
    m_isBottomQuestion = isBottomQuestion;
    if (m_number)
        m_number->SetText(std::to_string(questionIndex + 1));
    // Must come before SetupVisuals, which reads this choice and may replace it.
    SetUseCorrectAnswer(Random::Chance(0.5f));
    SetupVisuals(data);
}

void QuestionBase::SetUseCorrectAnswer(bool use)
{
    // Both fields change together here: one picks the text to show, the other the mark to expect.
    m_useCorrectAnswer = use;
    m_correctAnswer = use ? Answers::CORRECT : Answers::INCORRECT;
}

std::string QuestionBase::WriteAnswer(const BaseQuestionData& data) const
{
    std::string text = data.question;
    // A question without a gap gets one at its end, so the answer always has a place.
    if (text.find('_') == std::string::npos)
        text += "_";
    // Line breaks are put in before the answer, so the answer's own text isn't changed by them.
    // With the plain style, "C_T" and the answer "A" give "CAT".
    boost::replace_all(text, "/n", "\n");
    boost::replace_all(text, "\\n", "\n");
    boost::replace_all(text, "_", boost::replace_all_copy(m_answerStyle, "{0}", ShownAnswer(data)));
    return text;
}

AnswerBox& QuestionBase::GetAnswerBox() const
{
    return *Owner()->GetInChildren<AnswerBox>(true);
}

void QuestionBase::SetQuestionCompleted(Answers answerToSet, float correctMarkRecognitionValue,
                                        float incorrectMarkRecognition)
{
    m_tickAcc = correctMarkRecognitionValue;
    m_crossAcc = incorrectMarkRecognition;
    // Taking a mark back gives no tick in the hand.
    if (answerToSet != Answers::NOT_SET)
        Riredara::Haptics->Trigger(HapticType::LIGHT);
    UpdateQuestion(answerToSet);
}

void QuestionBase::SetQuestionVisuals(Answers answerToSet)
{
    if (auto* const box = Owner()->GetInChildren<AnswerBox>(true))
        box->SetQuestionVisuals(answerToSet);
    if (answerToSet != Answers::NOT_SET)
        Riredara::Haptics->Trigger(HapticType::LIGHT);
}

void QuestionBase::UpdateQuestion(Answers answer)
{
    // Stored before the paper is told, since the paper gets only the index and may ask for the
    // answer.
    m_currentAnswer = answer;
    if (m_paper)
        m_paper->QuestionCompleted(m_questionIndex);
}

bool QuestionBase::CheckCorrectnessOfMarking() const
{
    // After InitQuestion the expected mark is a tick or a cross, so a question left unmarked
    // counts as wrong. Each call also sends the analytics again.
    const bool isRight = m_currentAnswer == m_correctAnswer;
    ProjectAnalyticsHandler::SendQuestionAnswered(m_analyticQuestion, CheckMark(), isRight);
    ProjectAnalyticsHandler::SendAccuracy(m_tickAcc, m_crossAcc);
    return isRight;
}

void QuestionBase::SetBlocksRaycasts(bool block)
{
    Get<CanvasGroup>()->SetBlocksPointer(block);
    GetAnswerBox().SetCanDraw(block);
}

void QuestionBase::DisplayMarking(float wait)
{
    if (m_currentAnswer != m_correctAnswer)
        StartRoutine(AnimateBackground(wait));
}

Routine QuestionBase::AnimateBackground(float wait)
{
    co_await Seconds(wait);
    if (m_wrongImage)
        m_wrongImage->SetActive(true);
    Get<UIAnimator>()->PlayAnimation(m_wrongAnim);
}

void QuestionBase::OnShow()
{
    if (GameplaySettings::Instance().autoAnimate)
        StartRoutine(AutoAnimate());
}

// The paper marks itself, for films of the game.
Routine QuestionBase::AutoAnimate()
{
    // The questions follow each other a second apart: index 0 waits 1 s, index 2 waits 3 s.
    co_await Seconds(m_questionIndex + 1);
    const Answers answer = Random::Chance(0.5f) ? Answers::CORRECT : Answers::INCORRECT;
    GetAnswerBox().Show(answer);
    co_await Seconds(2);
    SetQuestionVisuals(answer);
    SetQuestionCompleted(answer);
}

// Now and then nobody can tell what has been drawn.
void QuestionBase::OfferMoves(Moves& moves) const
{
    static const Moves::Strokes s_tick{{{0.2f, 0.5f}, {0.4f, 0.2f}, {0.85f, 0.85f}}};
    static const Moves::Strokes s_cross{{{0.2f, 0.8f}, {0.8f, 0.2f}}, {{0.8f, 0.8f}, {0.2f, 0.2f}}};
    static const Moves::Strokes s_scribble{
        {{0.2f, 0.3f}, {0.4f, 0.9f}, {0.5f, 0.2f}, {0.7f, 0.8f}, {0.8f, 0.3f}, {0.3f, 0.6f}}};
    // Only an unmarked question offers a move. About one in ten is a scribble; otherwise a player
    // who does right ticks a right answer and crosses a wrong one, and one who doesn't does the
    // reverse.
    if (m_currentAnswer == Answers::NOT_SET)
        moves.Draw(*GetAnswerBox().Owner(),
                   Random::Chance(0.1f)                          ? s_scribble
                       : m_useCorrectAnswer == moves.DoesRight() ? s_tick
                                                                 : s_cross);
}

/*
 * Turns the strokes of one finger on an answer into a tick or a cross and reports it to the
 * question above. A press claims the ink and calls off a pending verdict; the release hands the
 * stroke to m_mark and starts a routine that judges the strokes together. Once a mark is
 * recognised, presses are ignored until Restart.
 */
#include "minigames/marking/CheckMarkRecognizer.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/animation/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Scribble.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "minigames/marking/GuessingManager.h"
#include "minigames/questions/AnswerBox.h"

#include <algorithm>

void CheckMarkRecognizer::OnStarted()
{
    m_uiDrawingImage = Get<Scribble>();
    m_parentQuestionBase = Owner()->GetInParents<QuestionBase>();
    m_recognizerDelay = GameManager::Instance()->GameSetting().MiniGameSettings.markingRecognizerDelay;
    m_uiDrawingImage->SetTint(m_strokeColor);
    m_parentQuestionBase->SetQuestionCompleted(QuestionBase::Answers::NOT_SET);
}

void CheckMarkRecognizer::OnPointerDown(PointerEvent& press)
{
    if (m_isRecognized || m_finger != Nobody)
        return;
    m_finger = press.finger;
    m_isProcessingStroke = true;
    GuessingManager::Instance()->SetCurrentDrawing(this);
    // This stroke may complete the mark, so the verdict on the earlier ones has to wait for its
    // end.
    m_recognition.Stop();
    Riredara::Audio->PlaySFX(Sounds().pencilDrawing, {.looping = true});
}

void CheckMarkRecognizer::OnPointerUp(PointerEvent& release)
{
    if (release.finger != m_finger)
        return;
    StopDrawingSound();
    std::vector<glm::vec2> stroke = release.path;
    // DrawnMark measures in reference units; with the screen's scale left in, its thresholds would
    // shift with the resolution.
    for (glm::vec2& point : stroke)
        point /= Canvas::ScreenScale();
    m_mark.AddStroke(stroke);
    m_recognition = StartRoutine(RecognizeMark());
}

void CheckMarkRecognizer::OnDisabled()
{
    // Without this the looping sound could play on, and m_finger would stay taken and block the
    // next press.
    if (m_finger != Nobody)
        StopDrawingSound();
}

void CheckMarkRecognizer::StopDrawingSound()
{
    m_finger = Nobody;
    Riredara::Audio->StopSFX(Sounds().pencilDrawing);
}

Routine CheckMarkRecognizer::RecognizeMark()
{
    // Two lines that only touch score 0.5 as a cross: below m_clearScore, so they wait for another
    // stroke, but above the 0.15 that a cross needs afterwards.
    if (std::max(m_mark.GetCorrectConfidence(), m_mark.GetIncorrectConfidence()) < m_clearScore)
        co_await Seconds(m_recognizerDelay);
    if (CheckForMarkRecognition())
        co_return;
    m_mark.Rest();
    m_parentQuestionBase->GetAnswerBox().ShowHow();
}

bool CheckMarkRecognizer::CheckForMarkRecognition()
{
    const float cross = m_mark.GetIncorrectConfidence(), tick = m_mark.GetCorrectConfidence();
    // The cross is asked first and needs little, because the same strokes lose their cross score
    // as a tick: a cross of 0.5 leaves them at most 0.5, short of 0.85.
    const bool isCross = cross >= m_incorrectMinRecognitionScore;
    if (!isCross && tick < m_correctMinRecognitionScore)
        return false;
    m_isProcessingStroke = false;
    m_isRecognized = true;
    m_uiDrawingImage->SetCanDraw(false);
    m_uiDrawingImage->SetTint(isCross ? m_incorrectStrokeColor : m_correctStrokeColor);
    Riredara::Audio->PlayOneShotSFX(Sounds().menuPop);
    m_uiDrawingImage->Owner()->SetScale(1.25f);
    Tween::Scale(m_uiDrawingImage->Owner(), glm::vec3(1), 0.25f).Ease(Easing::OutBack);
    m_parentQuestionBase->SetQuestionCompleted(
        isCross ? QuestionBase::Answers::INCORRECT : QuestionBase::Answers::CORRECT, tick, cross);
    return true;
}

void CheckMarkRecognizer::Restart()
{
    // A verdict still waiting would otherwise judge the emptied mark and end in ShowHow.
    m_recognition.Stop();
    m_isProcessingStroke = m_isRecognized = false;
    m_mark.Clear();
    m_uiDrawingImage->Clear();
    m_uiDrawingImage->SetTint(m_strokeColor);
    m_uiDrawingImage->SetCanDraw(true);
    m_parentQuestionBase->SetQuestionCompleted(QuestionBase::Answers::NOT_SET);
}

/*
 * Writes the score and the records to labels, and at the end of a round shows which were beaten.
 * Init runs at the start, at later enablings and when the placement changes. A GAMEOVER widget
 * goes on to EndRound, which closes the round.
 */
#include "kit/progress/ScoreWidget.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"

void ScoreWidget::OnStarted()
{
    if (m_where == TYPE::GAME)
        ScoreManager::ScoreChanged += {this, &ScoreWidget::SetScore};
    ScoreManager::PlacementChanged += {this, &ScoreWidget::Init};
    m_started = true;
    Init();
}

void ScoreWidget::OnEnabled()
{
    // An enabling before OnStarted is passed over, or the round would be closed twice and the
    // second pass would show 0.
    if (m_started)
        Init();
}

void ScoreWidget::Write(const Ref<Label>& label, int value) const
{
    if (label)
        label->SetText(std::to_string(value) + m_suffix);
}

void ScoreWidget::Init()
{
    const ScoreManager& scores = *ScoreManager::Instance();
    SetScore(m_where == TYPE::GAMEOVER ? scores.Score() : 0);
    SetBestScore(scores.BestScore());
    SetSessionScore(scores.BestSessionScore());
    if (m_where == TYPE::GAMEOVER)
        EndRound();
}

void ScoreWidget::EndRound()
{
    ScoreManager& scores = *ScoreManager::Instance();
    // Compared before UpdateScores, which raises the records to this score and sets it to 0.
    const bool isBest = scores.Score() > scores.BestScore(), isSessionBest = scores.Score() > scores.BestSessionScore();
    if (m_bestTag)
        m_bestTag->SetActive(isBest);
    if (m_bestTag && isBest)
        Riredara::Audio->PlaySFX(Sounds().NewRecord);
    if (m_dailyBestTag)
        m_dailyBestTag->SetActive(!isBest && isSessionBest);
    for (const Ref<SceneObject>& object : m_toDisableOnBest)
        object->SetActive(!isBest);
    for (const Ref<SceneObject>& object : m_toDisableOnSessionBest)
        object->SetActive(!isSessionBest);
    scores.UpdateScores();
}

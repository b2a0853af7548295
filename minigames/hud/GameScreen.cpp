/*
 * Joins the events of marking to what all marking shows: the first paper brings a hint that fits
 * the kind of class, the end of a paper hides it, and each mark plays a feedback animation with
 * its sound. The feedback is made once and then reused, with a timer that hides it.
 */
#include "minigames/hud/GameScreen.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/questions/AnswerBox.h"
#include "toolkit/Tovalo.h"

#include <iterator>
#include <utility>

namespace {

constexpr const char* Days[] = {"GameScreen.Monday", "GameScreen.Tuesday", "GameScreen.Wednesday",
                                "GameScreen.Thursday", "GameScreen.Friday"};

// Null for classes in which nothing is marked.
const char* HintFor(MiniGameTypes kind)
{
    // This goes by the order of the enum: a kind placed between these two gets the button hint
    // too.
    if (kind >= MiniGameTypes::MARKING_TEXT && kind <= MiniGameTypes::MARKING_DRAWING
        && AnswerBox::UsesSelectionButtons())
        return "DescriptiveText.MarkByButton";
    switch (kind) {
    case MiniGameTypes::MARKING_TEXT: return "DescriptiveText.MarkText";
    case MiniGameTypes::MARKING_MISSING_TEXT: return "DescriptiveText.MarkSpelling";
    case MiniGameTypes::MARKING_IMAGE_TEXT: return "DescriptiveText.MarkImages";
    case MiniGameTypes::MARKING_DRAWING: return "DescriptiveText.MarkDrawing";
    case MiniGameTypes::MARKING_ARTSANDCRAFT: return "DescriptiveText.MarkCraft";
    default: return nullptr;
    }
}

} // namespace

void GameScreen::OnCreated()
{
    GameplayEvents::PaperMarkStart += {this, &GameScreen::OnPaperMarkStart};
    GameplayEvents::PaperMarkEnded += {this, &GameScreen::OnPaperMarkEnded};
    GameplayEvents::PaperMarked += {this, &GameScreen::OnPaperMarked};
}

void GameScreen::OnStarted()
{
    const auto day = static_cast<std::size_t>(GameLevelManager::Instance()->GetLevelNumber());
    // Levels count from zero and wrap after five: level 7 gives 7 % 5 = 2, Wednesday.
    m_weekDay->SetText(Tovalo::GetLocalisedText(Days[day % std::size(Days)]));
}

void GameScreen::OnPaperMarkStart()
{
    const char* const hint = HintFor(MiniGameManager::Instance()->GetCurrentMiniGame());
    // The flag is set by the first paper even if its class has no hint, so later papers on this
    // screen show none.
    if (!std::exchange(m_showDescriptiveText, true) && hint)
        m_descriptiveText->SetValue(hint);
}

void GameScreen::OnPaperMarkEnded()
{
    m_descriptiveText->HideText();
}

void GameScreen::OnPaperMarked(bool correctlyMarked)
{
    if (!m_feedback)
        m_feedback = m_feedbackTemplate->Instantiate<UIAnimator>(Owner());
    m_feedback->Owner()->SetActive(true);
    m_feedback->PlayAnimation(correctlyMarked ? "Feedback-Perfect" : "Feedback-Bad");
    Riredara::Audio->PlaySFX(correctlyMarked ? Sounds().shortPositive : Sounds().shortNegative);
    // The old timer must go first: with marks 1.5 seconds apart it would hide the second feedback
    // after half a second.
    m_hideFeedbackRoutine.Stop();
    m_hideFeedbackRoutine = StartRoutine(HideFeedback());
}

Routine GameScreen::HideFeedback()
{
    co_await Seconds(2);
    m_feedback->Owner()->SetActive(false);
}

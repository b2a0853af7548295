/*
 * Unlocks the next class as soon as its object is switched on, then plays a clip that reveals it.
 * Pictures and name are set before Show starts, and Show switches the object off when the clip is
 * over.
 */
#include "screens/unlock/MiniGameUnlock.h"

#include "engine/core/Random.h"
#include "engine/scene/Reply.h"
#include "game/day/MiniGameManager.h"
#include "game/records/GameAssets.h"
#include "game/vocabulary/GameplayEvents.h"

void MiniGameUnlock::OnEnabled()
{
    MiniGameManager& classes = *MiniGameManager::Instance();
    std::vector<std::string> locked;
    for (const MiniGameData::MiniGame& each : MiniGameData::Instance().miniGames)
        if (classes.CanBeWon(each.type))
            locked.push_back(each.sprite.Path());
    // With nothing left to win there is no clip, and no event at its end either.
    if (locked.empty()) {
        Owner()->SetActive(false);
        return;
    }
    for (const auto& image : m_images)
        image->SetPicture(Random::Of(locked));
    // Asked once, before UnlockMiniGame, so that picture, name and unlocking agree.
    const MiniGameTypes unlocked = classes.GetNextUnlock().type;
    m_targetImage->SetPicture(MiniGameData::Instance().Of(unlocked).sprite.Path());
    m_gameName->SetText(MiniGameManager::GetMiniGameName(unlocked));
    classes.UnlockMiniGame(unlocked);
    StartRoutine(Show());
}

Routine MiniGameUnlock::Show()
{
    co_await NextFrame();
    m_animator->Owner()->SetActive(true);
    Reply<> isOver;
    m_animator->PlayAnimation("UnlockAnim", isOver);
    co_await isOver;
    GameplayEvents::FinishedForcedMiniGameUnlockFlow.Raise();
    Owner()->SetActive(false);
}

/*
 * Builds the row of pips for a day, one for each class in its order, and shows which classes are
 * done, which has just been finished and which is next.
 */
#include "game/day/LevelPips.h"

#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "toolkit/Tovalo.h"

void MinigamePip::ConfigNew(const MiniGameData::MiniGame& data)
{
    m_background->SetTint(data.segmentColour);
    m_icon->SetPicture(data.sprite.Path());
}

void MinigamePip::PlayOn()
{
    m_anim->PlayAnimation("On");
}

void MinigamePip::PlayOff()
{
    m_anim->PlayAnimation("Off");
}

void MinigamePip::PlayOffToOn()
{
    PlayOff();
    StartRoutine(PlayLater("OffToOn", 1));
}

void MinigamePip::PlayActive()
{
    PlayOff();
    // Starts a second after OffToOn, so the finished class lights up before the next one is
    // marked.
    StartRoutine(PlayLater("Active", 2));
}

Routine MinigamePip::PlayLater(const char* state, double seconds)
{
    co_await RealSeconds(seconds);
    m_anim->PlayAnimation(state);
}

void LevelPips::Config(int levelOffset)
{
    const GameLevelManager& levels = *GameLevelManager::Instance();
    m_day->SetText(Tovalo::GetLocalisedText("GameScreen.Days", {std::to_string(levels.GetLevelNumber() + 1)}));
    // With CurrentClass 1 and an offset of 1, next is 2: pip 0 is on, pip 1 lights up, pip 2
    // becomes active and the rest stay off.
    const int next = levels.CurrentClass() + levelOffset;
    int index = 0;
    for (const MiniGameTypes kind : MiniGameManager::Instance()->GetMiniGamesForDay()) {
        auto* const pip = m_pipModel->Instantiate<MinigamePip>(m_parent.Get());
        pip->ConfigNew(MiniGameData::Instance().Of(kind));
        if (index < next - 1)
            pip->PlayOn();
        else if (index == next - 1)
            pip->PlayOffToOn();
        else if (index == next)
            pip->PlayActive();
        else
            pip->PlayOff();
        ++index;
    }
}

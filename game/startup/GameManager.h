#pragma once

#include "boot/MonoSingleton.h"
#include "engine/ui/Canvas.h"
#include "game/vocabulary/GameScreenManager.h"
#include "game/vocabulary/GameTypes.h"

#include <memory>

struct TilbaGameSettings;

// What the whole game shares: its canvas, how it is tuned, and which screen a class begins with.
class GameManager : public MonoSingleton<GameManager> {
public:
    // As it was tuned when the game's scene was made; later changes reach the next run. All 0 if nobody tunes it.
    const TilbaGameSettings& GameSetting() const { return *m_gameSetting; }
    Canvas* MainCanvas() const { return m_canvas.Get(); }

    // The first time with a toolbar it is the home screen, whatever is asked for.
    Screen* AddStartScreen(GameScreenManager::ScreenID overdriveScreenID);
    void AddStartScreen(MiniGameTypes title); // the one that most classes begin with
    bool StopShowingHomeScreen = false;
    int ToolBarHandler = 0; // the tab last chosen

    static bool IsPointerOverUIElement();

    void OnStarted() override;

private:
    void Init() override;

    Ref<Canvas> m_canvas;
    std::shared_ptr<const TilbaGameSettings> m_gameSetting;

    BOOST_DESCRIBE_CLASS(GameManager, (MonoSingleton<GameManager>), (), (), (m_canvas))
};

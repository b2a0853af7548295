/*
 * Boots the game in simulated mode on the given data folder and turns it until MiniGameManager
 * exists, or for 1000 frames at most, then for one more second. Tests step it on with Turn and
 * Pass. Destruction quits the game and lets it finish before the engine goes.
 */
#pragma once

#include "boot/ActionsDispatcher.h"
#include "engine/content/Scenes.h"
#include "engine/Engine.h"
#include "engine/window/Focus.h"
#include "game/day/MiniGameManager.h"
#include "game/startup/TovaloInitialiser.h"
#include "game/startup/TovaloSDK.h"
#include "kit/AllComponents.h"
#include "savedata/SaveDataManager.h"
#include "tests/TempFolder.h"

#include <optional>

// The game as its player starts it, up to its first screen, with a player who has whatever he is given.
class WholeGame {
public:
    WholeGame(const TempFolder& data, Callback<SaveDataManager&> give)
        : m_give(std::move(give))
    {
        ListAllComponents();
        TovaloSDK::Clear();
        m_engine.emplace(Engine::Options{.title = "", .mode = Engine::Mode::Simulated, .dataFolder = data / ""});
        // Subscribed before the Boot scene loads, so that a load during startup reaches it.
        SaveDataManager::OnLoaded += m_give;
        ActionsDispatcher::Initialize();
        TovaloInitialiser::RegisterBackEnds();
        Scenes::Load("Boot");
        for (int frame = 0; frame < 1000 && !MiniGameManager::Exist(); ++frame)
            m_engine->Turn();
        Pass(1);
    }
    ~WholeGame()
    {
        SaveDataManager::OnLoaded -= m_give;
        Focus::Quit();
        // Quitting takes effect over further turns, so these run until Turn returns false.
        while (m_engine->Turn()) { }
        m_engine.reset();
        TovaloSDK::Clear();
    }
    WholeGame(const WholeGame&) = delete;
    WholeGame& operator=(const WholeGame&) = delete;

    void Turn() { m_engine->Turn(); }
    void Pass(double seconds)
    {
        // The cast rounds down: 0.5 gives 30 turns, anything under 1/60 none.
        for (int frames = static_cast<int>(seconds * 60); frames > 0; --frames)
            Turn();
    }

private:
    Callback<SaveDataManager&> m_give;
    std::optional<Engine> m_engine;
};

#pragma once

#include "boot/ActionsDispatcher.h"
#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "tests/Pass.h"
#include "tests/savedata/SavedGame.h"
#include "toolkit/loading/EventsQueue.h"
#include "toolkit/loading/LoadingManager.h"

#include <optional>

// A program whose start-up has nothing but the steps of a test.
class StartUpSteps : public SavedGame {
protected:
    StartUpSteps()
    {
        Time::Reset(true);
        ActionsDispatcher::Initialize();
        Riredara::Loading.Initialise(m_loading);
        Riredara::Core.Initialise(core);
    }
    ~StartUpSteps() override { Riredara::Clear(); }

    // For each run of the program.
    EventsQueue& NewQueue()
    {
        core.eventsQueue = &m_queue.emplace(std::vector<std::string>());
        return *m_queue;
    }
    // What is subscribed by now.
    void RunSteps()
    {
        wentOn = false;
        m_queue->Subscribe({this, &StartUpSteps::GoOn}, "");
        m_queue->Initialise();
        LoadingManager::OnLoadingStarted.Raise();
        Pass(0.1);
    }

    World world;
    CoreServices core;
    bool wentOn = false; // beyond them

private:
    void GoOn() { wentOn = true; }

    LoadingManager m_loading{nullptr};
    std::optional<EventsQueue> m_queue;
};

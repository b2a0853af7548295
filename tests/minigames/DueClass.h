#pragma once

#include "boot/ActionsDispatcher.h"
#include "engine/content/Scenes.h"
#include "engine/Engine.h"
#include "engine/storage/Files.h"
#include "engine/window/Focus.h"
#include "game/day/MiniGameManager.h"
#include "game/records/GameBuckets.h"
#include "game/startup/TovaloInitialiser.h"
#include "game/startup/TovaloSDK.h"
#include "game/vocabulary/GameplayEvents.h"
#include "savedata/SdkBuckets.h"
#include "screens/AllComponents.h"
#include "tests/Complaints.h"
#include "tests/TempFolder.h"

#include <gmock/gmock.h>

#include <optional>

// The whole game on its first day, in which a class waits behind its start screen.
class DueClass : public testing::Test {
protected:
    // The publisher may have changed settings, in a text as of a DesktopRemoteConfiguration.
    explicit DueClass(int stage, std::string_view remoteSettings = "{}")
        : m_stage(stage)
    {
        Files::Replace(m_data / "remote_config.json", remoteSettings);
        ListAllComponents();
        TovaloSDK::Clear();
        m_engine.emplace(Engine::Options{.title = "", .mode = Engine::Mode::Simulated, .dataFolder = m_data / ""});
        SaveDataManager::OnLoaded += {this, &DueClass::Give};
        GameplayEvents::MiniGameFinished += {this, &DueClass::HearFinished};
        ActionsDispatcher::Initialize();
        TovaloInitialiser::RegisterBackEnds();
        Scenes::Load("Boot");
        for (int frame = 0; frame < 1000 && !MiniGameManager::Exist(); ++frame)
            m_engine->Turn();
        Pass(1);
        complaints.clear();
    }
    ~DueClass() override
    {
        SaveDataManager::OnLoaded -= {this, &DueClass::Give};
        GameplayEvents::MiniGameFinished -= {this, &DueClass::HearFinished};
        Focus::Quit();
        while (m_engine->Turn()) { }
        m_engine.reset();
        TovaloSDK::Clear();
    }

    void Pass(double seconds)
    {
        for (int frames = static_cast<int>(seconds * 60); frames > 0; --frames)
            m_engine->Turn();
    }

    int timesFinished = 0;
    Complaints complaints;

private:
    void Give(SaveDataManager&)
    {
        BucketCore::SetTermsOfUseAccepted(true);
        BucketGameplay::SetSelectedTeacherCharacterGender("female");
        BucketGameCore::SetProgressManagerStageIndex(m_stage);
    }
    void HearFinished(MiniGameTypes) { ++timesFinished; }

    int m_stage;
    TempFolder m_data;
    std::optional<Engine> m_engine;
};

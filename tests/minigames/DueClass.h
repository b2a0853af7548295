#pragma once

#include "engine/storage/Files.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "savedata/SdkBuckets.h"
#include "tests/Complaints.h"
#include "tests/WholeGame.h"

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
        GameplayEvents::MiniGameFinished += {this, &DueClass::HearFinished};
        m_game.emplace(m_data, Callback<SaveDataManager&>(this, &DueClass::Give));
        complaints.clear();
    }
    ~DueClass() override { GameplayEvents::MiniGameFinished -= {this, &DueClass::HearFinished}; }

    void Pass(double seconds) { m_game->Pass(seconds); }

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
    std::optional<WholeGame> m_game;
};

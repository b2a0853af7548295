/*
 * Starts and ends the whole game inside a test, so that several phones can take turns with one
 * cloud. Each phone name gets a data folder of its own under one temporary folder, while the
 * folder "cloud" beside them is shared and outlasts a change of phone. Start builds settings, save
 * manager, progress and cloud server in that order, registers the services with Riredara and only
 * then sets the cloud going; PutAway takes the game apart again. Take is Start with a second of
 * time after it.
 */
#pragma once

#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "boot/QXConfig.h"
#include "boot/QXConnectivityManager.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"
#include "platform/AnswerLater.h"
#include "platform/Network.h"
#include "progress/ProgressManager.h"
#include "savedata/SdkBuckets.h"
#include "social/SocialPlatformServerManager.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <optional>

// Phones with the game, one running at a time, and a games service that the player has an account at.
class Phone : public testing::Test {
protected:
    Phone()
    {
        Time::Reset(true);
        config.m_core.m_applicationVersion = "1.0";
        config.m_build.m_buildNumber = 7;
        config.m_socialPlatforms.m_socialIdDatabase = "Configs/SocialIds";
        QXConfig::Use(&config);
    }
    ~Phone() override
    {
        PutAway();
        Network::SetSimulated(true);
        // The config is a member and dies with this object, so the pointer to it is withdrawn
        // first.
        QXConfig::Use(nullptr);
    }

    // How the service behaves to this phone from now on.
    void LetService(const std::string& mood = "") const
    {
        // The mood lands right behind the closing quote of the folder, so it must be empty or
        // begin with a comma, as in ,"key":1 for one more field. The file goes to the phone in
        // use, so Files::UseFolder has to come first.
        Files::Replace(Files::DataFolder() / "outside_world.json",
                       R"({"gamesService":{"player":")" + player + R"(","folder":")" + (folder / "cloud").string()
                           + "\"" + mood + "}}");
    }

    // Starts the game on one of the player's phones.
    void Take(const char* phone, const std::string& mood = "")
    {
        Start(phone, mood);
        Pass(1);
    }
    void Start(const char* phone, const std::string& mood)
    {
        // The old manager was built on the old store, which emplace destroys below, so the earlier
        // game must be gone by then.
        PutAway();
        Files::UseFolder(folder / phone);
        LetService(mood);
        store.emplace(Files::DataFolder() / "settings.json");
        manager = new SaveDataManager(*store, Application::GetApplicationVersion());
        cloud.emplace(games, savedGames);
        SaveDataManager::Setup setup;
        setup.attribution = true;
        setup.projectBuckets.push_back(std::make_unique<BucketSocialPlatforms>());
        setup.projectBuckets.push_back(std::make_unique<BucketMutationHistory>());
        setup.cloudServers = {&*cloud};
        manager->Initialise(std::move(setup));
        progress.emplace();
        core.connectivity = &connectivity;
        gameCore = {.progress = &*progress};
        Riredara::Core.Initialise(core);
        Riredara::GameCore.Initialise(gameCore);
        Riredara::Analytics.Initialise(*analytics);
        cloud->Initialise();
    }

    void PutAway()
    {
        ForgetAnswers();
        cloud.reset();
        progress.reset();
        manager = nullptr;
        Riredara::Clear();
        games = {};
    }

    // The player leaves the game for a moment.
    void Leave()
    {
        manager->DoOnApplicationPause(true);
        Pass(1);
    }

    Complaints complaints;
    TempFolder folder;
    std::string player = "ada";
    QXConfig config;
    World world;
    DesktopGamesService games;
    DesktopSavedGames savedGames;
    DesktopConnectivityChecker checker;
    QXConnectivityManager connectivity{checker};
    AnalyticsAccess nobody;
    // Start registers whatever this points to, so a test that wants its own sets it before.
    AnalyticsAccess* analytics = &nobody;
    CoreServices core;
    GameCoreServices gameCore;
    std::optional<StoredSettings> store;
    Keep<SaveDataManager> manager;
    std::optional<ProgressManager> progress;
    std::optional<SocialPlatformServerManager> cloud;
};

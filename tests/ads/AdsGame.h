/*
 * Builds a playable game around an ads manager with two scripted providers, so that a test can
 * raise provider events by hand and then read what the providers were asked. Begin puts the
 * settings and prefabs in place, hands the services to the Riredara globals and creates the
 * manager last; FinishLoading then raises the event for the end of loading. End takes the game
 * down again, so one test body can play several games by pairing Begin with End. What analytics
 * has recorded isn't cleared by End and carries over into the next game.
 */
#pragma once

#include "ads/AdsManager.h"
#include "ads/vocabulary/AdEvents.h"
#include "analytics/vocabulary/AnalyticEvent.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "boot/TextManager.h"
#include "economy/LocalBank.h"
#include "engine/content/Template.h"
#include "engine/ui/Canvas.h"
#include "kit/AllComponents.h"
#include "progress/UseStatsManager.h"
#include "tests/ads/TestProvider.h"
#include "tests/settings/PublisherSettings.h"
#include "tests/toolkit/PlayedGame.h"
#include "toolkit/loading/LoadingManager.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/popups/NetworkSettingsManager.h"

#include <optional>

// A game with ads whose providers do what the test says, and with the plainest pop-ups there can be.
class AdsGame : public PlayedGame {
public:
    AdsGame() { ListAllComponents(); }
    // End may run a second time here after a test has called it, which the empty optionals and the
    // empty pointer allow.
    ~AdsGame() override { End(); }

    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup = PlayedGame::Brings();
        setup.ads = true;
        return setup;
    }

    // The settings are those of "ads". Two providers have the names A and B.
    void Begin(const std::string& settings, const std::string& more = "")
    {
        // The outer object is closed here, so more must begin with a comma and hold whole members:
        // "{}" with ", \"x\": 1" gives { "ads": {}, "x": 1 }.
        m_settings.emplace(R"({ "ads": )" + settings + more + " }");
        QXConfig::Ads().m_enabled = true;
        // Has to follow the emplace above, because the prefabs go into the resources of
        // m_settings.
        AddPopUps();
        ui.Initialise();
        SceneObject* const screen = SceneObject::Create("Screen");
        screen->Add<Canvas>();
        ui.SetGameplayCanvas(screen->Get<Canvas>());
        // The pointer leads into the optional, so it is good until End resets that, and each Begin
        // has to set it anew.
        core.useStats = &m_useStats.emplace([] { return std::string("session"); });
        m_useStats->Initialise();
        Riredara::Core.Initialise(core);
        Riredara::GameCore.Initialise(gameCore);
        Riredara::Localisation.Initialise(m_texts.emplace("en"));
        Riredara::Analytics.Initialise(analytics);

        AdsProviderChecker::Providers providers;
        // The loop runs over the addresses of the two members, so that it can fill them and tell
        // by the address which name to give. The manager gets the ownership; a and b only look on
        // and are valid until End.
        for (TestProvider** const provider : {&a, &b}) {
            auto made = std::make_unique<TestProvider>(provider == &a ? "A" : "B");
            *provider = made.get();
            providers.push_back(std::move(made));
        }
        ads = std::make_unique<AdsManager>(std::move(providers));
        Riredara::Ads.Initialise(*ads);
    }
    void End()
    {
        // The manager goes first, while the services and settings it was started with are still
        // there. The providers go with it.
        ads.reset();
        m_useStats.reset();
        Riredara::Clear();
        m_settings.reset();
        world.DestroyScene();
    }
    void AddFile(const std::string& path, std::string_view content, const char* ending = ".json") const
    {
        // Works between Begin and End, since the resources belong to m_settings. A test can
        // replace a prefab of AddPopUps this way.
        m_settings->resources.Add(path, content, ending);
    }
    void FinishLoading() { LoadingManager::OnLoadingCompleted.Raise(); }

    // Gives null if there is none, which is how tests see that a pop-up has gone.
    template <class T> static T* Find() { return World::Get().FindFirst<T>(); }

    CoreUI ui;
    NetworkSettingsManager network;
    CoreServices core{.ui = &ui, .network = &network};
    LocalBank bank{GameplayConfig{.m_gameRewardCurrencyID = "coin"}};
    GameCoreServices gameCore{.bank = &bank};
    std::unique_ptr<AdsManager> ads;
    struct : AnalyticsAccess {
        void AddEvent(const ClosedSchema& event) override { schemas.push_back(event); }
        void LogEventImmediate(const AnalyticEvent& event) override { events.push_back(event); }
        std::vector<ClosedSchema> schemas;
        std::vector<AnalyticEvent> events;
    } analytics;
    TestProvider* a = nullptr;
    TestProvider* b = nullptr;

private:
    void AddPopUps()
    {
        const auto add = [this](const std::string& name, const std::string& content) {
            m_settings->resources.Add("Prefabs/" + name, content);
        };
        add("Core/TovaloCanvas",
            R"({ "children": [ { "name": "CoreCanvas", "components": [ { "type": "Canvas" } ] } ] })");
        m_settings->resources.Add(
            "Configs/Localisation/Localisation_en",
            R"({ "locale": "en", "version": 1, "text": { "AdBreakPopup": { "CollectButton": "Collect", "ContinueButton": "Go on" } } })");
        add("Ads/RewardAdBlocker", R"({ "components": [ { "type": "RewardAdBlocker" } ] })");
        add("Ads/ClearAdsPopup", R"({ "components": [
            { "type": "ClearAdPopUp" }, { "type": "CanvasGroup", "m_alpha": 0 } ] })");
        // The values are names of children in the list below, so both have to change together.
        const std::string parts = R"("m_interstitialRewardCoinDisplayUI": "Coins",
            "m_adBreakPopUpBackgroundImage": "Back", "m_interstitialRewardText": "Sum")";
        // The list is left open on purpose. The banner pop-up closes it as it is, while the
        // full-screen one first appends the buttons, whose text therefore starts with a comma.
        const std::string children = R"("children": [
            { "name": "Coins" }, { "name": "Back", "components": [ { "type": "Image" } ] },
            { "name": "Sum", "components": [ { "type": "Label" } ] },
            { "name": "Other", "components": [ { "type": "Label" } ] })";
        const std::string buttons = R"(,
            { "name": "Video", "components": [ { "type": "Button", "OnClicked": "/:OnRewardAdButtonPressed" } ] },
            { "name": "NoThanks", "components": [ { "type": "Button", "OnClicked": "/:OnNoThanksButtonPressed" } ] },
            { "name": "Collect", "components": [ { "type": "Button", "OnClicked": "/:OnCollectButtonPressed" } ] })";
        add("Ads/AdBreakBannerPopup",
            R"({ "components": [ { "type": "AdBreakBannerPopup", )" + parts + " } ], " + children + " ] }");
        // Three label fields share the child "Other", so it shows whichever was written last;
        // "Sum" has its label to itself.
        add("Ads/AdBreakFullScreenPopup",
            R"({ "components": [ { "type": "AdBreakFullScreenPopup", "m_rewardButton": "Video",
                "m_noThanksButton": "NoThanks", "m_collectButton": "Collect", "m_rvRewardText": "Other",
                "m_noThanksRewardText": "Other", "m_collectButtonText": "Other", )"
                + parts + " } ], " + children + buttons + " ] }");
    }

    // Optional, so that each Begin can build them afresh with other settings.
    std::optional<PublisherSettings> m_settings;
    std::optional<UseStatsManager> m_useStats;
    std::optional<TextManager> m_texts;
};

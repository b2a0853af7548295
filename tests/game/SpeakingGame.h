/*
 * A fixture that hands its core services and texts to Riredara once SavedGame has set up, and
 * takes them back at the end. The private members are declared in the order they need each other:
 * m_device is built from m_phone and m_requests, and m_core from m_device.
 */
#pragma once

#include "boot/CoreRequestsHandler.h"
#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/window/Device.h"
#include "game/records/GameBuckets.h"
#include "savedata/DeviceSettings.h"
#include "tests/savedata/SavedGame.h"

#include <optional>

// A game with texts and questions in the language of the player's device.
class SpeakingGame : public SavedGame {
protected:
    SpeakingGame() { Time::Reset(true); }
    ~SpeakingGame() override
    {
        // The body of a destructor runs before the members are destroyed, so Riredara is emptied
        // while they still live.
        Riredara::Clear();
        Device::Get().language = "en";
    }

    void SetUp() override
    {
        SavedGame::SetUp();
        Riredara::Core.Initialise(m_core);
        Riredara::Localisation.Initialise(m_texts);
    }
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.projectBuckets.push_back(std::make_unique<BucketGameplay>());
        return setup;
    }

private:
    DesktopDeviceServices m_phone;
    Keep<CoreRequestsHandler> m_requests = new CoreRequestsHandler;
    Keep<DeviceSettings> m_device = new DeviceSettings(m_phone, *m_requests);
    CoreServices m_core{.device = m_device.get()};
    TextManager m_texts{"en"};

protected:
    std::optional<World> world{std::in_place};
};

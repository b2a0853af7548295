/*
 * Sets up the publisher's settings for as long as one object lives. The constructor adds the
 * documents, registers the managers and announces the update, and the destructor takes the
 * registrations back before the members are destroyed. Only one can be in use at a time.
 */
#pragma once

#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "settings/GameSettingsEvents.h"
#include "settings/TilbaGameSettingsManager.h"
#include "tests/TestResources.h"

#include <memory>

// The settings of the services around the game, as the publisher has them for one test.
class PublisherSettings {
public:
    explicit PublisherSettings(std::string_view coreSettings, std::string_view appUpdateSettings = "{}")
    {
        QXConfig::Use(&m_config);
        resources.Add("FirebaseConfigs/CoreSettings", coreSettings);
        resources.Add("FirebaseConfigs/AppUpdateSettings", appUpdateSettings);
        // The manager is made here rather than with the other members so that both documents are
        // already there.
        m_manager = std::make_unique<TilbaGameSettingsManager>(m_server);
        Riredara::Firebase.Initialise(m_server);
        Riredara::GameSettings.Initialise(*m_manager);
        GameSettingsEvents::GameSettingsUpdated.Raise();
    }
    ~PublisherSettings()
    {
        Riredara::GameSettings.Clear();
        Riredara::Firebase.Clear();
        QXConfig::Use(nullptr);
    }
    PublisherSettings(const PublisherSettings&) = delete;
    PublisherSettings& operator=(const PublisherSettings&) = delete;

    TestResources resources;

private:
    // The order matters: the later members are constructed from the earlier ones.
    QXConfig m_config;
    DesktopBackEndServices m_services;
    DesktopRemoteConfiguration m_configuration;
    Keep<FirebaseManager> m_firebase = new FirebaseManager(m_services);
    FirebaseServerManager m_server{m_configuration, *m_firebase, false};
    std::unique_ptr<TilbaGameSettingsManager> m_manager;
};

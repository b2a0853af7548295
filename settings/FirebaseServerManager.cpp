/*
 * Sets up the object that fetches remote values, and builds settings documents from two layers:
 * the JSON that comes with the game, then the last known remote value. Get calls Build only for a
 * name that is not cached. A remote update empties the cache, so the next Get builds a new
 * document.
 */
#include "settings/FirebaseServerManager.h"

#include "boot/Debugger.h"
#include "engine/content/Resources.h"
#include "engine/scene/SceneObject.h"
#include "settings/SettingLimits.h"

FirebaseServerManager::FirebaseServerManager(RemoteConfiguration& service, FirebaseManager& firebase,
                                             bool isDevelopment)
    : m_isDevelopment(isDevelopment)
{
    SceneObject* const host = SceneObject::Create("RemoteConfigManager");
    host->SurviveSceneLoads();
    m_remoteConfigManager = host->Add<RemoteConfigManager>();
    m_remoteConfigManager->Initialize(service, firebase, isDevelopment);
    // Before anybody else hears of new values, so that they find new documents.
    RemoteConfigManager::OnRemoteConfigUpdated += {this, &FirebaseServerManager::ForgetDocuments};
}

FirebaseServerManager::~FirebaseServerManager()
{
    RemoteConfigManager::OnRemoteConfigUpdated -= {this, &FirebaseServerManager::ForgetDocuments};
}

bool FirebaseServerManager::Build(const std::string& name, const std::string& subDirectory, const Overwrite& overwrite)
{
    const std::string path = (std::filesystem::path(CONFIGS_RESOURCES_PATH) / subDirectory / name).string();
    // A remote value alone makes no document. Get then returns null and caches nothing, so the
    // next call looks again.
    if (!Resources::Has(path)) {
        Debugger::Error("FirebaseServerManager - Could not find 'Resources/" + path + " scriptable object'!");
        return false;
    }
    // The later layer wins: where the packaged text says 5 and the remote one 8, the 8 is written
    // last.
    for (const std::string& json : {Resources::Read(path).value_or(""), RemoteConfig().GetLastKnown(name)}) {
        // Inside the loop, so that an error in one text doesn't keep the other from being read.
        try {
            std::vector<std::string> unknown; // misspelt, or for a newer version of the game
            if (!json.empty())
                overwrite(SettingLimits::Bend(name, json), unknown);
            for (const std::string& member : unknown)
                Debugger::Warning("FirebaseServerManager - " + name + " has no setting " + member);
        } catch (const ReadError& error) {
            Debugger::Error("Could not update Scriptable object: " + name + " with JSON, because - " + error.text);
        }
    }
    return true;
}

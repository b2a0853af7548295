#pragma once

#include "boot/IServerSystem.h"
#include "engine/fields/Records.h"
#include "settings/RemoteConfigManager.h"

#include <any>
#include <functional>
#include <map>
#include <memory>

// Hands out the settings documents: every number that may change without a new build. A document comes with the game,
// below resources/FirebaseConfigs; over it goes what the publisher has set since, member by member.
//
// Documents never change. After a successful fetch there are new ones; who holds an old one keeps it as it was.
class FirebaseServerManager : public IServerSystem {
public:
    static constexpr const char* CONFIGS_RESOURCES_PATH = "FirebaseConfigs";
    static constexpr const char* AB_GROUP_KEY = "abGroup";
    static constexpr const char* BACKEND_NAME = "RemoteServices";

    FirebaseServerManager(RemoteConfiguration& service, FirebaseManager& firebase, bool isDevelopment);
    ~FirebaseServerManager() override;

    // Null, and an error in the log, if no such document comes with the game. Throws if it is known as another type.
    template <class T> std::shared_ptr<const T> Get(const std::string& name, const std::string& subDirectory = "");

    // The single values that are no documents.
    RemoteConfigManager& RemoteConfig() const { return *m_remoteConfigManager; }

    bool IsMainServer() const override { return true; }
    std::string GetBackendName() const override { return BACKEND_NAME; }
    std::string GetBackendEnvironmentName() const override { return m_isDevelopment ? "DEVELOPMENT" : "PRODUCTION"; }
    std::string GetGameSegmentId() const override { return RemoteConfig().GetString(AB_GROUP_KEY); }

private:
    using Overwrite = std::function<void(std::string_view json, std::vector<std::string>& unknown)>;
    bool Build(const std::string& name, const std::string& subDirectory, const Overwrite& overwrite);
    void ForgetDocuments() { m_cachedObjects.clear(); }

    Keep<RemoteConfigManager> m_remoteConfigManager;
    bool m_isDevelopment;
    std::map<std::string, std::any> m_cachedObjects; // by name alone
};

template <class T>
std::shared_ptr<const T> FirebaseServerManager::Get(const std::string& name, const std::string& subDirectory)
{
    std::any& known = m_cachedObjects[name];
    if (!known.has_value()) {
        const auto document = std::make_shared<T>();
        if (!Build(name, subDirectory,
                   [&](std::string_view json, auto& unknown) { ReadRecordOrThrow(json, *document, &unknown); }))
            return nullptr;
        known = std::shared_ptr<const T>(document);
    }
    return std::any_cast<std::shared_ptr<const T>>(known);
}

#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <map>
#include <optional>
#include <string>

// Values that the publisher changes without a new build: texts by key. Fetched ones wait until they are activated, so
// that they never change under somebody's hands.
class RemoteConfiguration {
public:
    using Values = std::map<std::string, std::string>;
    using Answer = Callback<const std::string&>; // hears the name of what went wrong, or an empty text

    virtual ~RemoteConfiguration() = default;

    // Fresh ones need the network; otherwise those of the last fetch will do.
    virtual void Fetch(bool fresh, Answer answer) = 0;
    virtual void Activate(Answer answer) = 0;
    virtual const Values& Active() const = 0;

    // The publisher has changed something while the game runs, and it waits to be activated; or the name of what keeps
    // the service from listening.
    Event<const std::string&> OnUpdate;
};

// On a desktop the publisher is a file in the player's data folder, "remote_config.json", which can be edited while the
// game runs:
//
//     { "CoreSettings": { "audio": { "enableMusic": false } }, "abGroup": "b" }
class DesktopRemoteConfiguration : public RemoteConfiguration {
public:
    DesktopRemoteConfiguration();
    ~DesktopRemoteConfiguration() override;

    void Fetch(bool fresh, Answer answer) override;
    void Activate(Answer answer) override;
    const Values& Active() const override { return m_active; }

private:
    bool Read();
    void LookForChange();

    Values m_fetched, m_active;
    std::optional<std::int64_t> m_lastWrite; // of the file, when it was read
    std::int64_t m_lastLook = 0;
};

#pragma once

#include "engine/core/Callback.h"

#include <string>

// The games service's place for what players have reached, so that it follows them to another device. Each device has a
// copy of its own, which it may change without a network; if somebody else has changed the saved game meanwhile, who
// opens it next must say which of the two is to stay. Answers come in a later turn.
class SavedGames {
public:
    struct Copy {
        std::string fileName;
        std::string bytes;
    };
    struct Conflict {
        Copy original; // in the cloud
        Copy unmerged; // of this device
        Callback<const Copy&> resolve; // with the one to stay; without that the game doesn't open
    };

    virtual ~SavedGames() = default;

    // The rest needs an open game. A game that nobody has saved is opened empty.
    virtual void Open(const std::string& name, Callback<const Conflict&> conflict, Callback<const bool&> answer) = 0;
    virtual void ReadBinaryData(const std::string& name, Callback<const bool&, const std::string&> answer) = 0;
    virtual void CommitUpdate(const std::string& name, const std::string& bytes, Callback<const bool&> answer) = 0;
    virtual void Delete(const std::string& name) = 0;
};

// On a desktop the cloud is the player's folder: see OutsideWorld for two installations that share one.
class DesktopSavedGames : public SavedGames {
public:
    void Open(const std::string& name, Callback<const Conflict&> conflict, Callback<const bool&> answer) override;
    void ReadBinaryData(const std::string& name, Callback<const bool&, const std::string&> answer) override;
    void CommitUpdate(const std::string& name, const std::string& bytes, Callback<const bool&> answer) override;
    void Delete(const std::string& name) override;
};

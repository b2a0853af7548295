#pragma once

#include "savedata/CloudSaveServerInterface.h"
#include "social/SocialPlatformManager.h"

// Keeps the player's cloud buckets in the saved game of the games service. Each sign-in compares the two, and so does
// an upload that meets a better state: what the player would miss more ends up in both.
//
// People share devices. Whoever signs in where somebody else has played gets his own saved game, or begins anew; what
// the other one had stays on the device until he comes back.
class SocialPlatformServerManager : public CloudSaveServerInterface {
public:
    SocialPlatformServerManager(GamesService& service, SavedGames& savedGames)
        : m_service(service)
        , m_savedGames(savedGames)
    {
    }
    ~SocialPlatformServerManager() override;
    SocialPlatformServerManager(const SocialPlatformServerManager&) = delete;
    SocialPlatformServerManager& operator=(const SocialPlatformServerManager&) = delete;

    void Initialise() override;
    bool HandleCloudSave() const override;
    void SaveOnCloudServer(const Buckets& buckets, bool init, Answer answer) override;
    void LoadFromCloudServer(const Buckets& buckets, Answer answer) override;
    void RegisterInitialisationCallback(Callback<>) override { } // a sign-in restores; there is no other first exchange
    void RegisterRestoreCallback(Callback<> callback) override;

private:
    bool IsAnothers() const; // the progress that this device holds
    static void TakeOver(const Buckets& buckets, const std::string& player);
    static void ChangePlayer(const Buckets& buckets, const std::string& player);
    bool Restore(const Buckets& buckets, const GameSaveData& cloud); // whether the buckets hold something else now

    GamesService& m_service;
    SavedGames& m_savedGames;
    std::optional<SocialPlatformManager> m_socialPlatformManager;
    Callback<> m_restore;
};

#pragma once

#include "savedata/CloudSaveServerInterface.h"
#include "social/SocialPlatformManager.h"

// Keeps the player's cloud buckets in the saved game of the games service. Each sign-in compares the two, and so does
// each upload and each return to the game; SaveDataConflictManager says which state is to be in both.
//
// People share devices. Whoever signs in where nobody had goes on with what is there. Where another one has played he
// gets his own saved game, or begins anew; what the other had stays on the device until he comes back.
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
    static void LetIn(const std::string& player, const Buckets& buckets);
    void Restore(const Buckets& buckets, const GameSaveData& cloud);

    GamesService& m_service;
    SavedGames& m_savedGames;
    std::optional<SocialPlatformManager> m_socialPlatformManager;
    Callback<> m_restore;
};

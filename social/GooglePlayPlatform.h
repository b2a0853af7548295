#pragma once

#include "platform/GamesService.h"

#include <string>
#include <vector>

class GooglePlayAchievements;

// Signs the player in at the games service: without a word at the start, and by asking once the network is back.
class GooglePlayPlatform {
public:
    static constexpr const char* ANALYTICS_USER_ID_KEY = "google_id";

    explicit GooglePlayPlatform(GamesService& service)
        : m_service(service)
    {
    }
    ~GooglePlayPlatform();
    GooglePlayPlatform(const GooglePlayPlatform&) = delete;
    GooglePlayPlatform& operator=(const GooglePlayPlatform&) = delete;

    void Initialise(GooglePlayAchievements& achievements);

    bool IsLoggedIn() const { return m_service.IsAuthenticated(); }
    std::string GetUserID() const { return m_service.GetPlayerId(); } // empty while signed out
    void Login(Callback<bool> callback = {});

private:
    void FinishLogin(const SignInStatus& status);
    void HandleConnectivityChanged(bool isConnected);
    void FinishReconnection(const SignInStatus& status);
    void SendGoogleIdAnalytics();

    GamesService& m_service;
    GooglePlayAchievements* m_achievements = nullptr;
    std::vector<Callback<bool>> m_loginCallbacks; // of all who wait for the attempt in progress
};

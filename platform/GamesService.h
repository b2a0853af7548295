#pragma once

#include "platform/PhoneScreen.h"

#include <boost/describe/enum.hpp>

#include <memory>
#include <string>
#include <vector>

BOOST_DEFINE_ENUM_CLASS(SignInStatus, Success, InternalError, Canceled)

// The phone's service for players: their account, and the achievements that they show each other. Answers come in a
// later turn.
class GamesService {
public:
    struct Achievement {
        std::string id; // the service's own
        bool isCompleted = false;
        double percentCompleted = 0;
    };

    virtual ~GamesService() = default;

    virtual bool IsAuthenticated() const = 0;
    virtual std::string GetPlayerId() const = 0;
    virtual void Authenticate(Callback<const SignInStatus&> answer) = 0; // without a word to the player
    virtual void ManuallyAuthenticate(Callback<const SignInStatus&> answer) = 0; // asks the player

    virtual void ReportProgress(const std::string& id, double percent, Callback<const bool&> answer) = 0;
    virtual void IncrementAchievement(const std::string& id, int steps, Callback<const bool&> answer) = 0;
    virtual void LoadAchievements(Callback<const std::vector<Achievement>&> answer) = 0;
    virtual void ShowAchievementsUI() = 0;
};

// On a desktop the service is the folder of a player, and everybody is signed in who has a network. See OutsideWorld
// for who that is, and for two installations that share one.
class DesktopGamesService : public GamesService {
public:
    bool IsAuthenticated() const override { return *m_isAuthenticated; }
    std::string GetPlayerId() const override;
    void Authenticate(Callback<const SignInStatus&> answer) override;
    void ManuallyAuthenticate(Callback<const SignInStatus&> answer) override { Authenticate(answer); }
    void ReportProgress(const std::string& id, double percent, Callback<const bool&> answer) override;
    void IncrementAchievement(const std::string& id, int steps, Callback<const bool&> answer) override;
    void LoadAchievements(Callback<const std::vector<Achievement>&> answer) override;
    void ShowAchievementsUI() override;

private:
    void CloseScreen() { PhoneScreen::Close(*m_screen); }

    Ref<SceneObject> m_screen; // of the achievements
    std::shared_ptr<bool> m_isAuthenticated = std::make_shared<bool>(false); // an answer may come after the run is over
};

#pragma once

#include "engine/scene/Component.h"

#include <string>

// Turns what the player does in class into achievements of the games service. One that was unlocked before may be
// unlocked again.
class LectovaAchievementManager : public Component {
public:
    void OnCreated() override;

private:
    void CountPaper(bool correctlyMarked);
    void CountDrawing();
    void TakeConfiscation();
    void TakeSentToPrincipal();
    void TakeBullyStopped();
    static void UnlockAchievement(const std::string& achievementName, const std::string& logMessage);

    BOOST_DESCRIBE_CLASS(LectovaAchievementManager, (Component), (), (), ())
};

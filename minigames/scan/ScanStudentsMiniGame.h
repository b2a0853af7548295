#pragma once

#include "minigames/common/ClassMiniGame.h"

class Camera;

class ScanStudentsMiniGame : public ClassMiniGame {
public:
    // Null while a scene is made that has none.
    static ScanStudentsMiniGame* Instance();

    // One film is enough for as long as the game runs.
    bool HasUnlockedSpray() const { return m_hasUnlockedSpray; }
    void UnlockSpray() { m_hasUnlockedSpray = true; }

    Camera* XRay() const; // while there is a class

    void Finished() override;

private:
    bool m_hasUnlockedSpray = false;

    BOOST_DESCRIBE_CLASS(ScanStudentsMiniGame, (ClassMiniGame), (), (), ())
};

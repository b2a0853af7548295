#pragma once

#include "engine/scene/Component.h"

// Takes the player home when the cloud has brought another progress: a game that is under way still shows the old one.
// Waits until there is a game. Stands in the game's scene, and there is one of it.
class ReloadMainSceneOnCloudDataLoaded : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void QueueReload();
    static void TriggerReload();

    static inline Ref<ReloadMainSceneOnCloudDataLoaded> s_instance;

    bool m_hasPendingReload = false;
    double m_nextReadinessLogTime = 0;

    BOOST_DESCRIBE_CLASS(ReloadMainSceneOnCloudDataLoaded, (Component), (), (), ())
};

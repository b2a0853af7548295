#pragma once

#include "boot/AudioAccess.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/scene/SceneObject.h"

// One switch for music and effects together.
class SoundToggleWidget : public Component {
public:
    void OnStarted() override { Refresh(); }

    void OnMusicTooglePressed()
    {
        const bool enabled = !Riredara::Audio->MusicEnabled();
        Riredara::Audio->SetMusicEnabled(enabled);
        Riredara::Audio->SetSFXEnabled(enabled);
        Refresh();
    }

private:
    void Refresh()
    {
        if (!QXConfig::Audio().m_enabled)
            return;
        const bool enabled = Riredara::Audio->MusicEnabled();
        m_on->SetActive(enabled);
        m_off->SetActive(!enabled);
    }

    Ref<SceneObject> m_on, m_off; // seen while there is sound, and while there is none

    BOOST_DESCRIBE_CLASS(SoundToggleWidget, (Component), (OnMusicTooglePressed), (), (m_on, m_off))
};

#pragma once

#include "boot/AudioSoundList.h"
#include "engine/ui/Button.h"
#include "minigames/hud/DescriptiveTextWidget.h"
#include "screens/home/HomeScreen.h"
#include "toolkit/widgets/AnimatorHelper.h"

// Sets up the home screen with or without a toolbar of tabs, as the game is tuned. Each layout has its play button,
// which can be pressed once the screen stands.
class HomeScreenUIHandler : public Component {
public:
    void OnCreated() override;
    void OnStarted() override;
    void OnLateFrame() override;

private:
    struct PlayButton {
        Ref<SceneObject> m_parent; // comes and goes with it
        Ref<Button> m_button;
        Ref<Label> m_text;
        Ref<AnimatorHelper> m_anim; // may be missing
        AudioClipReference m_audio;
        BOOST_DESCRIBE_CLASS(PlayButton, (), (m_parent, m_button, m_text, m_anim, m_audio), (), ())

        void Enable(const std::string& text, const Callback<>& onPressed);
        void Disable(bool force) { ToggleInteractiblity(false, force, {}); }
        // Plays the state first, unless it is forced or there is nobody to play it.
        void ToggleInteractiblity(bool enable, bool force, const std::string& anim);
    };

    void ComeHome();

    PlayButton m_oldPlayButton, m_newPlayButton; // the new one belongs to the toolbar
    Ref<HomeScreen> m_homeScreen;
    Ref<Rect> m_page; // all but the toolbar
    Ref<SceneObject> m_tabToolbar;
    Ref<Rect> m_homeTab; // the toolbar's page that is the home screen
    Ref<DescriptiveTextWidget> m_descriptiveText; // for the old layout; may be missing

    BOOST_DESCRIBE_CLASS(HomeScreenUIHandler, (Component), (), (),
                         (m_oldPlayButton, m_newPlayButton, m_homeScreen, m_page, m_tabToolbar, m_homeTab,
                          m_descriptiveText))
};

#pragma once

#include "game/vocabulary/ClassScreens.h"
#include "minigames/hud/DescriptiveTextWidget.h"
#include "screens/home/OpenCosmeticShopButton.h"

// Before a class: what it is, and the button that begins it.
class StartScreen : public StartScreenBase {
public:
    void OverrideTitleText(MiniGameTypes miniGame) override;
    void StartGame();

    void OnStarted() override;

private:
    Ref<Label> m_title;
    Ref<DescriptiveTextWidget> m_descriptiveText;
    std::vector<Ref<OpenCosmeticShopButton>> m_cosmeticButtons; // until the player goes on after a restart

    BOOST_DESCRIBE_CLASS(StartScreen, (StartScreenBase), (StartGame), (),
                         (m_title, m_descriptiveText, m_cosmeticButtons))
};

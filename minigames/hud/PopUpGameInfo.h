#pragma once

#include "engine/ui/Button.h"
#include "game/records/GameAssets.h"
#include "minigames/hud/InfoContentWidget.h"
#include "toolkit/popups/PopUpBase.h"

#include <vector>

// How a class is played: its pictures slide in one after the other, from both sides in turn. When all are there, a tap
// leads back to the class, which has waited.
class PopUpGameInfo : public PopUpBase {
public:
    // Seconds before the first picture, after each, and then until it can be closed
    void Init(const InfoButtonConfig::InfoData& data, float startDelay, float delay, float buttonDelay);
    void CloseButton();

private:
    Routine Reveal(float startDelay, float delay, float buttonDelay);

    Resource<Template> m_leftWidget, m_rightWidget;
    Ref<Button> m_close;
    Ref<SceneObject> m_tapToContinue;
    Ref<SceneObject> m_contentParent;
    std::vector<Ref<InfoContentWidget>> m_content;

    BOOST_DESCRIBE_CLASS(PopUpGameInfo, (PopUpBase), (CloseButton), (),
                         (m_leftWidget, m_rightWidget, m_close, m_tapToContinue, m_contentParent))
};

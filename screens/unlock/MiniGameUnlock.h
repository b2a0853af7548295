#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "toolkit/widgets/UIAnimator.h"

#include <vector>

// The wheel's plainer sister: switched on, it unlocks the next kind of class for nothing, shows it and goes.
class MiniGameUnlock : public Component {
public:
    void OnEnabled() override;

private:
    Routine Show();

    std::vector<Ref<Image>> m_images; // of any that the player doesn't have
    Ref<Image> m_targetImage;
    Ref<UIAnimator> m_animator;
    Ref<Label> m_gameName;

    BOOST_DESCRIBE_CLASS(MiniGameUnlock, (Component), (), (), (m_images, m_targetImage, m_animator, m_gameName))
};

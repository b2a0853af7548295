#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/cosmetics/CosmeticData.h"

// Puts on the next of the player's cosmetics. It is there once there is a choice.
class CosmeticButton : public Component {
public:
    static constexpr int MIN_NUM_UNLOCKS = 1;

    void OnCosmticButtonPressed();

    void OnEnabled() override;
    void OnStarted() override;

private:
    void UpdateVisuals();

    Ref<Image> m_cosmeticIcon;
    Ref<Label> m_cosmeticLabel; // its name, if it is to be told
    Ref<Label> m_unlockNumDisplay;
    bool m_displayNextItem = true; // not the one that is worn
    const CosmeticData* m_activeCosmeticData = nullptr;

    BOOST_DESCRIBE_CLASS(CosmeticButton, (Component), (OnCosmticButtonPressed), (),
                         (m_cosmeticIcon, m_cosmeticLabel, m_unlockNumDisplay, m_displayNextItem))
};

#pragma once

#include "engine/content/Resource.h"
#include "engine/content/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "kit/progress/InGameRVOfferedAnalyticsButton.h"
#include "toolkit/widgets/AnimatorHelper.h"

#include <cstdint>
#include <string>

// Buys the next level of an upgrade for coins. Who could not afford it for long is offered it for a video.
class UpgradeButton : public Component {
public:
    void OnPressed();
    // It shakes now and then, one button after the other, while it can be afforded. Seconds.
    void SetWaveAnimParams(int index, float waveButtonDelay, float waveDelay);

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;

private:
    enum class CostType { MONEY, VIDEO };
    static constexpr float VFX_PRESS_SPAWN_TIME = 1; // seconds
    static constexpr const char* OFFER_PREFIX = "upgrade_";
    static constexpr int LOOKS = 0, MOVES = 1; // layers of the animator: a press changes no colour

    void TakeMoneyChange(std::int64_t, const std::string&, std::int64_t) { UpdateUI(); }
    void TakeGameStart();
    void TryOfferVideo();
    void OfferVideo();
    void BuyWithCoins();
    void OnVideoSuccess();
    void UpdateUI();
    void UpdateHint(bool isAtCap, bool canAfford);
    bool CanAfford() const;
    void Play(const char* state, Callback<> onFinished = {}, int layer = LOOKS) const;
    void SpawnPressEffect() const;
    Routine ShowPress();
    Routine Shake();

    std::string m_levelFormat = "Upgrades.Level";
    Ref<Label> m_costText, m_nameText, m_levelText, m_valueText;
    std::string m_upgradeType; // the name of the upgrade
    Ref<SceneObject> m_FTUEUpgradeArrow;
    Ref<SceneObject> m_uiBlocker; // over everything else, while there is nothing better to do
    Resource<Template> m_onPressVFX;
    std::string m_currencyDescription = "upgrade", m_currencyID = "coin";

    CostType m_costType = CostType::MONEY;
    Ref<AnimatorHelper> m_animatorHelper;
    Ref<Button> m_button;
    Ref<InGameRVOfferedAnalyticsButton> m_offer;
    bool m_started = false;
    int m_index = -1; // in the wave
    float m_waveButtonDelay = 0, m_waveDelay = 0;
    RoutineHandle m_wave;

    BOOST_DESCRIBE_CLASS(UpgradeButton, (Component), (OnPressed), (),
                         (m_levelFormat, m_costText, m_nameText, m_levelText, m_valueText, m_upgradeType,
                          m_FTUEUpgradeArrow, m_uiBlocker, m_onPressVFX, m_currencyDescription, m_currencyID))
};

// Lets the buttons below it shake in a wave.
class UpgradeButtonGroup : public Component {
public:
    void OnStarted() override;

private:
    float m_waveButtonDelay = 0.3f;
    float m_waveDelay = 2.5f;

    BOOST_DESCRIBE_CLASS(UpgradeButtonGroup, (Component), (), (), (m_waveButtonDelay, m_waveDelay))
};

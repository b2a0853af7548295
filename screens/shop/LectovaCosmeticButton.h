#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/cosmetics/CosmeticData.h"
#include "toolkit/widgets/AnimatorHelper.h"

// One thing in a shop: what it is, and what it takes to have it. A tap takes it, if that is possible, and puts it on.
class LectovaCosmeticButton : public Component {
public:
    enum class ButtonState {
        LOCKED,
        RV_LOCKED, // costs a film
        COST_LOCKED,
        COST_LOCKED_UNAFFORDABLE,
        UNEQUIPPED,
        EQUIPPED
    };

    void AssignDataScriptables(const LectovaCosmeticData& data) { m_cosmeticData = &data; }
    void Config(); // whenever the player has earned or got something
    void OnButtonClicked();

    ButtonState State() const { return m_state; }
    const LectovaCosmeticData& Data() const { return *m_cosmeticData; }

private:
    ButtonState FindState() const;
    void Show(ButtonState state);
    void Buy();
    void TakeReward();
    void UnlockAndEquip();

    Ref<AnimatorHelper> m_animator;
    Ref<Image> m_displayImage;
    Ref<Graphic> m_background, m_backgroundGradient;
    Ref<Label> m_cost;
    Ref<Label> m_missing; // what the player lacks, for one who wants it too early

    ButtonState m_state = ButtonState::RV_LOCKED;
    bool m_isShown = false; // in the state before
    const LectovaCosmeticData* m_cosmeticData = nullptr;
    bool m_isLocked = false;
    bool m_isRewardVideo = false;
    int m_costAmount = 0;

    BOOST_DESCRIBE_CLASS(LectovaCosmeticButton, (Component), (OnButtonClicked), (),
                         (m_animator, m_displayImage, m_background, m_backgroundGradient, m_cost, m_missing))
};

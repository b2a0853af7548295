#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "toolkit/InventoryItemData.h"
#include "toolkit/widgets/UIAnimator.h"

class PopUpProgressReward;

// The present in its wrapping, and the bar below it, which grows by what the day has added. The fuller it is the harder
// the present shakes.
class ProgressRewardItem : public Component {
public:
    void Config(int levelForOverride, PopUpProgressReward& popup);

protected:
    virtual void HandleItemUnlockFlow();
    virtual void HandleItemStillLockedFlow();
    void Complete(bool hasUnlocked); // tells the pop-up

    Ref<UIAnimator> m_uiAnimator; // may be missing

private:
    void UpdateDisplay(float progress);
    Routine IncreasePercentage();
    Routine Rattle();

    Ref<Image> m_displayImage; // may be missing
    Ref<Image> m_fillImageDisplay; // covers as much as is still to come; may be missing
    Ref<Image> m_fillImageBar; // may be missing
    Ref<Label> m_progressDisplayText;
    float m_lerpWait = 0.5f; // seconds before the bar grows
    std::string m_percentageFormat; // a text
    Ref<SceneObject> m_present; // shakes

    Ref<PopUpProgressReward> m_progressRewardPopup;
    const InventoryItemData* m_itemData = nullptr;
    float m_currentProgress = 0; // percent
    int m_levelForOverride = 0;
    RoutineHandle m_rattle;

    BOOST_DESCRIBE_CLASS(ProgressRewardItem, (Component), (), (),
                         (m_uiAnimator, m_displayImage, m_fillImageDisplay, m_fillImageBar, m_progressDisplayText,
                          m_lerpWait, m_percentageFormat, m_present))
};

// In a chest, which the player opens himself.
class ChestRewardItem : public ProgressRewardItem {
public:
    void OnChestButtonPressed();
    void PlayOutro(Callback<> finished);

    void OnCreated() override;

protected:
    void HandleItemUnlockFlow() override;
    void HandleItemStillLockedFlow() override { Complete(false); }

private:
    Routine Open();

    bool m_canUnlock = false;

    BOOST_DESCRIBE_CLASS(ChestRewardItem, (ProgressRewardItem), (OnChestButtonPressed), (), ())
};

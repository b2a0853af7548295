#pragma once

#include "engine/script/Moves.h"
#include "screens/results/ProgressRewardItem.h"
#include "screens/results/ProgressRewardManager.h"
#include "toolkit/popups/PopUpBase.h"

// At the end of a day: how much of the next present the player has by now. If that isn't all of it yet it goes by
// itself; else he can take the present, for a film if it is tuned so, or leave it.
class PopUpProgressReward : public PopUpBase, public Playable {
public:
    using Result = ProgressRewardManager::Result;
    static constexpr std::string_view TemplatePath = "Prefabs/Popups/PopUpProgressReward";
    static bool IsShowing() { return static_cast<bool>(s_showing); }

    // The callback comes once, while nothing can be seen of the screen behind.
    virtual void Config(int levelForOverride, Callback<Result> callback);
    void ProgressFlowComplete(bool hasUnlocked); // for the item, when its bar has stopped

    void OnRewardVideoClicked();
    void OnNoThanksPressed();

    void OnCreated() override;
    void OfferMoves(Moves& moves) const override { moves.Choose("Claim", "NoThanks"); }

protected:
    bool AllowHardBackButtonPress() const override { return false; } // the day goes on with the answer
    virtual void CloseAndTryCallback(Result result);
    ProgressRewardItem& Item() const { return *m_progressRewardItem; }

    Ref<Image> m_iconImage; // what can be taken; may be missing
    const InventoryItemData* m_itemToUnlock = nullptr;

private:
    Routine GoSoon();
    Routine Offer();
    void AwardItem();
    void OfferAgain() { m_awaitsFilm = false; }
    Routine Enjoy();
    void Leave();

    static inline Ref<PopUpProgressReward> s_showing;

    Ref<ProgressRewardItem> m_progressRewardItem;
    Ref<SceneObject> m_rewardedVideoButton, m_noThanksButton;
    float m_rewardAdSuccessCloseDelayInSeconds = 0;
    float m_stillLockedContinueDelay = 2; // seconds, unless it is tuned

    int m_day = 0;
    RoutineHandle m_missOutRoutine;
    Callback<Result> m_levelCompleteCallback;
    Result m_result = Result::PopupNotShown;
    bool m_awaitsFilm = false;
    bool m_isAnswered = false;

    BOOST_DESCRIBE_CLASS(PopUpProgressReward, (PopUpBase), (OnRewardVideoClicked, OnNoThanksPressed), (),
                         (m_iconImage, m_progressRewardItem, m_rewardedVideoButton, m_noThanksButton,
                          m_rewardAdSuccessCloseDelayInSeconds, m_stillLockedContinueDelay))
};

// Shows the outfit as the teacher will wear it who it is for.
class LectovaPopUpProgressReward : public PopUpProgressReward {
public:
    void Config(int levelForOverride, Callback<Result> callback) override;

private:
    BOOST_DESCRIBE_CLASS(LectovaPopUpProgressReward, (PopUpProgressReward), (), (), ())
};

// The same with a chest: once the bar is full it shakes until the player opens it.
class PopUpChestReward : public PopUpProgressReward {
public:
    static constexpr std::string_view TemplatePath = "Prefabs/Popups/PopUpChestReward";

    void AnimEvent_OnChestRevealNewItem(); // called by its clip

protected:
    void CloseAndTryCallback(Result result) override;

private:
    BOOST_DESCRIBE_CLASS(PopUpChestReward, (PopUpProgressReward), (AnimEvent_OnChestRevealNewItem), (), ())
};

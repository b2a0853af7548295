#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/cosmetics/CosmeticData.h"
#include "toolkit/popups/PopUpBase.h"

// Shows a cosmetic that the player has got, and may hand it over as it closes:
//
//     if (auto* const popUp = PopUpBase::ShowPopup<PopUpCosmeticUnlock>(PopUpCosmeticUnlock::TemplatePath))
//         popUp->Config(*cosmetic, {this, &HomeScreen::UpdateCosmeticButton}, true, true);
class PopUpCosmeticUnlock : public PopUpBase {
public:
    static constexpr const char* TemplatePath = "Prefabs/Popups/PopUpCosmeticUnlock";
    static constexpr double CLOSED_DELAY = 2; // seconds

    // The callback comes when it closes by itself, not when the player closes it.
    void Config(const CosmeticData& unlockData, Callback<> closeCallback, bool autoClose, bool awardOnClose);
    void OnCloseButtonPressed();

protected:
    bool AllowHardBackButtonPress() const override { return false; } // the prize would be lost

private:
    Routine CloseLater();
    void TryAwardPrize();

    Ref<Image> m_displayImage;
    Ref<Label> m_displayName; // if it is to be told
    Callback<> m_closeCallback;
    bool m_autoAwardUnlock = false;
    const CosmeticData* m_unlockData = nullptr;

    BOOST_DESCRIBE_CLASS(PopUpCosmeticUnlock, (PopUpBase), (OnCloseButtonPressed), (), (m_displayImage, m_displayName))
};

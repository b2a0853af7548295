#pragma once

#include "screens/results/VideoEarningsButtons.h"
#include "toolkit/popups/PopUpBase.h"

#include <optional>

// What the player has earned while he was away. It pays once, and goes; a video that doubles the sum may still end
// after that.
class OfflineEarningsPopUp : public PopUpBase {
public:
    static constexpr const char* OFFLINE_EARNINGS_DESCRIPTION = "offline_earnings";

    static bool IsShowing() { return s_isShowing; }

    // The time away in seconds, of which only whole minutes count.
    void Configure(int time, float earningsPerMinute, const std::optional<QXTilba::RVButtonSettings>& buttons);
    void OnContinueButtonPressed() { Collect(); }

    void OnCreated() override { s_isShowing = true; }
    void OnDestroyed() override;

private:
    using Pressed = VideoEarningsButtons::ButtonTypePressed;

    bool AllowHardBackButtonPress() const override { return false; } // or nobody would be paid
    void OnButtonSelection(Pressed) { Collect(); }
    void OnVideoSuccess(Pressed, int mult) { Pay(mult - 1); }
    void Collect();
    void Pay(int times) const;

    static inline bool s_isShowing = false;

    Ref<Label> m_amountUI;
    std::string m_earnedAmountFormat = "#,##0", m_symbol = "$";
    Ref<VideoEarningsButtons> m_earningsButtons;
    Ref<SceneObject> m_continueButton; // in their place, if there are none

    std::int64_t m_amount = 0;
    bool m_isCollected = false;

    BOOST_DESCRIBE_CLASS(OfflineEarningsPopUp, (PopUpBase), (OnContinueButtonPressed), (),
                         (m_amountUI, m_earnedAmountFormat, m_symbol, m_earningsButtons, m_continueButton))
};

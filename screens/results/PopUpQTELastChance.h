#pragma once

#include "engine/ui/Label.h"
#include "toolkit/popups/PopUpBase.h"

#include <cstdint>
#include <vector>

// Who has turned down the best factor of the EarningsQTE is asked whether he is sure.
class PopUpQTELastChance : public PopUpBase {
public:
    static constexpr const char* TemplatePath = "Prefabs/Popups/PopUpQTELastChance";
    static constexpr const char* LOCALISATION_QTE_POP_UP_KEY = "QTELastChance.Body";
    static constexpr const char* LOCALISATION_QTE_EARNINGS_FORMAT = "EarningsQTE.RVFormat";

    // One of the callbacks comes, once.
    void Config(std::int64_t baseEarnings, int multiplier, Callback<> claimCallback, Callback<> declineCallback);
    void HideFilm(); // the claim is free
    void OnClaimBonusPressed() { Answer(m_claimCallback); }
    void OnDeclineBonusPressed() { Answer(m_declineCallback); }

protected:
    bool AllowHardBackButtonPress() const override { return false; } // whoever asks waits for the answer

private:
    void Answer(const Callback<>& answer);

    std::vector<Ref<SceneObject>> m_rvIcons;
    Ref<Label> m_bodyText, m_multiplier, m_baseEarnings, m_multipliedEarnings;
    Callback<> m_claimCallback, m_declineCallback;

    BOOST_DESCRIBE_CLASS(PopUpQTELastChance, (PopUpBase), (OnClaimBonusPressed, OnDeclineBonusPressed), (),
                         (m_rvIcons, m_bodyText, m_multiplier, m_baseEarnings, m_multipliedEarnings))
};

#pragma once

#include "engine/script/Moves.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/records/TilbaGameSettings.h"

#include <cstdint>

// What some results offer in place of the earnings buttons: a needle swings over a dial of factors, and a film
// multiplies the wage with the one where the player stops it. Who turns that down while it stands on the middle one is
// asked once more. The one who shows it pays, once the film is over.
class EarningsQTE : public Component, public Playable {
public:
    using Claimed = Callback<std::int64_t, int>; // the multiplied earnings, and the factor
    using Ignored = Callback<std::int64_t, bool>; // the plain ones, and whether the last chance was turned down, too

    void Config(std::int64_t earnings, const QXTilba::EarningsQTESettings& settings, Claimed onClaimed,
                Ignored onIgnored);
    // Only the dial: the buttons, and whether the first one is free, stay as they are. The delay is milliseconds.
    void Config(std::int64_t earnings, float needleSpeed, std::vector<int> mults, float collectDelay, Claimed onClaimed,
                Ignored onIgnored);
    int GetSelectedMult() const { return m_selectedMult; } // -1 before the player has decided, 0 if he wants none
    void HandleQTEIgnored(std::int64_t earnings, bool fromLastChance);
    const SceneObject& ClaimButton() const; // the one that is shown, in numbers or in words
    static std::int64_t Multiply(std::int64_t money, int factor); // at most what money can be

    void OnRVPressed();
    void OnCollectPressed();

    void OnFrame() override;
    void OnDestroyed() override { m_awaitsResult = false; } // the film may end later
    void OfferMoves(Moves& moves) const override;

private:
    SceneObject& DeclineButton() const;
    std::string Amount(std::int64_t money) const;
    std::size_t ZoneBelowNeedle() const;
    void ShowZone(std::size_t zone);
    Routine ShowDecline(float seconds);
    void SetInteractable(bool interactable);
    void Claim();
    void ClaimLastChance();
    void DeclineLastChance() { HandleQTEIgnored(m_earnings, true); }
    void RewardEarned();
    void GoOn();

    std::vector<Ref<Label>> m_multiTexts; // on the dial; where they stand are its zones
    Ref<Label> m_RVButtonText;
    Ref<SceneObject> m_topTextGo; // the heading above a claim in words
    Ref<Label> m_RVTopText;
    std::vector<Ref<SceneObject>> m_rvIcons;
    Ref<Label> m_collectButtonText;
    Ref<SceneObject> m_needle, m_needleTip;
    Ref<SceneObject> m_topSalaryPanel;
    Ref<Button> m_numericalRvButton, m_numericalDeclineButton; // with the sums
    Ref<Button> m_getRvButton, m_missOutDeclineButton; // in words
    std::string m_rvButtonFormat, m_multTextFormat; // texts; without one it is the plain number

    std::int64_t m_earnings = 0;
    bool m_moveNeedle = true;
    Claimed m_rvClaimedCallback;
    Ignored m_rvIgnoredCallback;
    float m_needleSpeed = 0; // sweeps a second
    std::vector<int> m_mults; // one for each zone
    std::size_t m_zone = 0; // below the needle
    QXTilba::EarningsQTESettings m_settings;
    int m_selectedMult = -1;
    bool m_isFreeFirstTime = false;
    bool m_awaitsResult = false; // of the film

    BOOST_DESCRIBE_CLASS(EarningsQTE, (Component), (OnRVPressed, OnCollectPressed), (),
                         (m_multiTexts, m_RVButtonText, m_topTextGo, m_RVTopText, m_rvIcons, m_collectButtonText,
                          m_needle, m_needleTip, m_topSalaryPanel, m_numericalRvButton, m_numericalDeclineButton,
                          m_getRvButton, m_missOutDeclineButton, m_rvButtonFormat, m_multTextFormat))
};

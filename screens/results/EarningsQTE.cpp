/*
 * Runs the needle dial that can multiply a wage. Config sets factors and callbacks, OnFrame swings
 * the needle and marks the nearest factor, and a press stops it. A claim leads to RewardEarned, at
 * once or through an ad; GoOn, the ad's other callback, sets the needle going again. Declining
 * reports the plain earnings, after a second offer if the needle stands on the middle factor.
 * Nothing is paid here: sum and factor go to the callbacks.
 */
#include "screens/results/EarningsQTE.h"

#include "boot/AudioAccess.h"
#include "boot/HapticsAccess.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Time.h"
#include "game/records/GameBuckets.h"
#include "screens/results/PopUpQTELastChance.h"
#include "toolkit/MoneyHelper.h"
#include "toolkit/Tovalo.h"
#include "toolkit/widgets/Presence.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace {

constexpr float Outstanding = 1.35f; // the size of the factor below the needle

} // namespace

std::int64_t EarningsQTE::Multiply(std::int64_t money, int factor)
{
    std::int64_t product = 0;
    // A product too large for 64 bits becomes the largest value instead of wrapping round.
    return __builtin_mul_overflow(money, factor, &product) ? std::numeric_limits<std::int64_t>::max() : product;
}

void EarningsQTE::Config(std::int64_t earnings, const QXTilba::EarningsQTESettings& settings, Claimed onClaimed,
                         Ignored onIgnored)
{
    m_settings = settings;
    for (SceneObject* const worded : {m_topTextGo.Get(), m_getRvButton->Owner(), m_topSalaryPanel.Get()})
        worded->SetActive(settings.rewardQTETextRVButton);
    m_numericalRvButton->Owner()->SetActive(!settings.rewardQTETextRVButton);
    // Free only if the settings allow it and the stored flag has not been used up yet.
    m_isFreeFirstTime = settings.rewardQTEFreeFirstTime && BucketGameplay::GetFreeFirstTime(true);
    for (const auto& icon : m_rvIcons)
        icon->SetActive(!m_isFreeFirstTime);
    constexpr std::int64_t Second = 1000; // parts of one don't count
    // Whole seconds only: 2500 becomes 2000 here, and ShowDecline then waits 2 seconds.
    Config(earnings, settings.needleSpeed, settings.mults,
           static_cast<float>(settings.collectButtonDelay / Second * Second), std::move(onClaimed),
           std::move(onIgnored));
}

void EarningsQTE::Config(std::int64_t earnings, float needleSpeed, std::vector<int> mults, float collectDelay,
                         Claimed onClaimed, Ignored onIgnored)
{
    m_earnings = earnings;
    m_needleSpeed = std::abs(needleSpeed);
    m_mults = std::move(mults);
    // Factors beyond the number of labels are dropped, so that an index into m_mults is also valid
    // for m_multiTexts.
    m_mults.resize(std::min(m_mults.size(), m_multiTexts.size()));
    m_rvClaimedCallback = std::move(onClaimed);
    m_rvIgnoredCallback = std::move(onIgnored);
    for (std::size_t i = 0; i < m_multiTexts.size(); ++i) {
        m_multiTexts[i]->Owner()->SetActive(i < m_mults.size());
        if (i >= m_mults.size())
            continue;
        m_mults[i] = std::max(m_mults[i], 1); // nobody pays for having worked
        const std::string factor = std::to_string(m_mults[i]);
        m_multiTexts[i]->SetText(m_multTextFormat.empty() ? factor
                                                          : Tovalo::GetLocalisedText(m_multTextFormat, {factor}));
    }
    m_collectButtonText->SetText(Amount(earnings));
    if (!m_mults.empty())
        ShowZone(0);
    for (const auto& decline : {m_numericalDeclineButton, m_missOutDeclineButton})
        decline->Owner()->SetActive(false);
    StartRoutine(ShowDecline(collectDelay / 1000));
}

std::string EarningsQTE::Amount(std::int64_t money) const
{
    return m_rvButtonFormat.empty()
        ? std::to_string(money)
        : Tovalo::GetLocalisedText(m_rvButtonFormat, {MoneyHelper::Format(static_cast<double>(money))});
}

Routine EarningsQTE::ShowDecline(float seconds)
{
    if (seconds > 0)
        co_await Seconds(seconds);
    // Claim may have stopped the needle during the delay; the button then waits until GoOn sets it
    // moving again.
    co_await Until([this] { return m_moveNeedle; }); // who has stopped it needs no other button
    Presence::Of(DeclineButton()).Show();
}

const SceneObject& EarningsQTE::ClaimButton() const
{
    return *(m_settings.rewardQTETextRVButton ? m_getRvButton : m_numericalRvButton)->Owner();
}

SceneObject& EarningsQTE::DeclineButton() const
{
    return *(m_settings.rewardQTETextDeclineButton ? m_missOutDeclineButton : m_numericalDeclineButton)->Owner();
}

// From side to side by the game's clock, so that nobody can know where it begins.
void EarningsQTE::OnFrame()
{
    if (!m_moveNeedle || m_mults.empty())
        return;
    // A triangle wave from 0 to 1 and back: at speed 1 the needle is at -90 degrees after 0 s, at
    // 0 after 0.5 s, at 90 after 1 s, and at -90 again after 2 s.
    const double way = 1 - std::abs(std::fmod(Time::SinceStart() * m_needleSpeed, 2) - 1);
    glm::vec3 angles = m_needle->EulerAngles();
    angles.z = -90 + 180 * static_cast<float>(way);
    m_needle->SetEulerAngles(angles);
    if (const std::size_t zone = ZoneBelowNeedle(); zone != m_zone)
        ShowZone(zone);
}

std::size_t EarningsQTE::ZoneBelowNeedle() const
{
    const auto distance = [tip = m_needleTip->WorldPosition()](const Ref<Label>& label) {
        return glm::distance(label->Owner()->WorldPosition(), tip);
    };
    // Labels without a factor are hidden and must not win, for the zone is used as an index into
    // m_mults.
    const auto zones = std::span(m_multiTexts).first(m_mults.size());
    return static_cast<std::size_t>(std::ranges::min_element(zones, {}, distance) - zones.begin());
}

void EarningsQTE::ShowZone(std::size_t zone)
{
    // The old label shrinks before the new one grows, so that it also works if both are the same,
    // as in the first call.
    m_multiTexts[std::exchange(m_zone, zone)]->Owner()->SetScale(1);
    m_multiTexts[zone]->Owner()->SetScale(Outstanding);
    const std::string amount = Amount(Multiply(m_earnings, m_mults[zone]));
    m_RVTopText->SetText(amount);
    m_RVButtonText->SetText(amount);
}

void EarningsQTE::SetInteractable(bool interactable)
{
    for (const auto& button : {m_numericalRvButton, m_numericalDeclineButton, m_getRvButton, m_missOutDeclineButton})
        button->SetInteractable(interactable);
}

void EarningsQTE::OnRVPressed()
{
    // SetInteractable switches all four buttons together, so this one also tells for the claim in
    // words whether a choice has already been made.
    if (m_numericalRvButton->IsInteractable())
        Claim();
}

void EarningsQTE::Claim()
{
    const SaveDataManager::Step claim;
    SetInteractable(false);
    m_moveNeedle = false;
    // Set before the ad is asked for, since both of its callbacks do nothing without it.
    m_awaitsResult = true;
    Riredara::Haptics->Trigger(HapticType::MEDIUM);
    if (QXConfig::Ads().m_enabled && !m_isFreeFirstTime) {
        Tovalo::ShowRewardAd(m_settings.adLocation, {this, &EarningsQTE::RewardEarned}, {this, &EarningsQTE::GoOn});
        return;
    }
    // With ads on, only the free turn comes this far, and it is used up now. With ads off there is
    // no film to spare, and the flag is kept.
    if (QXConfig::Ads().m_enabled)
        BucketGameplay::SetFreeFirstTime(false);
    RewardEarned();
}

void EarningsQTE::RewardEarned()
{
    // Only the first answer counts. A second one, or one that comes after OnDestroyed, finds the
    // flag cleared.
    if (!std::exchange(m_awaitsResult, false))
        return;
    m_selectedMult = m_mults[m_zone];
    m_rvClaimedCallback(Multiply(m_earnings, m_selectedMult), m_selectedMult);
}

void EarningsQTE::GoOn()
{
    if (!std::exchange(m_awaitsResult, false))
        return;
    m_moveNeedle = true;
    SetInteractable(true);
}

void EarningsQTE::OnCollectPressed()
{
    if (!m_numericalRvButton->IsInteractable())
        return;
    SetInteractable(false);
    m_moveNeedle = false;
    // Of five factors the middle one has index 2, and of four it is index 2 as well. Anywhere else
    // the refusal is final.
    if (m_zone != m_mults.size() / 2) {
        HandleQTEIgnored(m_earnings, false);
        return;
    }
    auto* const popUp = PopUpBase::ShowPopup<PopUpQTELastChance>(PopUpQTELastChance::TemplatePath, {}, false);
    if (!popUp) {
        HandleQTEIgnored(m_earnings, false);
        return;
    }
    popUp->Config(m_earnings, m_mults[m_zone], {this, &EarningsQTE::ClaimLastChance},
                  {this, &EarningsQTE::DeclineLastChance});
    if (m_isFreeFirstTime)
        popUp->HideFilm();
}

void EarningsQTE::ClaimLastChance()
{
    constexpr std::string_view Suffix = "_Last_Chance";
    // The player can get here again if the ad led to GoOn, so the suffix is added only once.
    if (!m_settings.adLocation.ends_with(Suffix))
        m_settings.adLocation += Suffix;
    Claim();
}

void EarningsQTE::HandleQTEIgnored(std::int64_t earnings, bool fromLastChance)
{
    m_selectedMult = 0;
    m_rvIgnoredCallback(earnings, fromLastChance);
}

// Who aims watches for the best factor, and is a little late every other time.
void EarningsQTE::OfferMoves(Moves& moves) const
{
    if (!moves.DoesRight() || m_mults.empty())
        return;
    moves.Avoid(DeclineButton().Name());
    if (m_mults.size() == 1 || m_needleSpeed == 0)
        return; // no better one will come
    const auto best = std::ranges::max_element(m_mults) - m_mults.begin();
    // The neighbour sets the tolerance: with factors 2, 3, 5, 3, 2 the best is index 2 and the
    // next is 1. Claiming is avoided while the tip is farther from the 5 than that neighbour is.
    const auto next = best > 0 ? best - 1 : std::min(best + 1, std::ssize(m_mults) - 1);
    const auto placeOf = [this](std::ptrdiff_t zone) {
        return m_multiTexts[static_cast<std::size_t>(zone)]->Owner()->WorldPosition();
    };
    if (glm::distance(m_needleTip->WorldPosition(), placeOf(best)) > glm::distance(placeOf(next), placeOf(best)))
        moves.Avoid(ClaimButton().Name());
}

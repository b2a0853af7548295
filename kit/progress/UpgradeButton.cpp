/*
 * Drives a button that sells the next level of one upgrade, for coins or, while m_costType is
 * VIDEO, for a reward video. OnStarted records in the saved bucket whether the upgrade was
 * affordable and may switch to the video; OnPressed takes the matching path, and both lead to
 * UpgradeManager's Upgrade. UpdateUI derives texts, look and hint from the manager, the bank and
 * m_costType, and runs again when money changes. Shake runs beside this as a routine, which
 * UpgradeButtonGroup sets off with a delay by position.
 */
#include "kit/progress/UpgradeButton.h"

#include "boot/AudioAccess.h"
#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "engine/core/Random.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "kit/progress/UpgradeManager.h"
#include "progress/GameCoreEvents.h"
#include "progress/UseStatsManager.h"
#include "toolkit/Tovalo.h"

namespace {

using Saved = BucketGameplaySubmodule;

int Count(const char* key, const std::string& upgrade)
{
    return Saved::GetBucket().GetInt(key, 0, upgrade);
}

} // namespace

void UpgradeButton::OnCreated()
{
    GameCoreEvents::MoneyValueChanged += {this, &UpgradeButton::TakeMoneyChange};
    GameplayEvents::GameStarted += {this, &UpgradeButton::TakeGameStart};
    m_animatorHelper = Get<AnimatorHelper>();
    m_button = Owner()->GetInChildren<Button>(true);
}

void UpgradeButton::OnEnabled()
{
    if (m_started)
        UpdateUI();
    if (m_index >= 0)
        SetWaveAnimParams(m_index, m_waveButtonDelay, m_waveDelay); // it ended when the screen went
}

void UpgradeButton::OnStarted()
{
    const UpgradeData& upgrade = UpgradeManager::Instance()->GetUpgradeData(m_upgradeType);
    // Decided before UpdateUI below, which shows the video look if the offer was made.
    if (QXConfig::Ads().m_enabled && !upgrade.Cost().videoRewardAdLocation.empty())
        TryOfferVideo();
    if (m_nameText)
        m_nameText->SetText(upgrade.GetName());
    // Counts the starts at which the upgrade was affordable. UpdateHint compares this count with
    // its limit, so it is raised before UpdateUI.
    if (CanAfford())
        Saved::GetBucket().IncrementAndSetInt(Saved::UPGRADE_AFFORD_COUNT, 1, m_upgradeType);
    if (upgrade.GetOrder() >= 0)
        Owner()->SetSiblingIndex(upgrade.GetOrder());
    m_started = true;
    UpdateUI();
}

bool UpgradeButton::CanAfford() const
{
    const UpgradeManager& manager = *UpgradeManager::Instance();
    return !manager.IsAtLevelCap(m_upgradeType)
        && Riredara::GameCore->bank->CanAfford(manager.GetCost(m_upgradeType), m_currencyID);
}

void UpgradeButton::TryOfferVideo()
{
    const UpgradeManager& manager = *UpgradeManager::Instance();
    const UpgradeCost& cost = manager.GetUpgradeData(m_upgradeType).Cost();
    // Too early in this boot, or at the cap, a start leaves the count as it is.
    if (Riredara::Core->useStats->GetNumberOfPlaysThisBoot() < cost.gamesPlayedThisBootBeforeAdsOffered
        || manager.IsAtLevelCap(m_upgradeType))
        return;
    if (CanAfford())
        return Saved::GetBucket().SetInt(Saved::UPGRADE_UNAFFORD_COUNT, 0, m_upgradeType);
    const int count = Saved::GetBucket().IncrementAndSetInt(Saved::UPGRADE_UNAFFORD_COUNT, 1, m_upgradeType);
    const int target = cost.numberOfUpgradesUnaffordableBeforeFreeOffer;
    // With a target of 3 and a saved count of 2, this start makes 3 and brings the offer. A target
    // below 0 turns it off.
    if (target >= 0 && count >= target)
        OfferVideo();
}

void UpgradeButton::OfferVideo()
{
    m_costType = CostType::VIDEO;
    // UpdateUI leaves this switch alone while a video is offered, so a button disabled for lack of
    // coins has to be enabled here.
    m_button->SetInteractable(true);
    Play("UpgradeButton-RV");
    if (m_offer)
        return;
    m_offer = m_button->Owner()->Add<InGameRVOfferedAnalyticsButton>();
    m_offer->SetOfferReward(OFFER_PREFIX + m_upgradeType);
    m_offer->SetAdLocation(UpgradeManager::Instance()->GetUpgradeData(m_upgradeType).Cost().videoRewardAdLocation);
}

void UpgradeButton::TakeGameStart()
{
    const UpgradeCost& cost = UpgradeManager::Instance()->GetUpgradeData(m_upgradeType).Cost();
    // A round started while the offer stood unused makes the count begin again from 0; with
    // adPersistsWhenIgnored it is kept.
    if (QXConfig::Ads().m_enabled && m_costType == CostType::VIDEO && !cost.adPersistsWhenIgnored)
        Saved::GetBucket().SetInt(Saved::UPGRADE_UNAFFORD_COUNT, 0, m_upgradeType);
}

void UpgradeButton::OnPressed()
{
    if (m_costType == CostType::VIDEO)
        Tovalo::ShowRewardAd(UpgradeManager::Instance()->GetUpgradeData(m_upgradeType).Cost().videoRewardAdLocation,
                             {this, &UpgradeButton::OnVideoSuccess}, {this, &UpgradeButton::UpdateUI});
    else
        BuyWithCoins();
    if (IsActive())
        StartRoutine(ShowPress());
}

Routine UpgradeButton::ShowPress()
{
    co_await NextFrame();
    Play("UpgradeButton-Pressed", {this, &UpgradeButton::UpdateUI}, MOVES);
}

void UpgradeButton::BuyWithCoins()
{
    // Lives until the function returns, so the payment, the new level and the counters all change
    // within its lifetime.
    const SaveDataManager::Step purchase;
    UpgradeManager& manager = *UpgradeManager::Instance();
    // The cap is tested first, so that no coins are taken there. The price is that of the present
    // level, read before Upgrade raises it.
    if (manager.IsAtLevelCap(m_upgradeType)
        || !Riredara::GameCore->bank->Purchase(manager.GetCost(m_upgradeType), m_currencyDescription, m_currencyID))
        return m_button->SetInteractable(false);
    Riredara::Audio->PlayOneShotSFX(Sounds().UpgradeButton);
    BucketBase& saved = Saved::GetBucket();
    saved.SetInt(Saved::UPGRADE_AFFORD_COUNT, 0, m_upgradeType);
    SpawnPressEffect();
    manager.Upgrade(m_upgradeType, false, m_currencyID);
    saved.SetInt(Saved::UPGRADE_UNAFFORD_COUNT, 0, m_upgradeType);
    // Set before UpdateUI, because UpdateHint takes an upgrade not yet bought as a reason for the
    // arrow.
    saved.SetBool(Saved::UPGRADE_PURCHASED, true, m_upgradeType);
    UpdateUI();

    // Comes after UpdateUI, which has just disabled the button for want of coins; OfferVideo
    // enables it again.
    const UpgradeData& upgrade = manager.GetUpgradeData(m_upgradeType);
    if (!manager.IsAtLevelCap(m_upgradeType) && !CanAfford() && upgrade.GetFreeUpgradeAfterUpgrading()
        && !upgrade.Cost().videoRewardAdLocation.empty()
        && Random::Index(UpgradeManager::MAX_CHANCE_FREE_UPGRADE) < upgrade.Cost().freeUpgradeAfterUpgradingChance)
        OfferVideo();
}

void UpgradeButton::OnVideoSuccess()
{
    if (m_offer)
        m_offer->DestroyNow();
    Saved::GetBucket().SetInt(Saved::UPGRADE_UNAFFORD_COUNT, 0, m_upgradeType);
    UpgradeManager::Instance()->Upgrade(m_upgradeType, true, m_currencyID);
    // Back to coins before UpdateUI, or it would show the video look again.
    m_costType = CostType::MONEY;
    UpdateUI();
    SpawnPressEffect();
}

void UpgradeButton::UpdateUI()
{
    if (!IsActive()) // it does so when it comes back
        return;
    const UpgradeManager& manager = *UpgradeManager::Instance();
    const bool isAtCap = manager.IsAtLevelCap(m_upgradeType), canAfford = CanAfford();
    const auto write = [](const Ref<Label>& label, const std::string& text) {
        if (label)
            label->SetText(text);
    };
    const std::string most = isAtCap ? Tovalo::GetLocalisedText("UpgradeButtons.Max") : "";
    write(m_costText, isAtCap ? most : manager.GetCostFormatted(m_upgradeType));
    write(m_valueText, manager.GetValueFormatted(m_upgradeType));
    write(m_levelText,
          isAtCap ? most
                  : Tovalo::GetLocalisedText(m_levelFormat, {std::to_string(manager.GetLevel(m_upgradeType) + 1)}));
    UpdateHint(isAtCap, canAfford);
    if (isAtCap) {
        m_button->SetInteractable(false);
        Play("UpgradeButton-Maxed");
    } else if (m_costType == CostType::VIDEO) {
        Play("UpgradeButton-RV");
    } else {
        m_button->SetInteractable(canAfford);
        Play(canAfford ? "UpgradeButton-Default" : "UpgradeButton-Disabled");
    }
}

void UpgradeButton::UpdateHint(bool isAtCap, bool canAfford)
{
    if (!m_FTUEUpgradeArrow)
        return;
    UpgradeManager& manager = *UpgradeManager::Instance();
    const UpgradeCost& cost = manager.GetUpgradeData(m_upgradeType).Cost();
    const int attempts = cost.attemptsWhilstAvailableBeforeUpgradeHint;
    // -1 switches this reason off. With 3, the arrow waits for the third start at which the
    // upgrade was affordable since it was last bought for coins.
    const bool hasWaited = attempts != -1 && Count(Saved::UPGRADE_AFFORD_COUNT, m_upgradeType) >= attempts;
    const bool isFirst = !Saved::GetBucket().GetBool(Saved::UPGRADE_PURCHASED, false, m_upgradeType);
    // While a video is on offer, the arrow and the hint stay as they were.
    if (!isAtCap && canAfford && hasWaited && m_costType == CostType::VIDEO)
        return;
    const bool isOn = !isAtCap && canAfford && (hasWaited || isFirst);
    // Written before AreAllHintsActive is asked below, since this hint is part of the answer: the
    // blocker appears only when every registered upgrade has its hint on.
    manager.SetUpgradeHintActive(m_upgradeType, isOn);
    m_FTUEUpgradeArrow->SetActive(isOn);
    if (m_uiBlocker && cost.forceUpgradeOnHint)
        m_uiBlocker->SetActive(manager.AreAllHintsActive());
}

void UpgradeButton::Play(const char* state, Callback<> onFinished, int layer) const
{
    // If the button is inactive or has no animator, onFinished is dropped without being called.
    if (m_animatorHelper && IsActive())
        m_animatorHelper->Play(state, std::move(onFinished), 0, false, 0, layer);
}

void UpgradeButton::SpawnPressEffect() const
{
    if (const Template* const effect = m_onPressVFX.Get(); effect && IsActive()) {
        SceneObject* const shown = effect->Instantiate(Owner());
        shown->SetActive(true);
        shown->DestroyAfter(VFX_PRESS_SPAWN_TIME);
    }
}

void UpgradeButton::SetWaveAnimParams(int index, float waveButtonDelay, float waveDelay)
{
    m_index = index;
    m_waveButtonDelay = waveButtonDelay;
    m_waveDelay = waveDelay;
    // The old routine is stopped first, so that two never shake one button.
    m_wave.Stop();
    if (IsActive())
        m_wave = StartRoutine(Shake());
}

Routine UpgradeButton::Shake()
{
    // The offset lasts, as each button then waits equally long between shakes. With 0.3 and 2.5,
    // index 2 starts at 0.6 and may first shake at about 3.1.
    co_await Seconds(static_cast<float>(m_index) * m_waveButtonDelay);
    for (;;) {
        co_await Seconds(m_waveDelay);
        if (m_costType == CostType::MONEY && CanAfford())
            Play("UpgradeButton-Shake", {this, &UpgradeButton::UpdateUI}, MOVES);
    }
}

void UpgradeButtonGroup::OnStarted()
{
    int index = 0;
    Owner()->ForEachInChildren<UpgradeButton>(
        true, [&](UpgradeButton& button) { button.SetWaveAnimParams(index++, m_waveButtonDelay, m_waveDelay); });
}

/*
 * Takes the player from a growing bar to his present, and then hands the day back to whoever
 * opened the pop-up. Config passes itself to the item, which runs the bar and reports through
 * ProgressFlowComplete: a bar that falls short leads to a timed close, a full one to an offer.
 * Claim and refusal both go through m_isAnswered, so just one of them settles the evening. Each
 * outcome ends in CloseAndTryCallback, where a fade covers the screen before the callback runs.
 */
#include "screens/results/PopUpProgressReward.h"

#include "boot/HapticsAccess.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/records/SelectedCharacter.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameEventCatalogue.h"
#include "game/vocabulary/GameplayEvents.h"
#include "savedata/SaveDataManager.h"
#include "toolkit/popups/PopUpFullScreenFade.h"
#include "toolkit/Tovalo.h"
#include "toolkit/widgets/Presence.h"

#include <algorithm>
#include <utility>

namespace {

const QXTilba::ProgressRewardSettings& Tuning()
{
    return GameManager::Instance()->GameSetting().progressRewardSettings;
}

IProgressRewardable& Source()
{
    return *ProgressRewardManager::Instance()->ProgressRewardable();
}

} // namespace

void PopUpProgressReward::OnCreated()
{
    s_showing = this;
    GameplayEvents::RestartedGame += {Owner(), &SceneObject::Destroy}; // it belongs to a day that has gone
}

void PopUpProgressReward::Config(int levelForOverride, Callback<Result> callback)
{
    m_day = levelForOverride;
    m_levelCompleteCallback = std::move(callback);
    // The caller must have made sure that there is a next present, for the pointer is used from
    // here on without a test.
    m_itemToUnlock = Source().GetNextProgressRewardUnlock();
    for (const auto& later : {m_noThanksButton, m_rewardedVideoButton})
        later->SetActive(false);
    if (m_iconImage)
        m_iconImage->SetPicture(CosmeticManager::Instance()->PictureOf(*m_itemToUnlock));
    // Comes last because the item starts its bar in there and reports back to this pop-up.
    m_progressRewardItem->Config(levelForOverride, *this);
}

void PopUpProgressReward::ProgressFlowComplete(bool hasUnlocked)
{
    // Only the offer keeps its handle, as a claim has to be able to stop it halfway.
    if (hasUnlocked)
        m_missOutRoutine = StartRoutine(Offer());
    else
        StartRoutine(GoSoon());
}

Routine PopUpProgressReward::GoSoon()
{
    // Tuned in milliseconds, where 0 means not tuned: 1500 waits 1.5 seconds, 0 waits
    // m_stillLockedContinueDelay.
    const int tuned = Tuning().stillLockedContinueTime;
    co_await RealSeconds(tuned != 0 ? tuned / 1000.0 : m_stillLockedContinueDelay);
    CloseAndTryCallback(Result::RewardInProgress);
}

Routine PopUpProgressReward::Offer()
{
    ProgressRewardManager::ItemAtTargetPercent.Raise(m_itemToUnlock->clientID);
    // Without a film to watch there is nothing to choose, so the present is given at once and
    // neither button appears.
    if (!Tuning().useRewardAd) {
        AwardItem();
        co_return;
    }
    Presence::Of(*m_rewardedVideoButton).Show();
    co_await RealSeconds(Tuning().timeBeforeNoThanksShown / 1000.0);
    Presence::Of(*m_noThanksButton).Show();
}

void PopUpProgressReward::OnRewardVideoClicked()
{
    // The flag set here turns away a second press and also blocks OnNoThanksPressed while the film
    // is pending. OfferAgain clears it if the film fails, so that both buttons answer again.
    if (m_isAnswered || std::exchange(m_awaitsFilm, true))
        return;
    if (QXConfig::Ads().m_enabled)
        Tovalo::ShowRewardAd(Tuning().adLocation, {this, &PopUpProgressReward::AwardItem},
                             {this, &PopUpProgressReward::OfferAgain});
    else
        AwardItem();
}

// However late the film tells that it is over, and however often.
void PopUpProgressReward::AwardItem()
{
    if (!IsActive() || std::exchange(m_isAnswered, true))
        return;
    const SaveDataManager::Step award;
    // Copied before the source is changed, so that the calls below don't depend on the item data.
    const std::string clientID = m_itemToUnlock->clientID;
    // The item leaves the evening open when the bar is full, so it is ended here with 100 percent,
    // and with 0 after a refusal.
    ProgressRewardManager::Instance()->EndEvening(m_day, clientID, 100);
    Source().UnlockItemWithClientId(clientID, Tuning().equipAfterRV);
    SendGameEvent(ProgressRewardEvent{clientID, true});
    // If he claims before the delay in Offer is over, the refusal button would otherwise still
    // turn up afterwards.
    m_missOutRoutine.Stop();
    DisableAllButtons();
    for (const auto& answered : {m_rewardedVideoButton, m_noThanksButton})
        Presence::Of(*answered).Hide();
    GameplayEvents::TeacherReact.Raise(1);
    GameplayEvents::Celebrated.Raise();
    StartRoutine(Enjoy());
}

Routine PopUpProgressReward::Enjoy()
{
    co_await Seconds(m_rewardAdSuccessCloseDelayInSeconds);
    CloseAndTryCallback(Result::AdRewardShown);
}

void PopUpProgressReward::OnNoThanksPressed()
{
    // A press during the film stops at the first test and leaves m_isAnswered alone, so the film
    // can still bring the present.
    if (m_awaitsFilm || std::exchange(m_isAnswered, true))
        return;
    const SaveDataManager::Step refusal;
    const std::string clientID = m_itemToUnlock->clientID;
    SendGameEvent(ProgressRewardEvent{clientID, false});
    Source().SkipItemWithClientId(clientID);
    ProgressRewardManager::Instance()->EndEvening(m_day, clientID, 0);
    CloseAndTryCallback(Result::RewardRejected);
}

void PopUpProgressReward::CloseAndTryCallback(Result result)
{
    // Kept in a member because the fade calls Leave without arguments. If no fade can be shown,
    // Leave is called directly, so the day still goes on.
    m_result = result;
    if (auto* const fade = ShowPopup<PopUpFullScreenFade>(PopUpFullScreenFade::Prefab, {}, false))
        fade->DoFade({this, &PopUpProgressReward::Leave});
    else
        Leave();
}

void PopUpProgressReward::Leave()
{
    if (!IsActive())
        return; // the player was taken home meanwhile
    // Called before Close, while the pop-up that holds the callback is still there.
    m_levelCompleteCallback(m_result);
    Close(true);
}

void LectovaPopUpProgressReward::Config(int levelForOverride, Callback<Result> callback)
{
    PopUpProgressReward::Config(levelForOverride, std::move(callback));
    LectovaCosmeticManager& cosmetics = *LectovaCosmeticManager::Instance();
    const std::string& clientID = m_itemToUnlock->clientID;
    // The base has already set a picture, which stays if the outfit suits the chosen character.
    if (!m_iconImage || cosmetics.IsCosmeticValidForGender(clientID, SelectedCharacter::GetSelectedCharString()))
        return;
    const auto& outfits = cosmetics.GetTeacherCosmeticDatas();
    const auto outfit = std::ranges::find(outfits, clientID, &CosmeticData::clientID);
    if (outfit != outfits.end())
        m_iconImage->SetPicture(
            (SelectedCharacter::IsMale() ? outfit->femaleDisplayImage : outfit->displayImage).Path());
}

void PopUpChestReward::AnimEvent_OnChestRevealNewItem()
{
    Riredara::Haptics->TriggerBurst({.amount = 3,
                                     .length = 0.1f,
                                     .timeBetween = 0.05f,
                                     .type = HapticType::LIGHT,
                                     .intensityDir = HapticIntensityDir::Ascending});
}

void PopUpChestReward::CloseAndTryCallback(Result result)
{
    // The base is named outright, since a plain call would come back to this override. Only a
    // chest that stays shut plays its outro first.
    const Callback<> close = [this, result] { PopUpProgressReward::CloseAndTryCallback(result); };
    if (result == Result::RewardInProgress)
        static_cast<ChestRewardItem&>(Item()).PlayOutro(close);
    else
        close();
}

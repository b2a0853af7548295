/*
 * Shows a collect button and one video offer, each after its own wait, and turns a press into one
 * answer for the owner. Config stores the amount, settings and answers and starts the two waits; a
 * press goes through Press, and for a video on through AskForVideo, to Finish or Fail.
 * m_awaitsResult is set by the press and cleared by the first result, so later ones do nothing. A
 * stored count of ignored offers decides between double and triple.
 */
#include "screens/results/VideoEarningsButtons.h"

#include "boot/AudioAccess.h"
#include "boot/CoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "game/records/GameBuckets.h"
#include "platform/Network.h"
#include "toolkit/MoneyHelper.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/Tovalo.h"

#include <utility>

namespace {

constexpr int Second = 1000; // milliseconds; parts of one don't count

} // namespace

void VideoEarningsButtons::Config(std::int64_t amount, const QXTilba::RVButtonSettings& settings, Answers answers,
                                  bool forceTriple, float claimDelayOverrideSeconds)
{
    m_amount = amount;
    m_settings = settings;
    m_answers = std::move(answers);
    m_isInteractable = true;
    // All three start hidden, so a second Config doesn't leave an old offer standing beside the
    // new one.
    for (const ButtonConfig& button : {m_doubleButton, m_tripleButton, m_collectButton})
        button.m_visual->SetActive(false);
    // The division is between integers, so a delay of 2500 waits 2 seconds and one of 900 doesn't
    // wait at all.
    m_videoOffer = StartRoutine(ShowVideoOffer(settings.doubleTripleButtonDelayTime / Second, forceTriple));
    StartRoutine(ShowCollect(claimDelayOverrideSeconds > 0
                                 ? claimDelayOverrideSeconds
                                 : static_cast<float>(settings.collectButtonDelayTime / Second)));
}

void VideoEarningsButtons::Config(std::int64_t amount, Callback<ButtonTypePressed> onButtonClicked)
{
    m_amount = amount;
    m_answers.clicked = std::move(onButtonClicked);
}

void VideoEarningsButtons::Show(const ButtonConfig& button, const char* text)
{
    if (button.m_text)
        button.m_text->SetText(Tovalo::GetLocalisedText(text, {MoneyHelper::Format(static_cast<double>(m_amount))}));
    button.m_visual->SetActive(true);
    // A button that appears late takes the present state, so a SetInteractable(false) during the
    // wait holds for it too.
    button.m_button->SetInteractable(m_isInteractable);
}

Routine VideoEarningsButtons::ShowCollect(float wait)
{
    if (wait > 0)
        co_await RealSeconds(wait);
    Show(m_collectButton, "Generic.CollectButton");
}

Routine VideoEarningsButtons::ShowVideoOffer(int wait, bool forceTriple)
{
    if (wait > 0)
        co_await RealSeconds(wait);
    // Read after the wait. With a target of 3, counts of 0 to 2 offer double and 3 or more offer
    // triple, unless triple is forced.
    const int ignored = BucketGameplaySubmodule::GetDoubleButtonIgnoreCount(m_settings.earningsType, 0);
    const bool isTriple = forceTriple || ignored >= m_settings.ignoreDoubleTargetShowTriple;
    m_videoRewardTryingToShow = isTriple ? ButtonTypePressed::TRIPLE : ButtonTypePressed::DOUBLE;
    if (isTriple)
        Show(m_tripleButton, "Generic.TripleButton");
    else
        Show(m_doubleButton, "Generic.DoubleButton");
}

void VideoEarningsButtons::SetInteractable(bool interactable)
{
    m_isInteractable = interactable;
    for (const ButtonConfig& button : {m_doubleButton, m_tripleButton, m_collectButton})
        button.m_button->SetInteractable(interactable);
}

const SceneObject& VideoEarningsButtons::ButtonFor(ButtonTypePressed type) const
{
    return *(type == ButtonTypePressed::COLLECT      ? m_collectButton
                 : type == ButtonTypePressed::DOUBLE ? m_doubleButton
                                                     : m_tripleButton)
                .m_visual;
}

void VideoEarningsButtons::PressForVideo(ButtonTypePressed type)
{
    // Without a network the press never gets to Press, so the owner hears of no click and no
    // result is awaited.
    if (Network::IsReachable())
        Press(type);
    else
        Riredara::Core->ui->ShowInfoPopUp();
}

void VideoEarningsButtons::Press(ButtonTypePressed type)
{
    if (!m_isInteractable)
        return;
    // Set before the owner is told: if he destroys the buttons in his answer, OnDestroyed can
    // still clear it.
    m_awaitsResult = true;
    m_answers.clicked(type);
    Riredara::Audio->PlayOneShotSFX(Sounds().ButtonPositive);
    // Has to stand before Finish runs, which for collecting, or with ads turned off, happens
    // within this call.
    m_rewardPressed = type;
    if (type == ButtonTypePressed::COLLECT) {
        // Otherwise a video offer that is still waiting would appear after the amount has been
        // collected.
        m_videoOffer.Stop();
        Finish();
    } else if (type == ButtonTypePressed::DOUBLE) {
        AskForVideo(m_settings.adLocationDouble);
    } else {
        AskForVideo(m_settings.adLocationTriple);
        BucketGameplaySubmodule::SetDoubleButtonIgnoreCount(m_settings.earningsType, 0);
    }
}

void VideoEarningsButtons::AskForVideo(const std::string& location)
{
    // With ads turned off the player gets the reward without a video.
    if (QXConfig::Ads().m_enabled)
        Tovalo::ShowRewardAd(location, {this, &VideoEarningsButtons::Finish}, {this, &VideoEarningsButtons::Fail});
    else
        Finish();
}

void VideoEarningsButtons::Fail()
{
    if (std::exchange(m_awaitsResult, false))
        m_answers.adFailed();
}

// Once for each press, whatever the ad tells afterwards.
void VideoEarningsButtons::Finish()
{
    if (!std::exchange(m_awaitsResult, false))
        return;
    if (m_rewardPressed != ButtonTypePressed::DOUBLE)
        BucketGameplaySubmodule::IncrementAndSetDoubleButtonIgnoreCount(m_settings.earningsType, 1);
    // Comes after the increment so that the reset wins: once triple was on offer, the count starts
    // again from 0, whichever button was pressed.
    if (m_videoRewardTryingToShow == ButtonTypePressed::TRIPLE && m_settings.resetDoubleIgnoreCount)
        BucketGameplaySubmodule::SetDoubleButtonIgnoreCount(m_settings.earningsType, 0);
    // The number is the factor for the amount: 1 for COLLECT, 2 for DOUBLE, 3 for TRIPLE.
    m_answers.videoSuccess(m_rewardPressed, static_cast<int>(m_rewardPressed));
}

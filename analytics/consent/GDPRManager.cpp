/*
 * Works out whether the player may be tracked and tells it to listeners, the statistics and the
 * servers. Two answers feed it, the device's advertising id and the purposes ticked in the consent
 * form, and each is stored in BucketGDPR under its own name. As a step of the start-up the form is
 * requested, loaded and, if required, shown, and TakeAnswer then stores what the player said. A
 * change of either answer, of the settings or of the country ends in UpdateConsent, which works
 * out the result anew from the stored consent and the device's last answer.
 */
#include "analytics/consent/GDPRManager.h"

#include "analytics/consent/GDPREvents.h"
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/PlayerPopupSchema.h"
#include "boot/CoreEvents.h"
#include "boot/CoroutineHelper.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "boot/TimeUtils.h"
#include "engine/fields/Records.h"
#include "engine/scene/Guard.h"
#include "engine/window/OpenUrl.h"
#include "platform/Arrival.h"
#include "savedata/SdkBuckets.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "settings/GameSettingsEvents.h"
#include "toolkit/Tovalo.h"

#include <algorithm>

namespace {

using ConsentAnswer = Arrival<std::optional<ConsentForms::Failure>>;

constexpr const char* POPUP_TYPE = "PopUpGoogleGDPR";

// An empty optional means success. The answer is read at once, so it must have been awaited
// before.
bool HasFailed(const ConsentAnswer& answer)
{
    if (*answer)
        Debugger::Log("Google GDPR :: Code: " + std::to_string((*answer)->code) + " - Message: " + (*answer)->message,
                      SharedSystems::GDPR);
    return answer->has_value();
}

// Without settings there are no countries and no links.
QXGameSettings::GDPR GetSettings()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    return settings ? settings->userConsentForms.gdpr : QXGameSettings::GDPR{{}, "", ""};
}

// A time of 0 is kept for revoked answers, and HasUnheardAnswer relies on that.
void Store(const std::string& consentID, bool agreed, std::int64_t time)
{
    BucketGDPR::SetAgreed(consentID, agreed);
    BucketGDPR::SetTimeAgreed(consentID, time);
    SaveDataManager::Current().Save(false);
}

} // namespace

GDPRManager::GDPRManager(ConsentForms& forms, Statistics& statistics, DeviceSettings& device, EventsQueue& eventsQueue,
                         const std::vector<std::unique_ptr<IServerSystem>>& servers)
    : m_forms(forms)
    , m_statistics(statistics)
    , m_device(device)
    , m_eventsQueue(eventsQueue)
    , m_servers(servers)
{
    GameSettingsEvents::GameSettingsUpdated += {this, &GDPRManager::HandleGameSettingsUpdated};
    CoreEvents::PlayerUpdated += {this, &GDPRManager::HandleOnPlayerUpdated};
    CoreEvents::OnCountryCodeReceived += {this, &GDPRManager::HandleCountryReceived};
    DeviceSettings::IDFAReceived += {this, &GDPRManager::HandleIDFAReceived};
    if (HasUnheardAnswer())
        TakeAnswer(); // before anybody asks whether the player may be tracked
    CoroutineHelper::Run(AskDevice());
    m_eventsQueue.Subscribe({this, &GDPRManager::TryShowGDPRPopUp}, BootSteps::Consent);
}

GDPRManager::~GDPRManager()
{
    // The timer's function holds this object and must not run once it is gone.
    m_wait.Stop();
    GameSettingsEvents::GameSettingsUpdated -= {this, &GDPRManager::HandleGameSettingsUpdated};
    CoreEvents::PlayerUpdated -= {this, &GDPRManager::HandleOnPlayerUpdated};
    CoreEvents::OnCountryCodeReceived -= {this, &GDPRManager::HandleCountryReceived};
    DeviceSettings::IDFAReceived -= {this, &GDPRManager::HandleIDFAReceived};
}

bool GDPRManager::HasGivenConsent() const
{
    return BucketGDPR::GetAgreed(VERSION, false);
}

bool GDPRManager::HasAnsweredGDPR() const
{
    return BucketGDPR::HasAnswered(VERSION);
}

bool GDPRManager::DoesGDPRApply() const
{
    // Without settings the list is empty and the answer is no, which is why UpdateConsent holds
    // back while settings are enabled but not there yet.
    const std::vector<std::string> countries = GetSettings().euCountries;
    const bool isInside = std::ranges::find(countries, m_device.GetMobileNetworkRegion()) != countries.end();
    Debugger::Log(isInside ? "m_euCountry = True" : "m_euCountry = False", SharedSystems::GDPR);
    return isInside;
}

bool GDPRManager::CanTrack() const
{
    return !DoesGDPRApply() || (m_trackingEnabled && HasGivenConsent());
}

// The device's answer.
Routine GDPRManager::AskDevice()
{
    const Arrival<std::string> id;
    m_device.RunAdvertisingIdPlugin(
        [take = Callback<const std::string&>(id)](const std::string& answer, bool) { take(answer); });
    co_await id.IsHere();
    // An id of nothing but zeros and dashes, or an empty one, means that the device doesn't allow
    // tracking: "00-00" gives false, "00-0a" gives true.
    m_trackingEnabled = id->find_first_not_of("0-") != std::string::npos;
    // Stored only if it is new or different. This runs at every return to the game, and the time
    // should stay that of the last change.
    if (BucketGDPR::GetAgreed(DEVICE_CONSENT, false) != m_trackingEnabled || !BucketGDPR::HasAnswered(DEVICE_CONSENT))
        Store(DEVICE_CONSENT, m_trackingEnabled, TimeUtils::GetEpochTimeSpanServerOrLocalUtc());
    UpdateConsent();
}

void GDPRManager::HandleIDFAReceived(bool)
{
    Debugger::Log("HandleIDFAReceived()", SharedSystems::GDPR);
    CoroutineHelper::Run(AskDevice());
}

void GDPRManager::DoOnApplicationPause(bool paused)
{
    // The player may have changed the device's setting while the game was in the background.
    if (!paused)
        CoroutineHelper::Run(AskDevice());
}

void GDPRManager::HandleGameSettingsUpdated()
{
    m_hasGameSettings = true;
    UpdateRecord();
}

void GDPRManager::HandleOnPlayerUpdated()
{
    // Before the settings are here there is nothing to do, since HandleGameSettingsUpdated sends
    // the whole record when they come.
    if (m_hasGameSettings)
        UpdateRecord();
}

void GDPRManager::UpdateRecord()
{
    TellServers(VERSION, HasGivenConsent());
    TellServers(DEVICE_CONSENT, m_trackingEnabled);
    UpdateConsent();
}

void GDPRManager::TellServers(const std::string& consentID, bool agreed) const
{
    // The time is read back from the bucket, so a new answer has to be stored before the servers
    // are told. It is 0 if there is none or it was revoked.
    const std::int64_t time = BucketGDPR::GetTimeAgreed(consentID, 0);
    for (const auto& server : m_servers)
        server->UpdateGDPRConsentRecord(consentID, agreed, time);
}

void GDPRManager::UpdateConsent()
{
    if (CoreConfig::GameSettingsEnabled && !Riredara::GameSettings)
        return; // who knows the countries comes later
    // Worked out once, so that both events and the statistics get the same value. The delayed
    // event repeats the value of this moment even if it changes within the 2 s; that change then
    // sends a delayed event of its own.
    const bool canTrack = CanTrack();
    GDPREvents::GDPRCanTrackEvent.Raise(canTrack);
    Tovalo::Invoke([canTrack] { GDPREvents::DelayedGDPRCanTrackEvent.Raise(canTrack); }, 2);
    Guard("the statistics", [&] {
        m_statistics.Set({canTrack, canTrack, !canTrack, canTrack});
        Debugger::Log("Statistics may collect: " + WriteRecord(m_statistics.Get()), SharedSystems::GDPR);
    });
}

void GDPRManager::TryShowGDPRPopUp()
{
    const Callback<> step{this, &GDPRManager::TryShowGDPRPopUp};
    if (HasAnsweredGDPR())
        m_eventsQueue.Unsubscribe(step); // the law may have changed all the same, but nobody has to wait for that
    // The routine handed over includes loading the form and, if consent is required, the player's
    // answer, so the step lasts as long as the question is open.
    m_eventsQueue.UnsubscribeAfter(RequestConsentForm(), step);
    constexpr double LongestWait = 10; // seconds for the service; the player may take his time
    m_wait = Tovalo::Invoke(
        [this, step] {
            // A form that has been loaded may be on the screen, so the step is then left to the
            // routine above. Otherwise the start-up goes on without it.
            if (!m_hasForm)
                m_eventsQueue.Unsubscribe(step);
        },
        LongestWait, true);
}

// The last run may have been killed before it heard what the player said. What was revoked since has no time.
bool GDPRManager::HasUnheardAnswer() const
{
    // The default of -1 lets a player without a stored answer pass, and only a revoked one, with
    // time 0, is kept out. If the form says yes and the bucket says no with a real time, the
    // answer is taken again.
    return !m_forms.GetPurposeConsents().empty() && BucketGDPR::GetTimeAgreed(VERSION, -1) != 0
        && (!HasAnsweredGDPR() || HasAgreedInForm() != HasGivenConsent());
}

Routine GDPRManager::RequestConsentForm()
{
    const ConsentAnswer update;
    m_forms.RequestInfoUpdate(update);
    co_await update.IsHere();
    // A failure or a missing form simply ends the routine, and the step with it.
    if (!HasFailed(update) && m_forms.IsFormAvailable())
        co_await LoadConsentForm();
}

Routine GDPRManager::LoadConsentForm()
{
    const ConsentAnswer loaded;
    m_forms.LoadForm(loaded);
    co_await loaded.IsHere();
    if (HasFailed(loaded))
        co_return;
    m_hasForm = true;
    // AskPlayer loads the form again through here after each answer, and it opens by itself only
    // while consent is still required.
    if (m_forms.IsConsentRequired())
        co_await AskPlayer();
}

void GDPRManager::ShowConsentForm()
{
    if (m_hasForm)
        CoroutineHelper::Run(AskPlayer());
    else
        Debugger::Error("Google GDPR :: Consent Form is null, we will not be showing a form");
}

Routine GDPRManager::AskPlayer()
{
    const ConsentAnswer dismissed;
    m_forms.ShowForm(dismissed);
    PlayerPopupSchema::Send(POPUP_TYPE, "open");
    co_await dismissed.IsHere();
    Debugger::Log("OnFormDismissed()", SharedSystems::GDPR);
    // Nothing is stored after a failure, so the player's earlier answer, or the lack of one,
    // stands.
    if (HasFailed(dismissed))
        co_return;
    TakeAnswer();
    // Run on its own and not awaited, so that the start-up step can end without waiting for
    // another load.
    CoroutineHelper::Run(LoadConsentForm()); // for the settings
}

bool GDPRManager::HasAgreedInForm() const
{
    const std::string purposes = m_forms.GetPurposeConsents();
    // One ticked purpose is enough, but the text must have at least two characters: "01" agrees,
    // "00" and a lone "1" don't.
    return purposes.size() >= 2 && purposes.find('1') != std::string::npos;
}

void GDPRManager::TakeAnswer()
{
    const bool accepted = HasAgreedInForm();
    // Storing comes first, because TellServers reads the time and UpdateConsent the agreement from
    // the bucket.
    Store(VERSION, accepted, TimeUtils::GetEpochTimeSpanServerOrLocalUtc());
    TellServers(VERSION, accepted);
    UpdateConsent();
    PlayerPopupSchema::Send(POPUP_TYPE, "close");
    PlayerPopupSchema::Send(POPUP_TYPE, accepted ? "Agree" : "No Thanks");
    Riredara::Analytics->LogEvent(GoogleUmpAcceptanceEvent(accepted));
}

void GDPRManager::RevokeConsent(const std::string& consentID)
{
    // Time 0 instead of the present keeps the next start from taking the form's old yes for an
    // answer that was missed.
    Store(consentID, false, 0);
    UpdateConsent();
}

std::string GDPRManager::GetPrivacyButtonText() const
{
    return Riredara::Localisation->Get("PopUpSettings.PrivacyPolicy");
}

std::string GDPRManager::GetAdPreferencesButtonText() const
{
    return Riredara::Localisation->Get("PopUpSettings.AdPreferences", "Consent Management");
}

void GDPRManager::OnPrivacyButtonClicked()
{
    OpenUrl(GetSettings().privacyPolicyLink);
}

void GDPRManager::OnAdPreferencesButtonClicked()
{
    if (DoesGDPRApply())
        ShowConsentForm();
}

void GDPRManager::OnTermsAndConditionsButtonClicked()
{
    const std::string link = GetSettings().termsAndConditionsLink;
    Debugger::Log("Terms and Conditions link = " + link, SharedSystems::GDPR);
    // Without settings the link is empty, and the button does nothing.
    if (!link.empty())
        OpenUrl(link);
}

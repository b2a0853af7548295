/*
 * Brings up the attribution service in two stages and passes the game's reports to it. The
 * constructor initialises the service and waits for its step in the events queue; StartAppsFlyer
 * then asks for the start, and AwaitStart creates the events manager once the service says that it
 * works. Until then, level events, custom events and pauses are dropped. The player's IDs are sent
 * again whenever they may have changed.
 */
#include "analytics/attribution/AppsFlyerProvider.h"

#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/AppDelegateLoudspeaker.h"
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/CoroutineHelper.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "platform/Arrival.h"
#include "savedata/SdkBuckets.h"

#include <utility>

namespace {

void LogAttribution(const std::string& text)
{
    Debugger::Log(text, SharedSystems::ATTRIBUTION);
}

} // namespace

AppsFlyerProvider::AppsFlyerProvider(AttributionService& service, EventsQueue& eventsQueue)
    : m_service(service)
    , m_eventsQueue(eventsQueue)
{
    LogAttribution("AppsFlyer Initialise");
    // Comes before the other calls to the service, which rely on its being initialised.
    m_service.Initialise(QXConfig::Appsflyer().m_appsflyerDevKeyAndroid, QXConfig::Core()->IsDebug(), &OnMessage);
    m_service.CollectConsentData();
    SetCustomerUserID();
    m_eventsQueue.Subscribe({this, &AppsFlyerProvider::StartAppsFlyer}, BootSteps::Attribution);
    AppDelegateLoudspeaker::RegisteredForRemoteNotifications += {this, &AppsFlyerProvider::OnPushTokenReceived};
    CoreEvents::PlayerCreated += {this, &AppsFlyerProvider::SetCustomerUserID};
    CoreEvents::PlayerUpdated += {this, &AppsFlyerProvider::SetCustomerUserID};
}

AppsFlyerProvider::~AppsFlyerProvider()
{
    AppDelegateLoudspeaker::RegisteredForRemoteNotifications -= {this, &AppsFlyerProvider::OnPushTokenReceived};
    CoreEvents::PlayerCreated -= {this, &AppsFlyerProvider::SetCustomerUserID};
    CoreEvents::PlayerUpdated -= {this, &AppsFlyerProvider::SetCustomerUserID};
}

void AppsFlyerProvider::StartAppsFlyer()
{
    // The flag says that a start was asked for, not that it succeeded; success shows in
    // m_appsFlyerEventsManager. Setting it in the same step as testing it keeps a second call from
    // starting the service twice.
    if (!std::exchange(m_appsFlyerStarted, true)) {
        SetCustomerUserID(); // who has accepted the terms by now
        CoroutineHelper::Run(AwaitStart());
        LogAttribution("AppsFlyer - AppsFlyer start called");
        Riredara::Analytics->AddEvent(AppsFlyerStartCalledSchema());
    }
    m_eventsQueue.Unsubscribe({this, &AppsFlyerProvider::StartAppsFlyer});
}

Routine AppsFlyerProvider::AwaitStart()
{
    const Arrival<bool> works;
    m_service.Start(works);
    co_await works.IsHere();
    // After a failed start no events manager is made, and as StartAppsFlyer asks just once, events
    // stay dropped for the rest of the run.
    if (!*works)
        co_return;
    LogAttribution("AppsFlyer - SDK Started");
    AppsFlyerEventsListener::OnAppsFlyerStartedEvent.Raise();
    // From here on events reach the service. Listeners to the event raised above run before the
    // manager exists.
    m_appsFlyerEventsManager.emplace(m_service);
    const std::string id = GetDeviceID();
    // The ID is empty until the terms are accepted. The mark isn't set then, so a later run can
    // still report it.
    if (id.empty() || BucketAttribution::SentAppsflyerIdEvent())
        co_return;
    Riredara::Analytics->LogEvent(UserUpdateEvent("appsflyer_id", id));
    BucketAttribution::SetSentAppsflyerIdEvent(true);
    SaveDataManager::Current().Save(false); // a run that is killed must not tell it again
}

// Gives an empty text until the terms are accepted, which callers have to expect.
std::string AppsFlyerProvider::GetDeviceID() const
{
    return BucketCore::TermsOfUseAccepted() ? m_service.GetDeviceId() : "";
}

// Replaces the whole set of IDs each time, so it runs again at the start and whenever a player is
// created or updated.
void AppsFlyerProvider::SetCustomerUserID()
{
    const std::string id = JsonSerializer::JsonEncode(AppsFlyerEventsManager::GetPlayerIds(), true);
    m_service.SetCustomerUserId(id);
    LogAttribution("SetCustomerUserID() id: " + id);
}

void AppsFlyerProvider::OnPushTokenReceived(const std::string& token)
{
    m_service.SetUninstallToken(token);
    LogAttribution("The token that tells of an uninstallation is registered"); // it is a secret itself
}

void AppsFlyerProvider::OnMessage(AttributionService::Message message, const std::string& text)
{
    using Heard = AppsFlyerEventsListener;
    // Indexed by the number of the message, so the rows have to keep the order of
    // AttributionService::Message.
    static constexpr std::pair<const char*, const Event<const std::string&>*> Messages[] = {
        {"OnDeepLinkReceived status: ", &Heard::OnDeepLinkReceivedEvent},
        {"OnConversionDataSuccess data: ", &Heard::OnConversionDataSuccessEvent},
        {"OnConversionDataFail error: ", &Heard::OnConversionDataFailEvent},
        {"OnAppOpenAttributionSuccess attributionData: ", &Heard::OnAppOpenAttributionSuccessEvent},
        {"OnAppOpenAttributionFail error: ", &Heard::OnAppOpenAttributionFailEvent},
        {"OnOpenStoreLinkGenerated() link: ", &Heard::OnOpenStoreLinkGenerated}};
    const auto& [name, event] = Messages[static_cast<int>(message)];
    const bool isLink = message == AttributionService::Message::OpenStoreLinkGenerated;
    // The log gets a link up to its question mark: "store?id=5" is logged as "store". Listeners
    // receive the full text, and a link without a question mark is logged whole.
    LogAttribution(name + (isLink ? text.substr(0, text.find('?')) : text)); // the device's number follows
    event->Raise(text);
}

void AppsFlyerProvider::SendLevelAchievedEvent(int level, std::optional<float> score)
{
    if (m_appsFlyerEventsManager)
        m_appsFlyerEventsManager->SendLevelAchievedEvent(level, score);
}

// Without the manager the event is lost, not kept for later.
void AppsFlyerProvider::SendEvent(const std::string& eventName, const AttributionService::Parameters& parameters,
                                  int value)
{
    if (m_appsFlyerEventsManager)
        m_appsFlyerEventsManager->SendAppsFlyerEvent(eventName, parameters, value);
}

void AppsFlyerProvider::DoOnApplicationPause(bool paused)
{
    if (m_appsFlyerEventsManager)
        m_appsFlyerEventsManager->DoOnApplicationPause(paused);
}

// The answer comes in either case, so a caller that waits for it isn't left hanging. It tells
// whether the start had been asked for, not whether the store opened.
void AppsFlyerProvider::AttributeCrossPromoClick(const AttributionService::Promotion& promotion, ClickAnswer clicked)
{
    if (m_appsFlyerStarted) {
        LogAttribution("AttributeClick() " + promotion.appId);
        m_service.AttributeClickAndOpenStore(promotion);
    }
    clicked(m_appsFlyerStarted, ""); // the service tells no link in time
}

// An impression before the start is dropped, and the caller isn't told.
void AppsFlyerProvider::AttributeCrossPromoImpression(const AttributionService::Promotion& promotion)
{
    if (m_appsFlyerStarted) {
        LogAttribution("AttributeImpression() " + promotion.appId);
        m_service.AttributeImpression(promotion);
    }
}

/*
 * Keeps schemas open while they are being filled in, and sends them when they are closed or the
 * session is flushed. Open ones are held either one per type or under a number that the caller
 * gets back; closed ones go straight through. All of them end in Send, where servers and providers
 * add their parameters before the providers log the result. Initialize must run before anything is
 * sent, because Send goes through the servers it remembers. A pause ends the session and flushes
 * what is open, and a return may begin a new one.
 */
#include "analytics/pipelines/LegacyAnalyticsManager.h"

#include "analytics/pipelines/LegacyDebugAnalyticsProvider.h"
#include "analytics/vocabulary/AppInstallSchema.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/Digests.h"
#include "boot/IServerSystem.h"
#include "engine/scene/Time.h"
#include "savedata/SdkBuckets.h"
#include "savedata/VendorID.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "toolkit/loading/LoadingManager.h"

#include <utility>

namespace {

void LogAnalytics(const std::string& text)
{
    Debugger::Log(text, SharedSystems::ANALYTICS);
}

std::string Name(const std::type_info& type)
{
    return boost::core::demangle(type.name());
}

std::string Name(const OpenSchema& schema)
{
    return Name(typeid(schema));
}

// Missing settings count as debug mode being off, and are reported at each call.
bool IsDebugMode()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (!settings)
        Debugger::Error("Could not add debug analytic because game settings were not found");
    return settings && settings->analytics.debugMode;
}

bool IsOfType(const OpenSchema& schema, std::type_index type)
{
    // Compares the exact type; a schema of a derived class doesn't match its base.
    return typeid(schema) == type;
}

} // namespace

LegacyAnalyticsManager::~LegacyAnalyticsManager()
{
    LoadingManager::OnLoadingCompleted -= {this, &LegacyAnalyticsManager::SendInstallEvent};
}

void LegacyAnalyticsManager::Initialize(const Servers& servers, std::unique_ptr<BaseProvider> provider)
{
    // Only the address is kept, so the list of servers has to outlive its use here.
    m_serverInterfaces = &servers;
    TryGenerateNewSessionID(false);
    LoadingManager::OnLoadingCompleted += {this, &LegacyAnalyticsManager::SendInstallEvent};
    m_providersList.RegisterProvider(std::make_unique<LegacyDebugAnalyticsProvider>());
    m_providersList.RegisterProvider(std::move(provider));
    // The install event is only opened here, and its key kept for SendInstallEvent to complete it.
    if (!LegacyBucketAnalytics::SentPlayerInstallEvent())
        m_appInstallKey = AddEventWithKey(std::make_unique<AppInstallSchema>());
}

// Waits for the end of loading, which knows the country; but the player may leave before.
void LegacyAnalyticsManager::SendInstallEvent()
{
    // Both the end of loading and a flush come here. Taking the key and leaving -1 makes the
    // second call do nothing.
    const int key = std::exchange(m_appInstallKey, -1);
    if (key == -1)
        return;
    auto* const install = GetOrJoinEventWithKey<AppInstallSchema>(key);
    install->UpdateCountryCode();
    install->UpdateAppsFlyerID();
    CloseEventWithKey<AppInstallSchema>(key);
    // Set only once the event has been sent: a run that ends before this point opens it again at
    // the next start.
    LegacyBucketAnalytics::SetSentPlayerInstallEvent(true);
    SaveDataManager::Current().Save(false); // a run that is killed must not tell it again
}

void LegacyAnalyticsManager::TryGenerateNewSessionID(bool fromPauseEvent)
{
    const std::int64_t now = Time::EpochMilliseconds();
    // A new id is made at the first call, when no end was recorded since the last start, or after
    // an absence longer than MaxAbsence. With a pause at 1000, a return at exactly 1000 +
    // MaxAbsence keeps the id; one millisecond more changes it.
    if (m_sessionId.empty() || m_previousSessionEndTime < m_previousSessionStartTime
        || now - m_previousSessionEndTime > MaxAbsence)
        m_sessionId = Encryption::CalculateMD5Hash(VendorID::Get() + std::to_string(now));
    m_previousSessionStartTime = now;
    // At the first start the end is set equal to the start, so that a return without a pause
    // before it isn't taken for a session whose end is missing. On a return the end remains that
    // of the pause.
    if (!fromPauseEvent)
        m_previousSessionEndTime = now;
}

void LegacyAnalyticsManager::Send(BaseSchema& schema)
{
    for (const auto& server : *m_serverInterfaces)
        server->AddCustomAnalyticsParams(schema);
    LogAnalytics("Log event: " + schema.EventName());
    // Every provider adds its parameters before the first one logs, which is why these are two
    // rounds rather than one.
    m_providersList.Tell(&BaseProvider::AddProviderParameters, schema);
    m_providersList.Tell<BaseSchema&>(&BaseProvider::LogEventInternal, schema);
}

void LegacyAnalyticsManager::AddEvent(const ClosedSchema& event)
{
    // Send adds parameters to the schema it gets, so it works on a copy and the caller's stays as
    // it was.
    ClosedSchema sent = event;
    Send(sent);
}

void LegacyAnalyticsManager::AddOpenEvent(std::unique_ptr<OpenSchema> event)
{
    // Taken before the pointer is moved away, as the type is needed both for the key and for the
    // messages. If the type is already open, the older schema stays and the new one is dropped
    // unsent.
    OpenSchema& opened = *event;
    opened.SetAsNewInstance();
    const std::string type = Name(opened);
    if (m_openSchemas.try_emplace(typeid(opened), std::move(event)).second)
        LogAnalytics("AddOpenEvent(): " + type);
    else
        Debugger::Error("AddOpenEvent() open schemas already contain a schema of type " + type);
}

int LegacyAnalyticsManager::AddEventWithKey(std::unique_ptr<OpenSchema> event)
{
    event->SetAsNewInstance();
    const std::string type = Name(*event);
    if (!m_openKeySchemas.try_emplace(m_openSchemaKeyIndex, std::move(event)).second) {
        Debugger::Error("AddOpenEventWithKey() m_openKeySchemas already contain a key of index: "
                        + std::to_string(m_openSchemaKeyIndex));
        return -1;
    }
    LogAnalytics("AddOpenEventWithKey(): " + type);
    // The index moves on only after a success, so each key handed out belongs to one schema. The
    // caller needs it to find or close the event; -1 stands for none.
    return m_openSchemaKeyIndex++;
}

// Outside debug mode the event is destroyed here without being sent.
void LegacyAnalyticsManager::AddDebugEvent(std::unique_ptr<OpenSchema> event)
{
    if (IsDebugMode())
        AddOpenEvent(std::move(event));
}

int LegacyAnalyticsManager::AddDebugEventWithKey(std::unique_ptr<OpenSchema> event)
{
    return IsDebugMode() ? AddEventWithKey(std::move(event)) : -1;
}

OpenSchema* LegacyAnalyticsManager::GetOrJoin(std::type_index type, Key key, Maker make)
{
    // Indexing creates an empty slot if there is none, and make fills it below. A schema of
    // another type under the same key is replaced and never sent. The map keeps ownership: the
    // pointer returned is good only until the event is closed, replaced or flushed.
    std::unique_ptr<OpenSchema>& open = key ? m_openKeySchemas[*key] : m_openSchemas[type];
    const std::string name = boost::core::demangle(type.name());
    if (open && IsOfType(*open, type))
        return open.get();
    if (open)
        Debugger::Error("GetOpenOrJoinEventWithKey() a different event type exists with the same key, overriding!");
    else if (key)
        LogAnalytics("GetOpenOrJoinEventWithKey(): creating new join event. type: " + name);
    else
        LogAnalytics("GetOpenOrJoinEvent() creating new event. type: " + name);
    open = make();
    return open.get();
}

// Whoever hears of the event may open or close others, so it leaves the list first.
void LegacyAnalyticsManager::CloseEvent(std::type_index type, Key key)
{
    if (!key) {
        // Closing a type that isn't open does nothing and isn't reported.
        if (const auto open = m_openSchemas.extract(type)) {
            LogAnalytics("CloseOpenEvent(): " + Name(*open.mapped()));
            Send(*open.mapped());
        }
        return;
    }
    LogAnalytics("CloseOpenEventWithKey() key: " + std::to_string(*key));
    const auto open = m_openKeySchemas.find(*key);
    const bool isThere = open != m_openKeySchemas.end();
    // A flush closes keys whose holders don't know of it. If the index was 7 then, closing key 5
    // later passes quietly, while a missing key 7 or above is a mistake of the caller.
    Debugger::Assert(isThere || *key < m_firstKeySinceFlush,
                     "GetOpenEventWithKey() does not contain key of index: " + std::to_string(*key));
    if (!isThere)
        return;
    const bool isOfType = IsOfType(*open->second, type);
    Debugger::Assert(isOfType,
                     "GetOpenEventWithKey() could not get correct type schema from key: " + std::to_string(*key)
                         + ", expected type: " + boost::core::demangle(type.name()));
    // A schema of the wrong type stays open under its key.
    if (!isOfType)
        return;
    LogAnalytics("CloseOpenEventWithKey() type: " + Name(*open->second) + ", with key: " + std::to_string(*key));
    // The extracted node lives until the end of this statement, so the schema outlasts the call to
    // Send.
    Send(*m_openKeySchemas.extract(open).mapped());
}

void LegacyAnalyticsManager::FlushSession()
{
    LogAnalytics("Flush session");
    // Comes first, because the loop over keys below would otherwise send the install event without
    // its country and without setting the flag.
    SendInstallEvent();
    const auto close = [this](const std::string& name, OpenSchema& schema) {
        LogAnalytics("CloseAnyOpenEvents() " + name);
        Guard("an open event", [&] { Send(schema); });
    };
    // The list is emptied before the first is sent. What listeners open meanwhile goes into the
    // new list and stays open after the flush.
    for (const auto& [type, schema] : std::exchange(m_openSchemas, {}))
        close("openEvent: " + Name(*schema), *schema);
    // Set between the loops: keys handed out during the first are below it and still get closed
    // here, those handed out during the second are not below it and stay open.
    m_firstKeySinceFlush = m_openSchemaKeyIndex;
    for (const auto& [key, schema] : std::exchange(m_openKeySchemas, {}))
        close("openKeyEvent: " + std::to_string(key), *schema);
    // Last, so that the providers have received the events closed above before they flush.
    m_providersList.Tell(&BaseProvider::FlushSession);
}

void LegacyAnalyticsManager::AppSuspendHasBegun(bool begun)
{
    m_providersList.Tell(&BaseProvider::AppSuspendHasBegun, begun);
}

void LegacyAnalyticsManager::DoOnApplicationPause(bool paused)
{
    LogAnalytics("DoOnApplicationPause: " + JsonSerializer::ToText(paused).value());
    if (paused) {
        // Recorded before anything is sent, since the next return measures the absence from here.
        m_previousSessionEndTime = Time::EpochMilliseconds();
        AddEvent(SessionSchema(SessionState::ENDED));
        FlushSession();
    } else {
        // The id is settled before the event that tells of the start.
        TryGenerateNewSessionID(true);
        AddEvent(SessionSchema(SessionState::STARTED));
    }
}

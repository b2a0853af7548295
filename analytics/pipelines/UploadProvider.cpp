/*
 * Gathers events, sends them together and keeps a journal from which the run after a killed one
 * goes on. CacheEvent writes to the journal first, then puts the event into m_eventCache or, if it
 * can't leave, into m_localStorage; FlushCache joins both in one upload. SendEvents marks the
 * journal with the digest of the upload before handing it over, and the next Initialise asks by
 * that digest whether the request is still waiting. After OnCached the journal shrinks to what
 * still waits here.
 */
#include "analytics/pipelines/UploadProvider.h"

#include "boot/CoreRequestsHandler.h"
#include "boot/CoreServices.h"
#include "boot/Debugger.h"
#include "boot/Digests.h"
#include "boot/Riredara.h"
#include "engine/storage/Files.h"
#include "settings/FirebaseCoreSettingsManager.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace {

// Begin a line of the journal that ends with the digest of an upload: all events above it have left with that, or only
// the last one.
constexpr std::string_view LeftWith = "left with ", LeftAloneWith = "left alone with ";

// The program may have been killed when the upload was on the disk, and the journal still held its events.
std::vector<std::string> WithoutThoseOnTheirWay(const std::vector<std::string>& journal)
{
    // With the lines a, b, "left with D1", c and D1 among the waiting requests, a and b are
    // dropped and c stays; "left alone with D1" would drop only b. If D1 isn't waiting, just the
    // mark goes and the events stay to be sent. The digest is what follows the last space.
    std::vector<std::string> events;
    for (const std::string& line : journal) {
        const bool haveAllLeft = line.starts_with(LeftWith);
        if (!haveAllLeft && !line.starts_with(LeftAloneWith))
            events.push_back(line);
        else if (Riredara::Core->requests->IsWaiting(std::string_view(line).substr(line.rfind(' ') + 1)))
            events.resize(haveAllLeft || events.empty() ? 0 : events.size() - 1);
    }
    return events;
}

void LogUploads(const std::string& text)
{
    Debugger::Log("Firehose " + text, SharedSystems::ANALYTICS_V2);
}

} // namespace

UploadProvider::UploadProvider(BucketBase& bucket, const char* journal)
    : m_localStorage(bucket)
    , m_journal(Files::DataFolder() / journal)
{
    CoreRequestsHandler::OnCached += {this, &UploadProvider::ForgetHandedOver};
}

UploadProvider::~UploadProvider()
{
    CoreRequestsHandler::OnCached -= {this, &UploadProvider::ForgetHandedOver};
}

void UploadProvider::Initialise()
{
    // A run that was killed could not write its save data, but it did write the journal.
    const auto written = m_journal.Read();
    // A journal that could be read outranks the slots; without one they stand. Afterwards it is
    // rewritten only if it differs from them, for instance because marks were dropped.
    if (written)
        m_localStorage.SetSlots(WithoutThoseOnTheirWay(*written));
    if (const auto waiting = m_localStorage.GetSlots(); waiting != written.value_or(std::vector<std::string>()))
        m_journal.Replace(waiting);
}

void UploadProvider::CacheEvent(JsonTable event, bool canLeave)
{
    const std::string json = JsonSerializer::JsonEncode(event);
    LogUploads("CacheEvent() json: " + json);
    m_journal.Add(json);
    // While a handover is open the journal isn't rewritten here: KeepOnlyWaiting would drop the
    // mark and the events of that upload before OnCached has come.
    if (canLeave)
        m_eventCache.push_back(std::move(event));
    else if (m_localStorage.SaveEvent(json) && !m_hasHandedOver)
        KeepOnlyWaiting(); // or the journal would grow for as long as there is no network
}

void UploadProvider::TryFlushCacheOnNewEvents()
{
    LogUploads("TryFlushCache()");
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    // Without settings there is no number to wait for, and any cached event is sent at once. With
    // a countToSend of 5, four events wait and the fifth sends them all.
    if (!settings || std::ssize(m_eventCache) >= settings->analytics.countToSend)
        FlushCache();
}

void UploadProvider::FlushCache()
{
    LogUploads("FlushCache() m_eventCache.Count: " + std::to_string(m_eventCache.size()));
    if (m_eventCache.empty())
        return;
    LogUploads("SendEventsToHTTP() m_eventCache.Count: " + std::to_string(m_eventCache.size()));
    std::vector<JsonTable> events = std::exchange(m_eventCache, {});
    if (GetAPIEndPoint().empty()) {
        Debugger::Error("Firehose SendEventsToHTTP() no api Endpoint");
        for (const JsonTable& event : events)
            m_localStorage.SaveEvent(JsonSerializer::JsonEncode(event));
        return;
    }
    std::ranges::move(m_localStorage.GetAllEvents(true), std::back_inserter(events));
    LogUploads("SendEventsToHTTP() total events with saved events: " + std::to_string(events.size()));
    SendEvents(std::move(events), LeftWith);
}

void UploadProvider::SendAtOnce(JsonTable event)
{
    m_journal.Add(JsonSerializer::JsonEncode(event));
    SendEvents({std::move(event)}, LeftAloneWith);
}

void UploadProvider::ForgetHandedOver()
{
    // The handler isn't told which request was cached. The flag keeps it from rewriting the
    // journal when nothing was handed over from here, and from doing so twice.
    if (std::exchange(m_hasHandedOver, false))
        KeepOnlyWaiting();
}

void UploadProvider::KeepOnlyWaiting()
{
    // Marks are left out, so this may run only when no handover is open.
    std::vector<std::string> waiting = m_localStorage.GetSlots();
    for (const JsonTable& event : m_eventCache)
        waiting.push_back(JsonSerializer::JsonEncode(event));
    if (waiting.empty())
        m_journal.Clear();
    else
        m_journal.Replace(waiting);
}

void UploadProvider::SendEvents(std::vector<JsonTable> events, std::string_view mark)
{
    CoreRequest upload = MakeUpload(std::move(events));
    upload.method = RequestMethod::POST;
    upload.uri = GetAPIEndPoint();
    // The digest is that of the finished body, so MakeUpload must come first. A run killed before
    // the request is stored leaves a mark that matches nothing, and the events are kept; one
    // killed after it leaves a mark that is found, and they aren't sent twice.
    m_journal.Add(std::string(mark) + Encryption::CalculateMD5Hash(upload.postData));
    m_hasHandedOver = true;
    Riredara::Core->requests->AddNewCoreRequest(std::move(upload));
}

void UploadProvider::AddNumberOfEvents(CoreRequest& upload, const std::vector<JsonTable>& events, const char* header,
                                       std::string_view key)
{
    if (events.size() > 1) {
        upload.requestHeaders.push_back({RequestHeader::CUSTOM_HEADER, "1", "Is-Multiple-Events"});
        return;
    }
    // Reads the first event, so the list mustn't be empty; FlushCache and SendAtOnce see to that.
    const auto type = events.front().find(key);
    const auto* const name = type == events.front().end() ? nullptr : type->second.As<std::string>();
    if (name && !name->empty())
        upload.requestHeaders.push_back({RequestHeader::CUSTOM_HEADER, *name, header});
    else
        Debugger::Error("Firehose ExtractEventInfoType() no EventInfoType found in the first event");
}

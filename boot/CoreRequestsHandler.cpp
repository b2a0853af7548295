/*
 * Queues requests, sends them whenever there is a network, and keeps on the disk those that ask
 * for it. A request goes from m_coreRequestsQueue to m_requestsInFlight and then to TakeAnswer,
 * which finishes it or puts it into m_requestsPending for the next run. CacheRequests writes what
 * these three hold, and m_isCacheOld tells the KeepCache routine that the file lags behind.
 * Initialise must come first: it queues what the file held and starts both routines.
 */
#include "boot/CoreRequestsHandler.h"

#include "boot/CoreRequestsCache.h"
#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "boot/Digests.h"
#include "engine/scene/Time.h"
#include "platform/Http.h"
#include "platform/Network.h"

#include <algorithm>
#include <iterator>

namespace {

std::string NameOf(RequestMethod method)
{
    // The enumerator's value is the index, so the order here must be that of RequestMethod.
    constexpr const char* Names[] = {"GET", "POST", "PUT", "DELETE", "HEAD", "PATCH"};
    return Names[static_cast<int>(method)];
}

std::string DescribeHeaders(const std::vector<CoreRequestHeader>& headers)
{
    std::string text;
    for (const auto& [name, value] : headers)
        text += (text.empty() ? "" : ", ") + name + ": " + HttpRequest::ShowHeader(name, value);
    return text;
}

// Asking again tells no more. What is told twice may have happened twice.
bool IsSameQuestion(const CoreRequest& a, const CoreRequest& b)
{
    return a.method == RequestMethod::GET && b.method == RequestMethod::GET && a.Address() == b.Address()
        && a.postData == b.postData;
}

// Logs are kept, and sent along with crashes.
std::string Shorten(const std::string& answer)
{
    constexpr std::size_t LongestInLog = 1000;
    if (answer.size() <= LongestInLog)
        return answer;
    return answer.substr(0, LongestInLog) + " ... of " + std::to_string(answer.size()) + " bytes";
}

} // namespace

CoreRequestsHandler::CoreRequestsHandler()
    : m_requestsPending(CoreRequestsCache::Read())
    , m_isCacheOld(!m_requestsPending.empty())
{
}

CoreRequestsHandler::~CoreRequestsHandler()
{
    m_ticker.Stop();
    m_cacheKeeper.Stop();
}

void CoreRequestsHandler::Initialise()
{
    m_isProcessActive = true;
    // The order of the file is turned round: A, B, C are queued as C, B, A.
    std::ranges::move(m_requestsPending.rbegin(), m_requestsPending.rend(), std::back_inserter(m_coreRequestsQueue));
    // Otherwise CacheRequests would go through the moved-out requests as well and write them to
    // the file.
    m_requestsPending.clear();
    m_ticker = CoroutineHelper::Run(Tick());
    m_cacheKeeper = CoroutineHelper::Run(KeepCache());
}

void CoreRequestsHandler::AddNewCoreRequest(CoreRequest request)
{
    if (!m_isProcessActive)
        Debugger::Error("AddNewCoreRequest() - Request added before queue is active");
    // One of an earlier run has nobody left who would hear its answer.
    std::erase_if(m_coreRequestsQueue, [&](const CoreRequest& queued) {
        return !queued.successCallback && !queued.errorCallback && IsSameQuestion(queued, request);
    });
    m_isCacheOld |= request.shouldCacheRequests;
    m_coreRequestsQueue.push_back(std::move(request));
}

void CoreRequestsHandler::FlushQueueAndCache()
{
    CacheRequests();
    ProcessQueue();
}

bool CoreRequestsHandler::IsWaiting(std::string_view digestOfBody) const
{
    // The digest must have the form that CalculateMD5Hash gives, upper-case digits included.
    // Requests that have failed and lie in m_requestsPending do not count as waiting.
    const auto isIt = [digestOfBody](const CoreRequest& request) {
        return Encryption::CalculateMD5Hash(request.postData) == digestOfBody;
    };
    return std::ranges::any_of(m_coreRequestsQueue, isIt) || std::ranges::any_of(m_requestsInFlight, isIt);
}

void CoreRequestsHandler::DoOnApplicationPause(bool pause)
{
    Debugger::Log(std::string("DoOnApplicationPause(), pause: ") + (pause ? "True" : "False"), SharedSystems::CORE);
    if (pause)
        FlushQueueAndCache();
}

void CoreRequestsHandler::DoOnApplicationQuit()
{
    Debugger::Log("DoOnApplicationQuit", SharedSystems::CORE);
    if (m_isCacheOld) // some services have told something since the player left
        CacheRequests();
}

Routine CoreRequestsHandler::Tick()
{
    while (true) {
        co_await RealSeconds(QUEUE_REFRESH_TIME);
        ProcessQueue();
    }
}

// The program may be killed at any moment. But to pack a thousand requests takes longer than a frame, and whoever made
// one keeps it until it is on the disk.
Routine CoreRequestsHandler::KeepCache()
{
    double nextTime = 0;
    while (true) {
        co_await NextFrame();
        // A new request waits until nextTime. An answered one does not, since the next run would
        // send it again if the program ended before the file was rewritten.
        if (!m_isCacheOld || (!m_hasArrived && Time::RealSinceStart() < nextTime))
            continue;
        CacheRequests();
        if (m_isCacheOld) // the disk may be full, and stay so for a while
            co_await RealSeconds(DISK_RETRY_TIME);
        // The more there is to pack, the rarer it gets: 300 pending requests make a pause of 30
        // seconds, and the 1000 that DropOldest allows make 100.
        nextTime = Time::RealSinceStart() + static_cast<double>(m_requestsPending.size()) / 10;
    }
}

void CoreRequestsHandler::ProcessQueue()
{
    const bool isReachable = Network::IsReachable();
    if (isReachable != m_hasInternetAccess)
        Debugger::Log(std::string("HasInternetConnection() connection status changed: ")
                          + (isReachable ? "True" : "False"),
                      SharedSystems::CORE);
    m_hasInternetAccess = isReachable;
    // The queue is emptied before the first request is sent, so whatever is added meanwhile goes
    // into a new one and does not disturb the loop. Without a network it stays for the next tick.
    if (isReachable)
        for (CoreRequest& request : std::exchange(m_coreRequestsQueue, {}))
            SendRequestToServer(std::move(request));
}

void CoreRequestsHandler::SendRequestToServer(CoreRequest request)
{
    const std::string method = NameOf(request.method);
    Debugger::Log("SendRequestToServer() coreRequest.method : " + method + ", request.method: " + method
                      + ", URI: " + HttpRequest::ShowAddress(request.GetAuthURLPrefix()) + ", coreRequest.postData: "
                      + request.postData + ", Headers: " + DescribeHeaders(request.requestHeaders),
                  SharedSystems::HTTP_REQUEST);
    // In the order of NameOf, GET, POST and PUT pass. The others end here, without a callback and
    // without a place in the file.
    if (request.method > RequestMethod::PUT) {
        Debugger::Error("SendRequestToServer() - unsupported request method, dropping request");
        return;
    }
    HttpRequest sent{.method = method, .address = request.Address(), .body = request.postData};
    for (const auto& [name, value] : request.requestHeaders)
        sent.headers.emplace_back(name, value);
    // An iterator of a list stays valid while other elements come and go, so the answer finds its
    // request by it. Until then CacheRequests finds the request here too.
    const auto place = m_requestsInFlight.insert(m_requestsInFlight.end(), std::move(request));
    Http::Send(std::move(sent), [self = Keep<CoreRequestsHandler>(this), place](const HttpResponse& answer) {
        CoreRequest answered = std::move(*place);
        // Removed before TakeAnswer, which takes an empty list as the sign that no other answer is
        // due.
        self->m_requestsInFlight.erase(place);
        self->TakeAnswer(std::move(answered), answer);
    });
}

void CoreRequestsHandler::TakeAnswer(CoreRequest request, const HttpResponse& answer)
{
    const std::string body = Shorten(answer.body);
    const std::string method = NameOf(request.method);
    const std::string code = std::to_string(answer.code);
    const std::string uri = HttpRequest::ShowAddress(request.GetAuthURLPrefix());
    Debugger::Log("SendRequestToServer() Response Code : " + code + " coreRequest.method : " + method
                      + ", request.method: " + method + ", URI: " + uri + ", request.response.Text: " + body,
                  SharedSystems::HTTP_RESPONSE);

    // Copied because the request may be moved into m_requestsPending below. The message is put
    // together before that for the same reason.
    const auto success = request.successCallback;
    const auto failure = request.errorCallback;
    // A page in place of data, such as the login of a public Wi-Fi, counts as a failure even
    // though the transfer reported no error.
    const std::string problem =
        answer.error.empty() && HttpResponse::IsPage(answer.body) ? "A web page has answered" : answer.error;
    const std::string message = "Request failed: " + problem + "\nResponse Code : " + code + "\nmessage: " + body
        + "\nuri: " + uri + "\npostData: " + request.postData;
    if (request.shouldCacheRequests && problem.empty()) {
        m_isCacheOld = m_hasArrived = true;
    } else if (request.shouldCacheRequests) { // the file need not change
        m_requestsPending.push_back(std::move(request));
        DropOldest();
    }
    // What has arrived must not be sent again by the next run.
    if (m_requestsInFlight.empty() && m_hasArrived) // the player may be away, without frames
        CacheRequests();

    if (problem.empty())
        success(answer.body);
    else
        failure(answer.code, message);
}

// A server may be down for months. The file must stay one that can be read.
void CoreRequestsHandler::DropOldest()
{
    const auto begin = m_requestsPending.begin(), end = m_requestsPending.end();
    std::size_t size = 0;
    auto kept = end;
    // Goes back from the newest while both limits hold. Of 1001 small requests the first is
    // dropped; of two with 10 MiB each only the newer stays, as 20 exceeds 16.
    while (kept != begin && end - kept < MaxPending && (size += std::prev(kept)->postData.size()) <= MaxPendingBytes)
        --kept;
    if (kept == begin)
        return;
    Debugger::Warning("So many requests wait for their server that the oldest are dropped", SharedSystems::CORE);
    m_requestsPending.erase(begin, kept);
}

void CoreRequestsHandler::CacheRequests()
{
    std::vector<CoreRequest> kept;
    const auto keep = [&kept](const CoreRequest& request) {
        if (request.shouldCacheRequests
            && std::ranges::none_of(kept, [&](const CoreRequest& other) { return IsSameQuestion(other, request); }))
            kept.push_back(request);
    };
    std::ranges::for_each(m_requestsPending, keep);
    std::ranges::for_each(m_requestsInFlight, keep);
    std::ranges::for_each(m_coreRequestsQueue, keep);
    m_isCacheOld = !CoreRequestsCache::Write(kept);
    // After a failed write m_hasArrived keeps its value, so an answered request still lets
    // KeepCache try again without waiting for nextTime. OnCached is not raised, so whoever made a
    // request goes on keeping it.
    if (m_isCacheOld)
        return;
    m_hasArrived = false;
    Debugger::Log(" CacheRequests Cached", SharedSystems::SERVER_CACHE);
    OnCached.Raise();
}

std::string CoreRequestsHandler::BeautifyJsonSubstring(std::string_view jsonData)
{
    std::string text;
    for (std::size_t i = 0; i < jsonData.size(); ++i) {
        // Drops the quotes around an inner table, while the test below also drops each backslash:
        // {"a":"{\"b\":1}"} becomes {"a":{"b":1}}.
        const bool isQuoteOfTable =
            jsonData[i] == '"' && (jsonData.substr(i + 1).starts_with('{') || jsonData.substr(0, i).ends_with('}'));
        if (!isQuoteOfTable && jsonData[i] != '\\')
            text += jsonData[i];
    }
    // The quotes around a list touch no brace, so the loop leaves them: {"a":"[1,2]"} comes out of
    // it unchanged. Here the quote before [ goes, and below the one after ], which gives
    // {"a":[1,2]}.
    if (const auto begin = text.find('['); begin != text.npos && begin > 0)
        text.erase(begin - 1, 1);
    if (const auto end = text.find(']'); end != text.npos && end + 1 < text.size())
        text.erase(end + 1, 1);
    return text;
}

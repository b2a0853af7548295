#include "platform/Http.h"

#include "engine/Engine.h"
#include "engine/scene/Guard.h"
#include "engine/scene/Time.h"
#include "platform/AnswerLater.h"
#include "platform/Network.h"
#include "platform/StandInHosts.h"

#include <boost/algorithm/string/case_conv.hpp>
#include <boost/algorithm/string/predicate.hpp>
#include <curl/curl.h>

#include <algorithm>
#include <cmath>
#include <ctime>
#include <memory>
#include <new>

namespace {

// Turns a C function that frees something into the deleter of a unique_ptr. The function is part
// of the type, so the pointer stores nothing extra, and unique_ptr doesn't call it for null.
template <auto Release> struct Releaser {
    void operator()(auto* held) const { Release(held); }
};

// A request on its way.
struct Transfer {
    // curl keeps plain pointers to request.body, error and response.body, so a Transfer must stay
    // at one address while it runs. That is why Transfers holds it by unique_ptr.
    HttpRequest request;
    Http::Answer answer;
    HttpResponse response = {};
    std::unique_ptr<CURL, Releaser<&curl_easy_cleanup>> handle{curl_easy_init()};
    std::unique_ptr<curl_slist, Releaser<& curl_slist_free_all>> headers = {};
    char error[CURL_ERROR_SIZE] = "";

    void Prepare();
    float Progress() const;
    void TakeResult(CURLcode result);

private:
    template <class Value> void Set(CURLoption option, Value value)
    {
        if (curl_easy_setopt(handle.get(), option, value) == CURLE_OUT_OF_MEMORY)
            throw std::bad_alloc();
    }
    void AddHeader(const std::string& line)
    {
        // On failure this returns null and leaves the old list as it was, still owned by headers.
        curl_slist* const longer = curl_slist_append(headers.get(), line.c_str());
        if (!longer)
            throw std::bad_alloc();
        // A list that already had lines keeps its first node, so old and new pointer are the same.
        // Without the release, reset would free the list that was just made longer.
        static_cast<void>(headers.release());
        headers.reset(longer);
    }
};

// curl calls this for each piece that arrives, already unpacked; its unit size is always 1, so
// count is in bytes. A body of exactly 33,554,432 bytes (32 << 20) still passes. One more ends the
// transfer with an error, which TakeResult puts into words.
std::size_t AppendBody(const char* bytes, std::size_t, std::size_t count, std::string* body)
{
    if (body->size() + count > Http::LongestAnswer)
        return CURL_WRITEFUNC_ERROR;
    body->append(bytes, count);
    return count;
}

void Transfer::Prepare()
{
    Set(CURLOPT_URL, request.address.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    // This changes only the word that is sent. The post fields below would make curl say POST, so
    // a PUT keeps its name through this line, and HEAD also needs NOBODY, or curl would wait for a
    // body.
    Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
    Set(CURLOPT_NOBODY, request.method == "HEAD" ? 1L : 0L);
    if (!request.body.empty() || request.method == "POST" || request.method == "PUT") {
        // The size is told because the body may contain zero bytes, at which curl would otherwise
        // stop counting. A POST or PUT with an empty body comes here too, and so says that its
        // length is 0.
        Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        Set(CURLOPT_POSTFIELDS, request.body.c_str());
        // Only the caller knows what the body is. A header without a value takes away the one that curl would add.
        AddHeader("Content-Type:");
        AddHeader("Expect:");
    }
    // "name;" is how curl is asked to send a header without a value; "name:" would take the header
    // away instead.
    for (const auto& [name, value] : request.headers)
        AddHeader(value.empty() ? name + ";" : name + ": " + value);
    Set(CURLOPT_HTTPHEADER, headers.get());
    // What is told, and a password among the headers, is for the host that was asked and for no other.
    Set(CURLOPT_FOLLOWLOCATION, request.headers.empty() && request.body.empty() ? 1L : 0L);
    Set(CURLOPT_MAXREDIRS, 10L);
    Set(CURLOPT_ACCEPT_ENCODING, "");
    // Seconds become whole milliseconds: 2.5 gives 2500. 0 stays 0, which curl takes as no limit.
    Set(CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));
    Set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(request.patience * 1000));
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L); // byte a second
    // Gives up when less than a byte a second has come for this long, which ends as "timeout" too.
    // curl takes whole seconds here, so a patience of 0.4 rounds to 0 and turns this check off.
    Set(CURLOPT_LOW_SPEED_TIME, std::lround(request.patience));
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_QUICK_EXIT, 1L); // or a timeout would wait, and the game with it, for a name server that says nothing
    Set(CURLOPT_ERRORBUFFER, error);
    Set(CURLOPT_WRITEFUNCTION, &AppendBody);
    Set(CURLOPT_WRITEDATA, &response.body);
}

// 512 bytes of 2048 give 0.25. The size is -1 when the server doesn't tell it, and the share then
// stays 0.
float Transfer::Progress() const
{
    curl_off_t size = 0, here = 0;
    curl_easy_getinfo(handle.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size);
    curl_easy_getinfo(handle.get(), CURLINFO_SIZE_DOWNLOAD_T, &here);
    return size > 0 ? static_cast<float>(here) / static_cast<float>(size) : 0;
}

void Transfer::TakeResult(CURLcode result)
{
    curl_easy_getinfo(handle.get(), CURLINFO_RESPONSE_CODE, &response.code);
    // -1 picks the last request of a chain of redirects, so headers of the earlier ones don't mix
    // in. If a name comes twice, the later value replaces the earlier.
    for (curl_header* header = nullptr;
         (header = curl_easy_nextheader(handle.get(), CURLH_HEADER, -1, header)) != nullptr;)
        response.headers[boost::to_lower_copy(std::string(header->name))] = header->value;
    // The order matters: the code of the server counts as an error only if the transfer itself
    // went well. A 404 becomes "HTTP error 404" and keeps its body and headers.
    if (result == CURLE_OPERATION_TIMEDOUT)
        response.error = "timeout";
    else if (result != CURLE_OK)
        response.error = *error ? error : curl_easy_strerror(result);
    else if (response.code >= 300)
        response.error = "HTTP error " + std::to_string(response.code);
}

class Transfers {
public:
    // Static, so that IsTelling can ask without setting up curl. Start and Step must use the same
    // test, a body that isn't empty, or the count would drift.
    static inline int tell = 0; // so many of those that run have something to tell

    Transfers()
    {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        m_multi.reset(curl_multi_init());
        Engine::OnTurn += {this, &Transfers::Step};
    }

    void Start(HttpRequest request, Http::Answer answer)
    {
        auto transfer = std::make_unique<Transfer>(std::move(request), std::move(answer));
        transfer->Prepare();
        tell += !transfer->request.body.empty();
        // Taken out before the transfer is moved into the map. It is also the key there, since
        // curl names a finished transfer by its handle.
        CURL* const handle = transfer->handle.get();
        curl_multi_add_handle(m_multi.get(), handle);
        m_running.emplace(handle, std::move(transfer));
    }

private:
    void Step()
    {
        if (m_running.empty())
            return;
        int left = 0;
        // Does what can be done at once and returns without waiting for the network.
        curl_multi_perform(m_multi.get(), &left);
        std::vector<std::pair<Callback<float>, float>> progress; // a listener may start another transfer
        for (const auto& [handle, transfer] : m_running)
            if (transfer->request.progress)
                progress.emplace_back(transfer->request.progress, transfer->Progress());
        for (const auto& [listener, share] : progress)
            Guard("the progress of a request", [&] { listener(share); });

        std::vector<std::unique_ptr<Transfer>> done;
        while (const CURLMsg* const message = curl_multi_info_read(m_multi.get(), &left)) {
            // Copied now, because the message is no longer valid once its handle has been removed
            // from the multi handle.
            const CURLcode result = message->data.result;
            done.push_back(std::move(m_running.extract(message->easy_handle).mapped()));
            curl_multi_remove_handle(m_multi.get(), done.back()->handle.get());
            done.back()->TakeResult(result);
            tell -= !done.back()->request.body.empty();
        }
        // Called only when the finished ones have left m_running and tell. An answer may therefore
        // send another request, and IsTelling no longer counts the one being answered.
        for (const auto& transfer : done)
            Guard("the answer to a request", [&] { transfer->answer(transfer->response); });
    }

    // Declared before m_running and so destroyed after it: the single handles go before the one
    // that drove them.
    std::unique_ptr<CURLM, Releaser<&curl_multi_cleanup>> m_multi;
    std::map<CURL*, std::unique_ptr<Transfer>> m_running;
};

Http::StandIn s_standIn;

bool IsNowhere(const std::string& address)
{
    const std::unique_ptr<CURLU, Releaser<&curl_url_cleanup>> url(curl_url());
    char* host = nullptr;
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK
        || curl_url_get(url.get(), CURLUPART_HOST, &host, 0) != CURLUE_OK)
        return false;
    const std::unique_ptr<char, Releaser<&curl_free>> kept(host);
    return std::string_view(host).ends_with(".invalid");
}

} // namespace

std::string HttpRequest::ShowHeader(const std::string& name, const std::string& value)
{
    const bool isSecret =
        boost::iequals(name, "password") || boost::iequals(name, "Authorization") || boost::iequals(name, "Cookie");
    return isSecret ? "***" : value;
}

std::string HttpRequest::ShowAddress(std::string address)
{
    address.erase(std::min(address.find('?'), address.size()));
    const std::size_t host = address.find("//") + 2;
    const std::size_t user = address.rfind('@', address.find('/', host));
    if (user != address.npos && user >= host)
        address.erase(host, user + 1 - host);
    return address;
}

bool HttpResponse::IsPage(std::string_view body)
{
    // Some are only a few words of script that lead to another.
    constexpr const char* Signs[] = {"<!doctype html", "<html", "<head", "<meta", "<body", "<script"};
    // Skips white space and the bytes of a UTF-8 byte order mark. If nothing else is there, the
    // body becomes empty and is no page.
    body.remove_prefix(std::min(body.find_first_not_of(" \t\r\n\xEF\xBB\xBF"), body.size()));
    const std::string_view beginning = body.substr(0, 1000);
    return beginning.starts_with('<')
        && std::ranges::any_of(Signs, [beginning](const char* sign) { return boost::icontains(beginning, sign); });
}

std::optional<std::int64_t> HttpResponse::Date() const
{
    const auto date = headers.find("date");
    // curl_getdate gives -1 for a text it can't read, so a missing and an unreadable date both end
    // as nothing.
    const std::time_t seconds = date == headers.end() ? -1 : curl_getdate(date->second.c_str(), nullptr);
    return seconds < 0 ? std::nullopt : std::optional(std::int64_t{seconds} * 1000);
}

void Http::SetStandIn(StandIn standIn)
{
    s_standIn = std::move(standIn);
}

void Http::Send(HttpRequest request, Answer answer)
{
    if (Time::IsSimulated() || IsNowhere(request.address)) {
        std::optional response = HttpResponse{.error = "There is no network"};
        if (Network::IsReachable())
            response = s_standIn ? s_standIn(request) : AnswerForHosts(request);
        if (response && request.timeout > 0 && response->delay > request.timeout)
            response = HttpResponse{.error = "timeout", .delay = request.timeout};
        if (response)
            AnswerLater([answer = std::move(answer), response = *response] { answer(response); }, response->delay);
        return;
    }
    // Made by the first request that really goes out, so a simulated run never sets up curl here.
    static Transfers transfers;
    transfers.Start(std::move(request), std::move(answer));
}

bool Http::IsTelling()
{
    return Transfers::tell > 0;
}

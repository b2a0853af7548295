/*
 * Delivers pictures from memory, from the disk or from the web, and loads an address once for all
 * who ask meanwhile. Request answers from memory if it can; otherwise Join puts the caller on the
 * waiting list of the address, and the first one there starts Load. Load reads the disk or
 * downloads, and Finish hands the result to the whole list. The lists, the memory cache and the
 * count of disk operations are shared by all calls and have no lock, so they rely on being used
 * from one thread.
 */
#include "boot/WebImage.h"

#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "engine/core/Hash.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "platform/Arrival.h"
#include "platform/Http.h"

#include <boost/algorithm/string/erase.hpp>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <utility>
#include <vector>

namespace {

struct Waiter {
    std::string cancelKey;
    WebImage::Callbacks callbacks;
};

// Weak, so the cache keeps no picture alive. The entry of a picture that is gone stays until the
// next load replaces it or the cache is cleared.
std::map<std::string, std::weak_ptr<const Picture>> s_cachedImages; // by address
std::map<std::string, std::vector<Waiter>> s_waiting; // for each address that is being loaded
std::string s_prefixURL;
int s_ioOperations = 0;

// A read or write of the disk, which counts until the end of its frame.
struct Operation {
    Operation() { ++s_ioOperations; }
    ~Operation() { --s_ioOperations; }
    Operation(const Operation&) = delete;
    Operation& operator=(const Operation&) = delete;

    // With a limit of 5, a fifth operation may start while four are counted; a sixth waits.
    static bool IsFree() { return s_ioOperations < WebImage::MAX_IO_OPERATIONS_PER_FRAME; }
};

void LogWebImage(const std::string& text)
{
    Debugger::Log(text, SharedSystems::WEB_IMAGE);
}

std::filesystem::path CacheFile(const std::string& url)
{
    // The same address leads to the same file in every session, which is how a picture is found
    // again.
    return Files::CacheFolder() / ("CACHE" + std::to_string(WebImage::GetHashCodeInt64(url)));
}

bool IsFresh(const std::filesystem::path& file)
{
    const auto written = Files::LastWriteMilliseconds(file);
    // The limit is 4320 * 1000 ms, or 72 minutes. A file written an hour ago is fresh, and so is
    // one dated an hour ahead; one dated two hours ahead is not. A missing file has no time and is
    // not fresh.
    return written // a clock that was turned back leaves files of the future
        && std::abs(Time::EpochMilliseconds() - *written) < WebImage::DEFAULT_CACHE_TIMEOUT * 1000;
}

std::shared_ptr<const Picture> Decode(std::string_view bytes, std::string& problem)
{
    Picture picture = Picture::Decode(bytes, &problem);
    return picture.IsEmpty() ? nullptr : std::make_shared<const Picture>(std::move(picture));
}

// Tells all who still wait. One of them who fails must not keep it from the others.
void Finish(const std::string& url, const std::shared_ptr<const Picture>& picture, const std::string& problem)
{
    if (picture)
        s_cachedImages[url] = picture;
    else
        Debugger::Error((problem == "timeout" ? "Image download timed out" : problem) + "\nurl: " + url);
    // Taking the list out also lets a new request for this address start a load of its own instead
    // of joining one that has ended.
    const auto waiting = s_waiting.extract(url); // first, for one who fails may ask again at once
    for (const auto& [cancelKey, callbacks] : waiting.mapped()) {
        LogWebImage("RemoveRequest key: " + cancelKey);
        try {
            if (picture) {
                LogWebImage("FinaliseTexture key: " + cancelKey + " url: " + url);
                LogWebImage(callbacks.success ? "FinaliseTexture successCallback key: " + cancelKey + " url: " + url
                                              : "FinaliseTexture RemoveRequestFailed url: " + url); // it was cancelled
                // The flag is false for pictures from the disk too; only an answer from memory in
                // Request sets it.
                callbacks.success({picture, false});
            } else {
                callbacks.failed(problem);
            }
        } catch (const std::exception& error) {
            Debugger::Error("FinaliseTexture Error in success callback (" + cancelKey + "): " + error.what());
        }
    }
}

void TellProgress(const std::string& url, float share)
{
    // The list is copied because a callback may request the same address, which would add to the
    // list during the loop.
    for (const Waiter& waiter : std::vector(s_waiting[url]))
        waiter.callbacks.progress({share, share == 1});
}

// The arguments are taken by value because the routine goes on after its caller has returned.
Routine Load(std::string url, std::filesystem::path file, bool isOnTheWeb, double timeout)
{
    std::string problem = "there is no such file";
    if (!isOnTheWeb || IsFresh(file)) {
        LogWebImage("LoadImageFromDiskInternal filePath: " + file.string());
        co_await Until(&Operation::IsFree);
        // Holds its place in the count until this block is left. On success that is after the end
        // of the frame, while the waiting callers are answered before.
        const Operation reading;
        const auto bytes = Files::Read(file);
        const auto picture = bytes ? Decode(*bytes, problem) : nullptr;
        // A local file ends here either way. A web address whose stored file cannot be read or
        // decoded goes on to the download.
        if (picture || !isOnTheWeb) {
            Finish(url, picture, problem);
            co_await EndOfFrame();
            co_return;
        }
    }

    // The list still has a first entry even if all requests were cancelled, since cancelling only
    // empties their callbacks.
    LogWebImage("GetImage() key: " + s_waiting[url].front().cancelKey + " url: " + url);
    const Arrival<HttpResponse> answer;
    // A timeout of -1 becomes 0, so Http gets no negative number.
    Http::Send({.address = url,
                .timeout = std::max(timeout, 0.0),
                .progress = [url](float share) { TellProgress(url, share); }},
               answer);
    co_await answer.IsHere();
    problem = answer->error;
    // Only an answer without a transport error is decoded; if decoding fails, that becomes the
    // problem which the callers hear.
    const auto picture = problem.empty() ? Decode(answer->body, problem) : nullptr;
    Finish(url, picture, problem);
    // An answer that is no picture is not written, so it cannot replace a stored file.
    if (!picture)
        co_return;
    co_await Until(&Operation::IsFree);
    const Operation writing;
    // The bytes are stored as they came, not the decoded picture, so reading them later goes
    // through Decode again.
    Files::Replace(file, answer->body);
    co_await EndOfFrame();
}

// Whoever comes while an address is being loaded joins those who wait for it. True if nobody did yet.
bool Join(const std::string& url, Waiter waiter)
{
    LogWebImage("AddRequest key: " + waiter.cancelKey);
    std::vector<Waiter>& waiting = s_waiting[url];
    waiting.push_back(std::move(waiter));
    // The length decides, not whether the address has an entry, so an empty list left in the map
    // still starts a load.
    return waiting.size() == 1;
}

} // namespace

void WebImage::Request(std::string url, Callbacks callbacks, const std::string& cancelKey, double requestTimeout)
{
    // An address that contains http is used as it is; to others the prefix is joined directly,
    // without a slash being added.
    if (url.find("http") == url.npos)
        url = s_prefixURL + url;
    LogWebImage("WebImage::Request key: " + cancelKey + " url: " + url);
    Debugger::Assert(!cancelKey.empty(), "WebImage:;Request() called with no cancel key, ignoring request");
    // Without a key nothing is loaded and no callback is called.
    if (cancelKey.empty())
        return;
    const auto cached = s_cachedImages.find(url);
    // The local pointer keeps the picture alive until the callbacks have run.
    const auto picture = cached == s_cachedImages.end() ? nullptr : cached->second.lock();
    LogWebImage(std::string("WebImage::Request useMemoryCache: ") + (picture ? "True" : "False"));
    if (picture) {
        // These callbacks run before Request returns, so the caller must be ready for them when it
        // asks.
        callbacks.progress({1, true});
        LogWebImage("WebImage::Request successCallback key: " + cancelKey + " url: " + url);
        callbacks.success({picture, true});
    } else if (Join(url, {cancelKey, std::move(callbacks)})) {
        // Only the first request for an address gets here, so its timeout holds for all who join
        // later.
        CoroutineHelper::Run(Load(url, CacheFile(url), true, requestTimeout));
    }
}

void WebImage::LoadImageFromDisk(const std::string& filePath, Callbacks callbacks, const std::string& cancelKey)
{
    LogWebImage("LoadImageFromDisk filePath: " + filePath);
    if (Join(filePath, {cancelKey, std::move(callbacks)}))
        CoroutineHelper::Run(Load(filePath, boost::erase_all_copy(filePath, "file://"), false, -1));
}

void WebImage::CancelRequest(const std::string& key)
{
    LogWebImage("CancelRequest key: " + key);
    // One key can wait at several addresses, so all lists are searched.
    for (auto& [url, waiting] : s_waiting)
        for (Waiter& waiter : waiting)
            if (waiter.cancelKey == key)
                waiter.callbacks = {}; // the place stays: the picture is still on its way
}

void WebImage::ClearCache()
{
    // Pictures in use live on with their holders, and files on the disk stay; the next request
    // loads anew.
    s_cachedImages.clear();
}

void WebImage::SetPrefixURL(std::string prefix)
{
    s_prefixURL = std::move(prefix);
}

std::uint64_t WebImage::GetHashCodeInt64(std::string_view input)
{
    Debugger::Assert(!input.empty(), "GetHashCodeInt64() - empty input passed in");
    const std::size_t half = input.size() / 2;
    // The halves are hashed apart and the first is shifted up by 32 bits; 7 characters split into
    // 3 and 4. Another formula would no longer find the files already stored.
    return std::uint64_t{StableHash(input.substr(0, half))} << 32 | StableHash(input.substr(half));
}

#pragma once

#include "boot/CoreRequest.h"
#include "engine/core/Event.h"
#include "engine/scene/Routine.h"

#include <list>
#include <string>
#include <string_view>
#include <vector>

struct HttpResponse;

// Sends what the program has to tell or to ask the publisher's servers: everything queued, every half second, as long
// as there is a network. What failed is kept for the next run of the program, together with what has no answer when
// this one ends, even if it is killed.
class CoreRequestsHandler : public Counted {
public:
    static inline Event<> OnCached; // all requests are on the disk: whoever made one need not keep it any more

    CoreRequestsHandler();
    ~CoreRequestsHandler() override;

    void Initialise();

    void AddNewCoreRequest(CoreRequest request);
    void FlushQueueAndCache(); // for what must not wait
    bool IsWaiting(std::string_view digestOfBody) const; // a request with that body has no answer yet
    void DoOnApplicationPause(bool pause);
    void DoOnApplicationQuit();

    // Makes a table out of one that stands as a text in another.
    static std::string BeautifyJsonSubstring(std::string_view jsonData);

private:
    static constexpr double QUEUE_REFRESH_TIME = 0.5; // seconds
    static constexpr double DISK_RETRY_TIME = 10; // seconds
    static constexpr std::ptrdiff_t MaxPending = 1000;
    static constexpr std::size_t MaxPendingBytes = 16 << 20;

    Routine Tick();
    Routine KeepCache();
    void ProcessQueue();
    void SendRequestToServer(CoreRequest request);
    void TakeAnswer(CoreRequest request, const HttpResponse& answer);
    void DropOldest();
    void CacheRequests();

    std::vector<CoreRequest> m_coreRequestsQueue;
    std::vector<CoreRequest> m_requestsPending; // to be tried by the next run
    RoutineHandle m_ticker, m_cacheKeeper;
    std::list<CoreRequest> m_requestsInFlight;
    bool m_isCacheOld = false; // the file lacks a request, or holds one that has been answered since
    bool m_hasArrived = false; // the latter
    bool m_isProcessActive = false;
    bool m_hasInternetAccess = true;
};

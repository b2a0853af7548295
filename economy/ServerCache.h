/*
 * Plain data for a queue of server requests and a cache of documents. A QueueItem wraps a Request,
 * which in turn holds the RequestData; the item adds what concerns waiting, such as status,
 * timeouts, retries and callbacks. Only RequestData has behaviour of its own: it takes the time
 * when it is made and converts to and from JSON.
 */
#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Routine.h"
#include "savedata/JsonSerializer.h"

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// A declaration is enough for the shared pointers here; code that looks inside a document needs
// the full definition.
struct ServerObjectDocument;

// What a game keeps that asks the publisher's server for documents and remembers the answers: the requests in their
// queue, and the documents by their ids.
struct ServerCache {
    enum class QueueStatus { NEW_REQUEST, IN_PROGRESS, CANCELED, TIMEOUT, ERROR, REPEAT, FINISHED, REFRESH };

    struct ProgressDetail {
        std::string status;
        float completion = 0;
        JsonTable partialData;
    };
    struct QueueCallbacks {
        Callback<const ProgressDetail&> progress;
        Callback<const JsonTable&> error;
        std::string group;
    };

    // Only args, time and uri go into the table and the JSON, so argsString doesn't survive a
    // round trip.
    struct RequestData {
        RequestData();

        JsonTable args;
        std::int64_t time; // epoch milliseconds
        std::optional<std::string> uri;
        std::string argsString;

        JsonTable GenerateHashTable() const;
        void FromHashtable(const JsonTable& table);
        std::string GetJson() const { return JsonSerializer::JsonEncode(GenerateHashTable()); }
    };
    // Which documents of the cache will do as an answer.
    struct CacheSearchCriteria {
        std::string type;
        std::map<std::string, std::string> fieldData;
        bool includeInServerResponse = false;
    };
    struct Request {
        std::string method = "GET";
        std::string endpoint, uriObject, action, requestHash, urlOverride;
        std::int64_t utcOffset = 0;
        RequestData requestData;
        bool saveRequestOnExit = false, forceDoRequest = false, requiresAuthToken = false;
        JsonTable unAuthPayload;
        std::vector<std::string> cacheObjectIDs;
        bool requireCacheDependencies = true;
        CacheSearchCriteria hitCacheSearch;
        std::vector<CacheSearchCriteria> helperCacheSearch;
        bool cacheToDisk = false, doHeadRequest = false;
        std::int64_t cachedTimestamp = 0;
        bool retryRequestFromDisk = false, ignoreFrozenRequestsFlag = false;
    };
    struct QueueItem {
        // Makes a temporary RequestData just to read the clock. The item's own request reads it
        // again, so the two times can differ slightly.
        std::int64_t creationTimeStamp = RequestData().time;
        QueueStatus status = QueueStatus::NEW_REQUEST;
        std::string uri;
        Request request;
        // Shared, so the document lives on while the item holds it, even after it has left
        // cacheObjects.
        std::shared_ptr<ServerObjectDocument> dependantObject;
        float responseTimeout = 0; // seconds
        std::int64_t cacheTimeout = 0;
        bool sessionAvailable = false;
        int timeoutRetryCount = 0;
        bool showPopupForErrors = false;
        std::string cacheKey;
        JsonTable options;
        bool ditchRequestIfCanceled = false;
        int numRetries = 0;
        std::vector<QueueCallbacks> callbacks;
        RoutineHandle timeoutCoroutine;
    };

    std::map<std::string, std::shared_ptr<ServerObjectDocument>> cacheObjects;
};

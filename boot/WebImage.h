#pragma once

#include "engine/core/Callback.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

struct Picture;

// Pictures that the publisher can change while the game is out: offers, banners, goods. Each is fetched once for all
// who want it, and kept: in memory as long as somebody shows it, and for a while on the disk.
//
// Everybody asks under a key of their own and can take all their requests back with it; then no callback comes any
// more.
class WebImage {
public:
    struct ServerImage {
        std::shared_ptr<const Picture> picture;
        bool isCached = false; // it was still in memory
    };
    struct ProgressResponse {
        float progress = 0; // 0 to 1
        bool isDone = false;
    };
    struct Callbacks {
        Callback<const ServerImage&> success;
        Callback<const std::string&> failed = {}; // hears why
        Callback<const ProgressResponse&> progress = {};
    };

    static constexpr const char* DEFAULT_URL_CANCEL_KEY = "default_url";
    static constexpr int DEFAULT_CACHE_TIMEOUT = 4320; // seconds on the disk
    static constexpr int MAX_IO_OPERATIONS_PER_FRAME = 5; // or the game would stumble

    // What is in memory is answered at once. The timeout is in seconds; -1 waits as long as it takes.
    static void Request(std::string url, Callbacks callbacks, const std::string& cancelKey = DEFAULT_URL_CANCEL_KEY,
                        double requestTimeout = -1);
    static void LoadImageFromDisk(const std::string& filePath, Callbacks callbacks, const std::string& cancelKey);
    static void CancelRequest(const std::string& key);
    static void ClearCache(); // in memory
    static void SetPrefixURL(std::string prefix); // for addresses without a host

    // The name of a picture on the disk is made of it.
    static std::uint64_t GetHashCodeInt64(std::string_view input);
};

#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Routine.h"

#include <cstdint>
#include <optional>
#include <string>

// Finds out what time it really is, for the player can turn the clock of the device. Time servers and web sites are
// asked, one after the other, until one answers; from there on a clock counts that nobody can turn. Each time the
// player comes back the time counts as stale and is asked for anew; until it has come the old one still answers.
class ServerTimeManager {
public:
    // The time has come, for the first time or again.
    static inline Event<> OnTimeInitialised;
    static inline Event<> OnRequestCompleted;

    ServerTimeManager() = default;
    ~ServerTimeManager() { DoOnApplicationQuit(); }
    ServerTimeManager(const ServerTimeManager&) = delete;
    ServerTimeManager& operator=(const ServerTimeManager&) = delete;

    void Initialise();
    void DoOnApplicationPause(bool pause);
    void DoOnApplicationQuit();

    static bool IsTimeInitialized() { return s_isTimeInitialized; } // known in this run
    static bool IsTimeStale() { return s_isTimeStale; }
    static bool IsTimeUnavailable() { return !s_isTimeInitialized || s_isTimeStale; }
    static std::int64_t ServerDate(); // epoch milliseconds; without meaning before it is known

private:
    static constexpr std::uint16_t UDP_PORT = 123;
    static constexpr char UDP_HEADER = 0b00'100'011; // no warning, version 4, from a client
    static constexpr std::size_t UDP_BUFFER_SIZE = 48;
    static constexpr double UDP_TIMEOUT_SECONDS = 2;
    static constexpr double HTTP_TIMEOUT_SECONDS = 3;
    static constexpr double RETRY_WAIT_SECONDS = 1;
    static constexpr int LookupsOfOneHost = 3; // while there is a network

    void Start(Routine routine);
    Routine FetchUntilOneAnswers();
    Routine TestWaterfall();
    Routine Ask(std::string source, bool isPatient); // leaves the answer in m_date
    Routine AskTimeServer(std::string host, bool isPatient);
    Routine AskWebSite(std::string address);
    void TakeDate(std::int64_t date);

    static inline bool s_isTimeInitialized = false;
    static inline bool s_isTimeStale = true;
    static inline std::int64_t s_anchoredDate = 0;
    static inline double s_anchoredUptime = 0; // when that date was

    RoutineHandle m_routine;
    std::size_t m_waterfallIndex = 0; // the source to ask next
    std::optional<std::int64_t> m_date;
};

/*
 * Fetches the date from a list of sources and keeps a clock running from it: the date is stored
 * with the uptime at which it came, and ServerDate adds the uptime passed since. Initialise and a
 * resume start a routine that puts one source after another to Ask, which leaves its result in
 * m_date. The first usable date goes to TakeDate, which sets the anchor and the flags and then
 * raises the events. Anchor and flags are static, so they can be read without an instance.
 */
#include "boot/ServerTimeManager.h"

#include "boot/CoreEvents.h"
#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "boot/TimeUtils.h"
#include "platform/Accounts.h"
#include "platform/Arrival.h"
#include "platform/Datagrams.h"
#include "platform/Http.h"
#include "platform/Network.h"

#include <cstdio>
#include <utility>

namespace {

void LogTime(const std::string& text)
{
    Debugger::Log("ServerTime - " + text, SharedSystems::CORE);
}

// Matches "https" too; whatever else stands in the list is taken as the host name of a time
// server.
bool IsWebSite(const std::string& source)
{
    return source.starts_with("http");
}

std::string Digits(double number, int places)
{
    char text[64];
    std::snprintf(text, sizeof text, "%.*f", places, number);
    return text;
}

// The date in an answer of the network time protocol, if it comes from a server that knows it: one that refuses to tell
// answers too.
std::optional<std::int64_t> ParseUDPBuffer(const std::string& bytes)
{
    // Four bytes, highest first. The cast to unsigned char keeps a byte above 127 from being
    // sign-extended over the bits already gathered.
    const auto number = [&bytes](std::size_t at) {
        std::uint32_t value = 0;
        for (std::size_t i = at; i < at + 4; ++i)
            value = value << 8 | static_cast<unsigned char>(bytes[i]);
        return std::int64_t{value};
    };
    constexpr int FromServer = 4, ClockIsNotSet = 3;
    // The first byte holds two bits of warning, three of version and three of mode: 0b00'100'100
    // gives warning 0 and mode 4. A stratum of 0 marks a server that refuses to tell the time.
    const int mode = bytes[0] & 7, warning = bytes[0] >> 6 & 3, stratum = bytes[1];
    const std::int64_t seconds = number(40), fraction = number(44);
    if (mode != FromServer || warning == ClockIsNotSet || stratum == 0 || (seconds == 0 && fraction == 0))
        return {};
    constexpr std::int64_t From1900To1970 = 2'208'988'800;
    // A count with its top bit set lies between 1968 and 2036; a smaller one is read as coming
    // after the wrap and gets 2^32 seconds more.
    const std::int64_t era = seconds >> 31 ? 0 : std::int64_t{1} << 32; // in 2036 the count begins anew
    // With 3,913,056,000 seconds and a fraction of 0x80000000 this gives 1,704,067,200 * 1000 +
    // 500, half a second into 2024.
    return (seconds + era - From1900To1970) * 1000 + fraction * 1000 / 0xFFFFFFFF;
}

} // namespace

void ServerTimeManager::Initialise()
{
    LogTime("Initialise");
    s_isTimeStale = true;
    s_isTimeInitialized = false;
    m_waterfallIndex = 0;
    const CoreConfig* const core = QXConfig::Core();
    // Both routines end in a fetch, so a development build gets its date as well, only after the
    // test. Without a config the test is left out.
    Start(core && core->IsDevelopment() ? TestWaterfall() : FetchUntilOneAnswers());
}

void ServerTimeManager::DoOnApplicationPause(bool pause)
{
    if (pause)
        return;
    LogTime("RESUME  Time will become Stale");
    // Only the stale flag changes: the old anchor goes on serving ServerDate. The index is kept
    // too, so the source that answered last is asked first.
    s_isTimeStale = true;
    Start(FetchUntilOneAnswers());
}

void ServerTimeManager::DoOnApplicationQuit()
{
    m_routine.Stop();
    s_isTimeInitialized = false;
    s_isTimeStale = true;
}

std::int64_t ServerTimeManager::ServerDate()
{
    // Uptime is in seconds, the date in milliseconds: an anchor of 1,704,067,200,000 at uptime
    // 10.0 gives 1,704,067,202,500 at uptime 12.5.
    return s_anchoredDate + static_cast<std::int64_t>((TimeUtils::Uptime() - s_anchoredUptime) * 1000);
}

void ServerTimeManager::Start(Routine routine)
{
    // Two routines at once would overwrite each other's m_date and m_waterfallIndex, so the
    // earlier one goes first.
    m_routine.Stop();
    m_routine = CoroutineHelper::Run(std::move(routine));
}

Routine ServerTimeManager::FetchUntilOneAnswers()
{
    const std::vector<std::string>& sources = Accounts::Get().timeSources;
    // With an empty list the routine ends at once: no event is raised and the time stays stale.
    while (!sources.empty()) {
        const std::string& source = sources[m_waterfallIndex];
        LogTime("Trying [" + std::to_string(m_waterfallIndex) + "/" + std::to_string(sources.size()) + "] "
                + (IsWebSite(source) ? "Http: " : "Udp: ") + source);
        co_await Ask(source, true);
        if (m_date) {
            TakeDate(*m_date);
            co_return;
        }
        // With three sources the index runs 0, 1, 2, 0, and the pause below comes on the step back
        // to 0.
        const std::size_t next = (m_waterfallIndex + 1) % sources.size();
        LogTime("Source [" + std::to_string(m_waterfallIndex) + "] failed → next [" + std::to_string(next) + "]");
        m_waterfallIndex = next;
        if (next == 0) // all of them may refuse at once, and go on to do so
            co_await RealSeconds(RETRY_WAIT_SECONDS);
        // Without a network each source would fail in turn, so the routine waits here before it
        // asks the next.
        while (!Network::IsReachable())
            co_await RealSeconds(RETRY_WAIT_SECONDS);
    }
}

// Shows the developer which of the sources still answer.
Routine ServerTimeManager::TestWaterfall()
{
    std::string report = "===== ServerTime - Waterfall Test =====\n";
    const std::vector<std::string>& sources = Accounts::Get().timeSources;
    for (std::size_t i = 0; i < sources.size(); ++i) {
        const double start = TimeUtils::Uptime();
        // Impatient, so that a host that cannot be found costs one lookup and not several with
        // waits between them.
        co_await Ask(sources[i], false);
        std::string name = sources[i];
        // Pads short names to 35 characters to line up the columns; longer ones are not cut.
        name.resize(std::max<std::size_t>(name.size(), 35), ' ');
        report += "  [" + std::to_string(i) + "] " + (IsWebSite(sources[i]) ? "Http " : "Udp  ") + name + " → "
            + (m_date ? "OK: " + TimeUtils::GetDateTimeString(*m_date) : "FAILED") + " ("
            + Digits(TimeUtils::Uptime() - start, 2) + "s)\n";
    }
    Debugger::Log(report + "=======================================", SharedSystems::CORE);
    // The test only reports its dates and never hands them to TakeDate, so the ordinary fetch has
    // to follow.
    co_await FetchUntilOneAnswers();
}

// The source is taken by value, as in the two routines below, so that the coroutine keeps its own
// copy across its waits.
Routine ServerTimeManager::Ask(std::string source, bool isPatient)
{
    // A source that fails must not leave the date of the one before it, since callers judge
    // success by m_date alone.
    m_date.reset();
    if (IsWebSite(source))
        co_await AskWebSite(source);
    else
        co_await AskTimeServer(source, isPatient);
    constexpr std::int64_t Year2024 = 1'704'067'200'000; // there was no such game before
    if (m_date && *m_date < Year2024)
        m_date.reset();
}

Routine ServerTimeManager::AskTimeServer(std::string host, bool isPatient)
{
    using Trouble = DatagramAnswer::Trouble;
    std::string question(UDP_BUFFER_SIZE, '\0');
    question[0] = UDP_HEADER;
    for (int lookups = 0;;) {
        LogTime("DNS resolving: " + host);
        const Arrival<DatagramAnswer> answer;
        Datagrams::Ask({host, UDP_PORT, question, UDP_BUFFER_SIZE, UDP_TIMEOUT_SECONDS}, answer);
        co_await answer.IsHere();
        if (answer->trouble == Trouble::None)
            m_date = ParseUDPBuffer(answer->bytes);
        else if (answer->trouble == Trouble::NotSent)
            LogTime("UDP send failed: " + answer->error);
        else if (answer->trouble == Trouble::Silence && !answer->error.empty())
            LogTime("UDP receive error: " + answer->error);
        // Only a failed lookup is worth another round; any other outcome, good or bad, ends the
        // attempt with this host.
        if (answer->trouble != Trouble::UnknownHost)
            co_return;

        if (!answer->error.empty())
            LogTime("DNS exception (" + host + "): " + answer->error);
        LogTime("DNS failed for " + host);
        // Without a network no other host would be found either; with one, a host that is gone must not hold up the
        // rest.
        lookups += Network::IsReachable();
        // While offline the count stands still, so a patient caller keeps trying once a second.
        // With a network it gives up at the third failed lookup, after two waits.
        if (!isPatient || lookups == LookupsOfOneHost)
            co_return;
        co_await RealSeconds(RETRY_WAIT_SECONDS);
    }
}

Routine ServerTimeManager::AskWebSite(std::string address)
{
    const Arrival<HttpResponse> answer;
    // HEAD is enough, as the date stands in the headers and no body is needed.
    Http::Send({.method = "HEAD", .address = address, .timeout = HTTP_TIMEOUT_SECONDS}, answer);
    co_await answer.IsHere();
    m_date = answer->error.empty() ? answer->Date() : std::nullopt;
    if (m_date)
        LogTime("HTTP time from " + address + ": " + TimeUtils::GetDateTimeString(*m_date));
    else if (!answer->error.empty())
        LogTime("HTTP failed for " + address + ": " + answer->error);
    else
        LogTime("HTTP Date header unparseable from " + address + ": '"
                + (answer->headers.contains("date") ? answer->headers.at("date") : "") + "'");
}

void ServerTimeManager::TakeDate(std::int64_t date)
{
    const double uptime = TimeUtils::Uptime();
    // Logged before the anchor is overwritten, as the line also shows the previous uptime and
    // flag.
    LogTime("Anchored: server=" + TimeUtils::GetDateTimeString(date) + "  uptime=" + Digits(uptime, 3)
            + "s (prev=" + Digits(s_anchoredUptime, 3) + "s)  wasInit=" + (s_isTimeInitialized ? "True" : "False"));
    s_anchoredUptime = uptime;
    s_anchoredDate = date;
    s_isTimeStale = false;
    // Anchor and flags are set before any event, so handlers can already use ServerDate. This
    // event comes once after an Initialise, the two below with every date taken.
    if (!std::exchange(s_isTimeInitialized, true))
        CoreEvents::OnServerTimeReceived.Raise();
    OnTimeInitialised.Raise();
    OnRequestCompleted.Raise();
    LogTime("ServerDate=" + TimeUtils::GetDateTimeString(ServerDate()));
}

/*
 * Serves texts by key from a JSON file in the data folder. Read parses the file into m_fetched,
 * and Activate copies that to m_active, which is what callers see. Both a fresh Fetch and
 * LookForChange, which runs on the engine's turns and raises OnUpdate, go through Read.
 */
#include "platform/RemoteConfiguration.h"

#include "engine/core/Log.h"
#include "engine/Engine.h"
#include "engine/fields/Json.h"
#include "engine/fields/ValueType.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "platform/AnswerLater.h"
#include "platform/Network.h"
#include "platform/OutsideWorld.h"

#include <boost/json.hpp>

namespace {

std::filesystem::path PublishedFile()
{
    return Files::DataFolder() / "remote_config.json";
}

} // namespace

DesktopRemoteConfiguration::DesktopRemoteConfiguration()
    : m_lastWrite(Files::LastWriteMilliseconds(PublishedFile()))
{
    Engine::OnTurn += {this, &DesktopRemoteConfiguration::LookForChange};
}

DesktopRemoteConfiguration::~DesktopRemoteConfiguration()
{
    Engine::OnTurn -= {this, &DesktopRemoteConfiguration::LookForChange};
}

void DesktopRemoteConfiguration::Fetch(bool fresh, Answer answer)
{
    const bool done = !fresh || (Network::IsReachable() && Read());
    AnswerLater([answer, done] { answer(done ? "" : "Failure"); }, OutsideWorld::Now().backEnd.seconds);
}

void DesktopRemoteConfiguration::Activate(Answer answer)
{
    m_active = m_fetched;
    AnswerLater([answer] { answer(""); });
}

bool DesktopRemoteConfiguration::Read()
{
    // Taken before the text, so that a write falling between the two still differs at the next
    // look and is read again.
    m_lastWrite = Files::LastWriteMilliseconds(PublishedFile());
    Values read;
    try {
        if (const auto text = Files::Read(PublishedFile())) {
            const boost::json::value published = ParseJson(*text);
            if (!published.is_object())
                throw ReadError("it holds no values by key");
            // Strings are kept bare, other values as JSON text: "abGroup": "b" gives b, while the
            // object under "CoreSettings" stays an object in text form.
            for (const auto& [key, value] : published.get_object())
                read[key] = value.is_string() ? std::string(value.get_string()) : WriteJson(value);
        }
    } catch (const ReadError& error) {
        Log::Error(PublishedFile().string() + ": " + error.text);
        return false;
    }
    // Replaced only after the whole file was parsed; on an error the values fetched before remain.
    m_fetched = std::move(read);
    return true;
}

void DesktopRemoteConfiguration::LookForChange()
{
    constexpr std::int64_t MillisecondsBetweenLooks = 250;
    const std::int64_t now = Time::SteadyMilliseconds();
    if (now - m_lastLook < MillisecondsBetweenLooks)
        return;
    m_lastLook = now;
    // Without a network m_lastWrite stays as it is, so a change made meanwhile is noticed once the
    // network is back.
    if (Files::LastWriteMilliseconds(PublishedFile()) != m_lastWrite && Network::IsReachable())
        OnUpdate.Raise(Read() ? "" : "Failure");
}

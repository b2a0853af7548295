#include "analytics/pipelines/EventJournal.h"

#include "boot/Debugger.h"
#include "engine/storage/Files.h"

#include <boost/algorithm/string/classification.hpp>
#include <boost/algorithm/string/join.hpp>
#include <boost/algorithm/string/split.hpp>

#include <cstdio>

std::optional<std::vector<std::string>> EventJournal::Read()
{
    const auto content = Files::Read(m_path);
    if (!content) {
        if (Files::IsThere(m_path))
            Files::PutAside(m_path);
        return {};
    }
    std::vector<std::string> events;
    boost::split(events, *content, boost::is_any_of("\n"));
    std::erase(events, "");
    return events;
}

// A kill finds the old ones or the new. Nobody waits until the disk holds them: somebody may be playing.
void EventJournal::Replace(const std::vector<std::string>& events)
{
    const std::filesystem::path aside = m_path.string() + ".new";
    const std::string lines = boost::join(events, "\n");
    if (!Files::HasRoomFor(lines.size()))
        return GiveUp();
    m_file.close();
    Open(aside, std::ios::trunc);
    m_file << lines << std::flush;
    if (!m_file || std::rename(aside.c_str(), m_path.c_str()) != 0) {
        std::remove(aside.c_str()); // on a full disk half of it leaves no room for anything else
        m_file.setstate(std::ios::failbit);
    }
    Check();
}

void EventJournal::Add(const std::string& event)
{
    if (!m_isWhole)
        return;
    if (!Files::HasRoomFor(event.size()))
        return GiveUp();
    if (!m_file.is_open())
        Open(m_path, std::ios::app);
    m_file << '\n' << event << std::flush; // so that a line which was cut off ends before the next
    Check();
}

void EventJournal::Clear()
{
    m_file.close();
    Open(m_path, std::ios::trunc);
    Check();
}

void EventJournal::Open(const std::filesystem::path& file, std::ios::openmode mode)
{
    std::error_code failed; // opening the file will tell
    std::filesystem::create_directories(file.parent_path(), failed);
    m_file.clear();
    m_file.open(file, std::ios::binary | std::ios::out | mode);
}

void EventJournal::Check()
{
    m_isWhole = m_file.good();
    if (m_isWhole)
        return;
    Debugger::Error("Events can't be written to " + m_path.string() + ": if the program is killed they are lost");
    GiveUp();
}

void EventJournal::GiveUp()
{
    m_isWhole = false;
    m_file.close();
    std::remove(m_path.c_str());
}

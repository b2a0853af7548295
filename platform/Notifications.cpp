/*
 * Plays the notifications of a phone on a desktop. All it holds is in m_phone, which is read from
 * a file at the start and written back by Keep after changes. Send adds a message, ShowWhatIsDue
 * marks it as shown when its time has come, and Forget removes it; WriteDown logs these steps.
 * Answers about permission wait for the next turn.
 */
#include "platform/Notifications.h"

#include "engine/Engine.h"
#include "engine/fields/Records.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "platform/OutsideWorld.h"

#include <boost/json.hpp>

#include <utility>

BOOST_DESCRIBE_STRUCT(Notification, (), (title, text, time, intentData, smallIcon, largeIcon))
BOOST_DESCRIBE_STRUCT(DesktopNotifications::Held, (), (id, notification, isShown))
BOOST_DESCRIBE_STRUCT(DesktopNotifications::Phone, (), (isAllowed, lastId, held))

namespace {

std::filesystem::path HeldFile()
{
    return Files::DataFolder() / "notifications.json";
}

void WriteDown(const char* what, std::int64_t time, const Notification& notification)
{
    OutsideWorld::WriteDown("notifications.jsonl",
                            {{"time", time},
                             {what, notification.title},
                             {"text", notification.text},
                             {"for", notification.time},
                             {"data", notification.intentData}});
}

} // namespace

DesktopNotifications::DesktopNotifications()
{
    // Without a file the phone is new: nobody has allowed anything, and the first id will be 1.
    if (const auto text = Files::Read(HeldFile()))
        ReadRecord(*text, m_phone);
    Engine::OnTurn += {this, &DesktopNotifications::TakeTurn};
}

DesktopNotifications::~DesktopNotifications()
{
    Engine::OnTurn -= {this, &DesktopNotifications::TakeTurn};
}

void DesktopNotifications::Keep() const
{
    Files::Replace(HeldFile(), WriteRecord(m_phone));
}

void DesktopNotifications::TakeTurn()
{
    ShowWhatIsDue();
    // Emptied before the call, so a listener that asks again sets a new question for the next
    // turn. The yes is kept in any case, but HasPermission still says no while OutsideWorld
    // forbids.
    if (const auto answer = std::exchange(m_question, {})) {
        m_phone.isAllowed = true;
        Keep();
        answer(HasPermission());
    }
}

void DesktopNotifications::ShowWhatIsDue()
{
    const std::int64_t now = Time::EpochMilliseconds();
    bool isNew = false;
    for (auto& [id, notification, isShown] : m_phone.held)
        if (!isShown && notification.time <= now) {
            isShown = isNew = true;
            // Logged under the time it was planned for, since it may have come due while the
            // program wasn't running.
            WriteDown("shown", notification.time, notification);
        }
    if (isNew)
        Keep();
}

bool DesktopNotifications::HasPermission()
{
    return m_phone.isAllowed && !OutsideWorld::Now().notifications.areForbidden;
}

void DesktopNotifications::RequestPermission(Callback<const bool&> answer)
{
    m_question = std::move(answer);
}

int DesktopNotifications::Send(const Notification& notification, const std::string&)
{
    // lastId is kept in the file, so ids go on counting in the next run and aren't given twice,
    // even after CancelAll.
    const int id = ++m_phone.lastId;
    m_phone.held.push_back({id, notification});
    WriteDown("planned", Time::EpochMilliseconds(), notification);
    Keep();
    return id;
}

void DesktopNotifications::Cancel(int id)
{
    Forget([id](const Held& held) { return held.id == id; });
}

void DesktopNotifications::CancelAll()
{
    Forget([](const Held&) { return true; });
}

void DesktopNotifications::Forget(const std::function<bool(const Held&)>& which)
{
    // Both must come before the removal: a message already due is logged as shown and not as
    // forgotten, and NoteOpened can find only what is still held.
    ShowWhatIsDue();
    NoteOpened();
    const auto forget = [&](const Held& held) {
        if (!which(held))
            return false;
        if (!held.isShown)
            WriteDown("forgotten", Time::EpochMilliseconds(), held.notification);
        return true;
    };
    if (std::erase_if(m_phone.held, forget) > 0)
        Keep();
}

std::optional<Notifications::Opened> DesktopNotifications::GetLastOpened()
{
    ShowWhatIsDue();
    NoteOpened();
    return m_lastOpened;
}

void DesktopNotifications::NoteOpened()
{
    const std::string openedBy = OutsideWorld::Now().notifications.openedBy;
    if (!openedBy.empty())
        for (const auto& [id, notification, isShown] : m_phone.held)
            if (isShown && notification.intentData.find(openedBy) != std::string::npos)
                m_lastOpened = {id, notification};
}

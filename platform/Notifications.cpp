#include "platform/Notifications.h"

#include "engine/core/Log.h"
#include "engine/scene/Time.h"
#include "platform/AnswerLater.h"

void DesktopNotifications::RequestPermission(Callback<const bool&> answer)
{
    AnswerLater([answer] { answer(true); });
}

int DesktopNotifications::Send(const Notification& notification, const std::string&)
{
    const std::int64_t minutes = (notification.time - Time::EpochMilliseconds()) / 60'000;
    Log::Message("A phone would say in " + std::to_string(minutes) + " minutes: " + notification.title + " - "
                 + notification.text);
    return ++m_lastId;
}

void DesktopNotifications::Cancel(int id)
{
    Log::Message("A phone would forget message " + std::to_string(id) + " now.");
}

void DesktopNotifications::CancelAll()
{
    Log::Message("A phone would forget all messages now.");
}

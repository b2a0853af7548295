/*
 * Counts the notices for one tab and shows the number on a badge. They are kept as a list of
 * sticky flags: a change to the tab drops those that aren't sticky, while Clear drops both kinds.
 */
#include "screens/toolbar/TabNotification.h"

#include "screens/toolbar/TabToolbarEvents.h"

#include <algorithm>
#include <sstream>

void TabNotification::OnCreated()
{
    if (!m_tab)
        m_tab = Owner()->GetInParents<TabToolbarButton>();
    TabToolbarEvents::AddNotification += {this, &TabNotification::Add};
    TabToolbarEvents::ClearNotification += {this, &TabNotification::Clear};
    TabToolbarEvents::TabChange += {this, &TabNotification::Look};
    SetNotificationActive(false);
}

void TabNotification::SetNotificationActive(bool enable)
{
    if (!m_notificationObject)
        return;
    m_notificationObject->SetActive(enable);
    // The number stops at 9, even with twelve waiting.
    m_text->SetText((std::ostringstream() << std::min<std::size_t>(m_notifications.size(), 9)).str());
}

void TabNotification::Add(int tab, bool sticky)
{
    if (!IsOwn(tab))
        return;
    m_notifications.push_back(sticky);
    SetNotificationActive(true);
}

void TabNotification::Clear(int tab)
{
    if (!IsOwn(tab))
        return;
    m_notifications.clear();
    SetNotificationActive(false);
}

void TabNotification::Look(int tab, bool)
{
    if (!IsOwn(tab))
        return;
    // Of the flags true, false and false one stays, and the badge then shows 1.
    std::erase(m_notifications, false);
    SetNotificationActive(!m_notifications.empty());
}

/*
 * Counts game time down and asks for the network once per CHECK_TIME, so the first look comes
 * after a full interval.
 */
#include "toolkit/popups/PopUpForceConnection.h"

#include "engine/scene/Time.h"
#include "platform/Network.h"

void PopUpForceConnection::OnFrame()
{
    m_timer -= Time::Delta();
    if (m_timer > 0)
        return;
    m_timer = CHECK_TIME;
    if (Network::IsReachable())
        Close(true);
}

/*
 * Sends a pop-up's type and answer as one event, opened and closed in a single call through the
 * key that AddEventWithKey returns.
 */
#include "analytics/vocabulary/PlayerPopupSchema.h"

#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/Riredara.h"

void PlayerPopupSchema::Send(const std::string& popupType, const std::string& closeType)
{
    auto event = std::make_unique<PlayerPopupSchema>(popupType);
    event->SetCloseType(closeType);
    Riredara::Analytics->CloseEventWithKey<PlayerPopupSchema>(Riredara::Analytics->AddEventWithKey(std::move(event)));
}

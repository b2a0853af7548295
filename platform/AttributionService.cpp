#include "platform/AttributionService.h"

#include "platform/AnswerLater.h"

void DesktopAttributionService::Start(Callback<const bool&> answer)
{
    AnswerLater([answer] { answer(false); });
}

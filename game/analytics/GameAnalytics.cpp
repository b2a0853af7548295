#include "game/analytics/GameAnalytics.h"

#include "analytics/vocabulary/GenericEvent.h"
#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "game/analytics/PlayerInfoPacket.h"
#include "game/records/GameBuckets.h"
#include "game/stage/Classroom.h"
#include "game/vocabulary/EnumNames.h"

#include <iterator>
#include <utility>

namespace {

void SendWithPlayerInfo(const std::string& name, auto addTo)
{
    auto event = std::make_unique<GenericEvent>();
    event->SetEventName(name);
    addTo(*event);
    const std::string player = AnalyticsPacketManager::GetPacketString<PlayerInfoPacket>();
    Debugger::Log("====== EVENT - " + name + "\n" + player);
    GenericEvent::Send(std::move(event), player);
}

void SendCurrency(const char* name, int amount, const std::string& currencyID, const char* context)
{
    SendWithPlayerInfo(name, [&](GenericEvent& event) {
        event.SetIntParam(0, amount);
        event.SetStringParam(0, currencyID);
        event.SetStringParam(1, context);
    });
}

void SendMoment(const char* name)
{
    SendWithPlayerInfo(name, [](GenericEvent&) {});
}

} // namespace

void CurrencyAnalyticsEvents::SendEarned(int amount, const std::string& currencyID, EarnContext context)
{
    constexpr const char* Names[] = {"level_end", "ads_level_end", "qte_level_end", "skins", "none"};
    SendCurrency("currency_earned", amount, currencyID, Names[static_cast<int>(context)]);
}

void CurrencyAnalyticsEvents::SendSpent(int amount, const std::string& currencyID, SpendContext context)
{
    constexpr const char* Names[] = {"bought_lesson", "none"};
    SendCurrency("currency_spent", amount, currencyID, Names[static_cast<int>(context)]);
}

void GameAnalyticsEvents::SendGameStart()
{
    SendMoment("game_start");
}

void GameAnalyticsEvents::SendGameEnd()
{
    SendMoment("game_won");
}

void StageAnalyticsEvents::SendStageStart()
{
    SendMoment("stage_start");
}

void StageAnalyticsEvents::SendStageEnd()
{
    SendMoment("stage_won");
}

void LessonAnalyticsEvents::SendLessonSelectionStarted(const std::vector<Classroom*>& rooms)
{
    s_rooms.clear();
    for (const Classroom* const room : rooms)
        s_rooms.push_back({room->GetCatagory(), room->GetValue().y});
}

void LessonAnalyticsEvents::SendLessonSelectionEnded(QuestionCategory selected, bool isRewardedVideo)
{
    auto event = std::make_unique<GenericEvent>();
    event->SetEventName("lesson_select");
    int others = 0;
    for (const auto& [category, highestWage] : std::exchange(s_rooms, {})) {
        if (category == selected)
            event->SetIntParam(0, highestWage);
        event->SetStringParam(category == selected ? 0 : ++others, NameOf(category));
    }
    event->SetBoolParam(0, isRewardedVideo);
    GenericEvent::Send(std::move(event));
}

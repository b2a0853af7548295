/*
 * Turns the game's currency, day, class and lesson moments into catalogue events. Most go through
 * SendWithPlayerInfo, which adds the player's packet. A lesson choice takes two calls: the first
 * stores the offer in s_rooms, the second compares it with the selection and empties it.
 */
#include "game/analytics/GameAnalytics.h"

#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "game/analytics/PlayerInfoPacket.h"
#include "game/records/GameBuckets.h"
#include "game/stage/Classroom.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameEventCatalogue.h"

#include <iterator>
#include <utility>

namespace {

// Builds the packet string once, so the log shows exactly what is sent along.
template <class Event> void SendWithPlayerInfo(const Event& event)
{
    const std::string player = AnalyticsPacketManager::GetPacketString<PlayerInfoPacket>();
    Debugger::Log("====== EVENT - " + std::string(Event::NAME) + "\n" + player);
    SendGameEvent(event, player);
}

} // namespace

void CurrencyAnalyticsEvents::SendEarned(int amount, const std::string& currencyID, EarnContext context)
{
    // Indexed by the enum's value, so the order must follow EarnContext: QTE_LEVEL_END is 2 and
    // gives "qte_level_end". A new context needs its name at the same place.
    constexpr const char* Names[] = {"level_end", "ads_level_end", "qte_level_end", "skins", "none"};
    SendWithPlayerInfo(EarnedEvent{amount, currencyID, Names[static_cast<int>(context)]});
}

void CurrencyAnalyticsEvents::SendSpent(int amount, const std::string& currencyID, SpendContext context)
{
    constexpr const char* Names[] = {"bought_lesson", "none"};
    SendWithPlayerInfo(SpentEvent{amount, currencyID, Names[static_cast<int>(context)]});
}

void GameAnalyticsEvents::SendGameStart()
{
    SendWithPlayerInfo(DayStartedEvent());
}

void GameAnalyticsEvents::SendGameEnd()
{
    SendWithPlayerInfo(DayWonEvent());
}

void StageAnalyticsEvents::SendStageStart()
{
    SendWithPlayerInfo(ClassStartedEvent());
}

void StageAnalyticsEvents::SendStageEnd()
{
    SendWithPlayerInfo(ClassWonEvent());
}

void LessonAnalyticsEvents::SendLessonSelectionStarted(const std::vector<Classroom*>& rooms)
{
    // Drops an offer that was never answered, so its rooms don't mix with the new ones. Category
    // and wage are copied, and the classrooms needn't outlive this call.
    s_rooms.clear();
    for (const Classroom* const room : rooms)
        s_rooms.push_back({room->GetCatagory(), room->GetValue().y});
}

void LessonAnalyticsEvents::SendLessonSelectionEnded(QuestionCategory selected, bool isRewardedVideo)
{
    LessonChosenEvent event{.byVideo = isRewardedVideo};
    // The exchange leaves s_rooms empty, so an offer is reported once. Of three rooms with the
    // second selected, that one gives lesson and wage, and the first and third go to others.
    for (const auto& [category, highestWage] : std::exchange(s_rooms, {}))
        if (category == selected) {
            event.lesson = NameOf(category);
            event.highestWage = highestWage;
        } else
            event.others.push_back(NameOf(category));
    SendGameEvent(event);
}

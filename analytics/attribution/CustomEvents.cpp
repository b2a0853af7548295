#include "analytics/attribution/CustomEvents.h"

#include "savedata/SaveDataManager.h"

#include <algorithm>
#include <cmath>

QXGameSettings::CustomEvent CustomEvents::Find(const List& events, const std::string& name)
{
    const auto event = std::ranges::find(events, name, &QXGameSettings::CustomEvent::eventName);
    return event == events.end() ? QXGameSettings::CustomEvent{.eventName = name} : *event;
}

std::string CustomEvents::FillIn(std::string name, const std::string& number)
{
    const std::size_t place = name.find("{0}");
    return place == name.npos ? name : name.replace(place, 3, number);
}

void CustomEvents::ForEachNewSum(const std::vector<int>& sums, double cents, int lastTold, void (*remember)(const int&),
                                 const std::function<void(int)>& tell)
{
    const int before = lastTold;
    for (const int sum : sums) {
        if (std::nearbyint(cents) < sum || lastTold >= sum)
            continue;
        lastTold = sum;
        remember(sum); // also if it turns out to be switched off: a later switch must not bring up old ones
        tell(sum);
    }
    if (lastTold != before)
        SaveDataManager::Current().Save(false); // a run that is killed must not tell it again
}

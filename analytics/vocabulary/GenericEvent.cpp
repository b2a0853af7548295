/*
 * Builds events with a free name and numbered values, and sends one in a single step. The
 * constructors record level and stage, and the numbered setters meet in SetParam, which checks the
 * index. Send hands the event to the shared analytics object and from then on reaches it only
 * through the key it gets back.
 */
#include "analytics/vocabulary/GenericEvent.h"

#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/GameFacts.h"
#include "boot/Debugger.h"
#include "boot/Riredara.h"

#include <cmath>
#include <sstream>

namespace {

// Indices 0 to 4 are valid; -1 or 5 sets nothing and logs the value. The array reference fixes the
// length, so a key list of another size does not compile.
template <class T, class V>
void SetParam(GenericEvent& event, const ParameterType<T> (&keys)[5], int index, const V& value)
{
    if (index >= 0 && index < 5)
        event.SetDictValue(keys[index], value);
    else
        Debugger::Error((std::ostringstream() << "unhandled index: [" << index << "] param: " << value).str());
}

} // namespace

GenericEvent::GenericEvent()
{
    const GameFacts game = GameFacts::Now();
    SetDictValue(Wire.GameLevelValue, game.level);
    SetDictValue(Wire.GameStageValue, game.stage);
    SetDictValue(Wire.GameStageID, game.levelClientId);
    SetDictValue(Wire.GameStageCount, game.levelAttemptCount);
}

GenericEvent::GenericEvent(int level, int stage)
{
    SetDictValue(Wire.GameLevelValue, level);
    SetDictValue(Wire.GameStageValue, stage);
}

void GenericEvent::Send(std::unique_ptr<GenericEvent> event, const std::string& atLength)
{
    if (!Riredara::Analytics) // the program ends
        return;
    AnalyticsAccess& analytics = *Riredara::Analytics;
    const int key = analytics.AddEventWithKey(std::move(event));
    if (key < 0)
        return;
    // The event has been moved away, so the text is added through the key, and before the event is
    // closed. It goes straight into the table, past SetValue, and so is missing from the raw
    // table.
    if (!atLength.empty())
        analytics.GetOrJoinEventWithKey<GenericEvent>(key)->GetDataDictionary()[Wire.VeryLongString.name] = atLength;
    analytics.CloseEventWithKey<GenericEvent>(key);
}

void GenericEvent::SetEventName(const std::string& name)
{
    m_eventName = name;
    // Only the first name becomes the key: an event named "a" and then "b" still joins under "a".
    if (m_uniqueKeyForJoin.empty())
        m_uniqueKeyForJoin = name;
}

void GenericEvent::SetStringParam(int index, const std::string& value)
{
    SetParam(*this, Wire.GenericString, index, value);
}

void GenericEvent::SetIntParam(int index, std::int32_t value)
{
    SetParam(*this, Wire.GenericInt, index, value);
}

void GenericEvent::SetFloatParam(int index, float value)
{
    if (std::isfinite(value))
        SetParam(*this, Wire.GenericFloat, index, value);
}

void GenericEvent::SetBoolParam(int index, bool value)
{
    SetParam(*this, Wire.GenericBool, index, value);
}

/*
 * Fills the value table of an analytics event and guards what goes in. The constructor takes one
 * snapshot of the game's facts, and values set through SetDictValue pass through SetValue, which
 * drops, refuses or stores them. Reading through GetDataDictionary first calls the virtual
 * ApplySpecialParams, so name, player and sending time are written then. Open events also fetch a
 * join id there from a map they all share, which SetAsNewInstance must have filled for their key.
 */
#include "analytics/vocabulary/BaseSchema.h"

#include "analytics/vocabulary/GameFacts.h"
#include "boot/Debugger.h"
#include "engine/core/Guid.h"
#include "engine/scene/Time.h"

#include <boost/core/demangle.hpp>

#include <typeinfo>

BaseSchema::BaseSchema()
    : m_eventJoinID(NewGuid())
{
    const GameFacts game = GameFacts::Now();
    // SetValue stores nothing while this flag is false, so it has to be set before the first
    // SetDictValue below.
    m_analyticsEnabled = game.analyticsEnabled;

    SetDictValue(Wire.EventInfoCreated, Time::EpochMilliseconds());
    SetDictValue(IfGiven{Wire.EventInfoCreatedNTP}, game.trustedTime);
    SetDictValue(Wire.EventInfoTimezoneOffset, static_cast<std::int32_t>(game.utcOffsetHours));
    SetDictValue(Wire.AppSessionID, game.engineSessionId);
    SetDictValue(Wire.GameSessionID, game.schemaSessionId);
    SetDictValue(Wire.TovaloSdkVersion, game.sdkVersion);
    SetDictValue(IfFilled{Wire.GameSegmentId}, game.segmentId);
    SetDictValue(IfFilled{Wire.GameSegmentedSessionID}, game.segmentedSessionId);
    if (game.termsOfUseAccepted)
        SetDictValue(Wire.GameVendorID, game.vendorId);
    SetDictValue(Wire.GameAdmobID, game.adNetworkAppId);
}

void BaseSchema::SetValue(const char* key, JsonValue value)
{
    if (!m_analyticsEnabled)
        return;
    if (value.IsNull()) {
        Debugger::Error("SetDictValue() null object was passed: " + m_eventName + " -> " + key);
        return;
    }
    // The raw table is filled before the validator runs, so a refused value can be found there. A
    // refusal does not remove an earlier accepted value: if 5 passes and then 7 fails under one
    // key, 5 is sent and the raw table holds 7.
    m_dataDictRaw.insert_or_assign(key, value);
    if (m_validateEvents && !(IsValidEvent && IsValidEvent(key, *this, m_eventJoinID)))
        return;
    m_dataDict.insert_or_assign(key, std::move(value));
}

void BaseSchema::ApplySpecialParams()
{
    Debugger::Assert(!m_eventName.empty(), "Event Name has not been sent for Event: " + TypeName());
    SetDictValue(Wire.EventInfoType, m_eventName);
    SetDictValue(IfGiven{Wire.GamePlayerID}, GameFacts::Now().playerId);
    SetDictValue(Wire.EventInfoSubmitted, Time::EpochMilliseconds());
}

JsonTable& BaseSchema::GetDataDictionary()
{
    ApplySpecialParams();
    return m_dataDict;
}

std::string BaseSchema::TypeName() const
{
    return boost::core::demangle(typeid(*this).name());
}

void OpenSchema::SetAsNewInstance()
{
    s_jointKeys[GetUniqueKeyForJoin()] = NewGuid();
}

void OpenSchema::ApplySpecialParams()
{
    if (!IsAnalyticsEnabled())
        return;
    BaseSchema::ApplySpecialParams();
    if (!RequiresJoinKey())
        return;
    const auto joinId = s_jointKeys.find(GetUniqueKeyForJoin());
    Debugger::Assert(joinId != s_jointKeys.end(), "ApplySpecialParams() no join key for class: " + TypeName());
    // Tests again what the assertion states, because end() must not be dereferenced should Assert
    // return.
    if (joinId != s_jointKeys.end())
        SetDictValue(Wire.EventJointID, joinId->second);
}

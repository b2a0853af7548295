/*
 * Checks single values of schemas against a list of parameter definitions and reports those that
 * don't fit. Initialize hangs the check into BaseSchema, reads the definitions that come with the
 * game and asks the server for newer ones, which replace them when they can be read. From then on
 * IsValidEvent looks up the key and leaves the decision to ParameterDefinition::Admits. Cleanup
 * takes the hook out again and has to run before the object goes, as the hook holds a pointer to
 * it.
 */
#include "analytics/pipelines/EventValidator.h"

#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/CoreRequestsHandler.h"
#include "boot/CoreServices.h"
#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/content/Resources.h"
#include "engine/core/ParseNumber.h"
#include "platform/Accounts.h"

#include <boost/algorithm/string/case_conv.hpp>
#include <boost/algorithm/string/predicate.hpp>
#include <boost/algorithm/string/trim.hpp>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

void LogValidator(const std::string& text)
{
    Debugger::Log(text, SharedSystems::ANALYTICS_V2);
}

// Members are named in any case.
template <class T> const T* Find(const JsonTable& table, std::string_view name)
{
    // Looks at one entry after another, since the table's own lookup wouldn't ignore case. If two
    // names differ only in case, the first in the table's order counts. A member of another type
    // gives null, just like a missing one.
    const auto member =
        std::ranges::find_if(table, [&](const auto& entry) { return boost::iequals(entry.first, name); });
    return member == table.end() ? nullptr : member->second.template As<T>();
}

bool IsWhole(const JsonValue& value)
{
    return value.As<std::int32_t>() || value.As<std::int64_t>();
}

// Infinity and NaN are refused, in either width.
bool IsFinite(const JsonValue& value)
{
    const auto* const fraction = value.As<float>();
    const auto* const number = value.As<double>();
    return (fraction && std::isfinite(*fraction)) || (number && std::isfinite(*number));
}

// 12.50 has three digits, 100 has one.
bool IsNumeric(const JsonValue& value, int length)
{
    constexpr double Largest = 7.9e28;
    // Judged by its text, with spaces around it ignored, rather than by the type it is held in.
    const auto number = ParseNumber<double>(boost::trim_copy(JsonSerializer::ToText(value).value_or("")));
    // Written as a negated "less than" so that NaN, for which every such comparison is false, is
    // refused too.
    if (!number || !(std::abs(*number) < Largest))
        return false;
    if (length == 0)
        return true;
    // Room enough for any double below the limit: the longest are tiny fractions, with over 300
    // zeros after the point.
    char text[400];
    std::string digits(text, std::to_chars(text, std::end(text), std::abs(*number), std::chars_format::fixed).ptr);
    std::erase(digits, '.');
    // Only zeros at the end go: 12.5 becomes "125" and counts three, 100 becomes "1". Those in
    // front stay, so 0.05 becomes "005" and also counts three. Zero itself leaves nothing and fits
    // any length.
    boost::trim_right_if(digits, [](char digit) { return digit == '0'; });
    return std::ssize(digits) <= length;
}

} // namespace

// The type is compared in lower case, and one that isn't listed here admits nothing. A length of 0
// means different things: for "numeric" it sets no limit on digits, for "varchar" it lets only the
// empty text through.
bool ParameterDefinition::Admits(const JsonValue& value) const
{
    const std::string type = boost::to_lower_copy(dataType);
    if (type == "varchar") {
        const auto* const text = value.As<std::string>();
        // The size is in bytes, which equals the number of letters because anything beyond ASCII
        // is refused.
        return text && std::ssize(*text) <= length
            && std::ranges::all_of(*text, [](char letter) { return static_cast<unsigned char>(letter) < 128; });
    }
    if (type == "numeric")
        return IsNumeric(value, length);
    if (type == "bigint" || type == "integer")
        return IsWhole(value);
    // A whole number passes as well, so a value of 3 needn't be held as 3.0.
    if (type == "double" || type == "float")
        return IsWhole(value) || IsFinite(value);
    // Only the 64-bit type will do; a 32-bit number is refused even though "bigint" takes it.
    if (type == "timestamp")
        return value.As<std::int64_t>();
    return type == "boolean" && value.As<bool>();
}

void EventValidator::Initialize()
{
    BaseSchema::IsValidEvent = [this](auto key, const auto& schema, const auto& joinId) {
        return IsValidEvent(key, schema, joinId);
    };
    m_parameterDefinitions = GetBakedParameterDefinitions();
    LogValidator(m_parameterDefinitions ? "Using cached parameter definitions"
                                        : "No cached parameter definitions found. Loading from server.");

    const Accounts& accounts = Accounts::Get();
    // Asked for even when the baked definitions were read; those count until the answer comes, and
    // go on counting if it fails.
    Riredara::Core->requests->AddNewCoreRequest(
        {.endpoint = "get_analytics_parameter",
         .uri = QXConfig::Core()->IsDevelopment() ? accounts.gameServerDevelopment : accounts.gameServer,
         .requestHeaders = {{RequestHeader::CUSTOM_HEADER, accounts.analyticsParameterPassword, "password"}},
         .successCallback = {this, &EventValidator::OnEventSuccess},
         .errorCallback = {this, &EventValidator::OnEventError},
         .shouldCacheRequests = false});
}

std::optional<ParameterDefinitions> EventValidator::GetBakedParameterDefinitions()
{
    LogValidator(std::string("Attempting to load cache from path: ") + CACHE_PATH);
    const auto cache = Resources::Read(CACHE_PATH);
    if (!cache) {
        Debugger::Error(std::string("Cache file not found at path: ") + CACHE_PATH);
        return {};
    }
    LogValidator("Cache file loaded successfully.");
    auto definitions = ReadDefinitions(*cache);
    if (!definitions)
        Debugger::Error("JSON deserialization error: it has no list of parameters that can be read");
    return definitions;
}

void EventValidator::Cleanup()
{
    m_parameterDefinitions.reset();
    BaseSchema::IsValidEvent = nullptr;
}

// Tells "no list" from "an empty list": the first gives nothing, the second an empty map, under
// which every key passes as unknown.
std::optional<ParameterDefinitions> EventValidator::ReadDefinitions(std::string_view json)
{
    const auto document = JsonSerializer::JsonDecodeTable(json);
    const JsonList* const list = document ? Find<JsonList>(*document, "parameters") : nullptr;
    if (!list)
        return {};
    ParameterDefinitions definitions;
    for (const JsonValue& element : *list) {
        const auto* const definition = element.As<JsonTable>();
        const auto* const field = definition ? Find<std::string>(*definition, "field") : nullptr;
        const auto* const type = definition ? Find<std::string>(*definition, "dataType") : nullptr;
        if (!field || !type) {
            Debugger::Error("No parameter definition: " + JsonSerializer::JsonEncode(element));
            continue;
        }
        // The length may be missing; then, or if it isn't a 32-bit number, it is 0.
        const auto* const length = Find<std::int32_t>(*definition, "length");
        // emplace doesn't overwrite, so of two definitions for one field the first stays and the
        // second is only reported.
        if (!definitions.emplace(*field, ParameterDefinition{*type, length ? *length : 0}).second)
            Debugger::Error("Duplicate field '" + *field + "' detected.");
    }
    // A list in which not one entry could be read counts as unreadable. Otherwise an empty map
    // would replace the definitions in use and switch the check off.
    if (definitions.empty() && !list->empty())
        return {};
    return definitions;
}

void EventValidator::OnEventSuccess(const std::string& body)
{
    if (auto definitions = ReadDefinitions(body))
        m_parameterDefinitions = std::move(definitions);
    else
        Debugger::Error(std::string("Failed to deserialize parameter definitions or ")
                        + (JsonSerializer::JsonDecodeTable(body) ? "parameters list" : "data") + " is null.");
}

void EventValidator::OnEventError(std::int64_t, const std::string& message)
{
    Debugger::Error("Failed to load parameter definitions from server: " + message);
}

// False means that the value must be left out. A value passes while there are no definitions, when
// its key has none, or when the schema doesn't hold that key.
bool EventValidator::IsValidEvent(std::string_view key, const BaseSchema& schema, const std::string& joinId) const
{
    if (!m_parameterDefinitions) {
        Debugger::Warning("Parameter definitions not yet loaded. Skipping validation.", SharedSystems::ANALYTICS);
        return true;
    }
    const auto definition = m_parameterDefinitions->find(key);
    const JsonTable& values = schema.GetRawDataDictionary();
    const auto value = values.find(key);
    if (definition == m_parameterDefinitions->end() || value == values.end()
        || definition->second.Admits(value->second))
        return true;

    const std::string text = JsonSerializer::ToText(value->second).value_or("null");
    // The report names the event it is about; a schema without a name can't give one, so the error
    // log is all that is left.
    if (schema.EventName().empty()) {
        Debugger::Error("Analytics event validator detected invalid parameter in BaseSchema: " + std::string(key)
                        + " -> '" + text + "'. The event event_info_error can not be sent.");
        return false;
    }
    const auto& [dataType, length] = definition->second;
    // The expected type is put together from both parts of the definition, such as "varchar(20)",
    // and the whole raw data goes along as JSON.
    Riredara::Analytics->AddEvent(EventInfoErrorSchema({.eventJson = JsonSerializer::JsonEncode(values),
                                                        .key = std::string(key),
                                                        .expectedType = dataType + "(" + std::to_string(length) + ")",
                                                        .value = text,
                                                        .joinId = joinId,
                                                        .eventType = schema.EventName()}));
    return false;
}

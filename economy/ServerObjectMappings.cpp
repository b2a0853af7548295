/*
 * Turns field names into server keys and JSON values into typed fields, for the header's templates
 * that walk the members of a record. ForEachField asks GetKey and IsUploadable which fields take
 * part, and Parse hands plain values to the TryToCast for their type; the numeric ones share
 * CastNumber. A cast that returns false has left the field alone, so defaults outlast bad input.
 * The factory makes new documents with the makers that RegisterType has stored.
 */
#include "economy/ServerObjectMappings.h"

#include "boot/Debugger.h"
#include "engine/core/ParseNumber.h"
#include "savedata/JsonDump.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <limits>
#include <optional>

namespace {

// Indexed by JsonValue::index(), so the order must match JsonValue's alternatives, and a new
// alternative needs a name here.
constexpr std::array Kinds = {"null", "Boolean", "Int32", "Int64", "Single", "Double", "String", "list", "table"};

const char* KindOf(const JsonValue& value)
{
    return Kinds[value.index()];
}

std::optional<double> ToNumber(const JsonValue& value)
{
    if (const auto* const whole = value.As<std::int32_t>())
        return *whole;
    if (const auto* const whole = value.As<std::int64_t>())
        return static_cast<double>(*whole);
    if (const auto* const fraction = value.As<float>())
        return *fraction;
    return {};
}

// The same type is copied, a text is parsed, and another number goes through double. Null, a
// Boolean, a list or a table gives false without a word in the log.
template <class T> bool CastNumber(const JsonValue& value, T& field, const std::string& key, const char* expected)
{
    if (const T* const same = value.As<T>()) {
        field = *same;
        return true;
    }
    if (const auto* const text = value.As<std::string>()) {
        Debugger::Error("Types do not match. Casting from a string to a " + std::string(expected)
                        + " for server object " + key);
        const auto number = ParseNumber<T>(*text);
        field = number.value_or(field);
        return number.has_value();
    }
    const auto number = ToNumber(value);
    if (!number)
        return false;
    if constexpr (std::is_integral_v<T>) {
        const double nearest = std::nearbyint(*number); // halves go to the even neighbour
        // The upper bound is minus the minimum because 2^63 is exact in a double and the largest
        // Int64 is not. For an Int32 field 2147483647 fits and 2147483648 is refused. The negated
        // test also refuses NaN, for which the cast below would be undefined.
        if (!(nearest >= static_cast<double>(std::numeric_limits<T>::min())
              && nearest < -static_cast<double>(std::numeric_limits<T>::min())))
            return false;
        field = static_cast<T>(nearest);
    } else {
        field = static_cast<T>(*number);
    }
    if (!value.As<std::int32_t>())
        Debugger::Warning("Potential loss of precision. Casting from " + std::string(KindOf(value)) + " to " + expected
                          + " for server object " + key);
    return true;
}

} // namespace

// A listed key wins, even an empty one, which makes ForEachField skip the field. Otherwise an
// underscore goes before a capital or digit that doesn't follow one of its own kind: "objectID"
// becomes "object_id", "level2Reward" becomes "level_2_reward".
std::string ServerObjectMappings::GetKey(std::string_view field, std::span<const ServerKey> others)
{
    for (const ServerKey& other : others)
        if (other.field == field)
            return std::string(other.key);
    // Without the cast a negative char would be undefined behaviour in isupper and isdigit.
    const auto is = [](int (*kind)(int), char letter) { return kind(static_cast<unsigned char>(letter)) != 0; };
    std::string key;
    for (std::size_t i = 0; i < field.size(); ++i) {
        const char letter = field[i];
        if (i > 0
            && ((is(&std::isupper, letter) && !is(&std::isupper, field[i - 1]))
                || (is(&std::isdigit, letter) && !is(&std::isdigit, field[i - 1]))))
            key += '_';
        key += static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    }
    return key;
}

// Only a listed field can be uploadable; one whose key merely follows from its name never is.
bool ServerObjectMappings::IsUploadable(std::string_view field, std::span<const ServerKey> others)
{
    return std::ranges::any_of(others,
                               [&](const ServerKey& other) { return other.field == field && other.uploadable; });
}

// Nothing is converted here: a 1 or the text "true" is refused.
bool ServerObjectMappings::TryToCast(const JsonValue& value, bool& field, const std::string&)
{
    const bool* const same = value.As<bool>();
    field = same ? *same : field;
    return same != nullptr;
}

bool ServerObjectMappings::TryToCast(const JsonValue& value, std::int32_t& field, const std::string& key)
{
    return CastNumber(value, field, key, "Int32");
}
bool ServerObjectMappings::TryToCast(const JsonValue& value, std::int64_t& field, const std::string& key)
{
    return CastNumber(value, field, key, "Int64");
}
bool ServerObjectMappings::TryToCast(const JsonValue& value, float& field, const std::string& key)
{
    return CastNumber(value, field, key, "Single");
}

bool ServerObjectMappings::TryToCast(const JsonValue& value, std::string& field, const std::string& key)
{
    if (const auto* const same = value.As<std::string>()) {
        field = *same;
        return true;
    }
    if (!ToNumber(value))
        return false;
    Debugger::Error("Types do not match. Casting to a string from a " + std::string(KindOf(value))
                    + " for server object " + key);
    field = JsonSerializer::JsonEncode(value);
    return true;
}

void ServerObjectMappings::TellWrongType(const JsonValue& value, const char* expected, const std::string& key)
{
    Debugger::Error("Could not cast server object type " + std::string(KindOf(value)) + " to type " + expected
                    + " for key " + key);
}

// For a map entry that is dropped. The caller passes a default value as expected, just to name its
// kind.
void ServerObjectMappings::TellMismatch(const JsonValue& found, const JsonValue& expected, const std::string& key)
{
    Debugger::Warning("Types do not match! Found a " + std::string(KindOf(found)) + " but expecting a "
                          + KindOf(expected) + " for server object " + key,
                      SharedSystems::SERVER_OBJECT);
}

void ServerObjectMappings::Print(const JsonTable& record, const std::string& message, int system)
{
    JsonDump::PrintHashTableAsServerObject(record, message, system);
}

std::shared_ptr<ServerObjectDocument> ServerObjectFactory::CreateInstance(const std::string& objectType)
{
    const auto maker = s_makers.find(objectType);
    Debugger::Assert(maker != s_makers.end(),
                     "CreateInstance() - failed to create instance from objectType: " + objectType);
    return maker == s_makers.end() ? nullptr : maker->second();
}

/*
 * Turns JSON into C++ values and back. RecordType::Read hands the members to ReadPart, which calls
 * the read function of the field's type; that may lead to ReadList, ReadTable or another record,
 * down to the ReadValue of a plain type. Failures travel outwards as ReadError and gain a name at
 * each ReadPart, and Reading carries the list of unknown names and the paths of a template along.
 * A read that fails may leave its target half changed, which is why ReadRecordOrThrow works on a
 * copy. WrittenCall takes apart a call written as text and finds its method among components.
 */
#include "engine/content/Resources.h"
#include "engine/core/ParseNumber.h"
#include "engine/fields/Json.h"
#include "engine/fields/Values.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/SceneObject.h"

#include <boost/json.hpp>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace json = boost::json;

namespace {

[[noreturn]] void Refuse(const json::value& from, const char* expected)
{
    std::string text = WriteJson(from);
    // A wrong value can be a whole table, so the message quotes only its first 40 bytes.
    if (text.size() > 40)
        text = text.substr(0, 40) + "...";
    throw ReadError(text + " is no " + expected);
}

// Reads a part, and says where in the whole something is wrong or unknown.
void ReadPart(std::string_view name, const ValueType& type, const json::value& from, void* value, Reading& reading)
{
    // Names from here on are added by this part, and only they get its name in front. An unknown
    // "size" inside "style" inside "title" becomes "style/size" and then "title/style/size".
    const std::size_t known = reading.unknown ? reading.unknown->size() : 0;
    try {
        type.read(from, value, reading);
        for (std::size_t i = known; reading.unknown && i < reading.unknown->size(); ++i)
            (*reading.unknown)[i].insert(0, std::string(name) + "/");
    } catch (const ReadError& error) {
        // If a colon comes before the first space, an inner part has already put its name there.
        // So "x" is no number turns into size: "x" is no number, and one level up into style/size:
        // "x" is no number.
        const bool isPath = error.text.find(": ") < error.text.find(' ');
        throw ReadError(std::string(name) + (isPath ? "/" : ": ") + error.text);
    }
}

template <class Number> void ReadNumber(const json::value& from, Number& value, const char* expected)
{
    if (!from.is_number())
        Refuse(from, expected);
    json::error_code error;
    // For whole numbers the conversion has to be exact: 3.0 is taken as 3, but 2.5 is an error,
    // and so is 3000000000 for 32 bits.
    const Number read = from.to_number<Number>(error);
    if (error || !std::isfinite(static_cast<double>(read))) // 1e300 doesn't fit into a float
        Refuse(from, expected);
    value = read;
}

template <class Number> void ReadNumbers(const json::value& from, Number* values, int count)
{
    const json::array* const list = from.if_array();
    const int given = list ? static_cast<int>(list->size()) : 0;
    // Two numbers are enough even where more fit, and the rest become 0: [1, 2] read for three
    // gives 1, 2, 0. A single number or one too many is refused.
    if (given < 2 || given > count)
        Refuse(from, ("list of " + std::to_string(count) + " numbers").c_str());
    for (int i = 0; i < given; ++i)
        fields::ReadValue((*list)[static_cast<std::size_t>(i)], values[i]);
    std::fill(values + given, values + count, Number(0));
}

template <class Number> void WriteNumbers(const Number* values, int count, json::value& to)
{
    json::array& list = to.emplace_array();
    for (int i = 0; i < count; ++i)
        fields::WriteValue(values[i], list.emplace_back(nullptr));
}

} // namespace

namespace fields {

void ReadValue(const json::value& from, bool& value)
{
    if (!from.is_bool())
        Refuse(from, "true or false");
    value = from.get_bool();
}
void ReadValue(const json::value& from, std::int32_t& value)
{
    ReadNumber(from, value, "whole number");
}
void ReadValue(const json::value& from, std::int64_t& value)
{
    ReadNumber(from, value, "whole number");
}
void ReadValue(const json::value& from, float& value)
{
    ReadNumber(from, value, "number");
}
void ReadValue(const json::value& from, double& value)
{
    ReadNumber(from, value, "number");
}
void ReadValue(const json::value& from, std::string& value)
{
    if (!from.is_string())
        Refuse(from, "text");
    value = std::string_view(from.get_string());
}
void ReadValue(const json::value& from, Colour& value)
{
    const auto colour = from.is_string() ? Colour::Parse(from.get_string()) : std::nullopt;
    if (!colour)
        Refuse(from, "colour like \"#F2555A\"");
    value = *colour;
}
void ReadValue(const json::value& from, glm::quat& value)
{
    glm::vec3 degrees;
    // Rotations stand in the text as Euler angles in degrees, so [0, 90] is enough for a turn
    // around the second axis.
    ReadFloats(from, &degrees.x, 3);
    value = RotationFromEuler(degrees);
}
void ReadFloats(const json::value& from, float* values, int count)
{
    ReadNumbers(from, values, count);
}
void ReadInts(const json::value& from, int* values, int count)
{
    ReadNumbers(from, values, count);
}

void WriteValue(bool value, json::value& to)
{
    to = value;
}
void WriteValue(std::int32_t value, json::value& to)
{
    to = value;
}
void WriteValue(std::int64_t value, json::value& to)
{
    to = value;
}
void WriteValue(float value, json::value& to)
{
    char text[32]; // the shortest double that reads as this float, so that 0.1 stays 0.1
    const auto end = std::to_chars(text, text + sizeof text, value).ptr;
    double shortest = 0;
    std::from_chars(text, end, shortest);
    // Widening 0.1f directly would write 0.10000000149011612. Infinity and NaN survive the way
    // through text, and the version for double then makes them 0.
    WriteValue(shortest, to);
}
void WriteValue(double value, json::value& to)
{
    if (std::isfinite(value)) // anything else could not be read again
        to = value;
    else
        to = 0.0;
}
void WriteValue(const std::string& value, json::value& to)
{
    to = value;
}
void WriteValue(const Colour& value, json::value& to)
{
    // The share is clamped first, so a colour brighter than 1 still fits into two digits; adding
    // 0.5 rounds, and 0.5 becomes 128, written as 80.
    const auto byte = [](float share) { return static_cast<unsigned>(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f); };
    // Just enough for #, eight digits and the closing zero. An opaque colour has six digits, and
    // the alpha passed along is then ignored.
    char text[10];
    std::snprintf(text, sizeof text, value.a < 1 ? "#%02X%02X%02X%02X" : "#%02X%02X%02X", byte(value.r), byte(value.g),
                  byte(value.b), byte(value.a));
    to = text;
}
void WriteValue(const glm::quat& value, json::value& to)
{
    const glm::vec3 degrees = EulerFromRotation(value);
    WriteFloats(&degrees.x, 3, to);
}
void WriteFloats(const float* values, int count, json::value& to)
{
    WriteNumbers(values, count, to);
}
void WriteInts(const int* values, int count, json::value& to)
{
    WriteNumbers(values, count, to);
}

std::int64_t ReadEnum(const json::value& from, std::span<const EnumName> names)
{
    if (from.is_string()) {
        const auto found = std::ranges::find(names, std::string_view(from.get_string()), &EnumName::name);
        if (found == names.end()) {
            std::string known;
            for (const EnumName& choice : names)
                known += (known.empty() ? "" : ", ") + std::string(choice.name);
            Refuse(from, ("choice of " + known).c_str());
        }
        return found->value;
    }
    // Numbers are taken without a look at the names, so that a value WriteEnum had to write as a
    // number can be read again.
    std::int64_t number = 0;
    ReadValue(from, number);
    return number;
}

void WriteEnum(std::int64_t value, std::span<const EnumName> names, bool asNumber, json::value& to)
{
    const auto found = std::ranges::find(names, value, &EnumName::value);
    // A value that has no name, such as several flags combined, is written as its number rather
    // than lost.
    if (asNumber || found == names.end())
        to = value;
    else
        to = found->name;
}

void ReadList(const json::value& from, Reading& reading, const ValueType& type, void* list, void* (*grow)(void*))
{
    if (!from.is_array())
        Refuse(from, "list");
    int index = 0;
    // grow provides the place for one more element, which is filled before the next call, so the
    // list may move its elements in between. The index becomes the name in errors: a wrong second
    // element is told as 1.
    for (const json::value& element : from.get_array())
        ReadPart(std::to_string(index++), type, element, grow(list), reading);
}

void ReadTable(const json::value& from, Reading& reading, const ValueType& type, void* table,
               void* (*add)(void*, std::string_view))
{
    if (!from.is_object())
        Refuse(from, "table");
    // Here the key is the name of the part in errors, and add provides the place for its value.
    for (const auto& [key, element] : from.get_object())
        ReadPart(key, type, element, add(table, key), reading);
}

void AppendTo(json::value& list, const ValueType& type, const void* element)
{
    // The list must already be an array, as MakeList leaves it. A null is appended first, and the
    // element is then written in its place.
    type.write(element, list.get_array().emplace_back(nullptr));
}
void InsertInto(json::value& table, std::string_view key, const ValueType& type, const void* element)
{
    // The table must be an object, as after MakeTable. A missing key is added, while one that is
    // there has its value overwritten.
    type.write(element, table.get_object()[key]);
}
void MakeList(json::value& to)
{
    to.emplace_array();
}
void MakeTable(json::value& to)
{
    to.emplace_object();
}
bool IsNull(const json::value& value)
{
    return value.is_null();
}

std::string ReadResource(const json::value& from, const char* ending)
{
    std::string path;
    ReadValue(from, path);
    // An empty path is accepted and means no resource. The ending is only used for the search and
    // the message; the path is returned without it.
    if (!path.empty() && !Resources::Has(path, ending))
        throw ReadError("there is no resource \"" + path + ending + "\"");
    return path;
}

std::string_view ReadPath(const json::value& from, Reading& reading)
{
    if (!reading.paths)
        throw ReadError("only templates can point to objects");
    if (!from.is_string())
        Refuse(from, "path");
    // The view points into the JSON value and is good only as long as that lives.
    return from.get_string();
}

// One path alone counts as a list of one. Without paths there is nothing to look up, so each entry
// becomes 0 and its content isn't checked.
std::vector<std::uint32_t> ReadMethods(const json::value& from, Reading& reading)
{
    std::vector<std::uint32_t> methods;
    if (const json::array* const list = from.if_array()) {
        for (const json::value& element : *list)
            methods.push_back(reading.paths ? reading.paths->FindMethod(ReadPath(element, reading)) : 0);
    } else {
        methods.push_back(reading.paths ? reading.paths->FindMethod(ReadPath(from, reading)) : 0);
    }
    return methods;
}

} // namespace fields

// Splits "Path:Component.Method(argument)", of which only the method is needed. The parts are
// views, so the text must outlive them.
WrittenCall::WrittenCall(std::string_view text)
{
    // Only a colon before the first bracket ends a path; the one in "Say(a:b)" belongs to the
    // argument. Without a bracket, find returns npos, and any colon counts.
    if (const auto colon = text.find(':'); colon < text.find('(')) {
        path = text.substr(0, colon);
        text.remove_prefix(colon + 1);
    }
    // Without a closing bracket at the very end, the whole rest is taken as the method's name.
    const auto bracket = text.ends_with(')') ? text.find('(') : text.npos;
    method = text.substr(0, bracket);
    // The argument is already cut off here, so a dot in "Wait(0.5)" isn't taken for the end of a
    // component's name.
    if (const auto dot = method.find('.'); dot != method.npos) {
        component = method.substr(0, dot);
        method.remove_prefix(dot + 1);
    }
    if (bracket != text.npos)
        argument = text.substr(bracket + 1, text.size() - bracket - 2);
}

// Goes through all components instead of stopping at the first match, because a second one makes
// the call ambiguous. Two components of the same class count as two.
WrittenCall::Choice WrittenCall::ChooseAmong(std::span<const ComponentType* const> components) const
{
    const Method* found = nullptr;
    std::size_t chosen = 0;
    for (std::size_t i = 0; i < components.size(); ++i) {
        const ComponentType& type = *components[i];
        // A type without a record function has no methods to search; ListComponents is what sets
        // it.
        const bool isMeant = type.record && (component.empty() || component == type.name);
        const Method* const its = isMeant ? type.record().FindMethod(method) : nullptr;
        if (!its)
            continue;
        if (found)
            throw ReadError("both " + std::string(components[chosen]->name) + " and " + std::string(type.name)
                            + " have a method \"" + std::string(method)
                            + "\"; say which is meant, as in \"Path:Component.Method\"");
        found = its;
        chosen = i;
    }
    if (!found)
        throw ReadError("no component of \"" + std::string(path) + "\" has a method \""
                        + (component.empty() ? "" : std::string(component) + ".") + std::string(method) + "\"");
    // The index is that within the given components, so the caller can find the one that is meant.
    return {chosen, found, ArgumentFor(*found)};
}

Argument WrittenCall::ArgumentFor(const Method& called) const
{
    // An argument of kind None makes BoundMethod::Call pass on what the event brings.
    if (!argument)
        return {};
    // A method that takes anything but a number gets the argument as text; only a number can fail
    // to be read, and it does so here rather than at the call.
    if (called.takes != Argument::Kind::Number)
        return {Argument::Kind::Text, 0, std::string(*argument)};
    if (const auto number = ParseNumber<double>(*argument))
        return {Argument::Kind::Number, *number};
    throw ReadError("\"" + std::string(method) + "\" takes a number, not \"" + std::string(*argument) + "\"");
}

const Field* RecordType::FindField(std::string_view name) const
{
    const auto found = std::ranges::find(fields, name, &Field::name);
    // The pointer leads into the record type's own list, so it holds only while that list stays
    // unchanged.
    return found == fields.end() ? nullptr : &*found;
}

const Method* RecordType::FindMethod(std::string_view name) const
{
    const auto found = std::ranges::find(methods, name, &Method::name);
    return found == methods.end() ? nullptr : &*found;
}

void RecordType::Read(const json::value& from, void* record, Reading& reading) const
{
    if (!from.is_object())
        Refuse(from, "record");
    for (const auto& [name, value] : from.get_object()) {
        const Field* const field = FindField(name);
        // A null counts as not given, and the field keeps its value. A null under an unknown name
        // is still told as unknown.
        if (field && !value.is_null())
            ReadPart(name, *field->type, value, field->of(record), reading);
        else if (!field && reading.unknown)
            reading.unknown->emplace_back(name);
    }
}

void RecordType::Write(const void* record, json::value& to) const
{
    json::object& members = to.emplace_object();
    members.reserve(fields.size());
    // Members come in the order of the fields. The const_cast is needed because of() takes a
    // changeable record, though write gets the field only to read it.
    for (const Field& field : fields)
        field.type->write(field.of(const_cast<void*>(record)), members[field.name]);
}

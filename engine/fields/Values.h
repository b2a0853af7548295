/*
 * Builds, while compiling, the function tables through which values are read, written, copied and
 * linked by code that doesn't know their C++ types. ValueTypeOf gives the table that the matching
 * specialisation of Is makes. RecordTypeOf gives the fields and methods of a described class, and
 * each field points to the table of its own type, so nested values are handled by tables that call
 * tables. Reading a Ref, Callback or Event stores only numbers from the PathFinder; link must then
 * run on the copy in an instance, where it puts the real object, component or method in their
 * place.
 */
#pragma once

#include "engine/content/Resource.h"
#include "engine/core/Colour.h"
#include "engine/core/Curve.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/fields/BoundMethod.h"
#include "engine/fields/ValueType.h"

#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <span>
#include <type_traits>

// The types that a described field can have, and how they stand in JSON:
//
//   bool, int, int64, float, double, text   as they are
//   enumeration                             by name; by number if StoredAsNumber says so, and read both ways
//   glm::vec2, vec3, vec4, ivec2            [1, 2, 3]; numbers that are missing at the end are 0
//   glm::quat                               [20, 90, 0]: degrees, like the Euler angles of an object
//   Colour                                  "#F2555A", or "#F2555A80" with opacity
//   Curve                                   [[0, 0], [0.6, 1.1], [1, 1]]: its points
//   described struct                        { "field": value }
//   std::vector, std::map by text           [ ... ], { "key": value }; replaced whole
//   std::optional                           the value, or null
//   Resource                                the path of what it names: "Icons/Coin"
//   Ref to an object or component           its path from the object: "Panel/Title", "..", "."; only in templates
//   Callback, Event                         "Path:Method", "Path:Method(2)", an event also a list; only in templates;
//                                           "Path:Component.Method" if several have one of that name
//
// Only the list of a room's component types and those who read records need this header.

// For enumerations whose numbers are what stored files hold:
//     template <> inline constexpr bool StoredAsNumber<Mutation::ObjectType> = true;
template <class Enum> inline constexpr bool StoredAsNumber = !boost::describe::has_describe_enumerators<Enum>::value;

// Declared ahead of the tables because these refer to each other: a list asks for the table of its
// elements, a record for those of its fields.
template <class T> constexpr const ValueType& ValueTypeOf();
template <class T> constexpr const RecordType& RecordTypeOf();

namespace fields {

template <class T> struct Is; // the functions for each type

void ReadValue(const boost::json::value& from, bool& value);
void ReadValue(const boost::json::value& from, std::int32_t& value);
void ReadValue(const boost::json::value& from, std::int64_t& value);
void ReadValue(const boost::json::value& from, float& value);
void ReadValue(const boost::json::value& from, double& value);
void ReadValue(const boost::json::value& from, std::string& value);
void ReadValue(const boost::json::value& from, Colour& value);
void ReadValue(const boost::json::value& from, glm::quat& value);
void ReadFloats(const boost::json::value& from, float* values, int count);
void ReadInts(const boost::json::value& from, int* values, int count);

void WriteValue(bool value, boost::json::value& to);
void WriteValue(std::int32_t value, boost::json::value& to);
void WriteValue(std::int64_t value, boost::json::value& to);
void WriteValue(float value, boost::json::value& to);
void WriteValue(double value, boost::json::value& to);
void WriteValue(const std::string& value, boost::json::value& to);
void WriteValue(const Colour& value, boost::json::value& to);
void WriteValue(const glm::quat& value, boost::json::value& to);
void WriteFloats(const float* values, int count, boost::json::value& to);
void WriteInts(const int* values, int count, boost::json::value& to);

struct EnumName {
    std::string_view name;
    std::int64_t value;
};
std::int64_t ReadEnum(const boost::json::value& from, std::span<const EnumName> names);
void WriteEnum(std::int64_t value, std::span<const EnumName> names, bool asNumber, boost::json::value& to);

// Lists an enumeration's names with their numbers: enum { Low, High = 5 } gives {"Low", 0} and
// {"High", 5}. std::array deduces its type from these, so a described enumeration needs at least
// one. Without a description the list is empty, and StoredAsNumber is true unless specialised.
template <class T> constexpr auto ChoicesOf()
{
    if constexpr (boost::describe::has_describe_enumerators<T>::value)
        return []<template <class...> class List, class... Described>(List<Described...>) {
            return std::array{EnumName{Described::name, static_cast<std::int64_t>(Described::value)}...};
        }(boost::describe::describe_enumerators<T>());
    else
        return std::array<EnumName, 0>();
}
template <class T> inline constexpr auto Choices = ChoicesOf<T>();

// Lists and tables, whose elements only their callers know.
void ReadList(const boost::json::value& from, Reading& reading, const ValueType& type, void* list,
              void* (*grow)(void* list));
void ReadTable(const boost::json::value& from, Reading& reading, const ValueType& type, void* table,
               void* (*add)(void* table, std::string_view key));
void AppendTo(boost::json::value& list, const ValueType& type, const void* element);
void InsertInto(boost::json::value& table, std::string_view key, const ValueType& type, const void* element);
void MakeList(boost::json::value& to);
void MakeTable(boost::json::value& to);
bool IsNull(const boost::json::value& value);

// The texts of an event's subscribers: one, or a list.
std::vector<std::uint32_t> ReadMethods(const boost::json::value& from, Reading& reading);
// The path of a file that is there, or nothing.
std::string ReadResource(const boost::json::value& from, const char* ending);
std::string_view ReadPath(const boost::json::value& from, Reading& reading);

// Assigns, so `to` must already hold a constructed T; raw memory won't do. Both pointers must be
// to exactly a T, as a void* hides a mismatch.
template <class T> void Copy(const void* from, void* to)
{
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}

// For types with a ReadValue and a WriteValue of their own. `points` and `link` keep their
// defaults, so link is null in these tables.
template <class T> constexpr ValueType Simple(int floats)
{
    return {[](const boost::json::value& from, void* value, Reading&) { ReadValue(from, *static_cast<T*>(value)); },
            [](const void* value, boost::json::value& to) { WriteValue(*static_cast<const T*>(value), to); }, &Copy<T>,
            floats};
}

// Treats the value as an array, so T must be nothing but Count floats in a row, as glm's vectors
// are. Count also tells how many a clip can set.
template <class T, int Count> constexpr ValueType Floats()
{
    return {[](const boost::json::value& from, void* value, Reading&) {
                ReadFloats(from, static_cast<float*>(value), Count);
            },
            [](const void* value, boost::json::value& to) { WriteFloats(static_cast<const float*>(value), Count, to); },
            &Copy<T>, Count};
}

// Stands for any value, to find out how many a record can be made of.
struct Anything {
    template <class T> operator T() const;
};
template <class T, class... Values>
concept MadeOf = requires
{
    T{Values()...};
};

// A field that is forgotten in the description would be neither read nor written, and nobody would tell.
template <class T> constexpr bool DescribesAllFields()
{
    // Only aggregates can be counted by their initialisers. A class with a constructor, a virtual
    // method or private fields passes unchecked.
    if constexpr (std::is_aggregate_v<T>) {
        using namespace boost::describe;
        // An aggregate takes one initialiser for each direct base as well as for each field, so
        // both are counted.
        constexpr std::size_t Described = boost::mp11::mp_size<describe_members<T, mod_any_access>>::value
            + boost::mp11::mp_size<describe_bases<T, mod_any_access>>::value;
        return []<class... Values>(boost::mp11::mp_list<Values...>) {
            // Tries one value more than is described. With three fields of which two are
            // described, T{a, b, c} compiles and the answer is false; with all three described, a
            // fourth value is one too many and the answer is true.
            return !MadeOf<T, Anything, Values...>;
        }(boost::mp11::mp_repeat_c<boost::mp11::mp_list<Anything>, Described>());
    }
    return true;
}

// The general case takes enumerations and described structs. Another type needs a specialisation
// like those below, or the static_assert in Record stops the build.
template <class T> struct Is {
    static constexpr ValueType Make()
    {
        if constexpr (std::is_enum_v<T>)
            return Enumeration();
        else
            return Record();
    }

    // The table for a struct goes field by field through RecordTypeOf. It counts as pointing if at
    // least one field does, which is worked out from the fields' tables while compiling. So a Ref
    // deep inside nested structs marks the structs around it, and link finds its way down to it.
    static constexpr ValueType Record()
    {
        static_assert(boost::describe::has_describe_members<T>::value, "a field's type needs a description");
        static_assert(DescribesAllFields<T>(), "the record has a field that its description leaves out");
        return {[](const boost::json::value& from, void* value, Reading& reading) {
                    RecordTypeOf<T>().Read(from, value, reading);
                },
                [](const void* value, boost::json::value& to) { RecordTypeOf<T>().Write(value, to); },
                &Copy<T>,
                0,
                std::ranges::any_of(RecordTypeOf<T>().fields, [](const Field& field) { return field.type->points; }),
                [](void* value, const Links& links) {
                    // The check isn't only there for speed: link is null in the tables of plain
                    // types such as int or float.
                    for (const Field& field : RecordTypeOf<T>().fields)
                        if (field.type->points)
                            field.type->link(field.of(value), links);
                }};
    }

    static constexpr ValueType Enumeration()
    {
        return {[](const boost::json::value& from, void* value, Reading&) {
                    *static_cast<T*>(value) = static_cast<T>(ReadEnum(from, Choices<T>));
                },
                [](const void* value, boost::json::value& to) {
                    WriteEnum(static_cast<std::int64_t>(*static_cast<const T*>(value)), Choices<T>, StoredAsNumber<T>,
                              to);
                },
                &Copy<T>};
    }
};

template <> struct Is<bool> {
    static constexpr ValueType Make() { return Simple<bool>(0); }
};
template <> struct Is<std::int32_t> {
    static constexpr ValueType Make() { return Simple<std::int32_t>(0); }
};
template <> struct Is<std::int64_t> {
    static constexpr ValueType Make() { return Simple<std::int64_t>(0); }
};
template <> struct Is<float> {
    static constexpr ValueType Make() { return Simple<float>(1); }
};
template <> struct Is<double> {
    static constexpr ValueType Make() { return Simple<double>(0); }
};
template <> struct Is<std::string> {
    static constexpr ValueType Make() { return Simple<std::string>(0); }
};
template <> struct Is<Colour> {
    static constexpr ValueType Make() { return Simple<Colour>(4); }
};
// Offers nothing to a clip although it is made of four floats: set one by one, they would seldom
// stay a rotation of unit length.
template <> struct Is<glm::quat> {
    static constexpr ValueType Make() { return Simple<glm::quat>(0); }
};
template <> struct Is<glm::vec2> {
    static constexpr ValueType Make() { return Floats<glm::vec2, 2>(); }
};
template <> struct Is<glm::vec3> {
    static constexpr ValueType Make() { return Floats<glm::vec3, 3>(); }
};
template <> struct Is<glm::vec4> {
    static constexpr ValueType Make() { return Floats<glm::vec4, 4>(); }
};
template <> struct Is<glm::ivec2> {
    static constexpr ValueType Make()
    {
        return {
            [](const boost::json::value& from, void* value, Reading&) { ReadInts(from, static_cast<int*>(value), 2); },
            [](const void* value, boost::json::value& to) { WriteInts(static_cast<const int*>(value), 2, to); },
            &Copy<glm::ivec2>};
    }
};

template <class T> struct Is<std::vector<T>> {
    using List = std::vector<T>;
    static constexpr ValueType Make()
    {
        return {[](const boost::json::value& from, void* value, Reading& reading) {
                    // Filled apart and moved in at the end: a ReadError halfway leaves the old
                    // list untouched, and no old element is mixed with the new ones.
                    List read;
                    // The address that the function returns holds only until the list grows again,
                    // so each element has to be read before the next is added.
                    ReadList(from, reading, ValueTypeOf<T>(), &read,
                             [](void* list) -> void* { return &static_cast<List*>(list)->emplace_back(); });
                    *static_cast<List*>(value) = std::move(read);
                },
                [](const void* value, boost::json::value& to) {
                    MakeList(to);
                    for (const T& element : *static_cast<const List*>(value))
                        AppendTo(to, ValueTypeOf<T>(), &element);
                },
                &Copy<List>,
                0,
                ValueTypeOf<T>().points,
                [](void* value, const Links& links) {
                    // Nothing is checked here, so a list's link may be called only if its `points`
                    // is true; for a list of numbers the element's link is null.
                    for (T& element : *static_cast<List*>(value))
                        ValueTypeOf<T>().link(&element, links);
                }};
    }
};

// The same pointer is taken for a Curve and for its list of points. This holds only while the list
// lies at the very start of Curve: a field before it or a virtual method would make the functions
// work on the wrong memory.
template <> struct Is<Curve> {
    static constexpr ValueType Make() { return Is<decltype(Curve::points)>::Make(); } // the only thing in it
};

template <class T> struct Is<std::map<std::string, T>> {
    using Table = std::map<std::string, T>;
    static constexpr ValueType Make()
    {
        return {[](const boost::json::value& from, void* value, Reading& reading) {
                    Table read;
                    ReadTable(from, reading, ValueTypeOf<T>(), &read, [](void* table, std::string_view key) -> void* {
                        // operator[] makes an element with default values when a key is new and
                        // gives the same one if the key comes again. Unlike in a list, its address
                        // stays valid as the table grows.
                        return &(*static_cast<Table*>(table))[std::string(key)];
                    });
                    *static_cast<Table*>(value) = std::move(read);
                },
                [](const void* value, boost::json::value& to) {
                    MakeTable(to);
                    for (const auto& [key, element] : *static_cast<const Table*>(value))
                        InsertInto(to, key, ValueTypeOf<T>(), &element);
                },
                &Copy<Table>};
    }
};

template <class T> struct Is<std::optional<T>> {
    static constexpr ValueType Make()
    {
        return {[](const boost::json::value& from, void* value, Reading& reading) {
                    auto& held = *static_cast<std::optional<T>*>(value);
                    // Null empties it. Otherwise a struct that is held already is read into, and
                    // members that the JSON leaves out stay: x = 1, y = 2 read from {"y": 3}
                    // becomes x = 1, y = 3. An empty one starts from T().
                    if (IsNull(from))
                        held.reset();
                    else
                        ValueTypeOf<T>().read(from, held ? &*held : &held.emplace(T()), reading);
                },
                [](const void* value, boost::json::value& to) {
                    // An empty one writes nothing, which leaves `to` as the caller made it; a
                    // fresh boost::json::value is null.
                    if (const auto& held = *static_cast<const std::optional<T>*>(value))
                        ValueTypeOf<T>().write(&*held, to);
                },
                &Copy<std::optional<T>>};
    }
};

template <class T> struct Is<Resource<T>> {
    static constexpr ValueType Make()
    {
        return {[](const boost::json::value& from, void* value, Reading&) {
                    *static_cast<Resource<T>*>(value) = ReadResource(from, T::Ending);
                },
                [](const void* value, boost::json::value& to) {
                    WriteValue(static_cast<const Resource<T>*>(value)->Path(), to);
                },
                &Copy<Resource<T>>};
    }
};

// What a template points to is written by nobody: a scene is never stored.
inline void WriteNothing(const void*, boost::json::value&) { }

// Works in two stages. read asks the PathFinder for a number and keeps it as a promise; link later
// swaps it for the pointer at that place in Links. Running link on the template itself would lose
// the number that further instances need.
template <class T> struct Is<Ref<T>> {
    static constexpr ValueType Make()
    {
        return {[](const boost::json::value& from, void* value, Reading& reading) {
                    const std::string_view path = ReadPath(from, reading);
                    auto& ref = *static_cast<Ref<T>*>(value);
                    // Only here is T known, so the PathFinder gets a function that tests a
                    // component for it. That is why link can do with a static_cast instead of
                    // testing again.
                    if constexpr (std::is_base_of_v<Component, T>)
                        ref = Ref<T>::Promise(reading.paths->FindComponent(
                            path, [](Component& component) { return dynamic_cast<T*>(&component) != nullptr; }));
                    else
                        ref = Ref<T>::Promise(reading.paths->FindObject(path));
                },
                &WriteNothing,
                &Copy<Ref<T>>,
                0,
                true,
                [](void* value, const Links& links) {
                    auto& ref = *static_cast<Ref<T>*>(value);
                    // A ref without a promise stays as it is. For the others, the arrays in Links
                    // must be in the order in which the PathFinder gave out its numbers.
                    if (const auto number = ref.Promised()) {
                        if constexpr (std::is_base_of_v<Component, T>)
                            ref = static_cast<T*>(links.components[*number]);
                        else
                            ref = links.objects[*number];
                    }
                }};
    }
};

template <class... Args> struct Is<Callback<Args...>> {
    using Value = Callback<Args...>;
    static constexpr ValueType Make()
    {
        return {[](const boost::json::value& from, void* value, Reading& reading) {
                    const auto methods = ReadMethods(from, reading);
                    *static_cast<Value*>(value) = methods.empty() ? Value() : Promise(methods.front());
                },
                &WriteNothing,
                &Copy<Value>,
                0,
                true,
                [](void* value, const Links& links) { Link(*static_cast<Value*>(value), links); }};
    }

    // Until an instance is made, a callback in a template holds only the number of its method.
    struct Promised {
        std::uint32_t number;
        // The type Promised is the mark by which Link recognises a callback that still waits. The
        // operator lets a Callback hold it, and calling it does nothing.
        void operator()(Args...) const { }
    };
    static Value Promise(std::uint32_t number) { return Value(Promised{number}); }
    static void Link(Value& value, const Links& links)
    {
        // A callback that holds something else, such as one linked before, is left alone. The new
        // one is complete before the assignment overwrites the value that `promised` points into.
        if (const Promised* const promised = value.template ClosureAs<Promised>())
            value = Value(BoundCall<Args...>{links.methods[promised->number]});
    }
};

template <class... Args> struct Is<Event<Args...>> {
    using Value = Event<Args...>;
    static constexpr ValueType Make()
    {
        return {[](const boost::json::value& from, void* value, Reading& reading) {
                    auto& event = *static_cast<Value*>(value);
                    // Reading replaces the subscribers instead of adding to those that were there.
                    event.Clear();
                    for (const std::uint32_t number : ReadMethods(from, reading))
                        event += Is<Callback<Args...>>::Promise(number);
                },
                &WriteNothing,
                [](const void* from, void* to) {
                    static_cast<Value*>(to)->TakeSubscribersOf(*static_cast<const Value*>(from));
                },
                0,
                true,
                [](void* value, const Links& links) {
                    static_cast<Value*>(value)->ForEach(
                        [&](Callback<Args...>& subscriber) { Is<Callback<Args...>>::Link(subscriber, links); });
                }};
    }
};

// Content can call methods without a parameter, or with one that is a number, a truth value, an enumeration or a text.
template <class Param>
inline constexpr Argument::Kind Takes =
    std::is_arithmetic_v<Param> || std::is_enum_v<Param> ? Argument::Kind::Number : Argument::Kind::Text;

// The signature picks the overload: this one for no parameter, the next for one. Methods that are
// const or take more match neither and don't compile. `component` must be the address of the T
// itself, since a base's part may lie elsewhere. Whatever the method returns is dropped.
template <class T, class Described, class Owner, class Result> constexpr Method MethodOf(Result (Owner::*)())
{
    return {Described::name, Argument::Kind::None,
            [](void* component, const Argument&) { (static_cast<T*>(component)->*Described::pointer)(); }};
}

template <class T, class Described, class Owner, class Result, class Declared>
constexpr Method MethodOf(Result (Owner::*)(Declared))
{
    using Param = std::remove_cvref_t<Declared>;
    // The number is cast to the parameter's type: for an int 2.7 becomes 2, for a bool 0 is false
    // and other numbers are true. A text parameter is built from argument.text, so a
    // std::string_view is valid only as long as the argument.
    return {Described::name, Takes<Param>, [](void* component, const Argument& argument) {
                if constexpr (Takes<Param> == Argument::Kind::Number)
                    (static_cast<T*>(component)->*Described::pointer)(static_cast<Param>(argument.number));
                else
                    (static_cast<T*>(component)->*Described::pointer)(Param(argument.text));
            }};
}

// The member's type alone picks the table. `of` must get a pointer to a T even for a field that
// comes from a base; the member pointer then finds the base's part.
template <class T, class Described> constexpr Field FieldOf()
{
    using Member = std::remove_reference_t<decltype(std::declval<T&>().*Described::pointer)>;
    return {Described::name, &ValueTypeOf<Member>(),
            [](void* of) -> void* { return &(static_cast<T*>(of)->*Described::pointer); }};
}

// All made when the program is compiled: descriptions cost no time at its start.
template <class T, unsigned Kind>
using Members =
    boost::describe::describe_members<T, boost::describe::mod_any_access | boost::describe::mod_inherited | Kind>;
template <class T>
inline constexpr auto Fields = []<template <class...> class List, class... Described>(List<Described...>) {
    return std::array<Field, sizeof...(Described)>{FieldOf<T, Described>()...};
}(Members<T, 0>());
template <class T>
inline constexpr auto Methods = []<template <class...> class List, class... Described>(List<Described...>) {
    return std::array<Method, sizeof...(Described)>{MethodOf<T, Described>(Described::pointer)...};
}(Members<T, boost::describe::mod_function>());
template <class T> inline constexpr RecordType Record{Fields<T>, Methods<T>};
template <class T> inline constexpr ValueType Value = Is<T>::Make();

} // namespace fields

// There is one such constant per type in the whole program, so the address that a Field keeps
// stays valid.
template <class T> constexpr const ValueType& ValueTypeOf()
{
    return fields::Value<T>;
}

template <class T> constexpr const RecordType& RecordTypeOf()
{
    return fields::Record<T>;
}

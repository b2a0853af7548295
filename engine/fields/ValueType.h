#pragma once

#include <boost/json/fwd.hpp>

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class Component;
struct ComponentType;
struct RecordType;

// Reading a value failed. The text says what is wrong and where: "m_size/1: 4 is no text".
struct ReadError : std::exception {
    explicit ReadError(std::string what)
        : text(std::move(what))
    {
    }
    const char* what() const noexcept override { return text.c_str(); }
    std::string text;
};

// Finds what a text in a template points to, when the template is read. The number is kept in the value until an
// instance is made: see Links.
class PathFinder {
public:
    using Test = bool (*)(Component&);

    // Throws ReadError if there is nothing of that path and type.
    virtual std::uint32_t FindObject(std::string_view path) = 0;
    virtual std::uint32_t FindComponent(std::string_view path, Test isRight) = 0;
    // See WrittenCall.
    virtual std::uint32_t FindMethod(std::string_view text) = 0;

protected:
    ~PathFinder() = default;
};

struct Reading {
    PathFinder* paths = nullptr; // null for plain records, which can't point to anything
    std::vector<std::string>* unknown = nullptr; // collects members that no field has
};

class SceneObject;
struct BoundMethod;

// What the numbers of a PathFinder stand for in one instance.
struct Links {
    SceneObject* const* objects = nullptr;
    Component* const* components = nullptr;
    const BoundMethod* methods = nullptr;
};

// What can be done with the values of one C++ type, whatever the type is. Templates, settings, save records and clips
// all work through this; see Values.h for the types that have one.
struct ValueType {
    void (*read)(const boost::json::value& from, void* value, Reading& reading); // throws ReadError
    void (*write)(const void* value, boost::json::value& to);
    void (*copy)(const void* from, void* to);
    int floats = 0; // how many a clip can set in it, one after the other; 0 if it can't
    bool points = false; // to something in a template, which link puts in for each instance
    void (*link)(void* value, const Links& links) = nullptr;
};

struct Field {
    std::string_view name;
    const ValueType* type;
    void* (*of)(void* record); // the field in a record or component
};

// An argument that content gives to a method, or that an event brings along.
struct Argument {
    enum class Kind { None, Number, Text } kind = Kind::None;
    double number = 0;
    std::string text = {};
};

struct Method {
    std::string_view name;
    Argument::Kind takes;
    void (*call)(void* component, const Argument& argument);
};

// What content writes to have a method called: "Path:Method", "Path:Method(argument)" or "Path:Component.Method". The
// path may be missing.
struct WrittenCall {
    explicit WrittenCall(std::string_view text);

    struct Choice {
        std::size_t component; // its place in the list
        const Method* method;
        Argument argument;
    };
    // Throws ReadError unless exactly one of an object's components can answer.
    Choice ChooseAmong(std::span<const ComponentType* const> components) const;

    std::string_view path, component, method;
    std::optional<std::string_view> argument;

private:
    Argument ArgumentFor(const Method& called) const;
};

// The described fields and methods of a class, those of its bases first.
struct RecordType {
    std::span<const Field> fields;
    std::span<const Method> methods;

    const Field* FindField(std::string_view name) const;
    const Method* FindMethod(std::string_view name) const;

    // Members that the JSON doesn't name keep their value.
    void Read(const boost::json::value& from, void* record, Reading& reading) const;
    void Write(const void* record, boost::json::value& to) const;
};

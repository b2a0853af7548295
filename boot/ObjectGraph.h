#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// Objects as a stream of binary object-graph records (MS-NRBF) holds them, without what they did: enough to find out
// what an old version of the game has left behind. What no such stream can hold is refused with std::runtime_error.
class ObjectGraph {
public:
    // What begins each part of such a stream, and what a member may be.
    enum class Record : std::uint8_t {
        Header = 0,
        ClassWithId = 1,
        SystemClass = 4,
        Class = 5,
        Text = 6,
        Array = 7,
        PrimitiveTyped = 8,
        MemberReference = 9,
        Null = 10,
        End = 11,
        Library = 12,
        Nulls256 = 13,
        Nulls = 14,
        PrimitiveArray = 15,
        ObjectArray = 16,
        TextArray = 17,
    };
    enum class Kind : std::uint8_t {
        Primitive,
        String,
        Object,
        SystemClass,
        Class,
        ObjectArray,
        StringArray,
        PrimitiveArray,
    };

    struct Reference {
        std::int32_t id = 0;
    };
    using Value = std::variant<std::monostate, std::int64_t, std::string, Reference>;
    struct Object {
        std::string className; // empty for an array
        std::string text; // if it is only that
        std::map<std::string, Value, std::less<>> members;
        std::vector<Value> elements;
    };

    explicit ObjectGraph(std::string_view stream);

    const std::map<std::int32_t, Object>& Objects() const { return m_objects; }
    const Object* Find(const Value& value) const; // null if the value is no object
    std::string TextOf(const Value& value) const; // empty if it is none
    Value MemberOf(const Value& object, std::string_view name) const; // null if there is none
    const std::vector<Value>& ElementsOf(const Value& array) const; // none for anything else

    // The entries of a dictionary with texts as keys; none for anything else.
    std::map<std::string, Value> EntriesOf(const Value& dictionary) const;

private:
    class Reader;
    std::map<std::int32_t, Object> m_objects;
};

/*
 * Turns a binary stream into a map of objects by id, then answers questions about that map. The
 * nested Reader does its whole work in its constructor: it takes bytes off the front, record by
 * record, and recurses where members or elements are records of their own. Objects point to each
 * other by id only, so a reference may come before its target, and Find looks it up once all is
 * read. A throw midway leaves no ObjectGraph behind.
 */
#include "boot/ObjectGraph.h"

#include <cstring>
#include <stdexcept>

class ObjectGraph::Reader {
public:
    Reader(std::string_view stream, std::map<std::int32_t, Object>& objects)
        : m_rest(stream)
        , m_objects(objects)
    {
        while (!m_isOver)
            ReadRecord();
    }

private:
    using enum Record;

    struct Type {
        Kind kind = Kind::Object;
        std::uint8_t primitive = 0;
    };
    // What a class record says about its members; names and types run side by side, index by
    // index. It is kept under the id of the object that brought it, for later objects that name
    // only that id.
    struct Layout {
        std::string name;
        std::vector<std::string> members;
        std::vector<Type> types;
        std::size_t size = sizeof(Object); // of one object, with all names
    };

    // Records nest by recursion, so this bounds the call stack; records side by side don't add to
    // it.
    static constexpr int Deepest = 100;

    [[noreturn]] static void Refuse() { throw std::runtime_error("no stream of objects"); }

    std::string_view Take(std::size_t size)
    {
        if (size > m_rest.size())
            Refuse();
        const std::string_view taken = m_rest.substr(0, size);
        m_rest.remove_prefix(size);
        return taken;
    }
    // Copies the bytes, since they may stand at any alignment; their order is kept, so this counts
    // on a little-endian machine.
    template <class T> T Take()
    {
        T value;
        std::memcpy(&value, Take(sizeof value).data(), sizeof value);
        return value;
    }
    // The length comes first, seven bits a byte, lowest first, with the top bit set while more
    // follow: 0xAC 0x02 is 44 + (2 << 7) = 300. A fifth byte must be the last.
    std::string TakeText()
    {
        std::size_t size = 0;
        for (int shift = 0;; shift += 7) {
            const auto byte = Take<std::uint8_t>();
            size |= std::size_t{byte & 0x7Fu} << shift;
            if (byte < 0x80)
                break;
            if (shift == 28)
                Refuse();
        }
        return std::string(Take(size));
    }

    Value TakePrimitive(std::uint8_t type)
    {
        switch (type) {
        case 1: // truth values
        case 2: return std::int64_t{Take<std::uint8_t>()};
        case 5: // decimals are texts
        case 18: return TakeText();
        case 6: return static_cast<std::int64_t>(Clamp(Take<double>()));
        case 7: return std::int64_t{Take<std::int16_t>()};
        case 8: return std::int64_t{Take<std::int32_t>()};
        case 9: // whole numbers, and times
        case 12:
        case 13:
        case 16: return Take<std::int64_t>();
        case 10: return std::int64_t{Take<std::int8_t>()};
        case 11: return static_cast<std::int64_t>(Clamp(double{Take<float>()}));
        case 14: return std::int64_t{Take<std::uint16_t>()};
        case 15: return std::int64_t{Take<std::uint32_t>()};
        default: Refuse();
        }
    }
    // Out of range gives 0, not the nearest limit, and so does NaN, as its comparisons are false;
    // casting such numbers to a 64-bit integer would be undefined.
    static double Clamp(double number) { return number > -9e18 && number < 9e18 ? number : 0; }

    Type TakeTypeDetails(Kind kind)
    {
        Type type{kind};
        if (kind == Kind::Primitive || kind == Kind::PrimitiveArray)
            type.primitive = Take<std::uint8_t>();
        else if (kind == Kind::SystemClass || kind == Kind::Class)
            TakeText();
        if (kind == Kind::Class)
            Take<std::int32_t>(); // its library
        if (kind > Kind::PrimitiveArray)
            Refuse();
        return type;
    }

    // One record, as a value. Several nulls in one record stand for themselves in the list that is read.
    Value ReadRecord()
    {
        if (++m_depth > Deepest)
            Refuse();
        const Value value = ReadRecordOf(Take<Record>());
        --m_depth;
        return value;
    }

    Value ReadRecordOf(Record record)
    {
        switch (record) {
        case Header: Take(16); return {};
        case Library:
            Take<std::int32_t>();
            TakeText();
            return {};
        case End: m_isOver = true; return {};
        case Null: return {};
        case Nulls256: m_nulls = Take<std::uint8_t>(); return {};
        case Nulls: m_nulls = Take<std::uint32_t>(); return {};
        case MemberReference: return Reference{Take<std::int32_t>()};
        case PrimitiveTyped: return TakePrimitive(Take<std::uint8_t>());
        case Text: {
            const auto id = Take<std::int32_t>();
            std::string text = TakeText();
            Reserve(sizeof(Object));
            m_objects[id].text = text; // others may refer to it
            return text;
        }
        case SystemClass:
        case Class: return ReadClass(record == Class);
        case ClassWithId: {
            const auto id = Take<std::int32_t>();
            const auto layout = m_layouts.find(Take<std::int32_t>());
            if (layout == m_layouts.end())
                Refuse();
            // A copy, because a member may hold a class record with the same id, which would
            // overwrite the stored layout while its members are being walked.
            return ReadMembers(id, Layout(layout->second));
        }
        case Array: return ReadArray();
        case PrimitiveArray: {
            const auto id = Take<std::int32_t>();
            const auto length = Take<std::uint32_t>();
            return ReadElements(id, length, {Kind::Primitive, Take<std::uint8_t>()});
        }
        case ObjectArray:
        case TextArray: {
            const auto id = Take<std::int32_t>();
            return ReadElements(id, Take<std::uint32_t>(), {});
        }
        default: Refuse();
        }
    }

    // Before anything is made: some bytes of a stream stand for many, as those of a long row of nulls do.
    void Reserve(std::size_t size, std::size_t count = 1)
    {
        // Dividing avoids the overflow that count * size could have: with 100 bytes of room and a
        // size of 40, a count of 2 passes and 3 is refused.
        if (count > m_room / size)
            Refuse();
        m_room -= count * size;
    }

    Value ReadClass(bool hasLibrary)
    {
        const auto id = Take<std::int32_t>();
        Layout layout{.name = TakeText()};
        const auto count = Take<std::uint32_t>();
        Reserve(sizeof(std::string), count);
        layout.members.resize(count);
        layout.size += layout.name.size();
        for (std::string& member : layout.members) {
            member = TakeText();
            layout.size += sizeof(Value) + member.size();
        }
        std::vector<Kind> kinds(layout.members.size());
        for (Kind& kind : kinds)
            kind = Take<Kind>();
        for (const Kind kind : kinds)
            layout.types.push_back(TakeTypeDetails(kind));
        if (hasLibrary)
            Take<std::int32_t>();
        // Stored before the members are read, since one of them may already be an object of this
        // class that refers to the layout by id.
        m_layouts[id] = layout;
        return ReadMembers(id, layout);
    }

    Value ReadMembers(std::int32_t id, const Layout& layout)
    {
        // Each object is charged for all the names again, as a few bytes that refer to a layout
        // make a full copy of them.
        Reserve(layout.size);
        Object object{.className = layout.name};
        for (std::size_t i = 0; i < layout.members.size(); ++i)
            object.members[layout.members[i]] = ReadValue(layout.types[i]);
        m_objects[id] = std::move(object);
        return Reference{id};
    }

    Value ReadArray()
    {
        const auto id = Take<std::int32_t>();
        const auto kind = Take<std::uint8_t>();
        if (kind > 2 || Take<std::int32_t>() != 1)
            Refuse(); // of one dimension, counted from 0
        const auto length = Take<std::uint32_t>();
        return ReadElements(id, length, TakeTypeDetails(Take<Kind>()));
    }

    // A run of nulls fills several places from one record: with a length of 5, a text and a record
    // of 4 nulls are enough. A run that goes past the length is refused.
    Value ReadElements(std::int32_t id, std::size_t length, const Type& type)
    {
        Reserve(sizeof(Value), length);
        Object array;
        while (array.elements.size() < length) {
            m_nulls = 0;
            const Value element = ReadValue(type);
            const std::size_t count = std::max<std::size_t>(m_nulls, 1);
            if (count > length - array.elements.size())
                Refuse();
            array.elements.resize(array.elements.size() + count, element);
        }
        // An array within an array must not leave its last run of nulls behind, or the outer loop
        // would count it as its own.
        m_nulls = 0;
        m_objects[id] = std::move(array);
        return Reference{id};
    }

    // Values of a known simple type stand there as they are, all others as records of their own.
    Value ReadValue(const Type& type)
    {
        if (type.kind == Kind::Primitive)
            return TakePrimitive(type.primitive);
        // A library record yields null, which would otherwise be taken for the value itself.
        while (!m_rest.empty() && static_cast<Record>(m_rest.front()) == Library)
            ReadRecord(); // may come before any object
        return ReadRecord();
    }

    std::string_view m_rest;
    std::map<std::int32_t, Object>& m_objects;
    std::map<std::int32_t, Layout> m_layouts;
    std::size_t m_nulls = 0;
    // Shared by the whole stream and never given back; 64 << 20 is 67108864.
    std::size_t m_room = 64 << 20; // bytes
    int m_depth = 0;
    bool m_isOver = false;
};

ObjectGraph::ObjectGraph(std::string_view stream)
{
    Reader(stream, m_objects);
}

const ObjectGraph::Object* ObjectGraph::Find(const Value& value) const
{
    const auto* const reference = std::get_if<Reference>(&value);
    const auto found = reference ? m_objects.find(reference->id) : m_objects.end();
    return found == m_objects.end() ? nullptr : &found->second;
}

std::string ObjectGraph::TextOf(const Value& value) const
{
    if (const auto* const text = std::get_if<std::string>(&value))
        return *text;
    const Object* const object = Find(value);
    return object ? object->text : "";
}

// A member that is null and one that is missing look the same to the caller.
ObjectGraph::Value ObjectGraph::MemberOf(const Value& value, std::string_view name) const
{
    const Object* const object = Find(value);
    if (!object)
        return {};
    const auto member = object->members.find(name);
    return member == object->members.end() ? Value() : member->second;
}

const std::vector<ObjectGraph::Value>& ObjectGraph::ElementsOf(const Value& array) const
{
    static const std::vector<Value> s_none;
    const Object* const object = Find(array);
    return object ? object->elements : s_none;
}

// Expects an array of pairs under KeyValuePairs. Of equal keys the last one wins, and keys that
// are no texts all share the empty one.
std::map<std::string, ObjectGraph::Value> ObjectGraph::EntriesOf(const Value& dictionary) const
{
    std::map<std::string, Value> entries;
    for (const Value& pair : ElementsOf(MemberOf(dictionary, "KeyValuePairs")))
        entries[TextOf(MemberOf(pair, "key"))] = MemberOf(pair, "value");
    return entries;
}

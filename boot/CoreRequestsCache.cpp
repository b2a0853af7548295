#include "boot/CoreRequestsCache.h"

#include "boot/Compression.h"
#include "boot/Debugger.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <array>
#include <concepts>
#include <cstring>
#include <filesystem>
#include <span>
#include <stdexcept>
#include <string>

namespace {

constexpr std::size_t MaxSize = 64 << 20; // far more than a player can gather

enum Record : std::uint8_t {
    Header = 0,
    ClassWithId = 1,
    ClassWithMembersAndTypes = 5,
    ObjectText = 6,
    Reference = 9,
    Null = 10,
    End = 11,
    Library = 12,
    ObjectArray = 16,
};
struct Member {
    enum Type : std::uint8_t { Primitive = 0, Text = 1, Object = 2, Array = 5 };
    enum PrimitiveType : std::uint8_t { None = 0, Boolean = 1, Int32 = 8 };

    std::string_view name;
    Type type;
    PrimitiveType primitive = None;
};
// A class describes itself where it first stands; later records only name that place.
struct Class {
    std::string_view name;
    std::span<const Member> members;
    std::int32_t firstId = 0;
};

constexpr Member RequestMembers[] = {
    {"method", Member::Primitive, Member::Int32},
    {"endpoint", Member::Text},
    {"postData", Member::Text},
    {"requestHeaders", Member::Array},
    {"shouldCacheRequests", Member::Primitive, Member::Boolean},
    {"authPayload", Member::Object},
    {"uri", Member::Text},
};
constexpr Member HeaderMembers[] = {{"requestHeaderType", Member::Text}, {"requestValue", Member::Text}};
constexpr Member TableMembers[] = {{"Keys", Member::Array}, {"Values", Member::Array}};

// A list of requests as a stream of binary object-graph records (MS-NRBF). Reading and writing go the same way: what
// is the same in every stream is written, or must be there, so a stream with any other type or record in it is refused.
class RequestStream {
public:
    static std::string Write(std::vector<CoreRequest>& requests)
    {
        RequestStream stream({}, false);
        stream.Pass(requests);
        stream.m_bytes.resize(stream.m_capacity); // the file holds the whole buffer
        return std::move(stream.m_bytes);
    }
    static std::vector<CoreRequest> Read(std::string bytes)
    {
        std::vector<CoreRequest> requests;
        RequestStream(std::move(bytes), true).Pass(requests);
        return requests;
    }

private:
    static constexpr std::int32_t Root = 1;
    static constexpr std::int32_t OurLibrary = 2;

    RequestStream(std::string bytes, bool isReading)
        : m_bytes(std::move(bytes))
        , m_isReading(isReading)
    {
    }

    void Pass(std::vector<CoreRequest>& requests)
    {
        Expect(Header);
        for (const std::int32_t part : {Root, -1, 1, 0}) // no remote call, format 1.0
            Expect(part);
        Expect(Library);
        Expect(OurLibrary);
        ExpectText("Lectova");

        PassArray(Root, requests);
        std::vector<std::array<std::int32_t, 2>> lists; // ids of each request's headers and query
        for (CoreRequest& request : requests)
            lists.push_back(PassRequest(request));
        for (std::size_t i = 0; i < requests.size(); ++i) {
            PassArray(lists[i][0], requests[i].requestHeaders);
            for (CoreRequestHeader& header : requests[i].requestHeaders) {
                ExpectClass(m_headerClass, NewId());
                PassText(header.requestHeaderType);
                PassText(header.requestValue);
            }
            if (requests[i].authPayload)
                PassQuery(lists[i][1], *requests[i].authPayload);
        }
        Expect(End);
    }

    std::array<std::int32_t, 2> PassRequest(CoreRequest& request)
    {
        ExpectClass(m_requestClass, NewId());
        Number(request.method);
        if (request.method > RequestMethod::PATCH)
            Refuse();
        PassText(request.endpoint);
        PassText(request.postData);
        const std::int32_t headers = ExpectReference();
        std::uint8_t isCached = request.shouldCacheRequests;
        Number(isCached);
        request.shouldCacheRequests = isCached != 0;
        std::int32_t query = 0;
        if (PassIsThere(request.authPayload, Reference))
            Expect(query = NewId());
        PassText(request.uri);
        return {headers, query};
    }

    void PassQuery(std::int32_t id, CoreRequest::Query& query)
    {
        std::vector<std::string> keys;
        std::vector<std::optional<std::string>> values;
        for (const auto& [key, value] : query) {
            keys.push_back(key);
            values.push_back(value);
        }
        ExpectClass(m_tableClass, id);
        const std::int32_t keyList = ExpectReference();
        const std::int32_t valueList = ExpectReference();
        PassArray(keyList, keys);
        for (std::string& key : keys)
            PassText(key);
        PassArray(valueList, values);
        for (auto& value : values)
            if (PassIsThere(value, ObjectText))
                PassTextObject(*value);
        if (keys.size() != values.size())
            Refuse();
        for (std::size_t i = 0; i < keys.size(); ++i)
            query[keys[i]] = values[i];
    }

    template <class T> void PassArray(std::int32_t id, std::vector<T>& list)
    {
        Expect(ObjectArray);
        Expect(id);
        auto count = static_cast<std::int32_t>(list.size());
        Number(count);
        if (m_isReading && (count < 0 || static_cast<std::size_t>(count) > m_bytes.size() - m_at))
            Refuse();
        list.resize(count);
    }

    template <class T> bool PassIsThere(std::optional<T>& value, Record ifThere)
    {
        Record record = value ? ifThere : Null;
        Number(record);
        if (record != ifThere && record != Null)
            Refuse();
        if (m_isReading && record == ifThere)
            value.emplace();
        return value.has_value();
    }

    void PassText(std::string& text)
    {
        Expect(ObjectText);
        PassTextObject(text);
    }
    void PassTextObject(std::string& text)
    {
        Expect(NewId());
        PassLetters(text);
    }

    // The length stands before the letters, seven bits a byte.
    void PassLetters(std::string& text)
    {
        std::size_t length = 0;
        std::uint8_t part = 128;
        for (int shift = 0; part & 128; shift += 7) {
            const std::size_t left = text.size() >> shift;
            part = static_cast<std::uint8_t>((left & 127) | (left > 127 ? 128 : 0));
            Number(part);
            length |= static_cast<std::size_t>(part & 127) << shift;
            if (shift > 28 || length > MaxSize)
                Refuse();
        }
        if (m_isReading)
            text.resize(std::min(length, m_bytes.size() - m_at + 1));
        Bytes(text.data(), text.size());
    }

    void ExpectClass(Class& type, std::int32_t id)
    {
        if (type.firstId) {
            Expect(ClassWithId);
            Expect(id);
            Expect(type.firstId);
            return;
        }
        type.firstId = id;
        Expect(ClassWithMembersAndTypes);
        Expect(id);
        ExpectText(type.name);
        Expect(static_cast<std::int32_t>(type.members.size()));
        for (const Member& member : type.members)
            ExpectText(member.name);
        for (const Member& member : type.members)
            Expect(member.type);
        for (const Member& member : type.members)
            if (member.type == Member::Primitive)
                Expect(member.primitive);
        Expect(OurLibrary);
    }

    std::int32_t ExpectReference()
    {
        Expect(Reference);
        const std::int32_t id = NewId();
        Expect(id);
        return id;
    }

    template <class T> void Expect(T expected)
    {
        T found = expected;
        Number(found);
        if (found != expected)
            Refuse();
    }
    void ExpectText(std::string_view expected)
    {
        std::string found(expected);
        PassLetters(found);
        if (found != expected)
            Refuse();
    }

    template <class T> void Number(T& number) { Bytes(&number, sizeof number); } // low byte first, like the processor

    void Bytes(void* bytes, std::size_t size)
    {
        if (m_isReading) {
            if (size > m_bytes.size() - m_at)
                Refuse();
            std::memcpy(bytes, m_bytes.data() + m_at, size);
            m_at += size;
        } else {
            m_bytes.append(static_cast<const char*>(bytes), size);
            if (m_bytes.size() > m_capacity)
                m_capacity = std::max(m_bytes.size(), 2 * m_capacity);
        }
    }

    std::int32_t NewId() { return m_nextId++; }
    [[noreturn]] static void Refuse() { throw std::runtime_error("no list of requests"); }

    std::string m_bytes;
    bool m_isReading;
    std::size_t m_at = 0;
    std::size_t m_capacity = 256;
    std::int32_t m_nextId = 3;
    Class m_requestClass{"CoreRequest", RequestMembers};
    Class m_headerClass{"CoreRequestHeader", HeaderMembers};
    Class m_tableClass{"HashTable", TableMembers};
};

std::filesystem::path CachePath()
{
    return Files::DataFolder() / "core_requests_cache.dat.gz";
}

// The file: the size of the stream in four bytes, then the packed stream.
std::string Unpack(std::string_view file)
{
    std::int32_t size = 0;
    if (file.size() < sizeof size)
        throw std::runtime_error("it is too short");
    std::memcpy(&size, file.data(), sizeof size);
    std::string stream = Compression::GUnzip(file.substr(sizeof size), MaxSize);
    if (stream.size() != static_cast<std::size_t>(size))
        throw std::runtime_error("its size is wrong");
    return stream;
}

} // namespace

std::vector<CoreRequest> CoreRequestsCache::Read()
{
    Debugger::Log("Read()", SharedSystems::SERVER_CACHE);
    const auto file = Files::Read(CachePath());
    if (!file) {
        Debugger::Log("Read() Cache does not exist", SharedSystems::SERVER_CACHE);
        return {};
    }
    try {
        auto requests = RequestStream::Read(Unpack(*file));
        Debugger::Log("Read() Cache loaded successfully", SharedSystems::SERVER_CACHE);
        return requests;
    } catch (const std::exception& error) {
        Debugger::Exception(std::runtime_error(std::string("Failed to read Core Requests cache: ") + error.what()));
        NukeCache();
        return {};
    }
}

bool CoreRequestsCache::Write(std::vector<CoreRequest> requests)
{
    Debugger::Log("Write()", SharedSystems::SERVER_CACHE);
    const std::string stream = RequestStream::Write(requests);
    const auto size = static_cast<std::int32_t>(stream.size());
    std::string file(reinterpret_cast<const char*>(&size), sizeof size);
    const bool isWritten = Files::Replace(CachePath(), file + Compression::GZip(stream));
    if (isWritten)
        Debugger::Log("Write() cache written successfully", SharedSystems::SERVER_CACHE);
    else
        Debugger::Exception(std::runtime_error("Failed to write Core Requests cache to disk"));
    return isWritten;
}

void CoreRequestsCache::NukeCache()
{
    std::error_code error;
    if (std::filesystem::remove(CachePath(), error))
        Debugger::Log("Cache nuked!", SharedSystems::SERVER_CACHE);
}

/*
 * Keeps a list of requests on the disk as a packed stream of records. Write has RequestWriter lay
 * out the list, packs the result, puts its unpacked size in front and replaces the file. Read goes
 * the other way: Unpack checks the size, ObjectGraph takes the records apart, and ReadRequest
 * builds each request from them by member name. Records refer to each other by ids, so the order
 * in which the writer hands these out and writes the records matters. Errors on the way back are
 * exceptions that Read catches.
 */
#include "boot/CoreRequestsCache.h"

#include "boot/Compression.h"
#include "boot/Debugger.h"
#include "boot/ObjectGraph.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <filesystem>
#include <span>
#include <stdexcept>
#include <string>

namespace {

constexpr std::size_t MaxSize = 64 << 20; // far more than a player can gather

using Value = ObjectGraph::Value;
using enum ObjectGraph::Record;

// The numbers of PrimitiveType go into the file as they are. Only members of Kind::Primitive have
// theirs written.
struct Member {
    enum PrimitiveType : std::uint8_t { None = 0, Boolean = 1, Int32 = 8 };

    std::string_view name;
    ObjectGraph::Kind kind;
    PrimitiveType primitive = None;
};
// A class describes itself where it first stands; later records only name that place.
struct ClassDescription {
    std::string_view name;
    std::span<const Member> members;
    // 0 until the class has been described; no object gets 0 as its id.
    std::int32_t firstId = 0;
};

// The order must be that in which AddRequest writes the values, for these stand in the file
// without names. The types must fit too: the method takes four bytes, the flag one.
constexpr Member RequestMembers[] = {
    {"method", ObjectGraph::Kind::Primitive, Member::Int32},
    {"endpoint", ObjectGraph::Kind::String},
    {"postData", ObjectGraph::Kind::String},
    {"requestHeaders", ObjectGraph::Kind::ObjectArray},
    {"shouldCacheRequests", ObjectGraph::Kind::Primitive, Member::Boolean},
    {"authPayload", ObjectGraph::Kind::Object},
    {"uri", ObjectGraph::Kind::String},
};
constexpr Member HeaderMembers[] = {{"requestHeaderType", ObjectGraph::Kind::String},
                                    {"requestValue", ObjectGraph::Kind::String}};
// A query is stored as two arrays of equal length; a key and its value share an index.
constexpr Member TableMembers[] = {{"Keys", ObjectGraph::Kind::ObjectArray},
                                   {"Values", ObjectGraph::Kind::ObjectArray}};

constexpr std::int32_t Root = 1; // the id of the list

// Good for one stream only, since it remembers which ids are used and which classes are described.
class RequestWriter {
public:
    static std::string Write(const std::vector<CoreRequest>& requests)
    {
        RequestWriter writer;
        writer.AddAll(requests);
        // The bytes added here are zeros and stand behind the End record.
        writer.m_bytes.resize(writer.m_capacity); // the file holds the whole buffer
        return std::move(writer.m_bytes);
    }

private:
    static constexpr std::int32_t OurLibrary = 2;

    void AddAll(const std::vector<CoreRequest>& requests)
    {
        Add(Header);
        for (const std::int32_t part : {Root, -1, 1, 0}) // no remote call, format 1.0
            Add(part);
        Add(Library);
        Add(OurLibrary);
        AddLetters("Lectova");

        AddArray(Root, requests.size());
        std::vector<std::array<std::int32_t, 2>> lists; // ids of each request's headers and query
        // The elements of the list must follow its head directly, so each request only refers to
        // its headers and query, and these come after the last request.
        for (const CoreRequest& request : requests)
            lists.push_back(AddRequest(request));
        for (std::size_t i = 0; i < requests.size(); ++i) {
            // Written even for no headers, since the request already refers to this id.
            AddArray(lists[i][0], requests[i].requestHeaders.size());
            for (const CoreRequestHeader& header : requests[i].requestHeaders) {
                AddClass(m_headerClass, NewId());
                AddText(header.requestHeaderType);
                AddText(header.requestValue);
            }
            if (requests[i].authPayload)
                AddQuery(lists[i][1], *requests[i].authPayload);
        }
        Add(End);
    }

    std::array<std::int32_t, 2> AddRequest(const CoreRequest& request)
    {
        AddClass(m_requestClass, NewId());
        Add(request.method);
        AddText(request.endpoint);
        AddText(request.postData);
        const std::int32_t headers = AddReference();
        Add(request.shouldCacheRequests);
        // Stays 0 without a query; AddAll then writes no table, and the id is not used.
        std::int32_t query = 0;
        if (request.authPayload)
            query = AddReference();
        else
            Add(Null);
        AddText(request.uri);
        return {headers, query};
    }

    void AddQuery(std::int32_t id, const CoreRequest::Query& query)
    {
        AddClass(m_tableClass, id);
        const std::int32_t keys = AddReference();
        const std::int32_t values = AddReference();
        AddArray(keys, query.size());
        // The map is walked twice in the same order, which keeps keys and values in step.
        for (const auto& [key, value] : query)
            AddText(key);
        AddArray(values, query.size());
        for (const auto& [key, value] : query)
            if (value)
                AddText(*value);
            else
                Add(Null);
    }

    // Writes only the head; the caller has to add exactly that many elements after it.
    void AddArray(std::int32_t id, std::size_t count)
    {
        Add(ObjectArray);
        Add(id);
        Add(static_cast<std::int32_t>(count));
    }

    void AddText(std::string_view text)
    {
        Add(Text);
        Add(NewId());
        AddLetters(text);
    }

    // The length stands before the letters, seven bits a byte.
    void AddLetters(std::string_view text)
    {
        std::size_t left = text.size();
        // The high bit says that more follows. 300 letters give the bytes 172 and 2: 172 is 128 +
        // 44, and 44 + 2 * 128 = 300.
        for (; left > 127; left >>= 7)
            Add(static_cast<std::uint8_t>(left | 128));
        Add(static_cast<std::uint8_t>(left));
        AddBytes(text.data(), text.size());
    }

    // Begins an object; the caller adds its values next, in the order of the members. The first
    // object of a class carries the whole description, and each later one just its own id and that
    // of the first.
    void AddClass(ClassDescription& type, std::int32_t id)
    {
        if (type.firstId) {
            Add(ClassWithId);
            Add(id);
            Add(type.firstId);
            return;
        }
        type.firstId = id;
        Add(Class);
        Add(id);
        AddLetters(type.name);
        Add(static_cast<std::int32_t>(type.members.size()));
        for (const Member& member : type.members)
            AddLetters(member.name);
        for (const Member& member : type.members)
            Add(member.kind);
        // The other kinds have nothing to add, so this list may be shorter than the two before it.
        for (const Member& member : type.members)
            if (member.kind == ObjectGraph::Kind::Primitive)
                Add(member.primitive);
        Add(OurLibrary);
    }

    // Promises an object: the id returned must be given to a record that is written later.
    std::int32_t AddReference()
    {
        Add(MemberReference);
        const std::int32_t id = NewId();
        Add(id);
        return id;
    }

    // The type decides how many bytes are written, which is why counts are cast to 32 bits first.
    template <class T> void Add(T number) { AddBytes(&number, sizeof number); } // low byte first, like the processor

    void AddBytes(const void* bytes, std::size_t size)
    {
        m_bytes.append(static_cast<const char*>(bytes), size);
        // Grows as a doubling buffer does, as its size ends up in the file: passing 256 by a few
        // bytes makes it 512, but a jump from 100 to 1100 bytes makes it 1100.
        if (m_bytes.size() > m_capacity)
            m_capacity = std::max(m_bytes.size(), 2 * m_capacity);
    }

    std::int32_t NewId() { return m_nextId++; }

    std::string m_bytes;
    std::size_t m_capacity = 256;
    // Root is 1 and OurLibrary is 2.
    std::int32_t m_nextId = 3;
    ClassDescription m_requestClass{"CoreRequest", RequestMembers};
    ClassDescription m_headerClass{"CoreRequestHeader", HeaderMembers};
    ClassDescription m_tableClass{"HashTable", TableMembers};
};

// A member of the wrong type throws, which costs the whole cache and not just this request. The
// callbacks stay empty.
CoreRequest ReadRequest(const ObjectGraph& graph, const Value& from)
{
    const auto text = [&](const Value& object, const char* name) { return graph.TextOf(graph.MemberOf(object, name)); };
    const auto number = [&](const char* name) { return std::get<std::int64_t>(graph.MemberOf(from, name)); };

    CoreRequest request{.method = static_cast<RequestMethod>(number("method")),
                        .endpoint = text(from, "endpoint"),
                        .uri = text(from, "uri"),
                        .postData = text(from, "postData"),
                        .shouldCacheRequests = number("shouldCacheRequests") != 0};
    // The cast takes any number, so the range has to be checked here.
    if (request.method < RequestMethod::GET || request.method > RequestMethod::PATCH)
        throw std::runtime_error("no such method");
    // The file holds the name of a header and not its RequestHeader; as a custom one it keeps that
    // name unchanged.
    for (const Value& header : graph.ElementsOf(graph.MemberOf(from, "requestHeaders")))
        request.requestHeaders.emplace_back(RequestHeader::CUSTOM_HEADER, text(header, "requestValue"),
                                            text(header, "requestHeaderType"));
    if (const Value query = graph.MemberOf(from, "authPayload"); graph.Find(query)) {
        const auto& keys = graph.ElementsOf(graph.MemberOf(query, "Keys"));
        const auto& values = graph.ElementsOf(graph.MemberOf(query, "Values"));
        request.authPayload.emplace();
        // A value that is no text, such as the null AddQuery writes, comes back as nullopt. With
        // fewer values than keys, at() throws.
        for (std::size_t i = 0; i < keys.size(); ++i)
            if (const auto* const value = std::get_if<std::string>(&values.at(i)))
                request.authPayload->emplace(graph.TextOf(keys[i]), *value);
            else
                request.authPayload->emplace(graph.TextOf(keys[i]), std::nullopt);
    }
    return request;
}

std::vector<CoreRequest> ReadRequests(std::string_view stream)
{
    const ObjectGraph graph(stream);
    std::vector<CoreRequest> requests;
    for (const Value& request : graph.ElementsOf(ObjectGraph::Reference{Root}))
        if (graph.Find(request))
            requests.push_back(ReadRequest(graph, request));
    return requests;
}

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
    // Copied, because the bytes of a file needn't be aligned for a number.
    std::memcpy(&size, file.data(), sizeof size);
    std::string stream = Compression::GUnzip(file.substr(sizeof size), MaxSize);
    // The size counts the zeros at the end too. A negative one turns into a huge number here and
    // can't match.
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
        // Files::Read gives nothing in both cases, so this tells a file that can't be read from
        // one that isn't there.
        if (Files::IsThere(CachePath())) {
            Debugger::Error("GetCacheStream() Failed to get stream at '" + CachePath().string()
                            + "': it can't be read");
            Files::PutAside(CachePath()); // the next one to be written would take its place
        }
        Debugger::Log("Read() Cache does not exist", SharedSystems::SERVER_CACHE);
        return {};
    }
    try {
        auto requests = ReadRequests(Unpack(*file));
        Debugger::Log("Read() Cache loaded successfully", SharedSystems::SERVER_CACHE);
        return requests;
    } catch (const std::exception& error) {
        Debugger::Exception(std::runtime_error(std::string("Failed to read Core Requests cache: ") + error.what()));
        // Otherwise the same damaged file would fail again in the next run. After a good reading
        // the file stays.
        NukeCache();
        return {};
    }
}

// Replaces the whole file, so the list must hold everything that is still to be kept.
bool CoreRequestsCache::Write(const std::vector<CoreRequest>& requests)
{
    Debugger::Log("Write()", SharedSystems::SERVER_CACHE);
    const std::string stream = RequestWriter::Write(requests);
    const auto size = static_cast<std::int32_t>(stream.size());
    std::string file(reinterpret_cast<const char*>(&size), sizeof size);
    file += Compression::GZip(stream);
    // A few can always be written, or what has arrived would be sent again for as long as the disk is full.
    constexpr std::size_t Few = 32 << 10;
    // Up to 32,768 bytes are written without asking for room; a file of 40,000 bytes needs room
    // for 80,000.
    const bool isWritten =
        (file.size() <= Few || Files::HasRoomFor(2 * file.size())) && Files::Replace(CachePath(), file);
    if (isWritten)
        Debugger::Log("Write() cache written successfully", SharedSystems::SERVER_CACHE);
    else
        Debugger::Exception(std::runtime_error("Failed to write Core Requests cache to disk"));
    return isWritten;
}

// Also called by Read for a damaged file; it logs only if Files::Remove reports success.
void CoreRequestsCache::NukeCache()
{
    if (Files::Remove(CachePath()))
        Debugger::Log("Cache nuked!", SharedSystems::SERVER_CACHE);
}

#pragma once

#include "economy/CatalogueRecords.h"
#include "savedata/JsonSerializer.h"

#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>

#include <functional>
#include <memory>
#include <span>
#include <typeindex>

// The publisher's servers have names of their own for the fields of a record: "showInShop" is "show_in_shop" in their
// documents.
//
//     Product product;
//     ServerObjectMappings::ParseResponse(response, product);
//
// What a document lacks, or what makes no sense as what the field holds, leaves the field as it was.
namespace ServerObjectMappings {

struct ServerKey {
    std::string_view field, key; // no key for a field that servers don't know
    bool uploadable = false; // goes to a server with what the player changes
};
// The keys of a record that don't follow from the field's name.
template <class T> inline constexpr std::span<const ServerKey> OtherServerKeys{};

inline constexpr ServerKey ProductKeys[] = {
    {"localizedPrice", ""}, {"category", "category_id"}, {"subcategory", "sub_category"}};
template <> inline constexpr std::span<const ServerKey> OtherServerKeys<Product>{ProductKeys};
inline constexpr ServerKey ExtraDataKeys[] = {{"rewardVideoRequirement", "rewardVideoRequirement"},
                                              {"levelUnlockRequirement", "levelUnlockRequirement"}};
template <> inline constexpr std::span<const ServerKey> OtherServerKeys<Product::ExtraData>{ExtraDataKeys};
inline constexpr ServerKey InventoryItemKeys[] = {{"categoryID", "item_category_id"},
                                                  {"groupId", "inventory_group_id"}};
template <> inline constexpr std::span<const ServerKey> OtherServerKeys<InventoryItem>{InventoryItemKeys};
inline constexpr ServerKey InventoryGroupKeys[] = {{"consumable", ""}};
template <> inline constexpr std::span<const ServerKey> OtherServerKeys<InventoryGroup>{InventoryGroupKeys};
inline constexpr ServerKey InventoryTransactionKeys[] = {{"itemCode", "resource_code"}};
template <> inline constexpr std::span<const ServerKey> OtherServerKeys<InventoryTransaction>{InventoryTransactionKeys};
inline constexpr ServerKey InventoryConsumptionKeys[] = {{"consumeCount", "consume"}};
template <>
inline constexpr std::span<const ServerKey> OtherServerKeys<InventoryConsumptionOperation>{InventoryConsumptionKeys};

std::string GetKey(std::string_view field, std::span<const ServerKey> others);
bool IsUploadable(std::string_view field, std::span<const ServerKey> others);

// Takes a value as what the field holds. Numbers become each other, and texts if need be, with a word in the log.
bool TryToCast(const JsonValue& value, bool& field, const std::string& key);
bool TryToCast(const JsonValue& value, std::int32_t& field, const std::string& key);
bool TryToCast(const JsonValue& value, std::int64_t& field, const std::string& key);
bool TryToCast(const JsonValue& value, float& field, const std::string& key);
bool TryToCast(const JsonValue& value, std::string& field, const std::string& key);
void TellWrongType(const JsonValue& value, const char* expected, const std::string& key);
void TellMismatch(const JsonValue& found, const JsonValue& expected, const std::string& key); // in a map

template <class T> inline constexpr bool IsRecord = boost::describe::has_describe_members<T>::value;
template <class T> void ParseResponse(const JsonTable& response, T& record);
template <class T> JsonTable GenerateHashTable(const T& record, bool onlyUploadableFields = false);

template <class T> void ForEachField(auto&& visit, bool onlyUploadableFields = false)
{
    using namespace boost::describe;
    boost::mp11::mp_for_each<describe_members<T, mod_public | mod_inherited>>([&](auto member) {
        const std::string key = GetKey(member.name, OtherServerKeys<T>);
        if (!key.empty() && (!onlyUploadableFields || IsUploadable(member.name, OtherServerKeys<T>)))
            visit(key, member.pointer);
    });
}

template <class T> std::vector<std::string> GetKeys()
{
    std::vector<std::string> keys;
    ForEachField<T>([&keys](const std::string& key, auto) { keys.push_back(key); });
    return keys;
}

// Records, lists and maps may stand in each other.
template <class T> void Parse(const JsonValue& value, std::vector<T>& field, const std::string& key);
template <class T> void Parse(const JsonValue& value, std::map<std::string, T>& field, const std::string& key);
template <class T> JsonValue ToValue(const std::vector<T>& field, bool onlyUploadableFields);
template <class T> JsonValue ToValue(const std::map<std::string, T>& field, bool onlyUploadableFields);

template <class T> void Parse(const JsonValue& value, T& field, const std::string& key)
{
    if constexpr (!IsRecord<T>)
        TryToCast(value, field, key);
    else if (const auto* const table = value.As<JsonTable>())
        ParseResponse(*table, field);
    else
        TellWrongType(value, "table", key);
}

// An empty list leaves the field as it was.
template <class T> void Parse(const JsonValue& value, std::vector<T>& field, const std::string& key)
{
    const auto* const list = value.As<JsonList>();
    if (!list)
        return TellWrongType(value, "list", key);
    if (list->empty())
        return;
    field.assign(list->size(), T());
    for (std::size_t i = 0; i < list->size(); ++i)
        if (!(*list)[i].IsNull())
            Parse((*list)[i], field[i], key);
}

template <class T> void Parse(const JsonValue& value, std::map<std::string, T>& field, const std::string& key)
{
    const auto* const table = value.As<JsonTable>();
    if (!table)
        return TellWrongType(value, "table", key);
    for (const auto& [name, entry] : *table) {
        if (entry.IsNull())
            continue;
        if constexpr (T taken{}; requires { TryToCast(entry, taken, key); }) {
            if (TryToCast(entry, taken, key))
                field[name] = taken;
            else
                TellMismatch(entry, taken, key);
        } else {
            if constexpr (requires { taken.assign(1, {}); })
                field[name] = {}; // also by an empty list
            Parse(entry, field[name], key);
        }
    }
}

template <class T> void ParseResponse(const JsonTable& response, T& record)
{
    ForEachField<T>([&](const std::string& key, auto field) {
        if (const auto value = response.find(key); value != response.end() && !value->second.IsNull())
            Parse(value->second, record.*field, key);
    });
}

template <class T> JsonValue ToValue(const T& field, bool onlyUploadableFields)
{
    if constexpr (IsRecord<T>)
        return GenerateHashTable(field, onlyUploadableFields);
    else
        return field;
}

template <class T> JsonValue ToValue(const std::vector<T>& field, bool onlyUploadableFields)
{
    JsonList list;
    for (const T& element : field)
        list.push_back(ToValue(element, onlyUploadableFields));
    return list;
}

template <class T> JsonValue ToValue(const std::map<std::string, T>& field, bool onlyUploadableFields)
{
    JsonTable table;
    for (const auto& [name, entry] : field)
        table[name] = ToValue(entry, onlyUploadableFields);
    return table;
}

template <class T> JsonTable GenerateHashTable(const T& record, bool onlyUploadableFields)
{
    JsonTable table;
    ForEachField<T>(
        [&](const std::string& key, auto field) { table[key] = ToValue(record.*field, onlyUploadableFields); },
        onlyUploadableFields);
    return table;
}

// In the log of a debug build.
void Print(const JsonTable& record, const std::string& message, int system);

// Whether a document has changed since a copy was kept.
inline bool IsNewer(const ServerObjectDocument& document, const ServerObjectDocument* cached)
{
    return !cached || (!cached->DisableOverwriteCache() && cached->updatedOn < document.updatedOn);
}

} // namespace ServerObjectMappings

// Which record holds the documents of a type. Each game registers those that it exchanges with a server.
class ServerObjectFactory {
public:
    template <class T> static void RegisterType(const std::string& objectType)
    {
        s_makers.try_emplace(objectType, [] { return std::make_shared<T>(); });
        s_types.try_emplace(typeid(T), objectType);
    }
    // Null, and an error in the log of a debug build, for any other type.
    static std::shared_ptr<ServerObjectDocument> CreateInstance(const std::string& objectType);
    // The first that was registered for this record; empty if there is none.
    template <class T> static std::string GetObjectType()
    {
        const auto found = s_types.find(typeid(T));
        return found == s_types.end() ? "" : found->second;
    }
    // A document that no server has seen yet.
    template <class T> static T CreateTemporary(const std::string& generatedID)
    {
        T document;
        document.objectID = generatedID;
        document.objectType = GetObjectType<T>();
        document.isTempObject = true;
        return document;
    }

private:
    static inline std::map<std::string, std::function<std::shared_ptr<ServerObjectDocument>()>> s_makers;
    static inline std::map<std::type_index, std::string> s_types;
};

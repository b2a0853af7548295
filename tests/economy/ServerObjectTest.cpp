/*
 * Checks how server objects are filled from JSON tables, written back into tables, created by name
 * and shown in the log. ParseResponse carries a table into the described fields of an object and
 * GenerateHashTable goes the other way, so several tests send an object through both and compare
 * the ends. Complaints gathers what is logged on the way, which shows whether a value was taken
 * silently, converted with a warning or refused.
 */
#include "economy/ServerObject.h"

#include "boot/Debugger.h"
#include "economy/ServerCache.h"
#include "engine/core/Log.h"
#include "savedata/JsonDump.h"
#include "tests/Complaints.h"

#include <gmock/gmock.h>

using namespace ServerObjectMappings;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// One of another game.
struct Timetable : ServerObjectDocument {
    std::map<std::string, std::vector<std::vector<int>>> roomsByDay;
    std::vector<std::map<std::string, Currency>> prizes;
    std::map<std::string, int> breaks;
    // Boost.Describe knows only the members listed here, so a new field must join the list to be
    // read or written.
    BOOST_DESCRIBE_CLASS(Timetable, (ServerObjectDocument), (roomsByDay, prizes, breaks), (), ())
};

JsonTable Decode(const char* json)
{
    // value() throws if nothing was decoded, so a slip in a test's JSON ends the test instead of
    // passing an empty table on.
    return JsonSerializer::JsonDecodeTable(json).value();
}

} // namespace

TEST(ServerObject, HasTheServersNamesForItsFields)
{
    // The fields of the base come first, and names are turned into snake case.
    EXPECT_THAT(GetKeys<ProductCategory>(),
                ElementsAre("object_id", "object_type", "deleted_on", "created_on", "updated_on", "name", "code"));
    // The names inside ExtraData stay as they are in C++, unlike those of the product itself.
    EXPECT_THAT(GetKeys<Product::ExtraData>(), testing::Contains("rewardVideoRequirement"));

    Complaints complaints;
    Product product;
    product.name = "Hat";
    // The null for name must leave "Hat" alone. The last key, showInShop, is the C++ name and not
    // the server's, so its false must not undo the true of show_in_shop, nor cause a complaint.
    ParseResponse(Decode(R"({"object_id":"p1", "updated_on":5, "show_in_shop":true, "category_id":"c", "name":null,
        "description_2":"d", "costs":[{"value":30, "related_code":"coin"}], "side_effects":[],
        "extra_data":{"levelUnlockRequirement":3}, "showInShop":false})"),
                  product);
    EXPECT_EQ(product.objectID, "p1");
    EXPECT_EQ(product.name, "Hat");
    EXPECT_EQ(product.category, "c");
    EXPECT_EQ(product.description2, "d");
    EXPECT_TRUE(product.showInShop);
    EXPECT_EQ(product.GetCost(), 30);
    EXPECT_EQ(product.extraData.levelUnlockRequirement, 3);
    EXPECT_THAT(complaints, testing::IsEmpty());

    Product copy;
    ParseResponse(GenerateHashTable(product), copy);
    // Comparing the encoded text covers all the written fields at once, including those not
    // checked above.
    EXPECT_EQ(JsonSerializer::JsonEncode(GenerateHashTable(copy)),
              JsonSerializer::JsonEncode(GenerateHashTable(product)));

    EXPECT_TRUE(IsNewer(product, nullptr));
    // Both were updated at 5, and a tie doesn't count as newer; against the 4 below, 5 does.
    EXPECT_FALSE(IsNewer(product, &copy));
    copy.updatedOn = 4;
    EXPECT_TRUE(IsNewer(product, &copy));
    struct : Product {
        bool DisableOverwriteCache() const override { return true; }
    } lasting;
    // An object that forbids overwriting has the last word.
    EXPECT_FALSE(IsNewer(product, &lasting));
}

TEST(ServerObject, TakesOtherKindsOfValuesWithAWordInTheLog)
{
    const struct {
        // Goes into the JSON as it stands, so a string has to bring its own quotes.
        const char* order;
        // A 9 means that the value was refused, for the field holds 9 beforehand. Halves go to the
        // even neighbour: 2.5 gives 2, but 3.5 gives 4. 3000000000 is beyond the largest Int32,
        // 2147483647.
        int taken;
        // Null means that nothing may be logged.
        const char* complaint;
    } cases[] = {
        {"2.5", 2, "Potential loss of precision. Casting from Single to Int32 for server object order"},
        {"3.5", 4, "precision"},
        {"3000000000", 9, nullptr},
        {"\"7\"", 7, "Casting from a string to a Int32"},
        {"\"seven\"", 9, "Casting from a string"},
        {"true", 9, nullptr},
    };
    for (const auto& [order, taken, complaint] : cases) {
        Complaints complaints;
        Product product;
        product.order = 9;
        ParseResponse(Decode(("{\"order\":" + std::string(order) + "}").c_str()), product);
        EXPECT_EQ(product.order, taken) << order;
        if (complaint)
            EXPECT_THAT(complaints, ElementsAre(HasSubstr(complaint)));
        else
            EXPECT_THAT(complaints, testing::IsEmpty()) << order;
    }
    const Complaints complaints;
    Product product;
    // The number becomes the text "12" with a warning; a table in place of a list, and a list in
    // place of a table, are complained about too.
    ParseResponse(Decode(R"({"code":12, "costs":{"value":1}, "extra_data":[1]})"), product);
    EXPECT_EQ(product.code, "12");
    EXPECT_THAT(
        complaints,
        ElementsAre(HasSubstr("Casting to a string"), HasSubstr("for key costs"), HasSubstr("for key extra_data")));
    // Fails if anything has registered "product" earlier in the same run.
    EXPECT_EQ(ServerObjectFactory::CreateInstance("product"), nullptr);
    ServerObjectFactory::RegisterType<Product>("product");
    EXPECT_NE(ServerObjectFactory::CreateInstance("product"), nullptr);
}

TEST(ServerObject, IsReadWhenSomebodyLooksAtIt)
{
    const char* const json = R"({"object_id":"t", "prizes":[{"first":{"code":"coin"}}],
        "rooms_by_day":{"monday":[[1, 2], [], [3]]}})";
    ServerObject<Timetable> timetable;
    timetable.ParseResponse(Decode(json), false);
    EXPECT_EQ(timetable.Head().objectID, "t");
    // This has to be asked before the first Get(), which reads the remaining fields.
    EXPECT_TRUE(timetable.Head().roomsByDay.empty());
    EXPECT_THAT(timetable.Get().roomsByDay.at("monday"), ElementsAre(ElementsAre(1, 2), ElementsAre(), ElementsAre(3)));
    EXPECT_EQ(timetable.Get().prizes.at(0).at("first").code, "coin");
    const Complaints complaints;
    timetable.ParseResponse(Decode(R"({"breaks":{"short":5, "long":[20], "none":null}})"), true);
    // The list under "long" is left out with a complaint, the null under "none" without one.
    EXPECT_THAT(timetable.Get().breaks, ElementsAre(testing::Pair("short", 5)));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("Found a list but expecting a Int32 for server object breaks")));
    Timetable copy;
    ParseResponse(GenerateHashTable(timetable.Get()), copy);
    EXPECT_EQ(copy.roomsByDay, timetable.Get().roomsByDay);

    // A type has no name until it is registered; afterwards CreateTemporary puts that name beside
    // the given id.
    EXPECT_EQ(ServerObjectFactory::GetObjectType<Timetable>(), "");
    ServerObjectFactory::RegisterType<Timetable>("timetable");
    const auto made = ServerObjectFactory::CreateTemporary<Timetable>("new");
    EXPECT_EQ(made.objectType + made.objectID, "timetablenew");
    EXPECT_TRUE(made.isTempObject);
}

TEST(ServerObject, RequestsForItAreKeptAsTables)
{
    ServerCache::Request request;
    request.requestData.time = 5;
    // A uri that hasn't been set is written as null, and empty args as an empty table.
    EXPECT_EQ(request.requestData.GetJson(), R"({"args":{}, "time":5, "uri":null})");
    request.requestData.args["id"] = "t";
    request.requestData.uri = "documents";
    ServerCache::RequestData read;
    read.FromHashtable(request.requestData.GenerateHashTable());
    EXPECT_EQ(read.GetJson(), R"({"args":{"id":"t"}, "time":5, "uri":"documents"})");
}

TEST(ServerObject, CanBeSeenInTheLogOfADebugBuild)
{
    std::vector<std::string> lines;
    Debugger::EnableAllSystems(true);
    Log::SetConsole(false);
    // The view is copied into a string, since the line it shows need not outlast the call.
    const int listener = Log::AddListener([&lines](LogKind, std::string_view line) { lines.emplace_back(line); });
    const JsonTable table{{"name", "Hat"}, {"price", 3}};
    JsonDump::LogHashtableAsJson("bought", table, SharedSystems::MARKET);
    JsonDump::PrintHashTableKeys(table, "keys", SharedSystems::MARKET);
    Print(table, "all", SharedSystems::MARKET);
    Debugger::EnableAllSystems(false);
    // With the systems switched off this line must not arrive, so three are expected and not four.
    JsonDump::LogHashtableAsJson("bought", table, SharedSystems::MARKET);
    // The listener holds a reference to the local lines and must be gone before they are.
    Log::RemoveListener(listener);
    Log::SetConsole(true);
    EXPECT_THAT(lines,
                ElementsAre("\nMARKET :: bought :: {\"name\":\"Hat\", \"price\":3}",
                            "\nMARKET :: keys:[\nname,\nprice]\n", HasSubstr("\"price\"")));
}

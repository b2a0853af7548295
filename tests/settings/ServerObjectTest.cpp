/*
 * Reads server objects from JSON tables by the server's field names, writes them back, and tries
 * values of the wrong kind. Decode makes the table, ParseResponse fills an object that may already
 * hold values, and a Complaints alive meanwhile gathers the log. Values set beforehand show which
 * fields the parser left alone.
 */
#include "settings/ServerObjectMappings.h"
#include "tests/Complaints.h"

#include <gmock/gmock.h>

using namespace ServerObjectMappings;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

JsonTable Decode(const char* json)
{
    return JsonSerializer::JsonDecodeTable(json).value();
}

} // namespace

TEST(ServerObject, HasTheServersNamesForItsFields)
{
    EXPECT_THAT(GetKeys<ProductCategory>(),
                ElementsAre("object_id", "object_type", "deleted_on", "created_on", "updated_on", "name", "code"));
    EXPECT_THAT(GetKeys<Product::ExtraData>(), testing::Contains("rewardVideoRequirement"));

    Complaints complaints;
    Product product;
    product.name = "Hat";
    // A null leaves "Hat" in place. "showInShop" is our name and not the server's, so its false
    // must not undo the true of "show_in_shop".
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
    EXPECT_EQ(JsonSerializer::JsonEncode(GenerateHashTable(copy)),
              JsonSerializer::JsonEncode(GenerateHashTable(product)));

    // With nothing to compare, a product counts as newer. Equal times, 5 and 5, don't; 5 against 4
    // does.
    EXPECT_TRUE(IsNewer(product, nullptr));
    EXPECT_FALSE(IsNewer(product, &copy));
    copy.updatedOn = 4;
    EXPECT_TRUE(IsNewer(product, &copy));
}

TEST(ServerObject, TakesOtherKindsOfValuesWithAWordInTheLog)
{
    // Halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4. 3000000000 is above the Int32
    // limit of 2147483647 and leaves the 9 without a word, as true does; "seven" leaves it with
    // one.
    const struct {
        const char* order;
        int taken;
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
    // The number is still taken, as text. An object in place of a list, or a list in place of an
    // object, is refused by its key.
    const Complaints complaints;
    Product product;
    ParseResponse(Decode(R"({"code":12, "costs":{"value":1}, "extra_data":[1]})"), product);
    EXPECT_EQ(product.code, "12");
    EXPECT_THAT(
        complaints,
        ElementsAre(HasSubstr("Casting to a string"), HasSubstr("for key costs"), HasSubstr("for key extra_data")));
    // This has to come before the registration, which makes the name known.
    EXPECT_EQ(ServerObjectFactory::CreateInstance("product"), nullptr);
    ServerObjectFactory::RegisterType<Product>("product");
    EXPECT_NE(ServerObjectFactory::CreateInstance("product"), nullptr);
}

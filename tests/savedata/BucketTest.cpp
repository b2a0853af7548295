/*
 * Checks how buckets hold typed values, turn them into text, store them and read them again. Many
 * tests set values, save and start again, so that what they compare has been through the stored
 * form; others place a raw text in the store and start the manager on it. The store is also where
 * settings older than the buckets are found, under bare keys. Errors that the code reports are
 * gathered in the list of complaints, and tests compare it to prove that bad input is reported and
 * does not throw.
 */
#include "boot/Compression.h"
#include "savedata/SdkBuckets.h"
#include "tests/savedata/SavedGame.h"

#include <gmock/gmock.h>

#include <limits>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Diary : public Bucket<Diary> {
public:
    static constexpr const char* BUCKET_KEY = "DIARY";
    static constexpr bool STORED_IN_CLOUD = true;
    // The macros make static accessors for each key. A subkey is joined to the key as it stands,
    // so SetWrittenOn("monday", 1) writes to "written_monday".
    SAVED_KEY(Int, Pages, "pages")
    SAVED_SUBKEY(Long, WrittenOn, "written_")
    SAVED_SUBKEY_LIST(std::string, Guests, "guests_")
    SAVED_DICTIONARY(std::string, int, Marks, "marks_by_name")
};

// A second bucket without named keys, used as the target of transfers and as the neighbour that
// must not suffer when the diary's text is damaged.
class Drawer : public Bucket<Drawer> {
public:
    static constexpr const char* BUCKET_KEY = "DRAWER";
};

class Buckets : public SavedGame {
protected:
    // Ownership of the buckets passes to the manager, so the tests reach them through GetBucket
    // and hold no copies.
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.projectBuckets.push_back(std::make_unique<Diary>());
        setup.projectBuckets.push_back(std::make_unique<Drawer>());
        setup.projectBuckets.push_back(std::make_unique<BucketMission>());
        setup.projectBuckets.push_back(std::make_unique<BucketQuests>());
        return setup;
    }

    static Diary& diary() { return Diary::GetBucket(); }
};

} // namespace

TEST_F(Buckets, EveryKindOfValueComesBack)
{
    diary().SetInt("int", -2147483647 - 1);
    diary().SetBool("bool", true);
    diary().SetFloat("float", 0.1f);
    diary().SetFloat("whole", 3.0f);
    diary().SetFloat("large", 1e20f);
    diary().SetLong("long", std::numeric_limits<std::int64_t>::min());
    diary().SetString("text", "Hällo \"\\ \U0001F600\n");
    // A float is widened to a double and written with 15 digits, which is enough to give the same
    // float back.
    EXPECT_THAT(diary().ToJson(), HasSubstr(R"("float":0.100000001490116, "int":-2147483648)"));
    // A long is kept as text, because as a JSON number it would be rounded to 15 digits and this
    // one has 19.
    EXPECT_THAT(diary().ToJson(), HasSubstr(R"("long":"-9223372036854775808")"));
    // The first round reads the values as they are held, the second as they come back from the
    // store.
    for (int run = 0; run < 2; ++run) {
        EXPECT_EQ(diary().GetInt("int"), -2147483647 - 1);
        EXPECT_TRUE(diary().GetBool("bool"));
        EXPECT_EQ(diary().GetFloat("float"), 0.1f);
        EXPECT_EQ(diary().GetFloat("whole"), 3.0f);
        EXPECT_EQ(diary().GetFloat("large"), 1e20f);
        EXPECT_EQ(diary().GetLong("long"), std::numeric_limits<std::int64_t>::min());
        EXPECT_EQ(diary().GetString("text"), "Hällo \"\\ \U0001F600\n");
        SaveAndStartAgain();
    }
}

TEST_F(Buckets, ValuesCanBeReachedByNameOrAsTheyAreHeld)
{
    Diary::SetGuests("monday", {"Ada", "Ben"});
    Diary::SetMarks({{"Ada", 1}});
    BucketMission::SetCurrentQuestIndex(3);
    BucketQuests::SetQuestActive(true);
    SaveAndStartAgain();
    EXPECT_THAT(Diary::GetGuests("monday"), ElementsAre("Ada", "Ben"));
    EXPECT_TRUE(Diary::GetGuests("tuesday").empty());
    EXPECT_EQ(Diary::GetMarks().at("Ada"), 1);
    EXPECT_EQ(BucketMission::IncrementAndSetCurrentQuestIndex(1), 4);

    diary().SetValue("page", JsonList{1, "two"});
    EXPECT_EQ(diary().GetValue("page")->As<JsonList>()->size(), 2u);
    // Key and subkey are joined before the search, so "pa" and "ge" find the entry "page".
    EXPECT_EQ(diary().GetValue("pa", "ge"), diary().GetValue("page"));
    EXPECT_EQ(diary().GetValue("nothing"), nullptr);
    // A bool is held as the int 1 or 0, which matters to code that asks for the held value instead
    // of calling GetBool.
    EXPECT_EQ(*BucketQuests::GetBucket().GetValue("questActive")->As<int>(), 1);
}

TEST_F(Buckets, ListsAndDictionariesAreTexts)
{
    enum class Weather { Sun, Rain = 2 };
    diary().SetList("weather", std::vector{Weather::Rain, Weather::Sun});
    diary().SetList("queue", std::vector{QueuedAchievement{"tidy", 1.5f, true}});
    diary().SetDictionary("marks", std::map<std::string, int>{{"Ada", 1}, {"Bob", 6}});
    // Enums are written as their numbers, so changing the numbers of an enum changes the meaning
    // of saved lists. A dictionary becomes two lists in which equal positions belong together.
    EXPECT_EQ(diary().GetString("weather"), R"({"savedList":[2,0]})");
    EXPECT_EQ(diary().GetString("marks"), R"({"key":["Ada","Bob"],"value":[1,6]})");
    SaveAndStartAgain();
    EXPECT_THAT(diary().GetList<Weather>("weather"), ElementsAre(Weather::Rain, Weather::Sun));
    EXPECT_EQ(diary().GetList<QueuedAchievement>("queue").at(0).achievementName, "tidy");
    EXPECT_EQ(diary().GetList<QueuedAchievement>("queue").at(0).progress, 1.5f);
    EXPECT_EQ((diary().GetDictionary<std::string, int>("marks").at("Bob")), 6);
    EXPECT_TRUE(diary().GetList<int>("missing").empty());

    diary().SetString("weather", "[2");
    // There are two keys but one value. The complete pair is kept and a complaint is made, while
    // the broken list above comes back empty.
    diary().SetString("marks", R"({"key":["Ada","Bob"],"value":[1]})");
    EXPECT_TRUE(diary().GetList<int>("weather").empty());
    EXPECT_EQ((diary().GetDictionary<std::string, int>("marks").size()), 1u);
    EXPECT_THAT(complaints,
                ElementsAre(HasSubstr("GetList failed to Load. Reason: "),
                            HasSubstr("GetDictionary failed to Load. Reason: ")));
}

TEST_F(Buckets, AreStoredAsAPackedEnvelope)
{
    Diary::SetPages(7);
    manager->Save(false);
    const auto stored = JsonSerializer::JsonDecode(store.GetString("DIARY"));
    const auto& envelope = std::get<JsonTable>(*stored);
    EXPECT_EQ(envelope.at("version"), JsonValue("1.4.157"));
    EXPECT_EQ(envelope.at("compressed"), JsonValue(true));
    const auto& data = std::get<std::string>(envelope.at("data"));
    // Base64 of a gzip header starts with these letters, so this shows that the text was packed
    // before it was encoded.
    EXPECT_TRUE(data.starts_with("H4sI"));
    EXPECT_EQ(Compression::DecompressStringGZip(data), R"({"pages":7})");
    // The diary is marked as stored in the cloud, so saving a change also leaves a flag that it
    // has yet to be sent.
    EXPECT_EQ(store.GetInt("save_to_server_dirtyDIARY"), 1);
    EXPECT_FALSE(store.HasKey("DRAWER")); // it never changed
}

TEST_F(Buckets, ReadsConvertWhatTheyFind)
{
    diary().SetInt("three", 3);
    diary().SetFloat("half", 2.5f);
    diary().SetFloat("other half", 3.5f);
    diary().SetString("word", "abc");
    diary().SetString("12a", "12a");
    diary().SetString("number", " +12 ");
    store.SetInt("word", 9); // never asked, for the bucket has the key
    EXPECT_EQ(diary().GetFloat("three"), 3.0f);
    EXPECT_EQ(diary().GetString("three"), "3");
    EXPECT_EQ(diary().GetLong("three"), 3);
    // Halves are rounded to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
    EXPECT_EQ(diary().GetInt("half"), 2);
    EXPECT_EQ(diary().GetInt("other half"), 4);
    EXPECT_THAT(complaints, IsEmpty());
    EXPECT_EQ(diary().GetInt("word", 5), 5);
    EXPECT_TRUE(diary().GetBool("word", true));
    EXPECT_EQ(diary().GetFloat("word", 5), 5);
    // A text that is no number gives the default through GetInt and GetFloat, but 0 through
    // GetLong. Each of the four failed reads adds one complaint.
    EXPECT_EQ(diary().GetLong("12a", 5), 0);
    EXPECT_EQ(complaints.size(), 4u);
    EXPECT_EQ(diary().GetInt("number"), 12);
    EXPECT_EQ(diary().GetLong("missing", 5), 5);
}

TEST_F(Buckets, SettingsFromBeforeBucketsStillCount)
{
    store.SetInt("pages", 4);
    store.SetString("title", "old");
    store.SetFloat("titlelong", 1.5f);
    EXPECT_EQ(Diary::Pages(), 4);
    EXPECT_EQ(diary().GetString("title"), "old");
    EXPECT_EQ(diary().GetFloat("title", 0, "long"), 1.5f);
    EXPECT_FALSE(diary().GetBool("pages", true, "missing"));
    // The increment starts from the old setting, 4, and puts 5 into the bucket. The old entry is
    // left as it was, and from now on the bucket's value hides it.
    EXPECT_EQ(Diary::IncrementAndSetPages(1), 5);
    EXPECT_EQ(store.GetInt("pages"), 4);
    EXPECT_TRUE(diary().DeleteKey("pages"));
    // The old 4 must not show again once the key is deleted, or a deleted value would return with
    // the next read.
    EXPECT_EQ(Diary::Pages(), 0);
}

TEST_F(Buckets, KeysGoWithTheirSubkeys)
{
    Diary::SetWrittenOn("monday", 1);
    Diary::SetWrittenOn("tuesday", 2);
    Diary::SetPages(3);
    EXPECT_EQ(Diary::GetWrittenOn("monday", 0), 1);
    // Every key that begins with the first text is moved and gets the second in its place, so
    // "written_monday" becomes "written_on_monday". The pages do not match and stay.
    diary().TransferKeyAndSubkeys("written_", "written_on_", Drawer::GetBucket());
    EXPECT_EQ(diary().ToJson(), R"({"pages":3})");
    EXPECT_EQ(Drawer::GetBucket().ToJson(), R"({"written_on_monday":"1", "written_on_tuesday":"2"})");
    EXPECT_FALSE(diary().DeleteKey("missing")); // and forgets no change
    SaveAndStartAgain();
    EXPECT_EQ(Diary::Pages(), 3);
    diary().DeleteAll();
    SaveAndStartAgain();
    EXPECT_FALSE(diary().Contains("pages"));
}

TEST_F(Buckets, AnUnreadableTextIsKeptAsideAndCostsOnlyItsOwnBucket)
{
    Drawer::GetBucket().SetInt("pencils", 2);
    manager->Save(false);
    // The texts fail at successive steps: no JSON, no table, a flag of the wrong kind, no data,
    // bad Base64, a cut archive, and an archive that holds a list instead of a table.
    const std::string damaged[] = {"x",
                                   "[]",
                                   R"({"compressed":1})",
                                   R"({"compressed":true})",
                                   R"({"compressed":true, "data":"H4sI!"})",
                                   R"({"compressed":true, "data":"H4sI"})",
                                   R"({"compressed":true, "data":")" + Compression::CompressStringGZip("[1]") + "\"}"};
    int kept = 0;
    for (const std::string& text : damaged) {
        store.SetString("DIARY", text);
        store.Flush();
        complaints.clear();
        Start();
        Start(); // a text is kept once, however often it is found
        EXPECT_THAT(complaints, ElementsAre(HasSubstr("'DIARY'"), HasSubstr("'DIARY'"))) << text;
        EXPECT_EQ(store.GetString("DIARY.unreadable-" + std::to_string(++kept)), text);
        EXPECT_EQ(diary().ToJson(), "{}");
        EXPECT_EQ(Drawer::GetBucket().GetInt("pencils"), 2);
    }
    // Each text was found twice but has one copy, so no number follows the last one.
    EXPECT_FALSE(store.HasKey("DIARY.unreadable-" + std::to_string(kept + 1)));
}

TEST_F(Buckets, APlainTableLoadsToo)
{
    store.SetString("DIARY", R"({"pages":7})");
    // Without a "compressed" that is true, the table itself is taken as the values and not as an
    // envelope.
    store.SetString("DRAWER", R"({"compressed":false, "pencils":2})");
    store.Flush();
    Start();
    EXPECT_EQ(Diary::Pages(), 7);
    EXPECT_EQ(Drawer::GetBucket().GetInt("pencils"), 2);
}

TEST_F(Buckets, ANumberThatJsonLacksIsRefused)
{
    diary().SetFloat("ratio", 1);
    // The refused value leaves the earlier 1 in place, and the complaint names the key.
    diary().SetFloat("ratio", std::numeric_limits<float>::quiet_NaN());
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("ratio")));
    EXPECT_EQ(diary().GetFloat("ratio"), 1);
}

TEST_F(Buckets, CloudDataReplacesATableAtOnce)
{
    Diary::SetPages(7);
    // An empty text and a list are ignored. A table replaces the whole content and is not merged,
    // so the pages vanish, and it reaches the store without a call to Save.
    diary().FromJson("");
    diary().FromJson("[1]");
    EXPECT_EQ(Diary::Pages(), 7);
    diary().FromJson(R"({"chapters":2})");
    EXPECT_EQ(diary().ToJson(), R"({"chapters":2})");
    const std::string stored = store.GetString("DIARY");
    EXPECT_FALSE(stored.empty());

    Diary copy; // to look into other data
    copy.FromJson(R"({"pages":1})");
    copy.SetInt("pages", 2);
    // This object is not the one the manager holds, so even a forced save must leave the stored
    // diary alone.
    copy.SaveToDisk(true);
    EXPECT_EQ(store.GetString("DIARY"), stored);
}

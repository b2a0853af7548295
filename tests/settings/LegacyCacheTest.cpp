/*
 * Writes an old cache file byte by byte and checks that it is found, read and turned into money in
 * the bank. Cache builds the plain content from Int and Text, and Packed the compressed form. The
 * fixture points the file access to a temporary folder, where the tests put these contents under
 * the names that the reader looks for.
 */
#include "boot/Compression.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"
#include "settings/BankDataMigrator.h"
#include "settings/LocalBank.h"
#include "settings/ObjectGraph.h"
#include "settings/ServerCacheUtils.h"
#include "tests/savedata/SavedGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using namespace std::string_literals;

namespace {

// The length is given explicitly because most of these four bytes are zero and would otherwise end
// the string.
std::string Int(std::int32_t number)
{
    return {reinterpret_cast<const char*>(&number), sizeof number};
}
std::string Text(const std::string& text)
{
    // The length goes before the letters as a single byte, so "coin" becomes a 4 and four letters;
    // longer texts than a byte can count don't fit.
    return static_cast<char>(text.size()) + text;
}

// The cache as the old version wrote it: {"b": Bank{objectType "bank", balances {"coin": 500, "gem": 7}}, "x": null}.
std::string Cache()
{
    const auto pair = [](int id, const char* name, const std::string& valueType) {
        return "\4"s + Int(id) + Text(name) + Int(2) + Text("key") + Text("value") + "\1" + valueType;
    };
    const std::string dictionary = Text("Dictionary`2") + Int(3) + Text("Version") + Text("HashSize")
        + Text("KeyValuePairs") + "\0\0\3\x8\x8"s + Text("KeyValuePair`2[]");
    // The bank names object 30 before that object has been written, so a reader has to resolve
    // references forwards as well as backwards.
    const std::string bank = "\5"s + Int(20) + Text("QXServer.Requests.Bank") + Int(2) + Text("objectType")
        + Text("balances") + "\1\3" + Text("Dictionary`2") + Int(2) + "\6" + Int(21) + Text("bank") + "\x9" + Int(30);
    // The s suffix is needed wherever a literal contains a zero byte, since a plain literal would
    // end there and "\0" would add nothing.
    return "\0"s + Int(1) + Int(-1) + Int(1) + Int(0) + "\xC"s + Int(2) + Text("Server") + "\5"s + Int(1)
        + Text("ServerCache+CacheSerializer") + Int(1) + Text("cacheObjects") + "\3" + Text("Dictionary`2") + Int(2)
        + "\4" + Int(10) + dictionary + Int(1) + Int(2) + "\7"s + Int(11) + "\0"s + Int(1) + Int(2) + "\3"
        + Text("KeyValuePair`2") + pair(-12, "KeyValuePair`2", "\4" + Text("QXServer.Requests.Bank") + Int(2)) + "\6"
        + Int(13) + Text("b") + bank + "\1" + Int(-14) + Int(-12) + "\6" + Int(15) + Text("x") + "\xA" + "\1" + Int(30)
        + Int(10) + Int(2) + Int(2) + "\7"s + Int(31) + "\0"s + Int(1) + Int(2) + "\3" + Text("KeyValuePair`2")
        + pair(-32, "KeyValuePair`2", "\0\x8"s) + "\6" + Int(33) + Text("coin") + Int(500) + "\1" + Int(-34) + Int(-32)
        + "\6" + Int(35) + Text("gem") + Int(7) + "\xB";
}

class LegacyCache : public SavedGame {
protected:
    LegacyCache()
    {
        Files::UseFolder(folder / "");
        StoredSettings::Get().DeleteAll();
    }
    ~LegacyCache() override
    {
        Riredara::Clear();
        StoredSettings::Get().DeleteAll();
        // The folder is changed back while the temporary one still exists, as members are
        // destroyed after this body.
        Files::UseFolder("data");
    }

    void Add(const char* file, const std::string& content) { Files::Replace(folder / file, content); }
    // The packed form begins with the size of the content before compression.
    std::string Packed() { return Int(static_cast<std::int32_t>(Cache().size())) + Compression::GZip(Cache()); }
    auto Money() { return ServerCacheUtils::GetBalances(ServerCacheUtils::BANK); }

    TempFolder folder;
    World world;
};

} // namespace

TEST_F(LegacyCache, IsFoundUnderAnyOfItsNames)
{
    EXPECT_THAT(Money(), IsEmpty());
    Add("tilba_cache.dat", Cache());
    EXPECT_THAT(Money(), ElementsAre(Pair("coin", 500), Pair("gem", 7)));
    EXPECT_THAT(ServerCacheUtils::GetBalances(ServerCacheUtils::INVENTORY), IsEmpty());
    std::filesystem::rename(folder / "tilba_cache.dat", folder / "nothing");
    Add("tilba_cache.dat.gz2", Packed());
    EXPECT_EQ(Money().size(), 2u);
    EXPECT_THAT(complaints, IsEmpty());
    // A damaged file under one name must not hide the good one under another. The complaints are
    // checked before this, as they may grow now.
    Add("tilba_cache.dat.gz1", "damaged");
    EXPECT_EQ(Money().size(), 2u);
}

TEST_F(LegacyCache, ThatIsDamagedHoldsNothing)
{
    const std::string cache = Cache();
    // Every shortened cache must be refused. One with a byte inverted may be read or refused, but
    // with no exception other than a runtime_error.
    for (std::size_t i = 0; i < cache.size(); ++i) {
        EXPECT_THROW(ObjectGraph(cache.substr(0, i)), std::runtime_error);
        std::string changed = cache;
        changed[i] = static_cast<char>(~changed[i]);
        try {
            const ObjectGraph read(changed);
        } catch (const std::runtime_error&) { // or it makes sense all the same
        }
    }
}

TEST_F(LegacyCache, GivesItsMoneyToTheBankOnce)
{
    GameplayConfig config;
    LocalBank bank(config);
    GameCoreServices gameCore{.bank = &bank};
    Riredara::GameCore.Initialise(gameCore);
    bank.OverrideMoney(300, "coin");
    bank.OverrideMoney(800, "gem");
    // Each call makes a new component, so the memory of a finished migration has to lie outside
    // it.
    const auto migrate = [&] { SceneObject::Create("Migration")->Add<BankDataMigrator>()->OnStarted(); };
    migrate();
    EXPECT_EQ(bank.FetchCurrentMoney("coin"), 300);
    Add("tilba_cache.dat", Cache());
    migrate();
    // The larger amount wins and nothing is added up: 500 replaces 300, while the 7 gems don't
    // replace 800. The earlier attempt without a file didn't count as the one migration.
    EXPECT_EQ(bank.FetchCurrentMoney("coin"), 500);
    EXPECT_EQ(bank.FetchCurrentMoney("gem"), 800);
    bank.OverrideMoney(0, "coin");
    migrate();
    EXPECT_EQ(bank.FetchCurrentMoney("coin"), 0);
}

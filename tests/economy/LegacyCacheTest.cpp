/*
 * Checks that the money in an old cache file is found, read and handed to the bank a single time.
 * The tests put bytes from OldServerCache into a temporary folder, which the fixture has made the
 * folder of the program's files, and then look at the balances ServerCacheUtils finds or at what a
 * BankDataMigrator leaves in a LocalBank.
 */
#include "boot/GameCoreServices.h"
#include "boot/ObjectGraph.h"
#include "boot/Riredara.h"
#include "economy/BankDataMigrator.h"
#include "economy/LocalBank.h"
#include "economy/ServerCacheUtils.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"
#include "tests/economy/OldServerCache.h"
#include "tests/savedata/SavedGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

using namespace OldServerCache;

namespace {

class LegacyCache : public SavedGame {
protected:
    LegacyCache()
    {
        Files::UseFolder(folder / "");
        StoredSettings::Get().DeleteAll();
    }
    ~LegacyCache() override
    {
        // The test's bank and services were locals of its body and are gone by now, so the
        // registration has to go too.
        Riredara::Clear();
        ServerCacheUtils::Forget();
        StoredSettings::Get().DeleteAll();
    }

    void Add(const char* file, const std::string& content) { Files::Replace(folder / file, content); }
    auto Money()
    {
        ServerCacheUtils::Forget(); // as if the program had started again
        return ServerCacheUtils::GetBalances(ServerCacheUtils::BANK);
    }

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
    // With the plain file out of the way, the balances can come only from the packed one.
    std::filesystem::rename(folder / "tilba_cache.dat", folder / "nothing");
    Add("tilba_cache.dat.gz2", PackedCache());
    EXPECT_EQ(Money().size(), 2u);
    EXPECT_THAT(complaints, IsEmpty());
    Add("tilba_cache.dat.gz1", "damaged");
    EXPECT_EQ(Money().size(), 2u);
}

TEST_F(LegacyCache, ThatIsDamagedHoldsNothing)
{
    const std::string cache = Cache();
    for (std::size_t i = 0; i < cache.size(); ++i) {
        // No prefix makes a whole graph, not even the one that lacks just its last byte.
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
    // Each run adds a fresh component, so the memory of an earlier migration has to lie outside
    // it.
    const auto migrate = [&] { SceneObject::Create("Migration")->Add<BankDataMigrator>()->OnStarted(); };
    migrate();
    EXPECT_EQ(bank.FetchCurrentMoney("coin"), 300);
    Add("tilba_cache.dat", Cache());
    migrate();
    // The amounts aren't added up: coin rises from 300 to the cached 500, while gem keeps its 800
    // over the cached 7.
    EXPECT_EQ(bank.FetchCurrentMoney("coin"), 500);
    EXPECT_EQ(bank.FetchCurrentMoney("gem"), 800);
    // Spent money must not come back: the file still holds 500, but it has been handed over
    // already.
    bank.OverrideMoney(0, "coin");
    migrate();
    EXPECT_EQ(bank.FetchCurrentMoney("coin"), 0);
}

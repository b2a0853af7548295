/*
 * Measures saving after a class, starting with existing save data, and reading the ledger of
 * purchases. All three begin with a Player, whose constructor plays the whole history through the
 * real managers and saves it once at the end. The benchmarks then repeat one step on top of that
 * history. Start can be called again on the same store, which is how loading is measured.
 */
#include "economy/TilbaMarketManager.h"
#include "engine/core/Log.h"
#include "engine/storage/StoredSettings.h"
#include "savedata/SdkBuckets.h"
#include "tests/TempFolder.h"

#include <benchmark/benchmark.h>

#include <optional>

// The save data of somebody who has played for 200 days: six classes and a purchase a day.

namespace {

// Together they give 1,200 classes and, with the purchases, 1,400 transactions of coins.
constexpr int Days = 200;
constexpr int ClassesADay = 6;

class Player {
public:
    Player()
    {
        Start();
        for (int day = 0; day < Days; ++day) {
            market.emplace(*manager, R"({"cacheObjects": {}})"); // each day is a run of its own
            for (int lesson = 0; lesson < ClassesADay; ++lesson)
                FinishClass();
            // Six classes have brought 480 coins by now, so the price is covered from the first
            // day on, and 230 are left over each day.
            market->DoCurrencyTransaction("coin", -250, "Blackboard, green");
            const std::string id = std::to_string(day);
            BucketGameCore::IncrementAndSetLevelAttemptCount(id, 1);
            BucketGameCore::SetLevelAttemptId(id, "0a6bd9f1-5d0c-4f0e-9c52-1f6c7d8e9a0b");
        }
        manager->Save(false);
    }

    // Puts a new manager over the same m_store. The constructor's call finds it empty, while later
    // ones find the 200 days that were saved.
    void Start()
    {
        manager = new SaveDataManager(m_store, "1.4.157");
        SaveDataManager::Setup setup;
        setup.ads = setup.audio = setup.haptics = setup.analytics = setup.attribution = true;
        setup.backEnds.emplace_back(&TilbaMarketManager::RegisterBuckets);
        manager->Initialise(std::move(setup));
    }

    // Needs a market, which the constructor makes anew for each day. After it, the last day's
    // market stays in use.
    void FinishClass()
    {
        market->DoCurrencyTransaction("coin", 80, "level_complete");
        BucketGameCore::IncrementAndSetProgressManagerStageIndex(1);
        BucketGameCore::SetCurrentLevelDuration(123456);
        BucketUseStats::IncrementAndSetTotalNumberOfPlays(1);
    }

private:
    // The order matters: the store's path is made from the folder, and the folder must outlive the
    // store, which is destroyed before it.
    TempFolder m_folder;
    StoredSettings m_store{m_folder / "settings.json"};

public:
    Keep<SaveDataManager> manager;
    std::optional<TilbaMarketManager> market;
};

// The history grows by one class with each iteration, so the later saves have slightly more to
// write than the first.
void SaveAfterAClass(benchmark::State& state)
{
    Player player;
    for (auto _ : state) {
        player.FinishClass();
        player.manager->Save(false);
    }
}
BENCHMARK(SaveAfterAClass)->Unit(benchmark::kMicrosecond);

void LoadAtStart(benchmark::State& state)
{
    Player player;
    for (auto _ : state)
        player.Start();
}
BENCHMARK(LoadAtStart)->Unit(benchmark::kMicrosecond);

// The ledger is built and destroyed within each iteration, and both are counted.
void LoadTheLedger(benchmark::State& state)
{
    Player player;
    for (auto _ : state)
        MutationHistoryManager ledger(*player.manager);
}
BENCHMARK(LoadTheLedger)->Unit(benchmark::kMicrosecond);

} // namespace

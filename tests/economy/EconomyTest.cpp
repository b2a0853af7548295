/*
 * Exercises the economy from the ledger up: records of changes in a saved bucket, the market that
 * books them, the two banks and the catalogue of the shop. Balances in the market are the sum of
 * the ledger's records, while LocalBank stores plain numbers. The fixture starts a saved game,
 * builds the market on it and publishes it through Riredara before a test makes a bank;
 * MoneyValueChanged events are noted in told. Several tests save and start again, to see that the
 * same balances come out of what was stored.
 */
#include "boot/CoreEvents.h"
#include "boot/Riredara.h"
#include "economy/LocalBank.h"
#include "economy/MarketEvents.h"
#include "economy/TilbaBank.h"
#include "economy/TilbaMarketManager.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "platform/Network.h"
#include "progress/GameCoreEvents.h"
#include "savedata/SdkBuckets.h"
#include "tests/savedata/SavedGame.h"

#include <gmock/gmock.h>

#include <limits>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Holds the oddities the tests lean on. Box costs 30 and 20 of the same currency, so 50 coins, and
// gives gems, a currency with no entry of its own. Two rarities share the code rare, and two items
// the clientID Cap, of which only the second has a rarity. Product old isn't active and its cost
// names no currency; stray sits in a category that doesn't exist.
constexpr const char* Shop = R"({"cacheObjects": {
    "1": {"objectType": "currency", "code": "coin", "name": "Coin"},
    "2": {"objectType": "inventory_item", "objectID": "i2", "code": "hat", "clientID": "Hat", "categoryID": "c3",
          "itemRarityID": "r6"},
    "3": {"objectType": "inventory_item_category", "objectID": "c3", "code": "clothes"},
    "4": {"objectType": "product_category", "objectID": "p4", "code": "shelf"},
    "5": {"objectType": "from the future"},
    "6": {"objectType": "item_rarity", "objectID": "r5", "code": "rare"},
    "7": {"objectType": "item_rarity", "objectID": "r6", "code": "rare"},
    "8": {"objectType": "inventory_item", "code": "cap", "clientID": "Cap"},
    "9": {"objectType": "inventory_item", "code": "cap-2", "clientID": "Cap", "itemRarityID": "r6"},
    "z": {"objectType": "product", "code": "box", "category": "p4", "order": 2, "active": true, "showInShop": true,
          "name": "Hat box", "client_id": "no field",
          "costs": [{"value": 30, "relatedCode": "coin"}, {"value": 20, "relatedCode": "coin"}],
          "sideEffects": [{"quantity": 1, "relatedObjectType": "inventory_item", "relatedCode": "hat"},
                          {"quantity": 5, "relatedObjectType": "currency", "relatedCode": "gem"}]},
    "a": {"objectType": "product", "code": "old", "category": "p4", "order": 1, "showInShop": true,
          "costs": [{"value": 1}]},
    "b": {"objectType": "product", "code": "stray", "category": "gone", "active": true, "showInShop": true}
}})";

std::string Codes(const std::vector<const Product*>& products)
{
    std::string codes;
    for (const Product* const product : products)
        codes += product->code + " ";
    return codes;
}

// LocalBank finds its money in the bucket with this key: what a test writes here under
// simple_bank_money is its balance.
class BeforeBanks : public Bucket<BeforeBanks> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_GAMEPLAYSUBMODULE";
};

// A player with a shop, whose bank tells every change of a balance as "balance currency difference".
class Economy : public SavedGame {
protected:
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.backEnds.emplace_back(&TilbaMarketManager::RegisterBuckets);
        setup.projectBuckets.push_back(std::make_unique<BeforeBanks>());
        return setup;
    }

    void SetUp() override
    {
        GameCoreEvents::MoneyValueChanged += {this, &Economy::Tell};
        Begin();
    }

    ~Economy() override
    {
        // The event outlives the fixture and would call a dead object; Riredara is cleared while
        // the market it was given still exists.
        GameCoreEvents::MoneyValueChanged -= {this, &Economy::Tell};
        Riredara::Clear();
    }

    void Begin()
    {
        Start();
        // Emplacing destroys the previous market, so Riredara lets go of it first.
        Riredara::Clear();
        market.emplace(*manager, Shop);
        Riredara::TilbaMarket.Initialise(*market);
    }

    // Begin without the save stands for a game that was killed: whatever wasn't stored is gone.
    void SaveAndBeginAgain()
    {
        manager->Save(false);
        Begin();
    }

    void Tell(std::int64_t balance, const std::string& currency, std::int64_t difference)
    {
        told.push_back(std::to_string(balance) + " " + currency + " " + std::to_string(difference));
    }

    std::string Record(int index)
    {
        return manager->GetBucket<BucketMutationHistory>().GetString("transhist_transaction_", "",
                                                                     std::to_string(index));
    }

    const Product& Box() { return *market->GetCatalogue().GetProductWithCode("box"); }

    static GameplayConfig Config()
    {
        GameplayConfig config;
        // Calls on a TilbaBank with an empty currency name mean this one.
        config.m_gameRewardCurrencyID = "coin";
        return config;
    }

    std::optional<TilbaMarketManager> market;
    std::vector<std::string> told;
};

} // namespace

TEST_F(Economy, EachChangeIsOneRecordAndCreditsShareTheirs)
{
    market->DoCurrencyTransaction("coin", 10, "level_complete");
    market->DoCurrencyTransaction("coin", 5, "collect");
    EXPECT_EQ(Record(1),
              R"({"mutationIndex":1,"amount":15,"type":"transaction","description":"level_complete;collect",)"
              R"("objectType":0,"objectKey":"coin"})");
    market->DoInventoryTransaction(*market->GetCatalogue().GetInventoryItem("hat"), 2);
    EXPECT_EQ(Record(2),
              R"({"mutationIndex":2,"amount":2,"type":"transaction","description":"","objectType":1,)"
              R"("objectKey":"hat"})");
    market->DoCurrencyTransaction("coin", 1, ""); // an item came between
    market->DoCurrencyTransaction("coin", -5, "pen"); // spending stands alone
    market->DoCurrencyTransaction("coin", 2, ""); // but is joined by the next credit
    // Another currency opens record 5; the change of 0 after it writes none, so there is no record
    // 6.
    market->DoCurrencyTransaction("gem", 2, "");
    market->DoCurrencyTransaction("gem", 0, "nothing");
    EXPECT_THAT(Record(3), HasSubstr(R"("amount":1,"type":"transaction","description":"none")"));
    EXPECT_THAT(Record(4), HasSubstr(R"("amount":-3,"type":"transaction","description":"pen;")"));
    EXPECT_THAT(Record(5), HasSubstr("gem"));
    EXPECT_EQ(Record(6), "");

    // 15 + 1 - 3 = 13. The first round reads the live ledger, the second one loaded from the save,
    // and an unknown currency counts as 0.
    for (int run = 0; run < 2; ++run) {
        EXPECT_EQ(market->GetBalanceForCurrency("coin"), 13);
        EXPECT_EQ(market->GetBalanceForCurrency("gem"), 2);
        EXPECT_EQ(market->GetBalanceForCurrency("stone"), 0);
        SaveAndBeginAgain();
    }
    market->DoCurrencyTransaction("gem", 2, ""); // a record of an earlier run is closed
    EXPECT_THAT(Record(6), HasSubstr("gem"));
}

TEST_F(Economy, ADamagedRecordCostsOnlyItself)
{
    auto& bucket = manager->GetBucket<BucketMutationHistory>();
    // Record 1 is passed over because last_transhist_transaction_id is 1, record 3 is broken off,
    // 4 has no type, and 5 is absent, yet 6 is still read. The amounts differ in their digits, so
    // a balance other than 10 tells which record slipped in.
    bucket.FromJson(R"({"transhist_transaction_id":7, "last_transhist_transaction_id":1,
        "transhist_transaction_1":"{\"amount\":100,\"type\":\"transaction\",\"objectKey\":\"coin\"}",
        "transhist_transaction_2":"{\"amount\":10,\"type\":\"transaction\",\"objectKey\":\"coin\"}",
        "transhist_transaction_3":"{\"amount\":1",
        "transhist_transaction_4":"{\"amount\":1000,\"objectKey\":\"coin\"}",
        "transhist_transaction_6":"{\"amount\":1,\"type\":\"transaction\",\"objectType\":2,\"objectKey\":\"hat\"}"})");
    CoreEvents::OnBucketDataUpdated.Raise();
    EXPECT_EQ(market->GetBalanceForCurrency("coin"), 10);
    EXPECT_TRUE(market->PlayerOwnsInventoryItem(*market->GetCatalogue().GetInventoryItem("hat")));
}

TEST_F(Economy, NoAmountOfMoneyWrapsAround)
{
    constexpr auto Most = std::numeric_limits<std::int64_t>::max();
    constexpr std::int64_t MostPerRecord = std::numeric_limits<int>::max();
    TilbaBank bank(Config());
    bank.InitialiseBank();
    // A single credit is cut to what one record holds, 2147483647, with one complaint. The next
    // can't join that record without overflowing it, yet the balance, kept in 64 bits, is
    // 4294967294.
    bank.AddMoney(Most, "", "", "coin");
    bank.AddMoney(MostPerRecord, "", "", "coin");
    EXPECT_EQ(bank.FetchCurrentMoney("coin"), 2 * MostPerRecord);
    EXPECT_TRUE(bank.Purchase(MostPerRecord, "", "coin"));
    EXPECT_EQ(told.back(), std::to_string(MostPerRecord) + " coin " + std::to_string(-MostPerRecord));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("cut")));

    LocalBank local(Config());
    local.OverrideMoney(Most - 1, "coin");
    local.AddMoney(Most, "", "", "coin");
    EXPECT_EQ(local.FetchCurrentMoney("coin"), Most);
    // The smallest number has no positive counterpart in 64 bits, so subtracting it has to be
    // caught as well.
    EXPECT_TRUE(local.Purchase(std::numeric_limits<std::int64_t>::min(), "", "coin"));
    EXPECT_EQ(local.FetchCurrentMoney("coin"), Most);
}

TEST_F(Economy, WhatThePlayerHadBeforeIsNotEarnedAgainAtEveryStart)
{
    market->DoCurrencyTransaction("coin", 40, "");
    TilbaBank bank(Config());
    std::vector<std::int64_t> changes;
    // Subscribed before InitialiseBank, so that a change raised there would be heard. Only the 2
    // arrives here, while the 40 from before goes to MoneyValueChanged alone.
    bank.OnBalanceChanged += [&changes](const std::string&, std::int64_t change) { changes.push_back(change); };
    bank.InitialiseBank();
    EXPECT_EQ(told.back(), "40 coin 40"); // displays hear of it
    bank.AddMoney(2, "", "", "coin");
    EXPECT_THAT(changes, ElementsAre(2));
}

TEST_F(Economy, MoreThanARecordHoldsIsTakenWhole)
{
    constexpr std::int64_t Credit = std::numeric_limits<int>::max();
    TilbaBank bank(Config());
    bank.InitialiseBank();
    for (int i = 0; i < 4; ++i)
        bank.AddMoney(Credit, "", "", "coin");
    // 100 more than a record can hold, so the price is spread over several records. From 4 *
    // Credit this leaves 3 * Credit - 100, and the override to 50 again takes away more than one
    // record's worth.
    EXPECT_TRUE(bank.Purchase(Credit + 100, "", "coin"));
    EXPECT_EQ(bank.FetchCurrentMoney("coin"), 3 * Credit - 100);
    bank.OverrideMoney(50, "coin");
    EXPECT_EQ(bank.FetchCurrentMoney("coin"), 50);
    SaveAndBeginAgain();
    EXPECT_EQ(market->GetBalanceForCurrency("coin"), 50);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Economy, BuyingGivesThenTakesAndAnswers)
{
    std::vector<std::string> answers;
    const TilbaMarketManager::PurchaseCallback answer([&](const Product* product, PurchaseResult result) {
        answers.push_back((product ? product->code : "none") + " " + std::to_string(static_cast<int>(result)));
    });
    market->DoCurrencyTransaction("coin", 49, "");
    market->BuyProduct(&Box(), answer); // each of its costs alone would be covered
    market->BuyProduct(nullptr, answer);
    market->BuyProduct(market->GetCatalogue().GetProductWithCode("old"), answer); // has no currency
    // Three calls, two answers: one of the refusals is silent.
    EXPECT_THAT(answers, ElementsAre("none 3", "none 3"));
    EXPECT_FALSE(market->HasPurchasedProduct(Box()));

    market->DoCurrencyTransaction("coin", 1, "");
    // Both handlers run in the middle of the purchase, when CurrencyUpdated is raised. The nested
    // purchase is refused with a complaint and no answer, and the exception doesn't keep the rest
    // from being booked.
    const Callback<> buyMore([&] { market->BuyProduct(&Box(), answer); });
    const Callback<> fail([] { throw std::runtime_error("a broken display"); });
    MarketEvents::CurrencyUpdated += buyMore;
    MarketEvents::CurrencyUpdated += fail;
    market->BuyProduct(&Box(), answer);
    // Removed by hand, since the event lives on after the locals they capture.
    MarketEvents::CurrencyUpdated -= fail;
    MarketEvents::CurrencyUpdated -= buyMore;
    EXPECT_THAT(answers, ElementsAre("none 3", "none 3", "box 1"));
    EXPECT_THAT(complaints, testing::Contains(HasSubstr("Another purchase still in progress")));
    EXPECT_EQ(market->GetBalanceForCurrency("coin"), 0);
    EXPECT_EQ(market->GetBalanceForCurrency("gem"), 5);
    EXPECT_EQ(market->GetPlayerInventoryQuantityOfInventoryItem(*market->GetCatalogue().GetInventoryItem("hat")), 1);
    EXPECT_FALSE(market->HasPurchasedProduct(Box())); // gems are no item
}

TEST_F(Economy, WhatIsShownIsWhatTheLedgerHolds)
{
    market->DoCurrencyTransaction("coin", 100, "");
    TilbaBank bank(Config());
    std::vector<std::string> reported;
    bank.OnTransaction += [&](const BaseBank::Transaction& transaction) {
        reported.push_back(transaction.eventType + " " + std::to_string(transaction.money) + " "
                           + std::to_string(transaction.total) + " " + transaction.context);
    };
    bank.InitialiseBank();
    bank.AddMoney(20, "level_complete", "collect", "");
    EXPECT_TRUE(bank.Purchase(70, "pen", "coin"));
    EXPECT_FALSE(bank.Purchase(51, "pen", "coin"));
    market->BuyProduct(&Box(), {});
    bank.AddMoney(3, "", "", "gem"); // which the bank doesn't watch
    bank.OverrideMoney(50, "coin");
    // One line per booking: the 51 coins refused against 50 leave none, and the box gives two, for
    // 30 and for 20. Its 5 gems aren't told, but they count in the 8 that the bank reports once it
    // adds 3 itself.
    EXPECT_THAT(told,
                ElementsAre("100 coin 100", "120 coin 20", "50 coin -70", "20 coin -30", "0 coin -20", "8 gem 3",
                            "50 coin 50"));
    // Covers just what went through the bank itself, so the box bought from the market is missing.
    EXPECT_THAT(reported,
                ElementsAre("currency_earned 20 120 level_complete", "purchase -70 50 ", "currency_earned 3 8 ",
                            "override 50 50 "));
    EXPECT_EQ(bank.FetchCurrentMoney(""), 50);

    // Another device had less. Nobody spent that now.
    told.clear();
    // The emptied ledger resets the balance silently. The next credit is told against the new 0,
    // as 1 and not as a loss of 49.
    manager->GetBucket<BucketMutationHistory>().FromJson("{}");
    CoreEvents::OnBucketDataUpdated.Raise();
    EXPECT_THAT(told, IsEmpty());
    bank.AddMoney(1, "", "", "coin");
    EXPECT_THAT(told, ElementsAre("1 coin 1"));
    EXPECT_THAT(Record(1), HasSubstr(R"("amount":1,)"));

    told.clear();
    bank.Dispose();
    market->DoCurrencyTransaction("coin", 1, "");
    EXPECT_THAT(told, IsEmpty());
}

TEST_F(Economy, TheLocalBankKeepsNumbers)
{
    BeforeBanks::GetBucket().SetLong("simple_bank_money", 60, "coin");
    LocalBank bank(Config());
    bank.InitialiseBank();
    bank.AddMoney(40, "", "", "coin");
    bank.AddMoney(7, "", "", "");
    EXPECT_FALSE(bank.Purchase(101, "", "coin"));
    EXPECT_TRUE(bank.Purchase(20, "", "coin"));
    bank.OverrideMoney(50, "coin");
    // 60 from the bucket plus 40 makes 100; 101 is refused without a word. An empty currency name
    // is a balance of its own here, and is not turned into the reward currency.
    EXPECT_THAT(told, ElementsAre("100 coin 40", "7  7", "80 coin -20", "50 coin -30"));
    SaveAndBeginAgain();
    EXPECT_EQ(bank.FetchCurrentMoney("coin"), 50);
    EXPECT_EQ(bank.FetchCurrentMoney(""), 7);
}

TEST_F(Economy, AnOlderLedgerMovesInBeforeItCounts)
{
    // These keys lie in the plain store, outside the bucket. Begin moves the record over and
    // deletes the old key, and numbering goes on at 3.
    store.SetInt("transhist_transaction_id", 3);
    store.SetInt("last_transhist_transaction_id", 0);
    store.SetString("transhist_transaction_2", R"({"amount":7,"type":"transaction","objectKey":"coin"})");
    store.Flush();
    Begin();
    EXPECT_EQ(market->GetBalanceForCurrency("coin"), 7);
    EXPECT_FALSE(store.HasKey("transhist_transaction_2"));
    market->DoCurrencyTransaction("coin", 1, "");
    EXPECT_THAT(Record(3), HasSubstr("coin"));
    Begin(); // killed before it saved: what was moved is safe
    // 7 and not 8, as the unsaved coin of record 3 is lost.
    EXPECT_EQ(market->GetBalanceForCurrency("coin"), 7);
}

// However far the numbers that count the records are off.
TEST_F(Economy, TheLedgerGoesByTheRecordsThatAreThere)
{
    const std::string record = R"("{\"amount\":10,\"type\":\"transaction\",\"objectKey\":\"coin\"}")";
    // Going by these numbers, the next record would overflow the count, overwrite record 1, or
    // find all records passed over.
    for (const std::string numbers : {R"("transhist_transaction_id":2147483647)", R"("transhist_transaction_id":1)",
                                      R"("transhist_transaction_id":-5, "last_transhist_transaction_id":2147483647)"}) {
        manager->GetBucket<BucketMutationHistory>().FromJson("{" + numbers + R"(, "transhist_transaction_1":)" + record
                                                             + R"(, "transhist_transaction_3":)" + record + "}");
        SaveAndBeginAgain();
        // An overwritten record would take 10 away for the 1 it brings, and show in the next
        // round.
        for (int balance = 20; balance <= 22; ++balance) {
            EXPECT_EQ(market->GetBalanceForCurrency("coin"), balance) << numbers;
            market->DoCurrencyTransaction("coin", 1, "");
            SaveAndBeginAgain();
        }
    }
    store.SetInt("transhist_transaction_id", 2147483647); // of an older version
    manager->GetBucket<BucketMutationHistory>().FromJson("{}");
    SaveAndBeginAgain();
    EXPECT_EQ(market->GetBalanceForCurrency("coin"), 0);
}

TEST_F(Economy, TheCatalogueAnswersWhatShopsAsk)
{
    const Catalogue& catalogue = market->GetCatalogue();
    // Sorted by order: stray has none and comes before box with 2. The flag brings in inactive
    // products such as old.
    EXPECT_EQ(Codes(catalogue.GetAllShopProducts(false)), "stray box ");
    EXPECT_EQ(Codes(catalogue.GetAllShopProducts("shelf", true)), "old box ");
    EXPECT_EQ(Codes(catalogue.GetAllShopProducts("p4", true)), "");
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("no shelf \"p4\"")));
    complaints.clear();
    EXPECT_EQ(catalogue.GetProductWithClientID("no field"), nullptr);
    EXPECT_EQ(Box().GetCost(1), 20);
    // Past the end of the costs the answer is -1, or an empty currency.
    EXPECT_EQ(Box().GetCost(2), -1);
    EXPECT_EQ(Box().GetCostCurrency(-1), "");
    EXPECT_THAT(Box().GetInventoryItemCodes(), ElementsAre("hat", "gem"));
    EXPECT_EQ(Box().GetCurrencyQuantity("gem"), 5);
    EXPECT_EQ(catalogue.GetCurrencyWithCode("coin")->name, "Coin");
    EXPECT_EQ(catalogue.GetCategoryCode("c3"), "clothes");
    EXPECT_EQ(catalogue.GetInventoryItemsByCategory("c3").size(), 1u);
    EXPECT_EQ(catalogue.GetInventoryItemsByRarity("rare").size(), 2u); // of the last with that code
    // The first item with this clientID has no rarity and is passed over.
    EXPECT_EQ(catalogue.GetInventoryItemRarietyWithClientID("Cap")->objectID, "r6");
    EXPECT_EQ(catalogue.GetInventoryItemsByRarity("common").size(), 0u);
    EXPECT_EQ(catalogue.GetInventoryItemRarietyWithClientID("Hat")->code, "rare");

    std::vector<std::string> unknown;
    const Catalogue shipped(Files::Read("resources/Configs/tilba_cache.json").value(), &unknown);
    EXPECT_THAT(unknown, IsEmpty());
    EXPECT_THAT(complaints, IsEmpty());
    EXPECT_TRUE(shipped.GetCurrencyWithCode("coin"));

    EXPECT_FALSE(Catalogue("{").HasProducts());
    // Damage costs single objects: the second with an objectID already taken and the one whose
    // code is a number drop out, and the one after them is still read.
    const Catalogue damaged(R"(// as a person may have left it
        {"cacheObjects": {
        "1": {"objectType": "product", "objectID": "p", "code": "first"},
        "2": {"objectType": "product", "objectID": "p", "code": "second"},
        "3": {"objectType": "product", "code": 3},
        "4": {"objectType": "product", "code": "last"}}})");
    EXPECT_TRUE(damaged.GetProductWithCode("first"));
    EXPECT_FALSE(damaged.GetProductWithCode("second"));
    EXPECT_TRUE(damaged.GetProductWithCode("last"));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("catalogue"), HasSubstr("object 2"), HasSubstr("object 3")));
}

TEST_F(Economy, WithoutANetworkNobodyGathersMoreThanTheCap)
{
    Time::Reset(true);
    MutationHistoryManager ledger(*manager);
    ledger.SetMutationCap("coin", MutationHistoryManager::BANK, 50);
    Network::SetSimulated(false);
    EXPECT_TRUE(ledger.DoBankTransaction("coin", 40, ""));
    // With a cap of 50 the second 40 is cut to the 10 that still fit and counts as success; the
    // third finds no room and fails. Gem has no cap.
    EXPECT_TRUE(ledger.DoBankTransaction("coin", 40, ""));
    EXPECT_FALSE(ledger.DoBankTransaction("coin", 40, ""));
    EXPECT_TRUE(ledger.DoBankTransaction("gem", 400, ""));
    EXPECT_EQ(ledger.GetBankMutation("coin"), 50);
    Network::SetSimulated(true);
    EXPECT_TRUE(ledger.DoBankTransaction("coin", 40, ""));
    EXPECT_EQ(ledger.GetBankMutation("coin"), 90);
}

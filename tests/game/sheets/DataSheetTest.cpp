#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/GenericEvent.h"
#include "boot/Compression.h"
#include "boot/CoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/content/Template.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/fields/Records.h"
#include "engine/storage/Files.h"
#include "game/records/GameBuckets.h"
#include "game/sheets/LoadDataFromServer.h"
#include "game/sheets/SpreadsheetDownloader.h"
#include "game/sheets/TextCompression.h"
#include "platform/Http.h"
#include "settings/GameSettingsEvents.h"
#include "tests/toolkit/PlayedGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// A shop that sells what its sheet names.
class ShopList : public LoadDataFromServer {
public:
    // Static, because the component is made from a template by its type name, and the tests can
    // then steer it without a pointer to it.
    static inline std::string wanted = "default";
    static inline std::vector<std::string> goods;

private:
    std::optional<std::string> GetRequiredVersion() const override { return wanted; }
    // A sheet without this column makes at() throw, which is how the one with nothing but "Prices"
    // fails below.
    void DataLoaded(const DataSheet& sheet) override { goods = sheet.at("Goods"); }

    BOOST_DESCRIBE_CLASS(ShopList, (LoadDataFromServer), (), (), ())
};

class DataSheets : public PlayedGame {
protected:
    DataSheets()
    {
        ListComponents<ShopList>();
        Files::UseFolder(folder / "");
        config.m_core.m_cloudfrontUrl = "content.invalid";
        QXConfig::Use(&config);
        Riredara::Analytics.Initialise(analytics);
        ShopList::wanted = "default";
        ShopList::goods = {};
        Http::SetStandIn([this](const HttpRequest& request) {
            asked.push_back(request.address);
            return answer;
        });
    }
    ~DataSheets() override
    {
        Http::SetStandIn(nullptr);
        Riredara::Clear();
        QXConfig::Use(nullptr);
    }

    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.projectBuckets.push_back(std::make_unique<BucketDataSheets>());
        return setup;
    }
    void SetUp() override
    {
        PlayedGame::SetUp();
        // The manager belongs to the base, so it is taken after the base's SetUp.
        core.saveData = manager.get();
        Riredara::Core.Initialise(core);
    }

    void OpenShop()
    {
        Template::FromText(R"({ "components": [ { "type": "ShopList", "m_system": "shop" } ] })", "shop")
            ->Instantiate();
        Pass(0.1);
    }
    void Want(const char* version)
    {
        ShopList::wanted = version;
        GameSettingsEvents::GameSettingsUpdated.Raise();
        Pass(0.1);
    }

    TempFolder folder;
    QXConfig config;
    AnalyticsAccess analytics;
    CoreServices core;
    std::vector<std::string> asked;
    HttpResponse answer{.code = 200};
};

} // namespace

TEST_F(DataSheets, AreFetchedOnceForEachVersion)
{
    OpenShop();
    // "default" stands for no sheet to fetch, so no address is asked for.
    Want("default");
    EXPECT_THAT(asked, ElementsAre());
    answer.body = TextCompression::CompressString(R"({"Goods":["apple","chalk"]})");
    Want("1.1.0");
    EXPECT_THAT(asked, ElementsAre("https://content.invalid/shop_data_sheet_1.1.0.txt"));
    EXPECT_THAT(ShopList::goods, ElementsAre("apple", "chalk"));
    EXPECT_EQ(BucketDataSheets::GetCurrentVersion("shop", ""), "1.1.0");
    Want("1.1.0");
    EXPECT_EQ(asked.size(), 1u);

    // The next run begins with it.
    ShopList::goods = {};
    // The goods were emptied, so what is found now must have been loaded again by the new shop.
    OpenShop();
    EXPECT_THAT(ShopList::goods, ElementsAre("apple", "chalk"));
}

TEST_F(DataSheets, ThatMakeNoSenseChangeNothing)
{
    OpenShop();
    answer.body = TextCompression::CompressString(R"({"Goods":["apple"]})");
    Want("1");
    // A packed sheet is four bytes of length, lowest first, and then the gzipped JSON, all in
    // Base64. The sheet below has 18 characters, or 0x12, so 0x11 and 0x13 are wrong by one; as
    // signed 32-bit numbers the other two lengths are a negative one and the largest there is. The
    // sv literals keep the zero bytes.
    const auto bytes = [](std::string_view length, const std::string& json) {
        return Compression::ToBase64(std::string(length) + Compression::GZip(json));
    };
    using namespace std::string_view_literals;
    const std::string sheet = R"({"Goods":["pear"]})";
    const std::string broken[] = {
        "",
        "no sheet",
        Compression::ToBase64("ab"),
        bytes("\x12\0\0\x80"sv, sheet),
        bytes("\xFF\xFF\xFF\x7F"sv, sheet),
        bytes("\x11\0\0\0"sv, sheet),
        bytes("\x13\0\0\0"sv, sheet),
        TextCompression::CompressString("[1]"),
        TextCompression::CompressString(R"({"Goods":[1]})"),
        TextCompression::CompressString(R"({"Prices":["1"]})"),
    };
    // The version wanted is 2 and the one kept stays 1, so each round fetches again. A bad sheet
    // costs exactly one complaint and leaves goods and version as they were.
    for (const std::string& body : broken) {
        answer.body = body;
        complaints.clear();
        Want("2");
        EXPECT_EQ(complaints.size(), 1u) << body;
        EXPECT_THAT(ShopList::goods, ElementsAre("apple"));
        EXPECT_EQ(BucketDataSheets::GetCurrentVersion("shop", ""), "1");
    }
    answer.error = "Not Found";
    complaints.clear();
    Want("2");
    EXPECT_THAT(complaints, ElementsAre("Error downloading the file: Not Found", "Not Found"));
    // Assigning the whole answer also clears the error. With the right length the same sheet is
    // taken, so above it was refused for its length alone.
    answer = {.code = 200, .body = bytes("\x12\0\0\0"sv, sheet)};
    Want("2");
    EXPECT_THAT(ShopList::goods, ElementsAre("pear"));
}

TEST_F(DataSheets, ThatAreLostOrDamagedAreFetchedAgain)
{
    answer.body = TextCompression::CompressString(R"({"Goods":["apple"]})");
    OpenShop();
    Want("1");
    const auto localCopy = folder / "shop_data_sheet.txt";
    // In both rounds the bucket still has version 1, but the local file is damaged in the first
    // and gone in the second. The version alone must not keep the shop from fetching.
    for (const bool isLost : {false, true}) {
        world.DestroyScene();
        if (isLost)
            std::filesystem::remove(localCopy);
        else
            Files::Replace(localCopy, R"({"Goods":["ap)");
        ShopList::goods = {};
        asked.clear();
        OpenShop();
        Want("1");
        // Opening the shop and wanting version 1 again both make it look, but one fetch has to
        // serve for both.
        EXPECT_EQ(asked.size(), 1u);
        EXPECT_THAT(ShopList::goods, ElementsAre("apple"));
    }
    EXPECT_EQ(complaints.size(), 1u); // of the damaged one
}

TEST_F(DataSheets, MayEndWithALine)
{
    OpenShop();
    for (const std::string good : {"chalk", "chalks", "a chalk"}) { // one of them needs each kind of padding
        answer.body = TextCompression::CompressString(R"({"Goods":[")" + good + R"("]})") + "\r\n";
        // The word is the version too, so each round wants a new one and fetches.
        Want(good.c_str());
        EXPECT_THAT(ShopList::goods, ElementsAre(good)) << answer.body;
    }
}

TEST_F(DataSheets, AreMadeOfSpreadsheets)
{
    SpreadsheetDownloader spreadsheet{.System = "shop", .Version = "3"};
    // The row of blanks is dropped, the quotes go, and the short row gets an empty price, so that
    // the columns stay equally long.
    spreadsheet.ProcessDownloadedData("Goods,Price\r\n\"apple\",2\r\n  \r\nchalk\r\n");
    EXPECT_EQ(WriteRecord(spreadsheet.Data), R"({"Goods":["apple","chalk"],"Price":["2",""]})");
    spreadsheet.WriteOutJSON();
    EXPECT_EQ(TextCompression::DecompressString(*Files::Read(folder / "Data/shop_data_sheet_3.txt")),
              WriteRecord(spreadsheet.Data));
    // "{}" has 2 characters, and gzip data begins with 1F 8B. The count of 6 is given because the
    // text has zero bytes in it.
    EXPECT_TRUE(
        Compression::FromBase64(TextCompression::CompressString("{}")).starts_with(std::string("\2\0\0\0\x1F\x8B", 6)));
}

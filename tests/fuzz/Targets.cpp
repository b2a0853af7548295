/*
 * Runs arbitrary bytes through the readers of saves, caches, journals, sheets, campaigns and
 * pictures. FuzzTargets pairs a name with a function that takes one input and a function that
 * makes good samples. A reading function puts the input where the program looks for it, in a
 * store, a file of the data folder or an argument, then calls the reader and often uses the result
 * too. Some formats have two targets, one for the raw bytes and one that packs the input properly
 * first, to reach the parser behind the packing.
 */
#include "tests/fuzz/Targets.h"

#include "analytics/pipelines/AnalyticsProvider.h"
#include "analytics/pipelines/EventValidator.h"
#include "analytics/pipelines/RedshiftAnalyticsProvider.h"
#include "analytics/push/PushRuleEngine.h"
#include "analytics/push/PushStorage.h"
#include "boot/Compression.h"
#include "boot/CoreRequestsCache.h"
#include "boot/QXConfig.h"
#include "crosspromo/campaigns/CampaignLoader.h"
#include "crosspromo/campaigns/CrossPromotionConfig.h"
#include "economy/ServerCacheUtils.h"
#include "engine/drawing/Picture.h"
#include "engine/fields/Records.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"
#include "game/records/TilbaGameSettings.h"
#include "game/sheets/LoadDataFromServer.h"
#include "game/sheets/TextCompression.h"
#include "kit/drawing/DrawingText.h"
#include "savedata/SdkBuckets.h"
#include "settings/FirebaseSettingsCacheManager.h"
#include "settings/GameSettings.h"
#include "social/SaveDataConflictManager.h"
#include "social/SocialPlatformsUtils.h"
#include "tests/economy/OldServerCache.h"
#include "toolkit/extras/movement/GhostManager.h"
#include "toolkit/extras/WrittenResources.h"

#include <cstdlib>
#include <fstream>

namespace {

// Different kinds of value: an int, a long kept as text, a fraction, 2147483648, which is one more
// than an int can hold, a bool, a null, a nested list and a surrogate pair. The last value is
// itself JSON in a string.
constexpr const char* Table = R"({"progress_manager_level_index":5, "current_level_duration":"1700000000123",)"
                              R"( "ad_revenue":0.100000001490116, "big":2147483648, "on":true, "nothing":null,)"
                              R"( "list":[1, [2.5, "\u00e9"], {}], "LEVEL_ATTEMPT_ID":"\ud83d\ude00 \"\\",)"
                              R"( "OFFLINE_ACHIEVEMENTS_QUEUE":"{\"savedList\":[{\"achievementName\":\"a\",)"
                              R"(\"progress\":2.5,\"isIncrement\":true}]}"})";

// The packed table goes between the quotes without escaping, so this counts on CompressStringGZip
// giving text that has no quotes or backslashes.
std::string Envelope(const std::string& table)
{
    return R"({"version":"1.0.1", "compressed":true, "data":")" + Compression::CompressStringGZip(table) + "\"}";
}

// Asks for each key as four types, whatever really stands there, because a damaged save can hold a
// list where a number is expected. The answers are dropped: getting through the conversions is the
// test, apart from the abort below.
void LookInto(BucketBase& bucket)
{
    for (const char* const key : {"progress_manager_level_index", "current_level_duration", "ad_revenue", "big", "on",
                                  "nothing", "list", "LEVEL_ATTEMPT_ID"}) {
        bucket.GetInt(key);
        bucket.GetFloat(key);
        bucket.GetLong(key);
        bucket.GetString(key);
    }
    bucket.GetList<QueuedAchievement>("OFFLINE_ACHIEVEMENTS_QUEUE");
    bucket.GetDictionary<std::string, int>("OFFLINE_ACHIEVEMENTS_QUEUE");
    BucketDebug copy;
    if (!copy.FromJson(bucket.ToJson()))
        std::abort(); // a bucket must read what it has written
    copy.TransferKeyAndSubkeys("LEVEL", "STAGE", bucket);
}

void ReadStoredBucket(const std::string& input)
{
    StoredSettings store(Files::DataFolder() / "no_settings.json");
    store.SetString(BucketGameCore::BUCKET_KEY, input);
    const Keep<SaveDataManager> manager = new SaveDataManager(store, "1.0.1");
    manager->Initialise({});
    LookInto(manager->GetBucket<BucketGameCore>());
}

// The same behind an envelope that is all right.
void ReadBucketTable(const std::string& input)
{
    // A changed byte inside a gzip stream nearly always fails its checksum, so damaged envelopes
    // seldom get as far as the table. Packing the input here brings it to the table's own parser.
    ReadStoredBucket(Envelope(input));
}

// Plays a cloud save against a good local one. An input that cannot be parsed leaves cloud empty
// and still goes to ResolveConflict. The tables that come out are looked into through a fresh
// bucket; one that FromJson refuses is a fair outcome and is passed over.
void ReadCloudPayload(const std::string& input)
{
    StoredSettings store(Files::DataFolder() / "no_settings.json");
    const Keep<SaveDataManager> manager = new SaveDataManager(store, "1.0.1");
    manager->RegisterBucket<BucketGameCore>();
    manager->RegisterBucket<BucketUseStats>();
    const auto cloud = SocialPlatformsUtils::ParseFromBytes(input);
    GameSaveData local;
    local.StringValues[BucketGameCore::BUCKET_KEY] = Table;
    if (cloud)
        local.SaveVersion = cloud->SaveVersion; // or the player is sent away for an update
    const ConflictResolutionResult result = SaveDataConflictManager().ResolveConflict(cloud, local, {});
    for (const auto& [key, table] : result.ResolvedData.StringValues) {
        BucketGameCore bucket;
        if (bucket.FromJson(table))
            LookInto(bucket);
    }
}

// Without the care of Files, which takes longer than all the rest.
void Write(const char* file, const std::string& content)
{
    // The stream is a temporary, so it is flushed and closed at the end of this statement, before
    // the caller starts a reader on the file. Opening it cuts off the former input, and binary
    // mode keeps line ends as they are.
    std::ofstream(Files::DataFolder() / file, std::ios::binary) << content;
}

// Has to be the name CoreRequestsCache itself uses, because its Read and Write are given no path.
constexpr const char* RequestsFile = "core_requests_cache.dat.gz";

void ReadRequestCache(const std::string& input)
{
    Write(RequestsFile, input);
    CoreRequestsCache::Read();
}

void ReadRequestStream(const std::string& input)
{
    const auto size = static_cast<std::uint32_t>(input.size());
    std::string length;
    // The file starts with the unpacked length in four bytes, lowest first, and the gzip stream
    // follows. An input of 300 bytes, 0x12C, gets 2C 01 00 00 in front.
    for (const int shift : {0, 8, 16, 24})
        length += static_cast<char>(size >> shift);
    ReadRequestCache(length + Compression::GZip(input));
}

// Lets the program write the sample itself, so that it follows the format when that changes. The
// two requests fill different fields. ReadRequestCache overwrites the same file, so the bytes are
// taken right away.
std::string WriteRequests()
{
    CoreRequestsCache::Write(
        {{.endpoint = "get_country", .uri = "https://a.invalid/", .authPayload = {{{"key", "value"}}}},
         {.method = RequestMethod::POST,
          .endpoint = "events",
          .postData = "{}",
          .requestHeaders = {{RequestHeader::ACCEPT, "text"}}}});
    return Files::Read(Files::DataFolder() / RequestsFile).value();
}

void ReadDataSheet(const std::string& input)
{
    const std::string json = TextCompression::DecompressString(input);
    DataSheet sheet;
    ReadRecordOrThrow(json, sheet);
}

void ReadSheetTable(const std::string& input)
{
    ReadDataSheet(TextCompression::CompressString(input));
}

void ReadSettingsCache(const std::string& input)
{
    Write(FirebaseSettingsCacheManager::CACHE_FILE_NAME, input);
    FirebaseSettingsCacheManager cache;
    GameSettings settings;
    ReadRecord(cache.Get("CoreSettings"), settings);
    TilbaGameSettings tuning;
    ReadRecord(cache.Get("TilbaGameSettings"), tuning);
}

void ReadOldServerCache(const std::string& input)
{
    Write("tilba_cache.dat", input);
    ServerCacheUtils::GetBalances(ServerCacheUtils::BANK);
    // ServerCacheUtils is asked through static calls, so what it keeps would outlast this input;
    // forgetting it makes the next run read its own file.
    ServerCacheUtils::Forget();
}

// What earlier runs could not send, up to the upload.
template <class Provider> struct Unsent : Provider {
    // Deriving from Provider lets Read use the provider's storage and upload even where these are
    // protected. The order matters: the manager runs with analytics on, the journal is on disk,
    // and only then does the provider start. Without events there is no upload.
    static void Read(const char* journal, const std::string& input)
    {
        StoredSettings store(Files::DataFolder() / "no_settings.json");
        const Keep<SaveDataManager> manager = new SaveDataManager(store, "1.0.1");
        SaveDataManager::Setup setup;
        setup.analytics = true;
        manager->Initialise(std::move(setup));
        Write(journal, input);
        Unsent provider;
        provider.Initialise();
        if (auto events = provider.m_localStorage.GetAllEvents(true); !events.empty())
            provider.MakeUpload(std::move(events));
    }
};

void ReadUnsentEvents(const std::string& input)
{
    Unsent<AnalyticsProvider>::Read("unsent_events.jsonl", input);
}

void ReadUnsentSchemas(const std::string& input)
{
    Unsent<RedshiftAnalyticsProvider>::Read("unsent_schemas.jsonl", input);
}

// The text opens with a line break, so the first line is empty and the two events follow, one to a
// line. Both unsent targets start from it, though one event is named by event_type and the other
// by event_info_type.
constexpr const char* Events = R"(
{"event_type":"session", "event_created_time_ntp":1790000012664, "local_timezone_offset":5.5, "on":true}
{"event_info_type":"app_session", "event_info_created":1790000012664, "game_player_id":"", "app_play_time":7})";

// Definitions that cannot be read become an empty map, and the loop does nothing. Otherwise each
// has to judge a text, a fraction, an int, a bool and a null, whatever type it was declared for.
void ReadParameterDefinitions(const std::string& input)
{
    const auto definitions = EventValidator::ReadDefinitions(input);
    for (const auto& [field, definition] : definitions.value_or(ParameterDefinitions()))
        for (const JsonValue& value : {JsonValue("text"), JsonValue(1.5f), JsonValue(7), JsonValue(true), JsonValue()})
            definition.Admits(value);
}

constexpr const char* Definitions = R"({ "parameters": [ { "field": "a", "dataType": "varchar", "length": 3 },
    { "field": "b", "dataType": "numeric", "length": 2 }, { "field": "c", "dataType": "timestamp" } ] })";

void ReadScheduledPushes(const std::string& input)
{
    StoredSettings store(Files::DataFolder() / "no_settings.json");
    const Keep<SaveDataManager> manager = new SaveDataManager(store, "1.0.1");
    SaveDataManager::Setup setup;
    setup.projectBuckets.push_back(std::make_unique<PushNotificationsBucket>());
    manager->Initialise(std::move(setup));
    // This static call is given no manager, so the one above has to be running with the bucket
    // already in it.
    PushNotificationsBucket::SetPmmScheduledPushes(input);
    PushStorage storage(PushStorage::Owner::PMM);
    for (const auto& [id, push] : storage.LoadScheduledPushes())
        SavedNotificationData::WriteTime(push.ReadTime());
    PushRuleEngine({}, storage).ApplyAllRules({{{"a", "Title", "Body", 0, 3000}}, {{"b", "Title", "Body", 5, 5}}});
}

constexpr const char* Pushes = R"({"one_day":{"Time":"2026-09-22T14:13:32.683+00:00","Title":"Your class",)"
                               R"("MessageId":"one_day","UniqueId":"5c1a","NotificationId":7,)"
                               R"("MessageBody":"is waiting","IsCancellable":true}})";

void ReadCampaignList(const std::string& input)
{
    CampaignLoader::ReadCampaignIds(input);
}

void ReadCampaign(const std::string& input)
{
    for (const CampaignAd& ad : CampaignLoader::ReadCampaignDetails(input).ads)
        for (const CampaignCreatives& creative : ad.creatives) {
            creative.GetAssetType();
            creative.IsEndCard();
            // The check works on the path's text alone, so the file need not exist. A name kept as
            // ../c.png would turn Assets/../c.png into c.png, whose folder is no longer Assets. An
            // empty path means the name was turned down, which is fine.
            const auto file = CrossPromotionConfig::GetResourceAssetsPath(creative.GetFileName());
            if (!file.empty() && file.lexically_normal().parent_path().filename() != "Assets")
                std::abort(); // it leads elsewhere
        }
}

// The second creative lacks an id and a size, and its address climbs out of the folder, which is
// what the path check in ReadCampaign looks for.
constexpr const char* Campaign =
    R"({"object_id":"one","name":"One","target_store_id":"com.example.one","ads":[{"object_id":"ad",)"
    R"("ad_types":["interstitial","reward"],"creatives":[{"creative_id":"film","file_url":"https://a.example/b/c.mp4",)"
    R"("asset_type":"mp4","size_mb":1.5},{"file_url":"../c.png","asset_type":"png","stage_type":"endcard"}]}]})";

constexpr const char* Settings =
    R"({"CoreSettings":"{\"audio\":{\"enableMusic\":false},\"rating\":{\"showAfterXGames\":5}}",)"
    R"("TilbaGameSettings":"{\"MiniGameOrder\":{\"levelOrder\":[{\"miniGameOrder\":)"
    R"([\"Marking\"]}],\"microGames\":[{\"miniGame\":\"Pencil\",\"weight\":0.5}]}}"})";

constexpr const char* Sheet = R"({"Model":["Reference phone","\u00e9"],"Quality":["3","-1"]})";

void ReadRecordedRun(const std::string& input)
{
    WrittenResources::Write("GhostData/run", input);
    GhostManager::LoadGhostData("run");
}

constexpr const char* Run = R"({"m_fileName":"run","m_recordingTime":0.1,"m_frameRate":30,"m_frames":[)"
                            R"({"position":{"x":1,"y":0,"z":2.5},"rotation":{"x":0,"y":0,"z":0,"w":1},"events":40,)"
                            R"("metadata":[{"key":3,"vector3Value":{"x":0,"y":0,"z":0},"integerValue":7}]}]})";

void ReadDrawing(const std::string& input)
{
    DrawingText::Read(input);
}

void ReadPicture(const std::string& input)
{
    Picture::Decode(input);
}

// The paths are relative, so the program has to be started in the folder that holds tests, and
// both JPEGs must be there.
std::vector<std::string> Pictures()
{
    const auto png = Files::DataFolder() / "picture.png";
    Picture::Decode(*Files::Read("tests/engine/Dusk.jpg")).SavePng(png);
    return {*Files::Read(png), *Files::Read("tests/engine/Dusk.jpg"), *Files::Read("tests/engine/DuskInSteps.jpg")};
}

} // namespace

const std::vector<FuzzTarget>& FuzzTargets()
{
    using Samples = std::vector<std::string>;
    // Built at the first call and kept until the program ends, so the reference stays valid.
    // Samples are functions, so that listing the targets compresses and writes nothing. Their
    // lambdas must capture nothing, or they would not convert to function pointers. RequestStream
    // drops the four length bytes that ReadRequestStream puts back.
    static const std::vector<FuzzTarget> targets{
        {"StoredBucket", &ReadStoredBucket,
         [] {
             return Samples{Envelope(Table), Table};
         }},
        {"BucketTable", &ReadBucketTable, [] { return Samples{Table}; }},
        {"CloudPayload", &ReadCloudPayload,
         [] {
             GameSaveData data;
             data.StringValues[BucketGameCore::BUCKET_KEY] = Table;
             return Samples{WriteRecord(data)};
         }},
        {"RequestCache", &ReadRequestCache, [] { return Samples{WriteRequests()}; }},
        {"RequestStream", &ReadRequestStream, [] { return Samples{Compression::GUnzip(WriteRequests().substr(4))}; }},
        {"DataSheet", &ReadDataSheet, [] { return Samples{TextCompression::CompressString(Sheet)}; }},
        {"SheetTable", &ReadSheetTable, [] { return Samples{Sheet}; }},
        {"SettingsCache", &ReadSettingsCache, [] { return Samples{Settings}; }},
        {"OldServerCache", &ReadOldServerCache, [] { return Samples{OldServerCache::Cache()}; }},
        {"UnsentEvents", &ReadUnsentEvents, [] { return Samples{Events}; }},
        {"UnsentSchemas", &ReadUnsentSchemas, [] { return Samples{Events}; }},
        {"ParameterDefinitions", &ReadParameterDefinitions, [] { return Samples{Definitions}; }},
        {"ScheduledPushes", &ReadScheduledPushes, [] { return Samples{Pushes}; }},
        {"CampaignList", &ReadCampaignList, [] { return Samples{R"([{"id":"one"},{"id":"two"}])"}; }},
        {"Campaign", &ReadCampaign, [] { return Samples{Campaign}; }},
        {"RecordedRun", &ReadRecordedRun, [] { return Samples{Run}; }},
        {"Drawing", &ReadDrawing, [] { return Samples{"[[[0,120,255],[254,8,254]],[[60,60],[254,120]]]"}; }},
        {"Picture", &ReadPicture, &Pictures},
    };
    return targets;
}

/*
 * Tests the content of the game without playing it. The first test walks through the resource
 * folder, finds the row of Readers for each file, and turns whatever Complaints has collected from
 * the log into failures that name the file. The readers therefore return nothing and tell what
 * they find by Log::Error. The other tests hold parts against each other: the scene against the
 * shop, the advert rules and animation states against the source code, the texts against the
 * screen. Those that build templates call ListAllComponents first.
 */
#include "ads/fakeads/FakeAdsMediationSettings.h"
#include "analytics/pipelines/EventValidator.h"
#include "analytics/vocabulary/AnalyticParameterTypes.h"
#include "boot/AudioSoundList.h"
#include "boot/DebuggerSettings.h"
#include "boot/QXConfig.h"
#include "boot/TextManager.h"
#include "crosspromo/campaigns/CampaignLoader.h"
#include "crosspromo/campaigns/CrossPromoSettings.h"
#include "crosspromo/campaigns/CrossPromotionConfig.h"
#include "economy/Catalogue.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioMixer.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/drawing/Artwork.h"
#include "engine/drawing/Shape.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/fields/Json.h"
#include "engine/fields/Records.h"
#include "engine/scene/Guard.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Caption.h"
#include "engine/ui/Label.h"
#include "engine/window/Display.h"
#include "game/cosmetics/CosmeticItem.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/people/StudentManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/questions/QuestionLocalization.h"
#include "game/questions/QuestionsData.h"
#include "game/records/GameAssets.h"
#include "game/records/GameDocuments.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/TovaloBootManager.h"
#include "game/vocabulary/EnumNames.h"
#include "kit/AllComponents.h"
#include "minigames/hall/StudentInformation.h"
#include "minigames/scan/BodyCheckItem.h"
#include "screens/results/RandomAINameManager.h"
#include "screens/toolbar/TabToolbarConfig.h"
#include "settings/GameSettings.h"
#include "settings/SettingLimits.h"
#include "social/SocialIdDatabase.h"
#include "tests/Complaints.h"
#include "toolkit/loading/EventsQueue.h"
#include "toolkit/popups/PopUpBase.h"
#include "toolkit/screens/ScreenTransitions.h"
#include "toolkit/widgets/UIAnimator.h"
#include "toolkit/widgets/UITextLookup.h"

#include <boost/json/value.hpp>
#include <gtest/gtest.h>

#include <array>
#include <bit>
#include <filesystem>
#include <map>
#include <regex>
#include <set>
#include <sstream>

// Everything in resources/ is read here the way the game reads it, and whatever that brings to the log is a mistake in
// the content. A new kind of file needs a line in `Readers`, a component whose fields can be wrong in a way that only
// it knows one in `LookAtComponents`.

namespace {

// The callback is a plain function pointer, so the lambdas given to it can't capture anything. T
// has to be named at the call, because it can't be deduced from a lambda.
template <class T> void LookAt(const SceneObject& top, void (*look)(T&))
{
    top.ForEachInChildren<T>(true, look);
}

// Looking in English is enough, as ReadLanguage compares every other language with it. The "?" is
// what Get returns for a missing key, so a text that is just "?" would count as missing.
void NeedText(const std::string& key)
{
    static const TextManager English("en");
    if (English.Get(key, "?") == "?")
        Log::Error("there is no text \"" + key + "\"");
}

// Each unknown field gets an error of its own, so one run shows all the misspelt names of a
// document.
void TellUnknown(const std::vector<std::string>& fields)
{
    for (const std::string& field : fields)
        Log::Error("there is no field \"" + field + "\"");
}

// A document that is a plain record: settings, tables, tuning.
template <class Record> Record ReadPlain(const std::string& path)
{
    // Fields that the document leaves out keep the defaults of the record. Names that the record
    // doesn't have are collected and told of, while a missing or unreadable document throws.
    Record record;
    std::vector<std::string> unknown;
    ReadRecordOrThrow(Resources::Read(path).value(), record, &unknown);
    TellUnknown(unknown);
    return record;
}

// Looks at one built template, with everything below its top. Some checks compare names and log an
// error themselves; others just call what the game would call later, such as BindAll or Resolve,
// so that whatever these log comes up now.
void LookAtComponents(const SceneObject& top)
{
    LookAt<Animator>(top, [](Animator& animator) { animator.BindAll(); });
    LookAt<ScreenTransitions>(top, [](ScreenTransitions& transitions) {
        // A state is only looked for if the transition plays it. A name that is left in a
        // transition without intro or outro does no harm and isn't told of.
        const auto look = [&](bool isPlayed, const std::string& state) {
            if (isPlayed && !transitions.Get<Animator>()->HasState(state))
                Log::Error("the screen can't come or go with \"" + state + "\"");
        };
        const auto lookAtBoth = [&](const ScreenTransitionData& transition) {
            look(transition.hasIntro, transition.introAnimation);
            look(transition.hasOutro, transition.outroAnimation);
        };
        lookAtBoth(transitions.GenericTransition());
        for (const auto& specific : transitions.GetSpecificTransitions())
            lookAtBoth(specific.transition);
    });
    LookAt<Shape>(top, [](Shape& shape) {
        for (const ColourMix& colour : shape.MeshFor(Mesh::Coarse)->colours)
            if (shape.IsActive() && shape.Owner()->GetInParents<Palette>()) // hair alone has none
                shape.Resolve(colour);
    });
    LookAt<Label>(top, [](Label& label) {
        // One letter is enough for a complaint, while "3/10" may stand in a label as it is. The
        // letter is taken as unsigned char because isalpha is undefined for negative values, which
        // the bytes of UTF-8 can be.
        if (std::ranges::any_of(label.Text(), [](unsigned char letter) { return std::isalpha(letter); }))
            Log::Error("\"" + label.Text() + "\" belongs into Configs/Localisation, and its key into a UITextLookup");
    });
    LookAt<UITextLookup>(top, [](UITextLookup& lookup) { NeedText(lookup.Key()); });
    LookAt<PopUpBase>(top, [](PopUpBase& popUp) {
        // Static, so the configuration is read once and not for each pop-up.
        static const std::vector<std::string> Known =
            ReadPlain<QXConfig>("TovaloConfiguration").m_input.m_popUpsToStopInput;
        if (std::ranges::count(Known, popUp.Type().name) == 0)
            Log::Error("fingers reach the room through it: name it in TovaloConfiguration, m_popUpsToStopInput");
    });
}

// The object that FromText makes is dropped at once: only what it logs or throws on the way
// counts.
template <class T> void ReadContent(const std::string& path)
{
    T::FromText(Resources::Read(path, T::Ending).value(), path);
}

void ReadTemplate(const std::string& path)
{
    // The world is declared first, so it is there before anything is built and goes after the
    // template. Each file gets a world of its own, and nothing of one template is left for the
    // next.
    const World world;
    const Keep<const Template> read = Template::FromText(Resources::Read(path).value(), path);
    LookAtComponents(*read->Build(nullptr, path));
}

// Gives ReadPlain the signature that the table of readers needs, without the record.
template <class Record> void ReadDocument(const std::string& path)
{
    ReadPlain<Record>(path);
}

// What it names by text would simply never come if the name were wrong.
void ReadConfiguration(const std::string& path)
{
    QXConfig config = ReadPlain<QXConfig>(path);
    // The steps are compared by their text, so a different case or a space is enough to be told
    // of.
    for (const std::string& step : config.m_core.m_bootOrderQueue)
        if (std::ranges::find(BootSteps::All, step) == std::end(BootSteps::All))
            Log::Error("there is no start-up step \"" + step + "\"");
    for (const std::string& popUp : config.m_input.m_popUpsToStopInput) {
        const ComponentType* const type = FindComponentType(popUp);
        // That the name is a component's isn't enough. One is made for a moment and cast, so
        // "Label" would be told of as well; a type without a create function can't be made and is
        // ruled out before the call.
        if (!type || !type->create || !dynamic_cast<PopUpBase*>(Keep<Component>(type->create()).get()))
            Log::Error("there is no pop-up class \"" + popUp + "\"");
    }
    // The configuration names the scene without its folder, but the mixer and the sound list with
    // their whole path.
    for (const std::string& file :
         {"Scenes/" + config.m_loading.SceneToLoad(), config.m_audio.m_audioMixer, config.m_audio.m_audioSoundList})
        if (!Resources::Has(file))
            Log::Error("there is no file \"" + file + "\"");
    // CreateBank looks into the configuration in use, so this one takes its place for the call. It
    // is a local variable and has to be taken out again before the function ends.
    QXConfig::Use(&config);
    TovaloBootManager::CreateBank(); // says itself if there is none of that name
    QXConfig::Use(nullptr);
}

// A document from outside may know more than this version of the game; the one that comes with it may not.
template <class Enum> void LookAtNames(const std::vector<std::string>& names)
{
    // The values are dropped; the conversion is done for what it says about a name that the enum
    // doesn't have.
    for (const std::string& name : names)
        FromSettings<Enum>(name);
}

// Checks the names in the tuning against the enums, and then the other way round: that each kind
// of class can come up in a day.
void ReadTuning(const std::string& path)
{
    const auto tuning = ReadPlain<TilbaGameSettings>(path);
    const QXTilba::MiniGameOrder& classes = tuning.MiniGameOrder;
    LookAtNames<MiniGameTypes>(classes.unlockOrder);
    for (const auto& day : classes.levelOrder)
        LookAtNames<MiniGameTypes>(day.miniGameOrder);
    std::set<std::string> drawn{NameOf(MiniGameTypes::PUNISHING)}; // which interrupts a day
    // Only these three lists count as drawn. A class that stands in unlockOrder or levelOrder but
    // in none of them is still told of below.
    for (const auto* const list : {&classes.microGames, &classes.firstMiniGames, &classes.secondMiniGames})
        for (const auto& each : *list) {
            LookAtNames<MiniGameTypes>({each.miniGame});
            drawn.insert(each.miniGame);
        }
    // COUNT isn't a class but the end of the enum. Whoever adds a kind before it and forgets the
    // lists gets an error with its name.
    for (int kind = 0; kind < static_cast<int>(MiniGameTypes::COUNT); ++kind)
        if (const std::string name = NameOf(static_cast<MiniGameTypes>(kind)); !drawn.contains(name))
            Log::Error("no day that is drawn can have the class " + name);
    for (const auto& range : tuning.DifficultyManagerSettings.range)
        LookAtNames<Difficulties>({range.clientId});
    for (const auto& day : tuning.ClassSelectionSettings.firstXLevels)
        LookAtNames<QuestionCategory>(day.order);
}

// Checks that the codes by which products, currencies, items and offers refer to each other lead
// somewhere.
void ReadCatalogue(const std::string& path)
{
    std::vector<std::string> unknown;
    const Catalogue catalogue(Resources::Read(path).value(), &unknown);
    TellUnknown(unknown);
    for (const Product* const product : catalogue.GetAllShopProducts(true)) {
        // A price can only be in a currency, whereas a side effect, below, may also give an item
        // of the inventory.
        for (const Product::Cost& cost : product->costs)
            if (!catalogue.GetCurrencyWithCode(cost.relatedCode))
                Log::Error(product->code + " costs \"" + cost.relatedCode + "\", which is no currency");
        for (const Product::SideEffect& effect : product->sideEffects)
            if (!catalogue.GetCurrencyWithCode(effect.relatedCode) && !catalogue.GetInventoryItem(effect.relatedCode))
                Log::Error(product->code + " gives \"" + effect.relatedCode + "\", which there isn't");
    }
    for (const ProductSpecialOffer& offer : catalogue.SpecialOffers())
        if (!catalogue.GetProductWithCode(offer.productCode))
            Log::Error("the offer \"" + offer.title + "\" is for \"" + offer.productCode + "\", which there isn't");
}

// Each text by its key, with the places that it leaves for names and numbers: "GameScreen.Days {0}".
void ListTexts(const boost::json::value& text, const std::string& key, std::set<std::string>& list)
{
    // Goes down through the objects and joins their names with dots. {"GameScreen": {"Days": "{0}
    // days"}} gives "GameScreen.Days {0}"; the root has an empty key, and so no dot is put before
    // "GameScreen".
    if (const auto* const area = text.if_object()) {
        for (const auto& [name, inner] : *area)
            ListTexts(inner, key + (key.empty() ? "" : ".") + std::string(name), list);
        return;
    }
    // The digits are tried from 0 to 9, so neither the order nor the number of places in a
    // sentence matters: "{1} of {0}" and "{0}: {1}, {0}" both give " {0} {1}". Languages may
    // therefore order their sentences as they like.
    std::string places;
    for (const char digit : std::string_view("0123456789"))
        if (text.is_string() && text.get_string().find(std::string{'{', digit}) != std::string::npos)
            places += {' ', '{', digit, '}'};
    list.insert(key + places);
}

// A language says the same as English: what it lacks, nobody fills in.
void ReadLanguage(const std::string& path)
{
    // Used for the language and for English alike, so English is checked for its locale, too, and
    // then compared with itself.
    const auto read = [](const std::string& language) {
        const boost::json::value root = ParseJson(Resources::Read(language).value());
        // The locale inside must match the end of the path: a file Localisation_de with the locale
        // "fr" is told of.
        if (!language.ends_with("Localisation_" + std::string(root.at("locale").as_string())))
            Log::Error("it is for another language than its name says");
        std::set<std::string> texts;
        ListTexts(root.at("text"), "", texts);
        return texts;
    };
    std::vector<std::string> different;
    // The algorithm needs both lists sorted, which std::set sees to. A text that lacks a place is
    // told of twice, once as "Days {0}" and once as "Days", since the places belong to what is
    // compared.
    std::ranges::set_symmetric_difference(read(path), read("Configs/Localisation/Localisation_en"),
                                          std::back_inserter(different));
    for (const std::string& text : different)
        Log::Error("only in this language, or only in English: " + text);
}

void ReadParameterDefinitions(const std::string& path)
{
    // Reads Wire, whose members are all taken to be const char*, as an array of names. A new name
    // in it is thus found without a change here, but a member of another type would be misread as
    // a pointer.
    const auto names = std::bit_cast<std::array<const char*, sizeof(Wire) / sizeof(const char*)>>(Wire);
    const auto definitions = EventValidator::ReadDefinitions(Resources::Read(path).value()).value();
    for (const auto& [field, definition] : definitions)
        if (std::ranges::find(names, field) == names.end())
            Log::Error("no event has a \"" + field + "\"");
}

// A class may leave out one of its three keys; those that it has must lead to a text.
void ReadClasses(const std::string& path)
{
    for (const auto& shown : ReadPlain<MiniGameData>(path).miniGames)
        for (const std::string& key : {shown.nameKey, shown.titleKey, shown.doneKey})
            if (!key.empty())
                NeedText(key);
}

void ReadComics(const std::string& path)
{
    for (const auto& comic : ReadPlain<InfoButtonConfig>(path).infoPopUpMap)
        for (const auto& step : comic.data)
            NeedText(step.stringKey);
}

void ReadCampaignList(const std::string& path)
{
    // The list only holds ids, and each needs a "details" document in a folder of that name.
    for (const std::string& id : CampaignLoader::ReadCampaignIds(Resources::Read(path).value()))
        if (!Resources::Has("CrossPromotion/" + id + "/details"))
            Log::Error("there is no campaign \"" + id + "\"");
}
void ReadCampaign(const std::string& path)
{
    for (const CampaignAd& ad : ReadPlain<CampaignDetails>(path).ads)
        for (const CampaignCreatives& creative : ad.creatives) {
            creative.GetAssetType(); // says itself if there is no such type
            // Asks the disk for the path that the game would use, rather than the list of
            // resources.
            if (!std::filesystem::exists(CrossPromotionConfig::GetResourceAssetsPath(creative.GetFileName())))
                Log::Error("there is no file \"" + creative.GetFileName() + "\"");
        }
}
void ReadCreative(const std::string& path)
{
    // The slash stays in the name, and a quotation mark is added for the search. So "/cat.png" is
    // found in "Assets/cat.png" but not in "Assets/bigcat.png". The ending is there because the
    // row of this reader has an empty one, of which nothing is cut off.
    const std::string name = path.substr(path.rfind('/'));
    const auto shows = [&](const std::string& campaign) {
        return Resources::Read(campaign).value().find(name + '"') != name.npos;
    };
    if (name != "/.nomedia" && std::ranges::none_of(Resources::All("CrossPromotion"), shows))
        Log::Error("no campaign shows it");
}

// What the game calls by name in the page of an ad.
void ReadPageScript(const std::string& path)
{
    // A script that isn't in this map makes at() throw below. So a new page needs an entry, even
    // an empty one if the game calls nothing in it.
    const std::map<std::string_view, std::vector<const char*>> functions{
        {"Pages/mraid",
         {"setState", "setPlacementType", "setIsViewable", "notifyStateChangeEvent", "notifyViewableChangeEvent",
          "fireReadyEvent"}},
        {"Pages/TovaloHTMLInject",
         {"setSize", "disableVideoControls", "initCTAButton", "initInfoButton", "setTimeInitial",
          "setCloseTimeRemaining", "startCloseTimer", "initCloseTimer", "stopTimer", "setSkipTimeInitial",
          "setSkipTimeRemaining", "startSkipTimer", "initSkipTimer", "stopSkipTimer", "removeVideoPlayer"}},
        {"Pages/DisableVideoControls", {}}};
    const std::string script = Resources::Read(path, ".js").value();
    // Looks for the text "setState: ", so a function has to be written as a member of an object,
    // with the colon right behind its name and a space after that.
    for (const char* const function : functions.at(path))
        if (script.find(function + std::string(": ")) == script.npos)
            Log::Error(std::string("it has no \"") + function + "\"");
}

// A name that is in no document would bend nothing, and what comes with the game needs no bending.
void ReadLimits(const std::string& path)
{
    // The records are written out with their defaults, so a name counts as known even if the
    // document that comes with the game leaves it out.
    const std::map<std::string, std::string> defaults{
        {"TilbaGameSettings", WriteRecord(TilbaGameSettings())},
        {"ScannerMiniGameSettings", WriteRecord(ScannerMiniGameSettings())},
        {"ShopSettings", WriteRecord(ShopSettings())},
        {"CrossPromoSettings", WriteRecord(CrossPromoSettings())},
        {"CoreSettings", WriteRecord(GameSettings())}};
    for (const auto& [document, limits] :
         ReadPlain<std::map<std::string, std::map<std::string, std::vector<double>>>>(path)) {
        const std::string shipped = Resources::Read("FirebaseConfigs/" + document).value();
        // Bending must change nothing: with limits of 1 and 5, a 3 stays and an 8 would not. Both
        // sides are parsed and written anew, so spaces and line breaks make no difference.
        if (WriteJson(ParseJson(SettingLimits::Bend(document, shipped))) != WriteJson(ParseJson(shipped)))
            Log::Error(document + " isn't within its limits");
        // Two numbers are needed, the smaller one first; equal ones are allowed, which pins the
        // value. The count is tested before the numbers are read. The name is looked for in
        // quotation marks, so part of a longer name isn't enough.
        for (const auto& [name, range] : limits)
            if (range.size() != 2 || range[0] > range[1]
                || (defaults.at(document) + shipped).find('"' + name + '"') == std::string::npos)
                Log::Error(document + " has no " + name + ", or it has no least and most");
    }
}

// One kind of file: how its path begins, how it ends, and the function that is given the path
// without that ending.
struct Reader {
    std::string_view folder; // or the file, without its ending
    std::string_view ending;
    void (*read)(const std::string& path);
};

// The first row that fits is taken, so a narrower one has to stand before a wider one:
// "CrossPromotion/active_campaigns" would otherwise be read as a campaign by "CrossPromotion/".
// The first column is only the beginning of a path, so "Questions/Minigame_Text" fits each file
// whose name begins that way.
const Reader Readers[] = {
    {"Prefabs/", ".json", &ReadTemplate},
    {"Scenes/", ".json", &ReadTemplate},
    {"FakeAds/FakeAdsPrefabs/", ".json", &ReadTemplate},
    {"FakeAds/FakeAdsMediationSettings", ".json", &ReadDocument<FakeAdsMediationSettings>},
    {"Films/", ".json", &ReadTemplate},
    {"Pages/", ".js", &ReadPageScript},
    {"CrossPromotion/Assets/", "", &ReadCreative},
    {"CrossPromotion/active_campaigns", ".json", &ReadCampaignList},
    {"CrossPromotion/", ".json", &ReadCampaign},
    {"Animations/", ".json", &ReadContent<ClipLibrary>},
    {"Artwork/", ".json", &ReadContent<Artwork>},
    {"Icons/", ".json", &ReadContent<Artwork>},
    {"FakeAds/FakeNativeAd", ".json", &ReadContent<Artwork>},
    {"Sounds/Mixer", ".json", &ReadContent<AudioMixer>},
    {"Sounds/SoundList", ".json", &ReadDocument<AudioSoundList>},
    {"Sounds/", ".ogg", &ReadContent<AudioClip>},
    {"Fonts", ".json", &ReadDocument<std::map<std::string, std::string>>},
    {"TovaloConfiguration", ".json", &ReadConfiguration},
    {"DebuggerSettings/", ".json", &ReadDocument<DebuggerSettings>},
    {"DesignSettings", ".json", &ReadDocument<DesignSettings>},
    {"GameplaySettings", ".json", &ReadDocument<GameplaySettings>},
    {"InfoButtonConfig", ".json", &ReadComics},
    {"LevelData", ".json", &ReadDocument<LevelData>},
    {"MiniGameData", ".json", &ReadClasses},
    {"StudentInformation/", ".json", &ReadDocument<std::vector<StudentInformation>>},
    {"StudentCosmeticHandlerData", ".json", &ReadDocument<StudentCosmeticHandlerData>},
    {"Configs/Localisation/", ".json", &ReadLanguage},
    {"Configs/tilba_cache", ".json", &ReadCatalogue},
    {"Configs/SocialIds", ".json", &ReadDocument<SocialIdDatabase>},
    {"Configs/TabToolbarConfig", ".json", &ReadDocument<TabToolbarConfig>},
    {"OpponentNames", ".json", &ReadDocument<RandomAINameManager>},
    {"Configs/SettingLimits", ".json", &ReadLimits},
    {"Configs/EventValidatorCache", ".json", &ReadParameterDefinitions},
    {"FirebaseConfigs/CoreSettings", ".json", &ReadDocument<GameSettings>},
    {"FirebaseConfigs/AppUpdateSettings", ".json", &ReadDocument<AppUpdateSettings>},
    {"FirebaseConfigs/TilbaGameSettings", ".json", &ReadTuning},
    {"FirebaseConfigs/PostTilbaGameSettings", ".json", &ReadDocument<PostTilbaGameSettings>},
    {"FirebaseConfigs/ScannerMiniGameSettings", ".json", &ReadDocument<ScannerMiniGameSettings>},
    {"FirebaseConfigs/CrossPromoSettings", ".json", &ReadDocument<CrossPromoSettings>},
    {"FirebaseConfigs/ShopSettings", ".json", &ReadDocument<ShopSettings>},
    {"SupportedQuestionLanguages", ".json", &ReadDocument<QuestionLocalization>},
    {"Questions/Minigame_Text", ".json", &ReadContent<QuestionDataText>},
    {"Questions/Minigame_ImageText", ".json", &ReadContent<QuestionDataImageText>},
    {"Questions/Minigame_MissingLetter", ".json", &ReadContent<QuestionDataMissingLetter>},
    {"Questions/Minigame_Drawing", ".json", &ReadContent<QuestionDataDrawing>},
    {"Questions/Minigame_AskClass", ".json", &ReadContent<QuestionDataAskTheClass>},
};

} // namespace

TEST(Content, IsReadWithoutComplaint)
{
    // Templates and the configuration name components by text, so the types have to be known
    // before the first file is read.
    ListAllComponents();
    // Listens from here to the end of the test. One object serves all files and is emptied after
    // each, so a complaint is told under the file that caused it.
    Complaints complaints;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Resources::Folder())) {
        if (!entry.is_regular_file())
            continue;
        const std::string file = entry.path().lexically_relative(Resources::Folder());
        const auto reader = std::ranges::find_if(
            Readers, [&](const Reader& r) { return file.starts_with(r.folder) && file.ends_with(r.ending); });
        // A file that fits no row is a failure as well, so a new kind of file can't go unread.
        // Otherwise the reader gets the path without its ending: "Scenes/Game.json" becomes
        // "Scenes/Game".
        if (reader == std::end(Readers))
            complaints.push_back("nothing reads it");
        else
            Guard("reading", [&] { reader->read(file.substr(0, file.size() - reader->ending.size())); });
        // ADD_FAILURE doesn't end the test, so one run lists the complaints of all files.
        for (const std::string& complaint : complaints)
            ADD_FAILURE() << file << ": " << complaint;
        complaints.clear();
    }
}

TEST(Content, HasAPictureForEveryKindOfClass)
{
    ListAllComponents();
    // Goes through the enumerators themselves, so a new kind of class is covered without a change
    // here. COUNT is one of them and is expected to have no picture.
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<MiniGameTypes>>([](auto kind) {
        const bool isKind = kind.value != MiniGameTypes::COUNT;
        EXPECT_EQ(MiniGameData::Instance().Of(kind.value).sprite.Path().empty(), !isKind) << kind.name;
    });
}

// A thing that can be worn or put up stands in the scene; the shop's lists say what it costs, and for the teacher also
// the orders in which progress earns it. Where one of them lacks it, the player would never get it.
TEST(Content, HasTheSameThingsInTheSceneAsInTheShop)
{
    ListAllComponents();
    using enum CosmeticCategory;
    const World world;
    const SceneObject& game = *Template::Load("Scenes/Game")->Build(nullptr, "Game");
    auto& cosmetics = *game.Get<LectovaCosmeticManager>();
    const auto shop = ReadPlain<ShopSettings>("FirebaseConfigs/ShopSettings");
    const auto tuning = ReadPlain<TilbaGameSettings>("FirebaseConfigs/TilbaGameSettings");
    // The names are bound by position: the first member of the order has to be the male list and
    // the second the female one.
    const auto& [male, female] = shop.shopTeacherItemOrder;

    // Both hold the category and the id, as in NameOf(TEACHER) + " " + id, so the same id in two
    // categories stays two things.
    std::set<std::string> sold, prepared;
    const auto look = [&](CosmeticCategory category, const auto& items) {
        for (const auto& item : items) {
            const LectovaCosmeticData* const thing = cosmetics.Find(category, item.clientId);
            EXPECT_TRUE(thing) << item.clientId << " is in the shop, but not in the scene";
            // A thing without a price is fine only if a film brings it or the player has it from
            // the start.
            EXPECT_TRUE(item.price > 0 || item.isRewardVideo || item.isDefault) << item.clientId << " costs nothing";
            // What the scene lacks has already failed above. Left out of the set, it doesn't fail
            // a second time in the comparison of the two.
            if (thing)
                sold.insert(NameOf(category) + " " + item.clientId);
        }
    };
    look(TEACHER, male);
    look(TEACHER, female);
    look(STUDENT, shop.shopStudentItemOrder);
    look(CLASSROOM, shop.classroomItemOrder);

    for (const LectovaCosmeticData* const thing : cosmetics.GetAllCosmeticShopCosmetics()) {
        // What a classroom has from the start isn't sold. As it is left out here, the comparison
        // below fails if the shop lists it all the same.
        if (thing->isDefault && thing->category == CLASSROOM)
            continue;
        prepared.insert(NameOf(thing->category) + " " + thing->clientID);
        EXPECT_FALSE(thing->localKey.empty()) << thing->clientID << " has no name";
        NeedText(thing->localKey);
        EXPECT_FALSE(thing->displayImage.Path().empty()) << thing->clientID << " has no picture";
        // Only things for the classroom need an object in the scene; the clothes are compared
        // further down.
        EXPECT_TRUE(thing->category != CLASSROOM || thing->cosmeticObject.Get()) << thing->clientID;
    }
    // Works in both directions: a thing in the scene that no list sells fails here.
    EXPECT_EQ(sold, prepared);

    std::set<std::string> worn, sewn; // each outfit has its clothes, and no clothes hang there in vain
    std::ranges::copy_if(prepared, std::inserter(worn, worn.end()),
                         [](const std::string& id) { return !id.starts_with(NameOf(CLASSROOM)); });
    // The default skin counts as sewn for both, without being looked for. So the scene must have a
    // thing with that id for the teacher and for the students.
    for (const CosmeticCategory category : {TEACHER, STUDENT})
        sewn.insert(NameOf(category) + " " + LectovaCosmeticManager::DEFAULT_SKIN);
    // The clothes of the students come from a document, those of the teacher from the items in his
    // prefab. One item may serve several outfits, and so brings several ids.
    for (const auto& outfit : StudentCosmeticHandlerData::Instance().cosmetics)
        sewn.insert(NameOf(STUDENT) + " " + outfit.cosmeticID);
    Template::Load("Prefabs/Teachers/Teacher")
        ->Build(nullptr, "Teacher")
        ->ForEachInChildren<CosmeticItem>(true, [&](const CosmeticItem& item) {
            for (const std::string& id : item.ClientIds())
                sewn.insert(NameOf(TEACHER) + " " + id);
        });
    EXPECT_EQ(worn, sewn);

    const auto& orders = tuning.cosmeticSettings;
    // The lists are passed as pointers, so none is copied. Each order is held against the list for
    // the same teacher.
    for (const auto& [order, items] :
         {std::pair{&orders.maleCosmeticUnlockOrder, &male}, {&orders.femaleCosmeticUnlockOrder, &female}}) {
        // Exactly one: an id that is missing from the shop fails, and so does one that is listed
        // twice.
        for (const std::string& id : *order)
            EXPECT_EQ(std::ranges::count(*items, id, &ShopSettings::CosmeticOrderData::clientId), 1) << id;
        // The opposite direction, only for what a film brings: it must stand in the order once,
        // unless it is the Christmas outfit. What merely costs money may be missing there.
        for (const auto& item : *items) // what a film brings is earned by progress, too
            EXPECT_TRUE(!item.isRewardVideo || item.clientId == LectovaCosmeticManager::CHRISTMAS_TEACHER_CLIENT_ID
                        || std::ranges::count(*order, item.clientId) == 1)
                << item.clientId;
    }
}

// Without a rule of its own an advert never comes, and nobody would miss it.
TEST(Content, HasARuleForEveryPlaceBetweenTwoParts)
{
    // The places are read from the source text, as the header keeps them. The test thus needs the
    // sources to lie beside the resource folder.
    const std::string places = Files::Read(Resources::Folder().parent_path() / "ads/vocabulary/AdLocations.h").value();
    const std::string rules = Files::Read(Resources::Folder() / "FirebaseConfigs/CoreSettings.json").value();
    const std::regex name(R"re("\w+")re");
    // From "struct Int" onward, each single word in quotation marks counts as a place, whatever it
    // stands for in the code.
    const std::sregex_iterator first(places.begin() + static_cast<std::ptrdiff_t>(places.find("struct Int")),
                                     places.end(), name);
    // Without this the test would pass unnoticed if the header changed so much that no place was
    // found.
    EXPECT_GT(std::distance(first, std::sregex_iterator()), 0);
    // The match still has its quotation marks, so the text looked for is "location": "Name", with
    // one space after the colon. Rules that are formatted in another way wouldn't be found.
    for (auto place = first; place != std::sregex_iterator(); ++place)
        EXPECT_NE(rules.find("\"location\": " + place->str()), rules.npos) << place->str();
}

TEST(Content, IsReadAheadForEveryChild)
{
    ListAllComponents();
    const World world;
    // The scene is searched as plain text. The quotation marks around the path make sure that it
    // is the whole path and not the beginning of a longer one.
    const std::string boot = Files::Read(Resources::Folder() / "Scenes/Boot.json").value();
    for (const auto& child : Template::Load("Scenes/Game")->Get<StudentManager>()->GetPrefabs())
        EXPECT_NE(boot.find('"' + child.Path() + '"'), boot.npos) << child.Path();
}

// What the code of components plays by name, by component: a play would meet some of it only once in many days.
static std::map<std::string_view, std::set<std::string>> StatesThatCodePlays()
{
    // Finds the class in a line that begins without indentation, such as "void Student::Sit(",
    // which gives "Student". Indented calls of the same form don't count.
    const std::regex method(R"re(^\S.*?(\w+)::\w+\()re");
    // The first pattern wants a dash or an underscore, as in "Wave_Left" or "Wave-Left 2"; the
    // second takes any word with a capital. The second would find far too much if it were used on
    // each line.
    const std::regex state(R"re("([A-Z][a-z]\w*[-_][\w-]*( \d)?)")re"), word(R"re("([A-Z][\w-]*)")re");
    const std::regex plays(R"re([^"]Play)re"); // the button "Play" is none
    std::map<std::string_view, std::set<std::string>> states;
    for (const char* const room : {"game", "minigames", "screens", "kit"})
        for (const auto& file :
             std::filesystem::recursive_directory_iterator(Resources::Folder().parent_path() / room)) {
            if (file.path().extension() != ".cpp")
                continue;
            // Until the first method the file's name decides, so what stands at the top of
            // Student.cpp is put down to Student.
            const ComponentType* component = FindComponentType(file.path().stem().string());
            std::istringstream code(Files::Read(file.path()).value());
            for (std::string line; std::getline(code, line);) {
                // From here on the strings belong to this class. If it is no component, the type
                // is null and the loop below takes nothing until the next method.
                if (std::smatch found; std::regex_search(line, found, method))
                    component = FindComponentType(found[1].str());
                // A line that plays something may name its state by a single word: Play("Wave")
                // gives "Wave". On other lines only a name with a dash or an underscore is taken
                // for a state.
                const std::regex& name = std::regex_search(line, plays) ? word : state;
                for (std::sregex_iterator match(line.begin(), line.end(), name), end; component && match != end;
                     ++match)
                    states[component->name].insert((*match)[1]);
            }
        }
    return states;
}

// Holds the names found in the code against the templates in which the components stand, and fails
// where no animator within reach has the state.
TEST(Content, HasEveryStateThatCodePlays)
{
    ListAllComponents();
    const auto states = StatesThatCodePlays();
    std::set<std::string_view> met;
    for (const char* const folder : {"Prefabs", "Scenes"})
        for (const std::string& path : Resources::All(folder)) {
            const World world;
            const SceneObject& top = *Template::Load(path)->Build(nullptr, path);
            top.ForEachInChildren<Component>(true, [&](Component& component) {
                const auto played = states.find(component.Type().name);
                if (played == states.end())
                    return;
                met.insert(played->first);
                // Gathers the animators of the whole template and not just those below the
                // component, since the code may play a state on any of them.
                std::vector<const Animator*> animators;
                const auto list = [&](const Animator& each) { animators.push_back(&each); };
                top.ForEachInChildren<Animator>(true, list);
                // A component may also play on what it makes. So each field that refers to a
                // template is followed, and the animators in there count as well; an empty
                // reference is passed over.
                for (const Field& field : component.Type().record().fields) // or it makes them itself
                    if (field.type == &ValueTypeOf<Resource<Template>>())
                        if (auto* const made = static_cast<const Resource<Template>*>(field.of(&component))->Get())
                            made->Build(nullptr, path)->ForEachInChildren<Animator>(true, list);
                // One animator with the state is enough. Which of them the code really plays it on
                // isn't known here.
                for (const std::string& state : played->second)
                    EXPECT_TRUE(std::ranges::any_of(animators, [&](auto* each) { return each->HasState(state); }))
                        << path << " has no \"" << state << "\" for its " << played->first;
            });
        }
    // A component that stands in no template would never have been checked, so each one with
    // states must have been met.
    EXPECT_EQ(met.size(), states.size());
    // If the patterns found nothing any more, both counts would be 0 and equal. These three are
    // named so that this can't pass as success.
    EXPECT_TRUE(met.contains("Student") && met.contains("Teacher") && met.contains("CameraManager"));
}

// In any language, on the reference screen. What lies in the room is as large as the camera is near.
TEST(Content, HasNoTextThatIsTooSmallToRead)
{
    constexpr float Smallest = 18;
    ListAllComponents();
    for (const std::string& file : Resources::All("Configs/Localisation")) {
        // The language is what follows the last underscore: "Localisation_en" gives "en".
        const TextManager texts(file.substr(file.rfind('_') + 1));
        for (const std::string& path : Resources::All("Prefabs")) {
            const World world;
            // The prefab is built below a canvas of the reference size, because its texts need a
            // screen to be laid out on.
            SceneObject* const screen = SceneObject::Create("Screen");
            screen->Add<Canvas>();
            Rect::Need(*screen).SetSize(glm::vec2(Display::ReferenceSize));
            const SceneObject& top = *Template::Load(path)->Build(screen, path);
            top.ForEachInChildren<Caption>(true, [](Caption& caption) {
                if (caption.IsEnabled())
                    caption.Arrange();
            });
            top.ForEachInChildren<UITextLookup>(true, [&](UITextLookup& lookup) {
                auto* const label = lookup.Get<Label>();
                const auto* const canvas = lookup.Owner()->GetInParents<Canvas>();
                // Passes over lookups without a label, those whose own object is switched off, and
                // texts on a canvas that hangs in the room, for which the size on the screen isn't
                // fixed.
                if (!label || !lookup.Owner()->IsActiveSelf() || (canvas && canvas->IsInRoom()))
                    return;
                // The size is asked of the layout only once the text of this language is in, so it
                // is the one that this text is shown with.
                label->SetText(texts.Get(lookup.Key(), "?"));
                EXPECT_GE(label->Layout().Style().size, Smallest) << path << ": " << label->Text();
            });
        }
    }
}

TEST(Content, HasNoSoundThatNobodyHears)
{
    std::string all;
    // Joins all documents into one text, so it doesn't matter which of them names a sound. The
    // source code isn't among them: a sound that only the code names would fail here.
    for (const std::string& path : Resources::All(""))
        all += Resources::Read(path).value();
    // The quotation marks keep "Sounds/Bell" from being found in "Sounds/Bell2".
    for (const std::string& sound : Resources::All("Sounds", ".ogg"))
        EXPECT_NE(all.find('"' + sound + '"'), all.npos) << sound;
}
